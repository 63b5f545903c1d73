/*
 * Checks the traits of dogs one by one and in pairs: their overlays, their effect on scale, mass,
 * friction and collisions, and what is left when a trait is taken away. Traits are given through
 * Put, Lay or AddTrait and show up both on the live dog and on its record, so several tests look
 * at both. Some effects are there as soon as a call returns, while others are looked at after the
 * match has run on; the places where no time passes are deliberate.
 */
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/GameEvents.h"
#include "game/yard/YardTest.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Royal.h"
#include "game/yard/traits/Showdog.h"
#include "game/yard/traits/Sleepy.h"
#include "game/yard/traits/Timid.h"
#include "game/yard/traits/TraitTable.h"
#include "support/Listening.h"

using namespace Scrumble;

namespace {

class TraitTest : public YardTest {
protected:
    static bool Shows(const Dog& dog, const char* overlay)
    {
        // A missing overlay counts as hidden, just like an inactive one.
        const SceneObject* object = dog.Object().FindDescendant(overlay);
        return object && object->IsActive();
    }
};

}  // namespace

TEST_F(TraitTest, EachHasTheKeywordThatItIsMadeBy)
{
    // Runs over the catalogue itself, so a new keyword is covered without a change here; it needs
    // a trait with the same ID, a matching good or bad mark, and an overlay on the dog.
    for (const std::string& keyword : Constants::Traits::AllBehaviourKeys()) {
        SCOPED_TRACE(keyword);
        const Dog& dog = Put(5, 0, 0, {keyword});
        const Trait* trait = dog.TryGetTrait(keyword);
        ASSERT_TRUE(trait);
        EXPECT_EQ(trait->ID(), keyword);
        EXPECT_NE(trait->IsGoodBehaviour(), Constants::Traits::IsBad(keyword));
        EXPECT_TRUE(dog.Object().FindDescendant(TraitRow::Find(keyword)->look)) << "the dog can't show it";
        // No frame runs in this loop, so the dog has to go at once or the next would be put into
        // it.
        dog.Object().DestroyNow();
    }
}

TEST_F(TraitTest, FleasSwitchTheOthersOff)
{
    Dog& dog = Put(5, 0, 0, {"Fleas", "Showdog", "Royal"});
    match.Advance(0.5);
    EXPECT_FALSE(dog.TryGetTrait<Showdog>()->IsEnabled());
    EXPECT_FALSE(Shows(dog, "Ribbon"));
    EXPECT_TRUE(Shows(dog, "Fleas"));
    // A Five has scale 0.5 and Royal makes that 0.75, so 0.5 here means that Fleas have switched
    // Royal off too.
    EXPECT_NEAR(dog.Object().LocalScale().x, 0.5f, 0.01f);

    EXPECT_TRUE(dog.RemoveTrait("Fleas"));
    // Checked before any time passes: the trait and its ribbon come back within the call. The
    // scale and the Fleas overlay are checked half a second later.
    EXPECT_TRUE(dog.TryGetTrait<Showdog>()->IsEnabled()) << "at once";
    EXPECT_TRUE(Shows(dog, "Ribbon"));
    EXPECT_EQ(dog.EntityData()->Behaviours(), (std::vector<std::string>{"Showdog", "Royal"}));
    match.Advance(0.5);
    EXPECT_FALSE(Shows(dog, "Fleas"));
    EXPECT_NEAR(dog.Object().LocalScale().x, 0.75f, 0.01f);
    EXPECT_FALSE(dog.RemoveTrait("Fleas"));
}

TEST_F(TraitTest, OneThatIsTakenAndGivenBackStays)
{
    Dog& dog = Put(5, 0, 0, {"Royal", "Showdog", "Crated"});
    match.Advance(0.5);
    // No frame runs between taking and giving back, so anything a removal leaves for later must
    // not hit the new trait of the same name.
    for (const char* trait : {"Royal", "Showdog", "Crated"}) {
        EXPECT_TRUE(dog.RemoveTrait(trait));
        EXPECT_FALSE(dog.HasTrait(trait));
        EXPECT_FALSE(dog.CreateCopy()->HasTrait(trait));
        dog.AddTrait(trait);
    }
    match.Advance(0.5);
    for (const char* trait : {"Royal", "Showdog", "Crated"}) {
        EXPECT_TRUE(dog.HasTrait(trait) && dog.EntityData()->HasTrait(trait)) << trait;
        EXPECT_TRUE(Shows(dog, TraitRow::Find(trait)->look)) << trait;
    }
    EXPECT_NEAR(dog.Object().LocalScale().x, 0.75f, 0.01f);
    EXPECT_TRUE(dog.CollideOverride);
}

TEST_F(TraitTest, RoyalAndMiniatureCancelEachOther)
{
    Dog& dog = Put(5, 0, 0, {"Miniature", "Royal"});
    match.Advance(0.5);
    // The two factors are not multiplied, as 0.5 * 1.5 * 0.75 would give 0.5625. Together they
    // leave the plain scale and share one overlay of their own.
    EXPECT_NEAR(dog.Object().LocalScale().x, 0.5f, 0.01f);
    EXPECT_TRUE(Shows(dog, "miniature_royal"));
    EXPECT_FALSE(Shows(dog, "Crown") || Shows(dog, "Miniature"));

    dog.RemoveTrait<Royal>();
    match.Advance(0.5);
    // Miniature alone: 0.5 * 0.75 = 0.375.
    EXPECT_NEAR(dog.Object().LocalScale().x, 0.375f, 0.01f);
    EXPECT_FALSE(Shows(dog, "miniature_royal") || Shows(dog, "Crown"));
    EXPECT_TRUE(Shows(dog, "Miniature"));
}

