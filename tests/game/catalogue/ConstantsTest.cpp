/*
 * Pins down the fixed tables and small conversions of the game: sizes and their names, goals,
 * colours, tags, dog wash offers, hand layout and coloured log text. Most expectations are literal
 * values, so a changed table shows up here at once. Two tests replace shared state, the colour
 * source and the random source of the weighted picks.
 */
#include <gtest/gtest.h>

#include <map>

#include "foundation/chance/WeightedItemExtensions.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsDogWash.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/catalogue/ConstantsUI.h"
#include "game/catalogue/ScrumbleExtensions.h"

using namespace Scrumble;

TEST(Constants, SizesConvertThereAndBack)
{
    // Converts each size to its three names and back, so two sizes that shared a name would fail.
    for (int size = Constants::ACE_SIZE; size <= Constants::KING_SIZE; ++size) {
        SCOPED_TRACE(size);
        EXPECT_EQ(Constants::LabelToSize(Constants::SizeToLabel(size)), size);
        EXPECT_EQ(Constants::ImageToSize(Constants::SizeToImage(size)), size);
        EXPECT_EQ(Constants::PrefabToSize(Constants::SizeToPrefab(size)), size);
        EXPECT_EQ(Constants::PrefabToLabel(Constants::SizeToPrefab(size)), Constants::SizeToLabel(size));
    }
    // Both neighbours of the valid range and a negative size. Each conversion has its own
    // placeholder instead of failing.
    for (const int none : {-1, 0, 14}) {
        EXPECT_EQ(Constants::SizeToLabel(none), "MISSING");
        EXPECT_EQ(Constants::SizeToImage(none), "TempCard");
        EXPECT_EQ(Constants::SizeToPrefab(none), "");
    }
    // Near misses: names are compared exactly, including case and blanks. Dog-x11 is unknown
    // because size 11 is written Dog-xJ.
    for (const char* none : {"", "1", "a", " A", "Dog-x11", "Dog-x0", "dog-x1", "ace"}) {
        EXPECT_EQ(Constants::ImageToSize(none), -1) << none;
        EXPECT_EQ(Constants::PrefabToSize(none), -1) << none;
        EXPECT_EQ(Constants::LabelToSize(none), -1) << none;
        EXPECT_EQ(Constants::PrefabToLabel(none), "Missing") << none;
    }
    EXPECT_EQ(Constants::SizeToPrefab(10), "Dog-x10");
    EXPECT_EQ(Constants::SizeToPrefab(11), "Dog-xJ");
}

TEST(Constants, GoalsGrow)
{
    // A goal before the first one still has to be positive.
    EXPECT_GT(Constants::PlayerPointsLookup(-1, false), 0);
    bool isHarder = false;  // in an endless run, from some goal on
    for (int i = 1; i < 100; ++i) {
        const int plain = Constants::PlayerPointsLookup(i, false), endless = Constants::PlayerPointsLookup(i, true);
        EXPECT_GT(plain, Constants::PlayerPointsLookup(i - 1, false)) << i;
        EXPECT_GT(endless, Constants::PlayerPointsLookup(i - 1, true)) << i;
        // Once set it stays set, so the check below demands a single switch. If endless goals
        // first were higher at goal 9, an equal one at goal 10 would fail.
        isHarder = isHarder || endless > plain;
        EXPECT_EQ(endless > plain, isHarder) << i;
    }
    EXPECT_TRUE(isHarder);
    // Far beyond a normal run the growing number could leave the range of int. A result of 0 or
    // less would make the goal worthless.
    EXPECT_GT(Constants::PlayerPointsLookup(2000, true), 0) << "a goal that is met at once";
}

TEST(Constants, ColoursComeFromTheStyle)
{
    // Without a colour source each key gives white, even the one for black.
    EXPECT_EQ(Constants::GetColour("global/black"), Color::White());
    EXPECT_EQ(Constants::TooltipDefaultColours().border, Color::Clear());

    std::string asked;
    // Stands in for the style: it notes the key and always answers black, so the colour proves
    // that the source was asked and the key proves for what.
    Constants::SetColourSource([&](const std::string& key) {
        asked = key;
        return Color::Black();
    });
    using Tamsel::Rarity;
    // The weight itself names the rarity. A locked one or an unknown weight such as 100 asks for
    // plain white.
    const std::pair<Rarity, const char*> cases[] = {
        {70, "rarity/common"},   {24, "rarity/uncommon"},          {5, "rarity/rare"},
        {1, "rarity/legendary"}, {Rarity::Locked, "global/white"}, {100, "global/white"}};
    for (const auto& [rarity, key] : cases) {
        EXPECT_EQ(Constants::RarityToColour(rarity), Color::Black());
        EXPECT_EQ(asked, key);
    }
    // The source refers to a local string, so it must be taken out before the test returns.
    Constants::SetColourSource({});
}

