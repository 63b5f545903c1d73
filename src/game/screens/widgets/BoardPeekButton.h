#pragma once

#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/interface/UIPanel.h"

namespace engine {
class ParticleSystem;
}

namespace Scrumble {

/// The eye: while it is held, everything that is open lets the yard be seen. It is there with shops and their popups.
class BoardPeekButton final : public Component, public engine::IPointerDown, public engine::IPointerUp {
public:
    Ref<engine::ParticleSystem> dropletParticles;  ///< fly when it is pressed; may be missing

    void SetShown(bool shown);
    void EnablePeek();
    void DisablePeek();

    void OnPointerDown(engine::PointerEvent&) override { EnablePeek(); }
    void OnPointerUp(engine::PointerEvent&) override { DisablePeek(); }

protected:
    void OnStart() override;
    void OnDisable() override { DisablePeek(); }

private:
    void OnActivePanelUpdated(UIPanel::PanelChanged&) { FollowFront(); }
    void FollowFront();

    bool peeking_ = false;
    Ref<UIPanel> front_;  ///< when it was pressed
};

}  // namespace Scrumble
