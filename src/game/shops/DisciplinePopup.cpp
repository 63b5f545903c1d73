/*
 * Deals a hand of random disciplines after a missed goal and keeps the player there until enough
 * are chosen. OnCreate picks the deck by the number of missed goals, OnStart draws from it for
 * Deal, and a tap on a card leads to OnSelectCard. Choices gather in chosen_ while their cards are
 * hidden, so what is still owed follows from both together. The last choice throws in the whole
 * queue and returns to the game.
 */
#include "game/shops/DisciplinePopup.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/CardTap.h"
#include "game/cards/HandPlace.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/rules/Discipline.h"
#include "game/run/GameManager.h"
#include "game/run/Player.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/ChoicePaper.h"

namespace Scrumble {

namespace {
constexpr char kHighlight[] = "DisciplineHand";
}

void DisciplinePopup::OnCreate()
{
    Shop::OnCreate();
    const int dealt = Scrumble::Instance().Player()->TotalGoalsFailed() - 1;  // the goal just missed is counted already
    // Misses one and two use tier 0, three and four tier 1, later ones tier 2: at the third miss,
    // dealt is 3 - 1 = 2. Without a deck for the tier, BaseDeckAsset stays as it was.
    const std::size_t tier = dealt < 2 ? 0 : dealt < 4 ? 1 : 2;
    if (tier < DisciplineTierDecks.size())
        BaseDeckAsset = DisciplineTierDecks[tier];
}

void DisciplinePopup::OnStart()
{
    std::vector<CardDataPtr> disciplines;
    // A copy, so that erasing a drawn entry rules out drawing it again without shortening the deck
    // asset. A deck smaller than handSize gives a smaller hand.
    std::vector<CardDataPtr> left = BaseDeckAsset->Cards().Items();
    while (int(disciplines.size()) < handSize && !left.empty()) {
        const auto drawn = left.begin() + Scrumble::Instance().RandomInt(0, int(left.size()));
        disciplines.push_back(*drawn);
        left.erase(drawn);
    }
    Deal(disciplines);
    SetAsInputTarget();
}

void DisciplinePopup::Deal(const std::vector<CardDataPtr>& disciplines)
{
    ClearDeck();
    DrawPile = disciplines;
    for (const CardDataPtr& discipline : disciplines)
        DrawCard(discipline);
    // Comes after the drawing because the count looks at the cards in hand: with two to choose but
    // a single card on offer, the sign asks for one.
    Build::ChangeWords(*sign, CountLeftToChoose() > 1 ? "ui.discipline.title.two" : "ui.discipline.title");
}

int DisciplinePopup::CountLeftToChoose() const
{
    const auto onOffer = std::ranges::count_if(
        cardsInHand, [](const Ref<Card>& card) { return card && card->visualState != EntityVisualState::Hidden; });
    // With AmountToChoose 2, one chosen and two cards still visible, this is min(1, 2) = 1. Had a
    // single card been dealt, min(1, 0) = 0 would end the choice.
    return std::min(AmountToChoose - int(chosen_.size()), int(onOffer));
}

Card* DisciplinePopup::DrawCard(CardDataPtr cardToAdd)
{
    Card* card = Shop::DrawCard(std::move(cardToAdd));
    if (!card)
        return nullptr;
    card->SetHighlightIDs({kHighlight});
    card->OverrideSorting(true, "DogWash", 0);
    ChoicePaper::Explain(*card);
    Listen(CardTap::On(*card), &DisciplinePopup::OnSelectCard);
    return card;
}

void DisciplinePopup::OnSelectCard(Card& selectedCard)
{
    if (selectedCard.visualState == EntityVisualState::Hidden || int(chosen_.size()) >= AmountToChoose)
        return;
    // The queue and the hiding both have to be done before CountLeftToChoose is asked below. A
    // hidden card keeps its slot, so the indexes for SelectCardIndex don't shift.
    chosen_.push_back(selectedCard.Data()->Copy());
    TriggerSelectionHaptic();
    selectedCard.SetVisualState(EntityVisualState::Hidden);
    ChoicePaper::HideWords(selectedCard);
    if (CountLeftToChoose() > 0) {
        Build::ChangeWords(*sign, "ui.discipline.title.more");
        return;
    }
    PlayQueuedCards();
    OnCloseShop();
    GameManager::Instance()->ReturnFromShop();
}

void DisciplinePopup::SelectCardIndex(int index)
{
    if (index >= 0 && index < HandCount() && cardsInHand[std::size_t(index)])
        OnSelectCard(*cardsInHand[std::size_t(index)]);
}

void DisciplinePopup::PlayQueuedCards()
{
    // Empties chosen_ before the first throw, so a repeated call finds nothing to throw.
    for (const CardDataPtr& discipline : std::exchange(chosen_, {})) {
        Scrumble::Instance().Log("Chose discipline " + discipline->BaseComponent());
        Discipline::ThrowIn(discipline, Object().Position());
    }
}

void DisciplinePopup::EnterHighlight(UIHighlight::HighlightData& data)
{
    Shop::EnterHighlight(data);
    data.highlightedComponents.insert(kHighlight);
}

// -- its panel

void BuildDisciplinePopup(SceneObject& root)
{
    // The bells at 622 and 1446 and the hint from 474 to 1594 are centred on this.
    constexpr float kMiddle = 1034;
    SceneObject& frame = AddShopPanel(root, "discipline");
    SceneObject& sign = ChoicePaper::Add(frame, "sign_red", 640, "ui.discipline.title");
    for (const float side : {-1.0f, 1.0f}) {
        engine::Image& bell = Build::Picture(frame, "discipline/bell", Vector2{kMiddle + side * 412, 106}, 0.84f);
        bell.Object().SetLocalAngle(-16 * side);
    }
    Build::Label(HandPlace::AddToShop(frame), {kMiddle - 560, 860, 1120, 140}, "ui.discipline.hint",
                 Build::Sentence(42).Centered().In(Build::kCream));

    auto& popup = ChoicePaper::AddRow(frame, 334).Add<DisciplinePopup>();
    popup.sign = &sign;
    popup.slotTemplate = ChoicePaper::CardSlot().get();
    popup.visualCardsHandler = ChoicePaper::AddPictures(frame, kHighlight).Get<VisualCardsHandler>();
    popup.BaseDeckAsset = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
    for (const char* tier : {"Disciplines/First", "Disciplines/Second", "Disciplines/Third"})
        popup.DisciplineTierDecks.push_back(engine::Assets::LoadNow<DeckAsset>(tier));
    root.Get<ShopPanel>()->shopComponent = &popup;
}

}  // namespace Scrumble
