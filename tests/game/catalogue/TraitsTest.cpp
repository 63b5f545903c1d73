#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/catalogue/ConstantsTraits.h"

using namespace Scrumble;
namespace Traits = Constants::Traits;
using testing::ElementsAre;

TEST(Traits, AreKnownBeforeTheirIcons)
{
    Traits::InitialiseBehaviours();
    EXPECT_EQ(Traits::AllBehaviourKeys().size(), 16u);
    EXPECT_THAT(Traits::GoodBehaviourKeys(),
                ElementsAre("Barky", "Friendly", "Digs", "Miniature", "Showdog", "Pack", "Extra Good", "Zoomy"));
    EXPECT_THAT(Traits::BadBehaviourKeys(),
                ElementsAre("Crated", "Timid", "Fleas", "Royal", "Fostered", "Sleepy", "Cool", "Stinky"));
    EXPECT_TRUE(Traits::GetTooltip("Extra Good"));
    EXPECT_FALSE(Traits::GetTooltip("ExtraGood"));
    EXPECT_EQ(Traits::ParseID("Extra Good"), "extragood");
    EXPECT_EQ(Traits::ParseID("Digs"), "dig");
    EXPECT_EQ(Traits::ParseID("barks"), "barky");
}

TEST(Traits, FleasDisableTheOthers)
{
    Traits::InitialiseBehaviours();
    const auto* fleas = Traits::GetTooltip("Fleas");
    const auto* barky = Traits::GetTooltip("Barky");
    const ITooltipItem* both[] = {barky, fleas};
    const ITooltipItem* alone[] = {barky};
    using State = ITooltipValidator::ValidationState;
    EXPECT_EQ(barky->Validate(both), State::Disabled);
    EXPECT_EQ(fleas->Validate(both), State::Enabled);
    EXPECT_EQ(barky->Validate(alone), State::Enabled);
}
