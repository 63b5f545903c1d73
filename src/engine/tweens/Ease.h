#pragma once

namespace engine {

/// How a motion speeds up and slows down: `In` starts gently, `Out` arrives gently.
enum class Ease {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,  ///< goes a little too far
    InElastic,
    OutElastic,
    InOutElastic,
    InBounce,
    OutBounce,
    InOutBounce,
};

/// The share of the way at a share of the time, both from 0 to 1. Some eases leave that range on the way.
float Evaluate(Ease ease, float time);

}  // namespace engine