TEST(Constants, TagsAreKnownByTheirTitles)
{
    Constants::Tags::InitialiseBehaviours();
    EXPECT_EQ(Constants::Tags::All().size(), 125u);
    EXPECT_EQ(Constants::Tags::All().front(), "Small & Mighty");
    EXPECT_TRUE(Constants::Tags::WithFlag(Constants::Tags::Goal).empty());
    // Asking for no flags filters nothing and keeps the order.
    EXPECT_EQ(Constants::Tags::WithFlag(Constants::Tags::NoFlags), Constants::Tags::All());

    // Addresses follow the title in lower case with underscores. A hyphen inside a word vanishes,
    // so K-9000 becomes k9000. Teamwork shows that an address may also differ from its title.
    const std::pair<const char*, const char*> sprites[] = {
        {"Small & Mighty", "sprite_small_mighty"},
        {"Over K-9000", "sprite_over_k9000"},
        {"Where'd you get that", "sprite_whered_you_get_that"},
        {"Extra... Extra Good", "sprite_extra_extra_good"},
        {"Teamwork", "sprite_golden_pals"},
    };
    for (const auto& [title, sprite] : sprites) {
        const auto* tag = Constants::Tags::GetTooltip(title);
        ASSERT_TRUE(tag) << title;
        EXPECT_EQ(tag->spriteAddress, sprite);
    }
    // Titles are matched with their exact case.
    EXPECT_FALSE(Constants::Tags::GetTooltip("Best in Show"));
    EXPECT_EQ(Constants::Tags::GetTooltip("Best In Show")->Rarity, Constants::Tags::Rarity::Rare);

    EXPECT_EQ(Constants::Tags::RarityShapeAddress(Tamsel::Rarity::Uncommon), "tag_shape_uncommon");
    EXPECT_EQ(Constants::Tags::RarityShapeAddressLocked(Tamsel::Rarity::Common), "tag_shape_common_locked");
    // Whatever is not one of the known rarities gets the legendary shape.
    for (const Tamsel::Rarity other : {Tamsel::Rarity::Locked, Tamsel::Rarity::Custom, Tamsel::Rarity(3)})
        EXPECT_EQ(Constants::Tags::RarityShapeAddress(other), "tag_shape_legendary");
}

TEST(Constants, TheDogWashOffersWhatFitsTheDeck)
{
    namespace DogWash = Constants::DogWash;
    // A fixed seed gives the same offers in each run, so the tolerances below cannot fail by
    // chance.
    Tamsel::WeightedItemExtensions::SetRandom(Tamsel::RandomSource(5));
    std::map<std::string, int> offered;
    constexpr int kOffers = 20000;
    for (int i = 0; i < kOffers; ++i)
        ++offered[DogWash::GetRandomItem().ID()];
    // This must come before the lookups by name, because the index operator of a map would add a
    // missing name and change the size.
    EXPECT_EQ(offered.size(), 3u) << "Pamper is offered otherwise";
    // Cut should come up about 4000 times and Wash about 8000 times, which leaves about 8000 for
    // the third item.
    EXPECT_NEAR(offered["Cut"], kOffers / 5, 300) << "there is nothing to cut from an empty deck";
    EXPECT_NEAR(offered["Wash"], kOffers * 2 / 5, 300);

    EXPECT_FALSE(DogWash::GetTooltip("cut"));
    const CardDataPtr card = DogWash::GetTooltip("Style")->CreateCardDataInstance();
    EXPECT_EQ(card->Image(), "Card_DW_Style");
    EXPECT_EQ(card->BaseDogPrefab(), "");
    EXPECT_EQ(card->Behaviours(), (std::vector<std::string>{"Style", "DogWashStyle"}));
    EXPECT_FALSE(Constants::IsPlayableCard(*card));
    // Two cards made from the same offer must still be told apart by their names.
    EXPECT_NE(card->IDName(), DogWash::GetTooltip("Style")->CreateCardDataInstance()->IDName());
}

TEST(Constants, LargeHandsOverlapMore)
{
    // The spacing shrinks as the hand grows and then stops: 9 and 12 cards share the same values.
    const std::tuple<int, float, float> cases[] = {{3, 12, 0}, {5, -86, 120}, {9, -144, 276}, {12, -144, 276}};
    for (const auto& [cards, spacing, gap] : cases) {
        EXPECT_EQ(Constants::UI::PlayerCardSpacing(cards), spacing) << cards;
        EXPECT_EQ(Constants::UI::PlayerCardSpacerSize(cards), gap) << cards;
    }
}

TEST(Constants, LogLinesAreColoured)
{
    // Half of 255 is 127.5 and is cut down to 7F, not rounded up to 80. Alpha is written too.
    EXPECT_EQ(Colorize("Woof", Color{1, 0.5f, 0, 1}), "<color=#FF7F00FF>Woof</color>");
    EXPECT_EQ(Colorize("Woof", "red"), "<color=red>Woof</color>");
}
