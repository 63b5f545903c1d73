#pragma once

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Shakes the picture below it when something can't be paid.
class FailToBuyFeedback final : public engine::Component {
public:
    /// That of the current match, or null.
    static FailToBuyFeedback* Instance() { return instance_.Get(); }
    static void ResetStatics() { instance_ = nullptr; }

    /// The sound of it too, from that place.
    static void Refuse(Vector3 place);
    void FailToBuy();

private:
    void OnCreate() override;

    Ref<SceneObject> child_;
    int shakes_ = 0;
    static inline Ref<FailToBuyFeedback> instance_;
};

}  // namespace Scrumble
