#include "game/rules/ChallengeManager.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/interface/InputManager.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/run/Player.h"
#include "game/run/SceneUtility.h"
#include "game/unlocks/Unlocks.h"

namespace Scrumble {

namespace {

/// Two in a row, the next ones below.
Vector3 PlaceOf(const Challenge& challenge)
{
    constexpr float kSize = 1.2f;  // of the small picture
    const NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    return mover->ChallengeCardPosition->Position() -
           Vector3{float(challenge.place % 2), float(challenge.place / 2), 0} * kSize;
}

/// What lies over it would hide a new challenge, and be hidden by its words.
bool IsYardInView()
{
    const Locator& game = Scrumble::Instance();
    return !SceneUtility::IsChanging() && !game.IsPaused() && !game.GameOver();
}

/// A card that is held, or a finger elsewhere, would end what is read now; and two new ones can come at once.
bool CanBeExplained()
{
    const InputManager* input = InputManager::Instance();
    const UITooltipCanvas* tooltips = Scrumble::Instance().Tooltips.Get();
    const Card* read = tooltips ? tooltips->ExplainedCard() : nullptr;
    return IsYardInView() && !InputManager::DraggingCard() && !(input && input->AnyKeyDown()) &&
           !(read && read->Object().Get<Challenge>());
}

}  // namespace

ChallengeManager* ChallengeManager::Instance()
{
    return Scrumble::Instance().ChallengeManager.Get();
}

void ChallengeManager::OnCreate()
{
    if (Instance())
        Object().Destroy();
    else
        Scrumble::Instance().ChallengeManager = this;
}

// -- which one

bool ChallengeManager::HasCards() const
{
    const bool hasCards = ChallengeDeckAsset && !ChallengeDeckAsset->Cards().Items().empty();
    if (!hasCards)
        engine::Log::Error("No challenge deck asset found.", Id());
    return hasCards;
}

void ChallengeManager::PlayRandomChallenge()
{
    if (!HasCards())
        return;
    const std::vector<CardDataPtr>& cards = ChallengeDeckAsset->Cards().Items();
    const auto isOther = [this](const CardDataPtr& card) { return card->BaseDogPrefab() != _lastChallengeSpawned; };
    const bool canChange = std::ranges::any_of(cards, isOther);
    CardDataPtr drawn;
    do
        drawn = Scrumble::Instance().RandomItem(cards);
    while (canChange && !isOther(drawn));
    _lastChallengeSpawned = drawn->BaseDogPrefab();
    PlayChallenge(drawn);
}

void ChallengeManager::PlayChallenge(std::string_view id)
{
    if (!HasCards())
        return;
    const std::vector<CardDataPtr>& cards = ChallengeDeckAsset->Cards().Items();
    const auto found = std::ranges::find(cards, id, [](const CardDataPtr& card) { return card->BaseDogPrefab(); });
    if (found == cards.end())
        return;
    _lastChallengeSpawned = id;
    PlayChallenge(*found);
}

// -- onto the table

void ChallengeManager::PlayChallenge(const CardDataPtr& cardData)
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!cardData || !mover)
        return;
    const CardDataPtr record = cardData->Copy();
    record->SetComponentValues({});
    // From now on it belongs to the run: saved on its way, it comes again.
    Scrumble::Instance().Player()->SetActiveChallenge(record);
    mover->PlayTemporaryCard(record, nullptr, {}, NonPlayerCardManager::Near(mover->DefaultCardEnd),
                             [self = Ref(this)](Card& card, IEventOrigin*) {
                                 if (self)
                                     self->RevealChallengeAsync(&card);
                             });
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random", Object().Position());
}

void ChallengeManager::ContinueChallenge(const CardDataPtr& cardData)
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!mover || !mover->ChallengeCardPosition)
        return;
    _lastChallengeSpawned = cardData->BaseDogPrefab();
    Card* card = mover->PlayTemporaryCard(cardData, nullptr, {}, mover->ChallengeCardPosition->Position(),
                                          [](Card&, IEventOrigin*) {});
    // At once: the yard already lies under it.
    if (auto* challenge = card ? card->Object().Get<Challenge>() : nullptr) {
        Start(*card, *challenge);
        AnnounceInView(card);
    }
}

Task<void> ChallengeManager::RevealChallengeAsync(Ref<Card> card)
{
    const Ref<Challenge> challenge = card->Object().Get<Challenge>();
    co_await AnnounceInView(card);
    if (!card)
        co_return;
    if (challenge) {
        co_await GameEvents::GameplayMilliseconds(1000);
        if (!challenge || challenge->IsDestroyed())
            co_return;
        Start(*card, *challenge);
    }
    if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance(); mover && card)
        mover->MoveCardTo(*card, challenge ? PlaceOf(*challenge) : mover->ChallengeCardPosition->Position(),
                          NonPlayerCardManager::CardCall(), 1);
}

Task<void> ChallengeManager::AnnounceInView(Ref<Card> card)
{
    const Ref<Challenge> challenge = card->Object().Get<Challenge>();
    while (challenge && !IsYardInView())
        co_await GameEvents::GameplayYield();
    if (card && challenge)
        Announce(*card, *challenge);
}

void ChallengeManager::Announce(Card& card, Challenge& challenge)
{
    // Its card remembers it, for the run may be left now.
    const bool isNew = card.Data()->ComponentValues().emplace("revealed", "True").second;
    // Who sees it for the first time is told what it does. The event makes it known.
    if (!Unlocks::IsUnlocked(&challenge))
        Explain(&card);
    onChallengeRevealed->card = &card;
    onChallengeRevealed->challenge = &challenge;
    onChallengeRevealed->isContinued = !isNew;
    GameEvents::Post(onChallengeRevealed);
}

Task<void> ChallengeManager::Explain(Ref<Card> card)
{
    constexpr int kCalm = 10;  // frames; the touch that ends the words of another one may open something
    for (int calm = 0; calm < kCalm; calm = CanBeExplained() ? calm + 1 : 0)
        co_await GameEvents::GameplayYield();
    if (card)
        InputManager::onCardHover.Enter(card.Get());
}

void ChallengeManager::Start(Card& card, Challenge& challenge)
{
    const auto isThere = [&](const Challenge& other) { return other.place == challenge.place; };
    while (YardEntity::HasEntityComponent<Challenge>(isThere))
        ++challenge.place;
    challenge.SetEntityData(card.Data());
    YardEntity::AddYardEntity(challenge);
    challenge.SetEnabled(true);
    challenge.StartChallenge();
}

}  // namespace Scrumble
