/*
 * Keeps a grid of cards in step with one of the player's piles. OnLateFrame compares the pile with
 * known_, the list that was shown last, and on a difference FollowPile drops and adds single
 * cards, after which Arrange fits the rows and the height to scroll. Pictures come later than
 * their cards, so isFresh_ stays set until they have been adjusted. What may be shown depends on
 * the state of DeckPeekManager, so a change of that state has to be followed by RedrawHand.
 */
#include "game/shops/DeckPeekHand.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/draw/Material.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/interface/ScrollView.h"
#include "engine/objects/RectTransform.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/CardTap.h"
#include "game/cards/CardVisual.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/CardEvents.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/PassDragOn.h"
#include "game/run/Player.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/shops/DeckPeekManager.h"
#include "look/masking/Masking.h"

namespace Scrumble {

namespace {

constexpr float kTouched = 1.04f;

// While cutting, all but the scissors may be picked; while promoting, only real dogs. With neither
// going on, the whole pile is shown.
bool CanBePicked(const CardData& card)
{
    if (DeckPeekManager::IsCutting())
        return Tamsel::LowerCase(card.BaseDogPrefab()) != "scissors";
    return !DeckPeekManager::IsPromoting() || card.IsRealDog();
}

}  // namespace

void DeckPeekHand::RedrawHand()
{
    // Everything goes, even if the pile is the same: FollowPile alone would keep cards that may no
    // longer be picked.
    TakeAway([](const CardDataPtr&) { return true; });
    FollowPile();
    if (auto* view = grid->Object().GetInParents<engine::ScrollView>(true))
        view->ToTop();
}

const std::vector<CardDataPtr>& DeckPeekHand::Pile() const
{
    const Player& player = *Scrumble::Instance().Player();
    return showDiscards ? player.Discard() : player.Draw();
}

void DeckPeekHand::TakeAway(const std::function<bool(const CardDataPtr&)>& isMeant)
{
    std::erase_if(cardsInHand, [&](const Ref<Card>& card) {
        if (card && !isMeant(card->Data()))
            return false;
        if (card) {
            // DeckPeekManager::Pick ignores a card with this flag, should a tap still arrive. The
            // card's parent is destroyed, so its slot goes along and leaves no gap in the grid.
            card->flagAsDestroyed = true;
            card->Object().Parent()->Destroy();
        }
        return true;
    });
}

void DeckPeekHand::FollowPile()
{
    known_ = Pile();
    // If the pile A, B, C becomes B, C, D, then A is taken away, B and C keep their cards, and D
    // is added at the end.
    TakeAway([this](const CardDataPtr& card) { return std::ranges::count(known_, card) == 0; });
    const auto isShown = [this](const CardDataPtr& card) {
        return std::ranges::any_of(cardsInHand, [&](const Ref<Card>& shown) { return shown && shown->Data() == card; });
    };
    for (const CardDataPtr& card : known_)
        if (CanBePicked(*card) && !isShown(card))
            AddCardToHand(card);
    count->SetText(std::to_string(HandCount()));
    Arrange();
    isFresh_ = true;
}

void DeckPeekHand::Arrange()
{
    // Rows are as close as the cards are many. What doesn't fit is scrolled to.
    constexpr int kMany = 64;
    constexpr float kUnit = 2.6f, kRow = 50, kCloseRow = 20;
    const float scale = grid->Object().LocalScale().x;
    // Up to 64 cards a row takes 50 * 2.6 = 130 units, from 65 on only 52. The grid itself is
    // scaled, hence the division.
    grid->cellSize.y = (HandCount() > kMany ? kCloseRow : kRow) * kUnit / scale;
    grid->padding.top = (kRow * kUnit / scale - grid->cellSize.y) / 2;  // the first row lies where it always does
    // Rounded up: 11 cards in 5 columns take 3 rows.
    const int rows = (HandCount() + grid->columns - 1) / grid->columns;
    SceneObject& content = *grid->Object().Parent();
    // Cards are higher than their rows, so the last row needs room for what sticks out. At a scale
    // of 0.92 that is about 254 - 130 = 124, and 3 rows make 390 + 124 + 24 = 538.
    const float lastCard = 276 * scale - grid->cellSize.y * scale;
    const Vector2 size = content.Rect()->SizeDelta();
    content.Rect()->SetSizeDelta({size.x, float(rows) * grid->cellSize.y * scale + lastCard + 24});
}

Card* DeckPeekHand::AddCardToHand(CardDataPtr cardData)
{
    Card* card = CreateCard(std::move(cardData));
    if (!card)
        return nullptr;
    cardsInHand.emplace_back(card);
    card->isRevealed = true;
    card->SetHighlightIDs({DeckPeekManager::kID});
    card->OverrideSorting(true, "DeckPeek", 0);
    SceneObject& touch = card->Object().AddChild("Touch");
    touch.MakeRect().Stretch();
    touch.Add<engine::Image>().color = Color::Clear();
    touch.Add<PassDragOn>();
    CardTap::On(*card).Add([](Card& tapped) { tapped.TryPeekSelectCard(); });
    GameEvents::Post(CardEvents::AddCard(this, Ref<ICardEntity>(card), CardEvents::PileType::Hand));
    return card;
}

void DeckPeekHand::OnLateFrame(float)
{
    if (Pile() != known_)
        FollowPile();
    if (!isFresh_)
        return;
    isFresh_ = false;
    for (const Ref<Card>& card : cardsInHand) {
        if (!card || !card->cardVisual) {
            // Tried again in the next frame. Cards that are done get the same values once more.
            isFresh_ = true;
            continue;
        }
        card->cardVisual->idleFollowSpeed = 60;                                       // it is scrolled
        card->cardVisual->scaleOnHover = card->cardVisual->scaleOnSelect = kTouched;  // the first row has little room
        // A gamepad points at what the next row doesn't cover.
        engine::RectTransform& area = *card->cardVisual->selectionArea->Rect();
        const float height = card->Object().Rect()->Size().y;
        // In close rows a card 276 high shows only its upper 56.5 units, so the lower edge of the
        // area moves up by 219.5. In wide rows the cell is more than half the card, and the area
        // stays whole.
        area.SetOffsets({0, grid->cellSize.y < height / 2 ? height - grid->cellSize.y : 0}, area.OffsetMax());
        // Only what lies on the field can be seen.
        for (OverlayMask* mask : card->cardVisual->Object().GetAllInChildren<OverlayMask>(true)) {
            if (!mask->activeMaterial)
                continue;
            // The number is the one that the window of the pile writes as its mask; both have to
            // agree, or the cards would vanish.
            mask->activeMaterial->SetInt(Tamsel::Masking::Stencil, DeckPeekManager::kFieldMask);
            mask->activeMaterial->SetInt(Tamsel::Masking::StencilComp, int(Tamsel::Masking::StencilComparison::Equal));
        }
    }
}

void DeckPeekHand::SelectPeekCard(Card& card)
{
    Scrumble::Instance().Log(card.Object().Name() + " has been selected");
    if (auto* panel = UIPanel::GetPanel<DeckPeekManager>())
        panel->Pick(card);
    else
        Log::Error("DeckPeekHand.SelectPeekCard: No DeckPeekManager found!", Id());
}

bool DeckPeekHand::SetAsInputTarget()
{
    InputManager* input = InputManager::Instance();
    // False for an empty pile, so that the panel can try the other one.
    return input && !cardsInHand.empty() && cardsInHand.front() && input->MovePointerTo(&cardsInHand.front()->Object());
}

}  // namespace Scrumble
