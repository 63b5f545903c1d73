/*
 * Tells the asset system how to make an empty table and how to fill it from JSON.
 */
#include "game/catalogue/Table.h"

#include "engine/assets/Assets.h"

namespace Scrumble {

engine::DataClass Table::Class()
{
    return {"Table", [](const std::string&) { return engine::AnyAsset(std::make_shared<Table>()); },
            [](const engine::AnyAsset& asset, const engine::JsonValue& json, std::string_view) {
                // Replaces the whole content of the table.
                asset.As<Table>()->values = json;
            },
            [](const engine::AnyAsset&) {}};
}

}  // namespace Scrumble
