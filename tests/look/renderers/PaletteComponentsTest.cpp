/*
 * Puts palette components on pictures in a world that isn't drawn, lets time pass and reads what
 * arrives in the material, the properties or the colour of the picture. Modifiers are shared
 * objects that change a value one after the other when the component updates. So a test sets up or
 * changes modifiers first, then advances the time, and only then looks at the result.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/objects/SceneObject.h"
#include "look/TestStyles.h"
#include "look/palette/Values.h"
#include "look/renderers/LightValues.h"
#include "look/renderers/PaletteMod.h"
#include "look/renderers/PaletteMods.h"
#include "look/renderers/PaletteRenderer.h"
#include "look/renderers/PaletteSprite.h"
#include "look/renderers/PaletteTest.h"
#include "look/renderers/PaletteUpdater.h"

using namespace Tamsel;
using engine::SpriteRenderer;

namespace {

// Shared, so that a test can keep the modifier and change it while a component is using it.
std::shared_ptr<FloatMods::Mods::OffsetValue> Offset(float offset)
{
    return std::make_shared<FloatMods::Mods::OffsetValue>(offset);
}

/// Doubles what its owner varies by.
struct Variation final : FloatMods::Mods::ISimpleComparison<PaletteObjectBase> {
    float CompareValue(float current, const PaletteObjectBase& owner) override
    {
        return current + 2 * owner.varianceRange;
    }
};

class PaletteComponents : public testing::Test {
protected:
    SpriteRenderer& Picture() { return runtime.world.Create("picture").Add<SpriteRenderer>(); }

    engine::Runtime runtime{{.draws = false}};
};

}  // namespace

TEST_F(PaletteComponents, StartAtTheirLightAndEaseAfterwards)
{
    SpriteRenderer& picture = Picture();
    auto& palette = picture.Object().Add<PaletteRenderer>();
    const auto first = Offset(0.25f);
    // The offsets add up to 0.5 and the empty entry is passed over. The first update takes that
    // value at once instead of easing towards it from 0.
    palette.ValueMods = {first, nullptr, Offset(0.25f)};
    runtime.Advance(0.2);
    EXPECT_FLOAT_EQ(picture.OwnMaterial().GetFloat(Values::RendererLightOffset), 0.5f);

    // The target is now 0.75 + 0.25 = 1. Soon after, the value has left 0.5 but is still below
    // 0.9; five seconds later it has arrived, give or take 0.001.
    first->offset = 0.75f;
    runtime.Advance(0.11);
    const float onTheWay = picture.OwnMaterial().GetFloat(Values::RendererLightOffset);
    EXPECT_GT(onTheWay, 0.5f);
    EXPECT_LT(onTheWay, 0.9f);
    runtime.Advance(5);
    EXPECT_NEAR(picture.OwnMaterial().GetFloat(Values::RendererLightOffset), 1, 0.001f);
}

TEST_F(PaletteComponents, TellTheirModifiersWhoAsks)
{
    auto& palette = Picture().Object().Add<PaletteRenderer>();
    palette.varianceRange = 0.25f;
    // From a start of 0 this gives 0 + 2 * 0.25 = 0.5, which needs the palette to pass itself as
    // the owner.
    palette.ValueMods = {std::make_shared<Variation>()};
    runtime.Advance(0.2);
    EXPECT_FLOAT_EQ(palette.ValueTarget, 0.5f);
}

TEST_F(PaletteComponents, DriveAnyShaderValueOfAPicture)
{
    SpriteRenderer& picture = Picture();
    auto& palette = picture.Object().Add<PaletteMod>();
    palette.AddShaderValueModifier("_Rust", Offset(1));
    // For one shader value the later offset decides: the result is 3 and not the sum of 4, unlike
    // in ValueMods, where offsets add up.
    palette.AddShaderValueModifier("_Rust", Offset(3));
    runtime.Advance(0.2);
    EXPECT_EQ(picture.properties.GetFloat("_Rust"), 3);
    EXPECT_TRUE(palette.ValueMods.empty()) << "no variance, so nothing to add";

    auto& varied = Picture().Object().Add<PaletteMod>();
    // A variance range makes the component add one modifier of its own. The range is the whole
    // width, so 0.5 allows from -0.25 to 0.25.
    varied.varianceRange = 0.5f;
    runtime.Advance(0.2);
    EXPECT_EQ(varied.ValueMods.size(), 1u);
    EXPECT_LE(std::abs(varied.Variance), 0.25f);
}

TEST_F(PaletteComponents, GiveEachOfSeveralPicturesItsOwnLightAndASwatch)
{
    TestStyles styles({"global/white", "global/cream"});
    Data::styleSettings = &styles.settings;
    SpriteRenderer* pictures[] = {&Picture(), &Picture(), &Picture()};
    auto& palette = runtime.world.Create("all").Add<PaletteUpdater>();
    palette.Targets = {pictures[0], pictures[1], pictures[2]};
    runtime.Advance(0.05);
    // With no modifier to pick a swatch the index is -1.
    EXPECT_EQ(pictures[2]->properties.GetInt(Values::ForceIndex), -1);

    const auto perIndex = std::make_shared<FloatMods::Mods::OffsetPerIndex>();
    perIndex->initialOffset = 0.5f;
    perIndex->offsetPerIndex = 0.1f;
    palette.LightValueModifiers = {perIndex};
    // global/cream is the second known id, so its index is 1. The unknown id after it leaves that
    // index as it is.
    palette.SwatchIndexModifiers = {std::make_shared<PaletteMods::GetSwatchFromID>("global/cream"),
                                    std::make_shared<PaletteMods::GetSwatchFromID>("global/none")};
    // The picture that is gone is passed over but keeps its place in the count: the last one is
    // still number 2 and gets 0.5 + 2 * 0.1 = 0.7, not 0.6.
    pictures[1]->Object().DestroyNow();
    runtime.Advance(0.11);
    EXPECT_FLOAT_EQ(pictures[0]->properties.GetFloat(Values::RendererLightOffset), 0.5f);
    EXPECT_FLOAT_EQ(pictures[2]->properties.GetFloat(Values::RendererLightOffset), 0.7f);
    EXPECT_EQ(pictures[0]->properties.GetInt(Values::ForceIndex), 1);
}

TEST_F(PaletteComponents, HoldOnToTheColourThatNamesTheSwatch)
{
    SpriteRenderer& picture = Picture();
    // Added disabled, so that the sample colour is set before the component first runs. Enabling
    // it colours the picture at once, without a frame in between.
    auto& palette = picture.Object().AddDisabled<PaletteSprite>();
    palette.sampleColor = {1, 0, 0, 1};
    palette.SetEnabled(true);
    EXPECT_EQ(picture.color, (engine::Color{1, 0, 0, 1}));
    // A colour set from elsewhere is pulled back only part of the way: after a second the red is
    // between 0.3 and 0.5 instead of 1.
    picture.color = {0, 0, 0, 1};
    runtime.Advance(1);
    EXPECT_GT(picture.color.r, 0.3f);
    EXPECT_LT(picture.color.r, 0.5f);
}

TEST_F(PaletteComponents, TellTheShaderHowAPictureIsTurned)
{
    SpriteRenderer& picture = Picture();
    picture.flipX = true;
    picture.color.a = 0.5f;
    auto& palette = picture.Object().Add<PaletteTest>();
    runtime.Advance(0.05);
    // A flipped axis is -1 and the others are 1; the alpha comes from the colour of the picture.
    EXPECT_EQ(picture.OwnMaterial().GetVector(Values::Flip), (engine::Vector4{-1, 1, 1, 1}));
    EXPECT_EQ(picture.OwnMaterial().GetFloat(Values::AlphaOverride), 0.5f);
    // From here on the material keeps its last values, so x stays -1 although the picture is
    // turned back.
    palette.ignoreUpdate = true;
    picture.flipX = false;
    runtime.Advance(0.05);
    EXPECT_EQ(picture.OwnMaterial().GetVector(Values::Flip).x, -1);
}

TEST(LightValues, AreMappedAndMoved)
{
    const Tamsel::Rendering::MapValueToRange map;
    // The range from 0 to 1 is stretched to -1 to 1, as 2 * value - 1. Both modifiers change the
    // number in place, so the offset is added to what the map left: 0.5 becomes 0 and then 2.
    for (const auto& [value, expected] : {std::pair{0.0f, -1.0f}, {0.5f, 0.0f}, {1.0f, 1.0f}}) {
        float light = value;
        map.CalculateValue(light);
        EXPECT_EQ(light, expected);
        Tamsel::Rendering::OffsetValue(2).CalculateValue(light);
        EXPECT_EQ(light, expected + 2);
    }
    // Values outside aren't clamped: 3 is one and a half times the range from 0 to 2, and 10 + 1.5
    // * 10 = 25.
    EXPECT_EQ(map.MapInRange(3, {0, 2}, {10, 20}), 25);
}
