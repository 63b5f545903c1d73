#pragma once

#include "engine/json/Json.h"

namespace engine {
struct DataClass;
}

namespace Scrumble {

/// What the game has to know of its drawings: outlines, anchors, places on the screen.
///
///     const auto shapes = engine::Assets::LoadNow<Table>("tables/shapes");
///     shapes->values["group1"]["Q"]["diameter"].AsNumber();
struct Table {
    engine::JsonValue values;

    /// For `Assets::SetDataClasses`.
    static engine::DataClass Class();
};

}  // namespace Scrumble
