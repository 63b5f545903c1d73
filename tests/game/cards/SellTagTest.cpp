/*
 * Plays cards in a match and checks what is drawn on them over time. A tap opens the price tag, a
 * cleared input hides it, and selling goes through only while it shows. The second test samples a
 * light before, during and after a jangle.
 */
#include "engine/interface/Graphic.h"
#include "game/cards/CardVisual.h"
#include "game/cards/SellTagVisual.h"
#include "game/cards/TagIconVisuals.h"
#include "game/interface/InputManager.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

TEST_F(TagTest, ATappedTagSaysWhatItSellsFor)
{
    Card& card = *Hold("BigPaw").Object().Get<Card>();
    match.Frame();
    auto* price = card.cardVisual->Object().GetInChildren<SellTagVisual>(true);
    price->SellTag();
    EXPECT_EQ(collar().HandCount(), 1) << "not while it is hidden";
    card.PointerUpEvent(card, 0.1f);
    EXPECT_TRUE(price->IsVisible());
    InputManager::onInputCleared();
    EXPECT_FALSE(price->IsVisible());
    const auto label = [&] { return price->Object().GetInChildren<engine::Text>(true)->GetText(); };
    // The switch stays on while this holder keeps it. Each change of it is followed by a new tap
    // before the label is read.
    Switch::Holder free = TagHand::ZeroSellCost.Hold();
    card.PointerUpEvent(card, 0.1f);
    EXPECT_EQ(label(), "$0");
    InputManager::onInputCleared();
    free = nullptr;
    card.PointerUpEvent(card, 0.1f);
    EXPECT_EQ(label(), "$10");
    price->SellTag();
    EXPECT_EQ(collar().HandCount(), 0);
    EXPECT_EQ(Changes(), "money +10, collar -Big Paw");
}

TEST_F(TagTest, LightCrossesAJanglingTag)
{
    match.Advance(0.5);
    CardVisual& picture = *Hold("BigPaw").Object().Get<Card>()->cardVisual;
    match.Advance(0.5);
    const SceneObject& light = picture.Object().GetInChildren<TagIconVisuals>(true)->light->Object();
    EXPECT_FALSE(light.IsActive());
    picture.Jangle(true);
    // Lit 0.2 seconds into the jangle and dark by 0.7, so a change to its length can break either
    // check.
    match.Advance(0.2);
    EXPECT_TRUE(light.IsActive());
    match.Advance(0.5);
    EXPECT_FALSE(light.IsActive());
}
