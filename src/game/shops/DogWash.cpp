/*
 * Runs the dog wash: a hand of tools above a row of dogs from the player's deck, where a tool let
 * go of over the tub works on the whole row. OnCreate collects the dogs that may appear, and
 * OnStart deals the tools first and the row after them. A drag lifts the dogs through
 * OnUIElementHover and ends in PutDown, which hands the tool to ApplyTool. After the last tool the
 * deck button is switched off and CloseWhenDone shuts the shop; each way out switches the button
 * on again.
 */
#include "game/shops/DogWash.h"

#include "engine/interface/Canvas.h"
#include "engine/interface/Selectable.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/cards/DeckVisuals.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsDogWash.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/run/CardToBe.h"
#include "game/run/Player.h"
#include "game/screens/GameplayPanel.h"
#include "game/shops/DogWashComponent.h"

namespace Scrumble {

using engine::Ease;
using engine::Tween;
namespace Tools = Constants::DogWash;
namespace Traits = Constants::Traits;

namespace {

// ApplyTool writes this mark into the record of a tool and DrawHand reads it back, so both have to
// use the same key.
constexpr char kUsed[] = "used";

}  // namespace

void DogWashCardDropZone::OnStart()
{
    card = Object().GetInParents<Card>(true);
}

/// In a continued run the same ones sit there, without those that were cut.
Card* DogWashSelection::DrawCard(CardDataPtr dog)
{
    // Offer may answer with another dog than the one passed in, so its ID is looked up in
    // DrawPile. A dog that is no longer there gives null.
    const int id = Scrumble::Instance().Player()->shops.Offer(std::move(dog))->IDName();
    const auto here = std::ranges::find(DrawPile, id, &CardData::IDName);
    return here == DrawPile.end() ? nullptr : HorizontalCardHolder::DrawCard(*here);
}

/// Who runs away now leaves the tub, too.
void DogWashSelection::OnFrame(float seconds)
{
    HorizontalCardHolder::OnFrame(seconds);
    const DeckAsset& deck = *Scrumble::Instance().Player()->deckAsset;
    // Finds one dog per frame; if several have left the deck, the others follow on the next
    // frames. Removal waits until the search is over, as it changes the list.
    const auto gone =
        std::ranges::find_if(cardsInHand, [&](const Ref<Card>& dog) { return dog && !deck.ContainsID(*dog->Data()); });
    if (gone != cardsInHand.end())
        RemoveCardFromHand(gone->Get());
}

// -- what is dealt

void DogWash::OnCreate()
{
    Shop::OnCreate();
    const Player* player = Scrumble::Instance().Player();
    if (!player || !player->deckAsset) {
        Destroy();
        return;
    }
    // The records of the run, so that every change is one of the player's cards.
    filteredPlayerCards_ = std::make_shared<DeckAsset>("DogWash");
    // A prefab for which PrefabToSize gives -1 has no size, and its card never gets into the tub.
    for (const CardToBe& card : CardToBe::InDeck())
        if (Constants::PrefabToSize(card->BaseDogPrefab()) != -1)
            filteredPlayerCards_->Cards().Add(card);
    Listen(InputManager::onUIElementHover, &DogWash::OnUIElementHover);
}

void DogWash::OnStart()
{
    BuildTargetedShop();
    SetAsInputTarget();
}

/// The tag that allows all tools can be sold beside the tub.
void DogWash::OnFrame(float seconds)
{
    Shop::OnFrame(seconds);
    // The words are changed just on the frame where the switch differs from what the hint last
    // told.
    if (hintTellsOfAll_ == AllowAllChoices)
        return;
    hintTellsOfAll_ = AllowAllChoices;
    Build::ChangeWords(*hint, hintTellsOfAll_ ? "ui.dogwash.hint.all" : "ui.dogwash.hint");
}

void DogWash::BuildTargetedShop()
{
    ClearDeck();
    const auto add = [this](const Tools::DogWashTooltip& tool) { DrawPile.push_back(tool.CreateCardDataInstance()); };
    add(Tools::PamperTooltip());
    add(Tools::PamperTooltip());
    // A roll of 0.25 gives three pampers, one of 0.6 gives two and another tool. ForceSnip rules
    // out the third pamper, so that its place is free for the scissors.
    const float chance = Scrumble::Instance().RandomFloat(0, 1);
    const bool thirdPamper = chance <= THIRD_PAMPER_CHANCE && !ForceSnip;
    if (thirdPamper)
        add(Tools::PamperTooltip());

    // Asks for one trait per pamper, since DrawPile holds nothing else yet. The other tool must be
    // added after the traits are handed out, or it would get one as well.
    std::vector<std::string> traits =
        Traits::GetRandomUniqueBehaviours(int(DrawPile.size()), StinkySoap ? Traits::Bad : Traits::Good);
    // Replaces the first trait only if Miniature wasn't drawn anyway, which keeps the traits
    // unique.
    if (ForceMiniaturePamper && !traits.empty() && std::ranges::find(traits, "Miniature") == traits.end())
        traits.front() = "Miniature";
    for (std::size_t i = 0; i < traits.size(); ++i)
        DrawPile[i]->AddBehaviour(traits[i]);
    if (!thirdPamper)
        add(ForceSnip ? Tools::CutTooltip() : Tools::GetRandomItem());
    DrawHand();

    playerCardSelection->LoadDeck(filteredPlayerCards_);
    playerCardSelection->DrawHand();
    for (const Ref<Card>& card : playerCardSelection->cardsInHand) {
        card->isRevealed = true;
        Listen(card->EndDragEvent, &DogWash::Splash);
    }
}

/// Without those that were used before the run was left.
void DogWash::DrawHand()
{
    // Used tools are drawn and then removed, so they still take up their turn: with handSize 3 and
    // one marked, two are left.
    for (int i = 0; i < handSize; ++i) {
        Card* tool = DrawCard(0);
        bool isUsed = false;
        Memory::ReadFrom (*tool->Data())(kUsed, isUsed);
        if (isUsed)
            RemoveCardFromHand(tool);
    }
}

void DogWash::AddDropZonesToCards()
{
    for (const Ref<Card>& card : playerCardSelection->cardsInHand)
        if (card)
            dropZones.emplace_back(&card->Object().Add<DogWashCardDropZone>());
}

// -- a tool is dragged

bool DogWash::IsRowOfDogs(const IUIElement* element) const
{
    // A zone counts only as long as its card is in the row; zones on other cards are ignored.
    const auto* zone = dynamic_cast<const DogWashCardDropZone*>(element);
    return element && (element == playerCardSelection.Get() || (zone && playerCardSelection->InHand(zone->card.Get())));
}

/// A tool may be let go of beside the dogs, too.
bool DogWash::IsTub(const IUIElement* element) const
{
    return IsRowOfDogs(element) || (element && element == cardDropZone.Get());
}

void DogWash::OnUIElementHover(IUIElement* element, InputEvents::EventState state)
{
    // Entering matters only while a tool from this hand is dragged. Leaving asks for dogsLookUp_
    // instead, because the drag may be over by then and the dogs would stay lifted.
    const bool comes = state == InputEvents::EventState::Enter;
    // A call that takes the finger away ends the drag first, and the tool leaves the dogs after it.
    if (!IsRowOfDogs(element) || !(comes ? InHand(InputManager::DraggingCard()) : dogsLookUp_))
        return;
    dogsLookUp_ = comes;
    for (const Ref<Card>& card : std::vector(playerCardSelection->cardsInHand))
        if (card)
            card->ForceHover(comes);
}

bool DogWash::IsOverTub(const Card& card) const
{
    // Either is enough: the zone noted when the card was released, or the element under the
    // pointer now.
    return IsTub(card.ReleasedDropZone()) || IsTub(InputManager::onUIElementHover.ActiveTarget.Get());
}

// Serves the dogs, through their EndDragEvent, and the tools, through PutDown.
void DogWash::Splash(Card& card, bool isPutDown)
{
    if (isPutDown && IsOverTub(card) && BubblesParticles)
        BubblesParticles->Play();
}

bool DogWash::PutDown(Card& tool)
{
    if (!IsOverTub(tool))
        return false;
    Splash(tool, true);
    ApplyTool(tool);
    return true;
}

/// The picture outlives its card for a moment.
void DogWash::DropIntoTub(Card& tool)
{
    if (!tool.cardVisual)
        return;
    constexpr float kSeconds = 0.3f, kDepth = 1.2f;
    CardVisual& picture = *tool.cardVisual;
    // The link is cut on both sides before ApplyTool removes the card, so that the picture can
    // finish shrinking and sinking without it.
    tool.cardVisual = nullptr;
    tool.instantiateVisual = false;  // it misses none
    picture.parentCard = nullptr;
    Tween::Scale(picture.Object(), 0, kSeconds).SetEase(Ease::InQuad);
    Tween::Move(picture.Object(), picture.Object().Position() - Vector3{0, kDepth, 0}, kSeconds)
        .SetEase(Ease::InQuad)
        .OnEnd([picture = Ref(&picture)] {
            if (picture)
                picture->Object().Destroy();
        });
}

void DogWash::ApplyTool(Card& tool)
{
    auto& effect = *tool.Object().Get<DogWashComponent>();
    // Has to be asked while the tool is still in the hand: with all tools allowed, a count of 1
    // means that this is the last one.
    const bool isLast = !AllowAllChoices || HandCount() == 1;
    bool isUsed = true;
    Memory::WriteTo (*tool.Data())(kUsed, isUsed);
    if (isLast)
        Scrumble::Instance().Player()->shops.Use();
    // Goes through a copy because an effect may take its dog out of the row, as DogWashCut does.
    for (const Ref<Card>& dog : std::vector(playerCardSelection->cardsInHand)) {
        if (!dog)
            continue;
        dog->ForceHover(false);
        effect.ApplyEffect(*dog);
    }
    DropIntoTub(tool);
    RemoveCardFromHand(&tool);
    if (!isLast)
        return;
    if (!AllowAllChoices) {  // or else no tool is left that could be taken, and the player may go at once
        if (panelGroup)
            panelGroup->blocksTouches = false;
        if (exitButton)
            exitButton->SetInteractable(false);
    }
    LetDeckAnswer(false);
    Run(&DogWash::CloseWhenDone);
}

// -- the end

void DogWash::LetDeckAnswer(bool answers)
{
    // Does nothing when there is no deck on show or it has no button.
    if (DeckVisuals* deck = GameplayPanel::DeckVisuals())
        if (auto* button = deck->Object().Get<engine::Selectable>())
            button->SetInteractable(answers);
}

Task<void> DogWash::CloseWhenDone()
{
    // Leaves time for the effects to be seen; the picture of the tool needs 0.3 seconds of it.
    co_await engine::Seconds(1.6f);
    while (!AllowCloseShop())  // the player may look into the deck
        co_await engine::NextFrame();
    CloseDogWash();
}

void DogWash::CloseDogWash()
{
    LetDeckAnswer(true);
    Shop::CloseShop();
}

void DogWash::OnDestroy()
{
    // Covers a wash that goes away before CloseDogWash was reached; otherwise the deck button
    // would stay off.
    LetDeckAnswer(true);
}

}  // namespace Scrumble
