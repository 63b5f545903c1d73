#pragma once

#include "engine/tasks/Task.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

/// A piece of interface that sends the pointer to one of its elements when it opens.
class UIContainer : public UIObject {
public:
    Ref<SceneObject> hoveredElementOnActivate;  ///< none: where its reading begins
    int hoveredElementDelayFrames = 1;

    bool SetAsInputTarget() override;
    virtual void DelayedEnable();
    /// Waits `hoveredElementDelayFrames` frames before it calls `DelayedEnable`.
    Task<void> InvokeDelayedEnable();

protected:
    void OnEnable() override;

private:
    SceneObject* FirstElement() const;
};

}  // namespace Scrumble
