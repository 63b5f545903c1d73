#pragma once

#include "engine/interface/Graphic.h"
#include "game/Engine.h"

namespace Scrumble {

/// Lets a pattern wander over its picture.
class RawImageScroller final : public Component {
public:
    Ref<engine::TextureImage> image;
    Vector2 speed;  ///< of the whole texture in a second

protected:
    void OnFrame(float seconds) override
    {
        image->uv.x += speed.x * seconds;
        image->uv.y += speed.y * seconds;
    }
};

}  // namespace Scrumble
