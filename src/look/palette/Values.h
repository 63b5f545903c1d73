#pragma once

#include "engine/base/Time.h"
#include "engine/draw/ShaderValues.h"

namespace Tamsel {

/// The shader values that colour the scene.
struct Values {
    using Id = engine::PropertyId;

    static inline const Id StyleTextures = "_paletteTexArray";  ///< column: swatch, row: light, layer: style
    static inline const Id StyleTexelSize = "_styleTexelSize";  ///< 1 / width and 1 / height of a style
    static inline const Id GlobalStyleOffset = "_offsetStyleIndex";
    static inline const Id StyleOffsetRadius = "_offsetStylePosition";
    static inline const Id GlobalLights = "global_lights";
    static inline const Id GlobalLightValue = "_globalLightValue";
    static inline const Id GlobalStroke = "global_stroke";
    static inline const Id AlphaOverride = "_alphaOverride";
    static inline const Id Flip = "_Flip";
    static inline const Id LightingMode = "_lightingMode";
    static inline const Id PlayerPosition = "_playerPosition";
    static inline const Id IgnoreIndex = "_ignoreIndex";  ///< 1: the picture keeps its own colours
    static inline const Id ForceIndex = "_forceIndex";    ///< one swatch for the whole picture; -1: as the picture says
    static inline const Id LayerLightOffset = "_lightOffset";
    static inline const Id RendererLightOffset = "_lightValue";  ///< 0 to 1, from the first row to the last
    static inline const Id UseVertexColours = "_useVertexColor";

    /// Seconds between two refreshes of what follows the palette.
    static constexpr float UpdateRate = 0.1f;

    /// True in the first frame at or after each multiple of so many seconds of game time.
    static bool OnTimerInterval(float seconds) { return engine::Time::Tick(seconds); }
};

}  // namespace Tamsel
