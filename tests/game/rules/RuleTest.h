/*
 * Gives rule tests a match on a chosen deck at Hard difficulty, with short ways to play cards,
 * fill the yard and merge dogs. All helpers act on one match that does not start by itself, so a
 * test calls Begin before anything that needs a hand. PlayCard and PlayHand send cards through the
 * hand and resolve them, while Put and Merge spawn dogs straight into the yard.
 */
#pragma once

#include <gmock/gmock.h>

#include <memory>
#include <string>

#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/ShopType.h"
#include "game/rules/DeckBehaviour.h"
#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/MergeManager.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"

/// Runs with any of the decks, one after the other.
class RuleTest : public testing::Test {
protected:
    Scrumble::Player& player() const { return match.player(); }
    Scrumble::PlayerCardsHand& hand() const { return *player().cardHolder; }
    Scrumble::TagHand& collar() const { return *player().tagHolder; }

    // The name must be one that Decks::Find knows, since its result is dereferenced at once. A
    // failed ASSERT_TRUE ends only this helper, not the test that called it.
    void Begin(const std::string& deck)
    {
        match.manager().SetDifficulty(Scrumble::IDeck::Difficulty::Hard);
        match.manager().NewMatchWithDeck(*Scrumble::Decks::Find(deck));
        ASSERT_TRUE(match.WaitFor([&] { return player().IsActive() && player().HandCount() == player().HandSize(); }));
    }
    void Continue()
    {
        match.Leave();
        ASSERT_TRUE(match.Continue());
        ASSERT_TRUE(match.WaitFor([&] { return player().HandCount() > 0; }));
    }
    /// Something comes into the yard out of the hand.
    void PlayCard(const Scrumble::CardDataPtr& record)
    {
        Scrumble::Card* card = hand().AddCardToHand(record);
        match.Frame();
        card->PlayCard();
        hand().ResolveCardAfterPlay(card);
        match.Frame();
    }
    void PlayDogs(int count)
    {
        for (; count > 0; --count)
            PlayCard(Scrumble::CardData::ForDog(3, {"Fostered"}));
    }
    void PlayHand()
    {
        const int before = player().Stats().totalHandsPlayed;
        // The loop runs over a copy, so resolving a card may change the hand without upsetting the
        // iteration.
        for (const auto& card : std::vector(player().Hand())) {
            card->PlayCard();
            hand().ResolveCardAfterPlay(card.Get());
            match.Frame();
        }
        EXPECT_TRUE(match.WaitFor([&] {
            Scrumble::Shop::CloseShop();  // a card may have opened one
            return player().Stats().totalHandsPlayed > before;
        }));
    }
    static Scrumble::YardEntity& Put(int size, std::vector<std::string> traits = {}, float x = 0)
    {
        return *Scrumble::Spawning::SpawnEntity(Scrumble::CardData::ForDog(size, std::move(traits)),
                                                Scrumble::Vector3{x, 0});
    }
    /// What comes out of it, which is then alone in the yard.
    Scrumble::YardEntity& Merge(int size, std::vector<std::string> traits = {})
    {
        // Only with the yard cleared first is Dogs()[0] sure to be the result. The traits go to
        // the first dog alone: Merge(3, {"Barky"}) joins a Barky dog of size 3 with a plain one of
        // size 3.
        ClearYard();
        Scrumble::YardEntity &one = Put(size, std::move(traits), -2), &other = Put(size, {}, 2);
        Scrumble::MergeManager::Instance()->RegisterMergeCandidate(&one, &other, {});
        match.Advance(0.1);
        return *Scrumble::YardEntity::Dogs()[0];
    }
    void ClearYard()
    {
        for (const auto& dog : Scrumble::YardEntity::Dogs())
            Scrumble::YardEntity::DestroyYardEntity(dog.Get());
        match.Frame();
    }
    static Scrumble::CardDataPtr Tag(const char* name)
    {
        return Scrumble::CardData::ForTag(*Scrumble::Constants::GetComponentOfType<Scrumble::DogTag>(name));
    }

    TestMatch match{{.starts = false, .items = true}};
};
