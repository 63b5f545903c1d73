#pragma once

#include <memory>
#include <vector>

#include "audio/AudioAsset.h"

namespace Sonwick {

/// Knows which sound belongs to a number: to a speed, say, or a count. It can't be played itself.
class AudioPicker final : public AudioAsset, public ISoundBankable {
public:
    enum class PickerInputType { Int, Float };

    /// A range includes its minimum. Its maximum counts too if no other range begins there.
    struct PickerItem {
        std::shared_ptr<AudioAsset> Asset;
        float FloatMin = 0, FloatMax = 0;
        int IntMin = 0, IntMax = 0;
        void Describe(engine::Fields& f);
    };

    PickerInputType InputType = PickerInputType::Int;
    std::shared_ptr<AudioAsset> DefaultAsset;
    bool ClampInput = false;  ///< what lies beyond all ranges belongs to the outermost
    std::vector<PickerItem> Items;

    AudioAsset* Pick(int input) const;
    AudioAsset* Pick(float input) const;

    void Describe(engine::Fields& f) override;
    void OnAssetEnabled() override;
};

}  // namespace Sonwick
