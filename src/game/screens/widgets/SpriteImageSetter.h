#pragma once

#include <memory>
#include <string>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

class IndexVariable;

/// Shows the picture of what is chosen: a garden, a collar. Turning the wheel over it chooses another.
class SpriteImageSetter final : public Component, public engine::IScroll {
public:
    Ref<engine::Image> image;
    std::shared_ptr<IndexVariable> spriteIndexVariable;
    std::string spriteID = "icon";  ///< which picture of the chosen thing
    bool useYAxis = true;
    bool ignoreScroll = false;
    bool playsSound = true;  ///< that of a newly chosen collar

    void SetSprite(SpritePtr sprite);
    /// Follows the option.
    void SetSprite(int);
    void OnScroll(engine::PointerEvent& event) override;

protected:
    void OnCreate() override;

private:
    void ShowChosen();
};

}  // namespace Scrumble
