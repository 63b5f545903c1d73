/*
 * Checks the trait tables without a match or a component library: filling them is enough for keys,
 * tooltips, id parsing and validation. Both tests fill the tables themselves, so neither relies on
 * the other.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/catalogue/ConstantsTraits.h"

using namespace Scrumble;
namespace Traits = Constants::Traits;
using testing::ElementsAre;

TEST(Traits, AreKnownBeforeTheirIcons)
{
    Traits::InitialiseBehaviours();
    // Random picks go by the order, so new ones come at the end.
    const auto first = [](std::vector<std::string> keys) {
        // Compares the first eight keys, so that later additions at the end do not matter. A list
        // that is too short would be filled up with empty strings and fail.
        keys.resize(8);
        return keys;
    };
    EXPECT_THAT(first(Traits::GoodBehaviourKeys()),
                ElementsAre("Barky", "Friendly", "Digs", "Miniature", "Showdog", "Pack", "Extra Good", "Zoomy"));
    EXPECT_THAT(first(Traits::BadBehaviourKeys()),
                ElementsAre("Crated", "Timid", "Fleas", "Royal", "Fostered", "Sleepy", "Cool", "Stinky"));
    EXPECT_TRUE(Traits::GetTooltip("Extra Good"));
    EXPECT_FALSE(Traits::GetTooltip("ExtraGood"));
    EXPECT_EQ(Traits::ParseID("Extra Good"), "extragood");
    // Parsing does more than drop blanks and capitals: some spellings lead to another form.
    EXPECT_EQ(Traits::ParseID("Digs"), "dig");
    EXPECT_EQ(Traits::ParseID("barks"), "barky");
}

TEST(Traits, FleasDisableTheOthers)
{
    Traits::InitialiseBehaviours();
    const auto* fleas = Traits::GetTooltip("Fleas");
    const auto* barky = Traits::GetTooltip("Barky");
    // The traits that are taken to be together on one card.
    const ITooltipItem* both[] = {barky, fleas};
    const ITooltipItem* alone[] = {barky};
    using State = ITooltipValidator::ValidationState;
    // Fleas switch off good and bad traits alike, but not themselves.
    for (const char* other : {"Barky", "Showdog", "Fostered"})
        EXPECT_EQ(Traits::GetTooltip(other)->Validate(both), State::Disabled) << other;
    EXPECT_EQ(fleas->Validate(both), State::Enabled);
    EXPECT_EQ(barky->Validate(alone), State::Enabled);
}
