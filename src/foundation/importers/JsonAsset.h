#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/json/Json.h"
#include "foundation/importers/Importers.h"

namespace Tamsel::Parsing {

/// Makes assets out of a JSON file.
class IJsonAssetFormat : public ISerializableInterface {
public:
    /// Throws if the file can't be read.
    virtual std::vector<std::shared_ptr<engine::Asset>> DeserializeAsset(const std::string& path) const = 0;
};

/// The members of a JSON file, by name.
class JsonAsset final : public engine::Asset {
public:
    engine::JsonValue data;

    /// Throws `std::out_of_range` for an unknown one.
    const engine::JsonValue& operator[](std::string_view id) const;
};

/// One asset, called "json".
class JsonData final : public IJsonAssetFormat {
public:
    std::vector<std::shared_ptr<engine::Asset>> DeserializeAsset(const std::string& path) const override;
};

struct ReadJson final : IImporterProcess {
    SerInt<IJsonAssetFormat> jsonFormat;
};

}  // namespace Tamsel::Parsing