TEST_F(TraitTest, ABarkPushesOnceAndIsRemembered)
{
    Dog& barker = Lay(5, 0, {"Barky"});
    Dog& near = Lay(2, 2);
    Lay(3, 4.3f);
    match.Advance(0.9);
    EXPECT_FALSE(barker.TryGetTrait<Barky>()->BarkCompleted);
    // Taken after 0.9 s, shortly before the bark, so that only movement from then on counts as the
    // push.
    const float before = near.Object().Position().x;
    match.Advance(0.5);
    const Barky& barky = *barker.TryGetTrait<Barky>();
    EXPECT_TRUE(barky.BarkCompleted);
    ASSERT_EQ(barky.ObjectsBarkedAt.size(), 1u) << "the other one is too far away";
    EXPECT_GT(near.Object().Position().x, before);

    int barks = 0;
    // Added after the first bark, so it counts repeats only: none in 2 s, then exactly one in the
    // 3 s in which the switch is held.
    const Listening subscription = Barky::OnBark.Add([&](Barky&) { ++barks; });
    match.Advance(2);
    EXPECT_EQ(barks, 0);
    const Switch::Holder additionalBark = Barky::AdditionalBark.Hold();
    match.Advance(3);
    EXPECT_EQ(barks, 1);
}

TEST_F(TraitTest, FleasFreeACratedDogForGood)
{
    Dog& dog = Put(5, 0, 0, {"Crated"});
    match.Advance(0.2);
    dog.AddTrait("Fleas");
    EXPECT_FALSE(dog.CollideOverride);
    dog.RemoveTrait("Fleas");
    // The overlay returns but the collision override does not, so the overlay can't tell whether
    // the crate still holds.
    EXPECT_TRUE(Shows(dog, "Crated"));
    EXPECT_FALSE(dog.CollideOverride);
}

TEST_F(TraitTest, SleepyDogsAreHeavyUntilTheyHaveFleas)
{
    // A friction of its own, so that the check can tell this material from the usual one.
    match.manager().settings->SleepyMaterial = {.friction = 0.9f};
    Dog& dog = Lay(5, 0, {"Sleepy"});
    const auto friction = [&dog] { return dog.Body()->Colliders().front()->Material()->friction; };
    // The same size without Sleepy gives the plain mass to compare with; Crated keeps the two
    // Fives from merging.
    const float light = Lay(5, 3, {"Crated"}).Body()->Mass();
    match.Advance(0.2);
    EXPECT_NEAR(dog.Body()->Mass(), 10 * light, light * 0.2f);
    EXPECT_FLOAT_EQ(friction(), 0.9f);
    dog.AddTrait("Fleas");
    match.Advance(0.2);
    EXPECT_NEAR(dog.Body()->Mass(), light, light * 0.1f);
    EXPECT_FLOAT_EQ(friction(), match.manager().TargetEntityMaterial().friction);
    dog.RemoveTrait("Fleas");
    // No time passes after the removal, so the tenfold mass has to be back within the call.
    EXPECT_NEAR(dog.Body()->Mass(), 10 * light, light * 0.2f);
}

TEST_F(TraitTest, FriendlyDogsLookForTheirLike)
{
    Dog& alone = Lay(4, -3, {"Friendly"});
    match.Advance(1);
    // With no other dog of its size around it stays where it was laid. Once another Four lies at
    // 3, it must cover more than 0.5 within a second.
    EXPECT_NEAR(alone.Object().Position().x, -3, 0.05f);
    Lay(4, 3, {"Crated"});
    match.Advance(1);
    EXPECT_GT(alone.Object().Position().x, -2.5f);
}

TEST_F(TraitTest, ACrateOpensWithTheSecondNewHand)
{
    Dog& dog = Lay(4, -1, {"Crated"});
    Dog& other = Lay(4, -0.2f);
    match.Advance(0.5);
    EXPECT_TRUE(dog.CollideOverride);
    // The two Fours lie only 0.8 apart and would merge if the crate did not keep them from it.
    EXPECT_EQ(Sizes(), (std::vector{4, 4}));
    dog.TryGetTrait<Crated>()->SetCratedCountdownMax(2);
    // Moved out of reach, or the two would merge as soon as the crate opens.
    other.Object().SetPosition({3, 0});
    GameEvents::OnPlayerHandDrawn();
    match.Frame();
    // The first of two hands only counts down. The second frees the dog within the event, while
    // the trait itself is gone a frame later.
    EXPECT_TRUE(dog.TryGetTrait<Crated>());
    GameEvents::OnPlayerHandDrawn();
    EXPECT_FALSE(dog.CollideOverride);
    match.Frame();
    EXPECT_FALSE(dog.TryGetTrait<Crated>());
    EXPECT_TRUE(dog.EntityData()->Behaviours().empty());
}

TEST_F(TraitTest, EachSizeOfDogsIsDiscoveredInBothGroups)
{
    const Dog& queen = Put(12, 0, 0);
    IUnlockable* first = IUnlockable::TryGetUnlock(queen.UnlockID());
    ASSERT_TRUE(first);
    EXPECT_EQ(first->ID(), "keyword.queen.title");
    match.player().activeGroup = "group2";
    // UnlockID is asked for again after the group has changed, since the same Queen now leads to
    // another entry.
    IUnlockable* second = IUnlockable::TryGetUnlock(queen.UnlockID());
    ASSERT_TRUE(second);
    EXPECT_EQ(second->ID(), "keyword.queen.title.group2");
    match.player().activeGroup = "group1";
}
