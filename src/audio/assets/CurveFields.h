#pragma once

#include <string_view>

#include "engine/base/Curve.h"

namespace engine {
class Fields;
}

namespace Sonwick {

/// A curve in a file is the list of its keys.
void DescribeCurve(engine::Fields& f, std::string_view name, engine::Curve& curve);

}  // namespace Sonwick
