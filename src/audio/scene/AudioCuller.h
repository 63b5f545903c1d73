#pragma once

#include <vector>

#include "engine/base/Math.h"
#include "engine/objects/Component.h"

namespace Sonwick {

/// Something that is switched off while it is far from the culler of its scene.
class AudioCullable final : public engine::Component {
public:
    engine::Ref<engine::SceneObject> TargetObject;
    engine::Ref<engine::Component> TargetComponent;

    bool Culled() const { return culled_; }
    void SetCulled(bool culled);
    engine::Vector3 Position() const;

private:
    void OnStart() override;
    void OnDestroy() override;

    bool culled_ = false;
};

/// Lets only what is near it be there. The last one made is the one that counts.
class AudioCuller final : public engine::Component {
public:
    static AudioCuller* Instance() { return instance_.Get(); }

    void RegisterCullable(AudioCullable& cullable);
    void DeregisterCullable(const AudioCullable& cullable);

private:
    void OnCreate() override { instance_ = this; }
    void OnFrame(float seconds) override;

    struct Entry {
        engine::Ref<AudioCullable> cullable;
        engine::Vector3 position;  ///< taken once
    };
    bool IsFar(const Entry& entry) const;

    static inline engine::Ref<AudioCuller> instance_;
    std::vector<Entry> entries_;
};

}  // namespace Sonwick
