#pragma once

#include "audio/music/MusicTrigger.h"
#include "engine/objects/Component.h"
#include "foundation/Game.h"
#include "game/Engine.h"

namespace Scrumble {

/// Which song a run has: endless mode has one of its own, also when such a run is continued.
class YardMusic final : public Component {
public:
    Ref<Sonwick::MusicTrigger> yard, endless;

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnEndlessModeStarted(Tamsel::Game::Event::EndlessModeStarted&);

    bool hasBegun_ = false;
};

}  // namespace Scrumble
