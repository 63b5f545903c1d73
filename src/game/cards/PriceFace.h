#pragma once

#include "game/Engine.h"

namespace engine {
class Canvas;
class Image;
class Text;
}  // namespace engine

namespace Scrumble {

class UIButton;

/// The plate with a price on it.
struct PriceFace {
    engine::Image& picture;  ///< takes the colour of the price
    engine::Text& text;
    engine::Canvas* canvas;  ///< these two only if it can be pressed
    UIButton* button;
};
/// Makes the object, of 116 x 64, look like one.
PriceFace BuildPriceFace(SceneObject& object, bool canBePressed);

}  // namespace Scrumble
