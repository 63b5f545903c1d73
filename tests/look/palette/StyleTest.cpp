/*
 * Checks how a style answers with a colour for a swatch id and a light, and what the settings make
 * of several styles: lookups by name and one layered texture for the shaders. Most tests name the
 * known ids first, build styles and hand them to ParsePalettes, and only then ask for colours or
 * indices. The fixture gathers what is logged above the Info kind and clears the shared static
 * state afterwards, so that no test sees the settings of another.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/draw/Texture.h"
#include "engine/objects/World.h"
#include "engine/view/LineRenderer.h"
#include "look/TestStyles.h"
#include "look/palette/Style.h"
#include "look/palette/Values.h"

using namespace Tamsel;
using engine::Color;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const Color kBlack{0, 0, 0, 1}, kWhite{1, 1, 1, 1}, kRed{1, 0, 0, 1}, kBlue{0, 0, 1, 1};

class Styles : public testing::Test {
protected:
    Styles()
    {
        // The hook holds on to this fixture, so the destructor has to remove it before the members
        // are gone.
        hook_ = engine::Log::AddHook([this](const engine::LogLine& line) {
            if (line.kind != engine::LogKind::Info)
                complaints.push_back(line.text);
        });
    }
    ~Styles() override
    {
        engine::Log::RemoveHook(hook_);
        // Tests point this at settings that live in their own body, which are gone by now.
        Data::styleSettings = nullptr;
        // Statics such as global_replacements, which a test below writes to, outlive the fixture.
        StyleSettings::ResetStatics();
    }
    std::vector<std::string> complaints;

private:
    int hook_;
};

}  // namespace

TEST_F(Styles, AnswerColoursBeforeTheSettingsArePublished)
{
    TestStyles test({"global/white", "rarity/common"});
    const auto style = TestStyles::Style("Day", {{"global/white", kWhite, kWhite}, {"rarity/common", kBlack, kRed}});
    // The test doesn't set Data::styleSettings, so this call alone has to be enough for the style
    // to answer.
    test.settings.ParsePalettes({style});

    EXPECT_EQ(style->GetColor("rarity/common"), kBlack);
    EXPECT_NEAR(style->GetColor("rarity/common", 0.5f).r, 0.5f, 0.01f);
    // The last row stands for 29/30, and the one after it doesn't exist.
    EXPECT_NEAR(style->GetColor("rarity/common", 1).r, 29.0f / 30, 0.01f);
    EXPECT_THAT(complaints, IsEmpty());

    // An unknown id gives white and one complaint. The list was empty just before, so the
    // complaint comes from this very call.
    EXPECT_EQ(style->GetColor("rarity/none"), kWhite);
    EXPECT_THAT(complaints, ElementsAre("Invalid swatch ID rarity/none"));
}

TEST_F(Styles, GiveLinesTheirThicknessOnlyIfTheyHaveOne)
{
    engine::World world;
    auto& line = world.Create("line").Add<engine::LineRenderer>();
    line.width = 0.3f;
    StyleSettings settings;
    // The thickness still has its starting value here, which leaves widths alone. Once it is 0.1,
    // the same call has to find the line by itself, as nobody hands it over.
    settings.OnValueChanged();
    EXPECT_FLOAT_EQ(line.width, 0.3f);
    settings.thickness = 0.1f;
    settings.OnValueChanged();
    EXPECT_FLOAT_EQ(line.width, 0.1f);
}

TEST_F(Styles, RoundsTheLightToTheNearestEvenRow)
{
    TestStyles test({"a"});
    const auto style = TestStyles::Style("Day", {{"a", kBlack, kWhite}});
    test.settings.ParsePalettes({style});
    // Row n holds the colour for n/30, so from black to white the red times 30 gives the row back.
    // 0.15 * 30 = 4.5 goes to 4 and 0.25 * 30 = 7.5 goes to 8, each to its even neighbour. A light
    // of -2 ends at row 0.
    const auto row = [&](float light) { return std::lround(style->GetColor("a", light).r * 30); };
    EXPECT_EQ(row(0.15f), 4);
    EXPECT_EQ(row(0.25f), 8);
    EXPECT_EQ(row(-2), 0);
}

TEST_F(Styles, StandInOneTextureForTheShaders)
{
    TestStyles test({"a", "b"});
    const auto first = TestStyles::Style("Day", {{"a", kRed, kRed}, {"b", kRed, kRed}});
    const auto night = TestStyles::Style("Night", {{"a", kBlack, kBlack}, {"b", kBlack, kBlack}});
    const auto day = TestStyles::Style("Day", {{"a", kBlue, kBlue}, {"b", kBlue, kBlue}});
    // Three styles with two names make two layers, Day in 0 and Night in 1, while AllStyles keeps
    // all three.
    test.settings.ParsePalettes({first, night, day});

    const auto texture = engine::GlobalShaderValues().GetTexture(Values::StyleTextures);
    ASSERT_TRUE(texture);
    // A swatch id takes a column and a step of light a row, so pixel (1, 29, 0) is the last row of
    // "b" in Day. The texel size is one over width and height.
    EXPECT_EQ(texture->Width(), 2);
    EXPECT_EQ(texture->Height(), 30);
    ASSERT_EQ(texture->Layers(), 2);
    EXPECT_EQ(texture->Pixel(1, 29, 0), kBlue) << "the later style of a name, in the place of the earlier one";
    EXPECT_EQ(texture->Pixel(0, 0, 1), kBlack);
    EXPECT_EQ(engine::GlobalShaderValues().GetVector(Values::StyleTexelSize), (engine::Vector4{0.5f, 1.0f / 30, 0, 0}));
    EXPECT_EQ(test.settings.AllStyles().size(), 3u);
}

TEST_F(Styles, FailToLoadWhenTheyDontFitTogether)
{
    TestStyles test({"a"});
    EXPECT_THROW(test.settings.ParsePalettes({}), std::runtime_error);
    const auto day = TestStyles::Style("Day", {{"a", kRed, kRed}}),
               night = TestStyles::Style("Night", {{"a", kRed, kRed}});
    // The styles share one texture, so their rows have to match in number. A single style that
    // differs makes the whole call throw, as an empty list does.
    night->pointsPerGradient = 10;
    EXPECT_THROW(test.settings.ParsePalettes({day, night}), std::runtime_error);
}

TEST_F(Styles, TakeASwatchFromTheirLastPaletteThatHasIt)
{
    TestStyles test({"a", "b", "lost"});
    const auto style = TestStyles::Style("Day", {{"a", kRed, kRed}, {"b", kRed, kRed}});
    // Now "b" is in both palettes and the later one wins, while "a" is still found in the first.
    // "lost" is in neither: it comes out clear and is complained about once.
    style->paletteLibraries.push_back(TestStyles::Palette({{"b", kBlue, kBlue}}));
    test.settings.ParsePalettes({style});
    EXPECT_EQ(style->GetColor("a"), kRed);
    EXPECT_EQ(style->GetColor("b"), kBlue);
    EXPECT_EQ(style->GetColor("lost"), Color::Clear());
    EXPECT_THAT(complaints, ElementsAre("StyleLibrary.GenerateTexture - Day StyleLibrary - Could not find style swatch "
                                        "for static ID lost"));
}

TEST_F(Styles, AreFoundByNameAndTheirSwatchesToo)
{
    // An id that is listed twice keeps its first place, so the index of global/white is 0.
    TestStyles test({"global/white", "global/cream", "global/white"});
    // The dot in the name of the style is a slash when it is looked up.
    test.settings.ParsePalettes(
        {TestStyles::Style("Yard.Day", {{"global/white", kWhite, kWhite}, {"global/cream", kRed, kRed}})});

    IStyle* style = nullptr;
    EXPECT_TRUE(test.settings.TryGetStyle("Yard/Day", style));
    EXPECT_EQ(style, test.settings.AllStyles().front().get());
    // A failed lookup overwrites the result, with nullptr here and with -1 for an index, so an
    // earlier answer can't be taken for a new one.
    EXPECT_FALSE(test.settings.TryGetStyle("Yard/Night", style));
    EXPECT_EQ(style, nullptr);

    int index = 5;
    EXPECT_TRUE(test.settings.TryGetSwatchIndex("global/white", index));
    EXPECT_EQ(index, 0);
    EXPECT_FALSE(test.settings.TryGetSwatchIndex("Global/white", index));
    EXPECT_EQ(index, -1);
    // The replacement leads from an id that isn't known to one that is, and the index is that of
    // global/cream.
    StyleSettings::global_replacements["old"] = "global/cream";
    EXPECT_TRUE(test.settings.TryGetSwatchIndex("old", index));
    EXPECT_EQ(index, 1);

    std::string closest;
    // The last argument limits how far the text may be from an id: global/crem lacks one letter,
    // while "cat" is close to none.
    EXPECT_TRUE(test.settings.Search("global/crem", closest, 2));
    EXPECT_EQ(closest, "global/cream");
    EXPECT_FALSE(test.settings.Search("cat", closest, 2));
}

TEST_F(Styles, OfTheTreeKindBorrowColoursWithoutEndlessRings)
{
    TestStyles test({"fur", "collar", "self", "ring"});
    // This style is put together by hand and doesn't go through ParsePalettes, so the settings are
    // set here instead.
    Data::styleSettings = &test.settings;
    const auto swatch = [](const char* id, Color color) {
        auto made = std::make_shared<PaletteSwatch>();
        made->SetID(id);
        made->gradient.SetColorKeys({{color, 0}});
        return made;
    };
    // An override has no colour of its own, just the id of the swatch to take it from, so it can
    // name itself or be part of a ring.
    const auto borrow = [](const char* id, const char* from) {
        auto made = std::make_shared<SwatchOverrideAsset>();
        made->SetID(id);
        made->TargetSwatchID = from;
        return made;
    };
    const auto inner = std::make_shared<PaletteAsset>();
    inner->SetID("inner");
    // Each of the two rings asks the other, which would never end if it were simply followed. The
    // answer is white, as for "self".
    inner->SubAssets = {swatch("fur", kRed), borrow("ring", "ring2"), borrow("ring2", "ring")};
    Style style;
    style.SetID("Day");
    style.pointsPerGradient = 2;
    // "fur" is here twice, black at the top and red inside of inner. Colours take the last one,
    // and "collar" borrows that red, but GetAnySwatch returns the first.
    style.SubAssets = {swatch("fur", kBlack), inner, borrow("collar", "fur"), borrow("self", "self")};

    ASSERT_TRUE(style.Texture());
    EXPECT_EQ(style.GetColor("fur", 0), kRed) << "the last of two with one id";
    EXPECT_EQ(dynamic_cast<PaletteSwatch*>(style.GetAnySwatch("fur"))->gradient.Evaluate(0), kBlack);
    EXPECT_EQ(style.GetColor("collar", 0.5f), kRed);
    EXPECT_EQ(style.GetColor("self", 0), kWhite);
    EXPECT_EQ(style.GetColor("ring", 0), kWhite);
    EXPECT_THAT(complaints, testing::Contains("PaletteSwatchOverride.CalculateColor - self Recursive call found!"));
    EXPECT_EQ(style.GetPaletteObjects().size(), 6u);

    std::string closest;
    // Even with no distance allowed, upper and lower case are the same to Search, unlike to
    // TryGetSwatchIndex. The answer starts with the id of the asset that was searched.
    EXPECT_TRUE(inner->Search("FUR", closest, 0));
    EXPECT_EQ(closest, "inner/fur");
}
