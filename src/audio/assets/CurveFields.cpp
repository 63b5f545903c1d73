/*
 * Reads and writes a curve as its list of keys, building a new curve from loaded ones.
 */
#include "audio/assets/CurveFields.h"

#include "engine/json/Fields.h"

namespace engine {

// Lives in the namespace of Curve::Key, where argument-dependent lookup finds it.
static void Describe(Fields& f, Curve::Key& key)
{
    f("time", key.time)("value", key.value)("inTangent", key.inTangent)("outTangent", key.outTangent);
}

}  // namespace engine

namespace Sonwick {

void DescribeCurve(engine::Fields& f, std::string_view name, engine::Curve& curve)
{
    f(
        name, [&] { return curve.Keys(); },
        [&](std::vector<engine::Curve::Key> keys) { curve = engine::Curve(std::move(keys)); }, engine::Fields::Replace);
}

}  // namespace Sonwick
