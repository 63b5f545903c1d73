/*
 * Reads a JSON file into a single asset and looks up its members by name. Failures come out as
 * exceptions whose text names the asset or the path.
 */
#include "foundation/importers/JsonAsset.h"

#include <stdexcept>

#include "engine/base/Files.h"

namespace Tamsel::Parsing {

const engine::JsonValue& JsonAsset::operator[](std::string_view id) const
{
    if (!data.Has(id))
        throw std::out_of_range("There is no \"" + std::string(id) + "\" in " + Name());
    return data[id];
}

std::vector<std::shared_ptr<engine::Asset>> JsonData::DeserializeAsset(const std::string& path) const
{
    std::string error;
    const auto asset = std::make_shared<JsonAsset>();
    asset->SetName("json");
    asset->data = engine::ParseJson(engine::Files::Read(path), &error);
    // Parsing reports failure through this text; an empty one counts as success.
    if (!error.empty())
        throw std::runtime_error(path + ": " + error);
    return {asset};
}

}  // namespace Tamsel::Parsing
