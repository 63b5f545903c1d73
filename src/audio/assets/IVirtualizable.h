#pragma once

#include "audio/AudioAsset.h"

namespace Sonwick {

/// What happens when an asset already has as many voices as it may.
enum class VoiceLimitBehaviorType {
    None = -1,  ///< as a request: what the asset itself says
    RejectNew = 0,
    StopMostAttenuated = 1,  ///< if the new one is louder
    StopOldest = 2,
    VirtualizeMostAttenuated = 3  ///< all go on, but only the loudest are heard
};

/// An asset whose voices are counted.
class IVirtualizable : public AudioAsset {
public:
    int VoiceLimit = 0;  ///< 0: none
    VoiceLimitBehaviorType VoiceLimitBehavior = VoiceLimitBehaviorType::RejectNew;
    float Cooldown = 0;  ///< seconds between two starts; as authored again whenever the asset is enabled

    void OnAssetEnabled() override { Cooldown = cooldown_; }

protected:
    void DescribeLimits(engine::Fields& f);

private:
    float cooldown_ = 0;
};

}  // namespace Sonwick
