/*
 * Checks when two asset references count as equal, and how a JSON file in the temporary directory
 * becomes an asset whose values can be read.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <stdexcept>

#include "engine/base/Files.h"
#include "foundation/importers/JsonAsset.h"

using namespace Tamsel;

TEST(Importers, AssetsAreTheSameByObjectOrPath)
{
    Parsing::JsonAsset one, other;
    ImporterExternalAsset a, b;
    a.asset = &one;
    b.asset = &other;
    a.assetPath = b.assetPath = "Data/dog.json";
    // Either the same path or the same object is enough, so both are tried while the other one
    // differs.
    EXPECT_TRUE(a == b);
    b.assetPath = "Data/cat.json";
    EXPECT_FALSE(a == b);
    b.asset = &one;
    EXPECT_TRUE(a == b);
    EXPECT_TRUE(a.Type() == typeid(Parsing::JsonAsset));

    ImporterSubAsset part;
    part.asset = &one;
    // The kind of reference counts too, even with the same object behind it.
    EXPECT_FALSE(part == a);
}

TEST(Importers, AJsonFileBecomesAnAsset)
{
    const std::string path = std::filesystem::temp_directory_path() / "importers-test.json";
    // A file left over from a broken run would keep the next check from throwing.
    engine::Files::Delete(path);
    const Parsing::JsonData format;
    EXPECT_THROW(format.DeserializeAsset(path), engine::FileError);

    engine::Files::WriteNew(path, R"({"dogs": 13})");
    const auto assets = format.DeserializeAsset(path);
    ASSERT_EQ(assets.size(), 1u);
    // The name is fixed and doesn't come from the file.
    EXPECT_EQ(assets[0]->Name(), "json");
    const auto& json = dynamic_cast<const Parsing::JsonAsset&>(*assets[0]);
    EXPECT_EQ(json["dogs"].AsInteger(), 13);
    EXPECT_THROW(json["cats"], std::out_of_range);
    engine::Files::Delete(path);
}
