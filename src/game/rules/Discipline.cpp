/*
 * Holds what the disciplines share: names for texts and pictures, the throw that brings one in,
 * the small reminder card, a count of hands, and bad traits for dogs in the piles. One that acts
 * once calls End when it is done; GiveBadTraitsInDeck does that by itself. One that lasts calls
 * ShowReminder, and can call LastForHands so that CountHand ends it. The reminder and its entry
 * with the player are taken away in OnDestroy, so no other way out has to clean them up.
 */
#include "game/rules/Discipline.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <numbers>

#include "audio/AudioPlayHelper.h"
#include "engine/base/TypeName.h"
#include "foundation/chance/Identifier.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/run/CardToBe.h"
#include "game/run/Player.h"

namespace Scrumble {

#define CLASS(Class) ComponentClass Class##_Class();
#include "game/rules/disciplines.def"
#undef CLASS

ComponentFamily DisciplineFamily()
{
    return ComponentFamily::Of<NonDogEntity>({
#define CLASS(Class) Class##_Class(),
#include "game/rules/disciplines.def"
#undef CLASS
    });
}

// BigDinner gives "bigdinner" here but "big_dinner" in ArtName. Renaming a class changes both,
// unless it overrides them.
std::string Discipline::ID() const
{
    return Tamsel::LowerCase(engine::TypeName(typeid(*this)));
}

std::string Discipline::ArtName() const
{
    std::string name;
    for (const char letter : engine::TypeName(typeid(*this))) {
        // The first capital gets no underscore. The cast is needed because a negative char is
        // undefined for isupper and tolower.
        if (std::isupper(static_cast<unsigned char>(letter)) && !name.empty())
            name += '_';
        name += char(std::tolower(static_cast<unsigned char>(letter)));
    }
    return name;
}

Color Discipline::TooltipTextColour() const
{
    return Constants::GetColour("global/cream");
}

SpritePtr Discipline::TooltipOuter() const
{
    return Tooltips::GetSprite("discipline_row2");
}

void Discipline::OnCreate()
{
    NonDogEntity::OnCreate();
    if (auto* card = Object().Get<Card>())
        card->tooltipRemainsOnSelect = true;
}

void Discipline::PlaySounds()
{
    const Vector3 place = Object().Position();
    // Its own sound is optional; the general cue plays either way.
    if (disciplineSFX)
        Sonwick::AudioPlayHelper::Play(disciplineSFX.Get(), place);
    Sonwick::AudioPlayHelper::Play("sfx_discipline_generic_cue", place);
}

void Discipline::ThrowIn(const CardDataPtr& discipline, Vector3 placeOfSound)
{
    // Without a manager nothing is thrown, and no sound is played either.
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!mover)
        return;
    // A rock falls into the yard, the others land beside it.
    const Ref<SceneObject>& place = discipline->HasTrait("Rock") ? mover->DefaultCardEnd : mover->SideCardPosition;
    mover->PlayTemporaryCard(discipline, nullptr, {}, NonPlayerCardManager::Near(place));
    Sonwick::AudioPlayHelper::Play("ui_card_draw_random", placeOfSound);
}

// -- the reminder

/// Those that last stand side by side, two in a row. Several can come at once, before any of them is seen.
int Discipline::FreePlace()
{
    // Finds the lowest free number: with 0 and 2 in use it gives 1. A discipline without a
    // reminder has place_ -1 and so never blocks a place.
    int place = 0;
    while (HasEntityComponent<Discipline>([place](const Discipline& other) { return other.place_ == place; }))
        ++place;
    return place;
}

void Discipline::ShowReminder()
{
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    if (!mover)
        return;
    // Cards on their way are found by their id, and the one that brought this discipline may still be there.
    EntityData()->SetIDName(Tamsel::Identifier::RandomInt());
    // Taken before the card is shown, so that the next discipline to ask already gets another
    // place.
    place_ = FreePlace();
    constexpr float kSize = 1.2f;  // of the small picture
    // To and fro: in the middle, the third one leaves room for a third challenge, which comes from above.
    const int row = place_ / 2, column = (place_ + row) % 2;
    // Places 0 to 3 give row and column (0, 0), (0, 1), (1, 1) and (1, 0). Place 2, for example,
    // is shifted by -1.2 across and 1.2 up.
    const Vector3 shift{-kSize * float(column), kSize * float(row), 0};
    thisCard_ = mover->ShowCard(EntityData(), nullptr, Object().Position(), mover->SideCardPosition->Position() + shift,
                                1, [](Card& card) { card.SetToMiniState(true); });
    if (!thisCard_)
        return;
    NonPlayerCardManager::KeepInView(*thisCard_);
    if (Player* player = Scrumble::Instance().Player())
        player->AddActiveNPCard(*thisCard_);
}

void Discipline::LastForHands(int hands)
{
    const Ref<PlayerCardsHand>& hand = Scrumble::Instance().Player()->cardHolder;
    // With hands = 2 during a deal the count starts at 3: the running deal brings it to 2, and the
    // second full hand after that ends the discipline.
    handsLeft_ = hands + (hand && hand->IsAwaitingNewHand() ? 1 : 0);
    Listen(GameEvents::OnPlayerHandDrawn, &Discipline::CountHand);
}

void Discipline::CountHand()
{
    if (--handsLeft_ == 0)
        End();
}

void Discipline::OnDestroy()
{
    // Null for a discipline that showed no reminder. The player forgets the card first, while it
    // still exists.
    if (thisCard_) {
        if (Player* player = Scrumble::Instance().Player())
            player->RemoveActiveNPCard(*thisCard_);
        if (NonPlayerCardManager* mover = NonPlayerCardManager::Instance())
            mover->DestroyTemporaryCard(thisCard_.Get());
    }
    NonDogEntity::OnDestroy();
}

// -- the piles

std::vector<CardToBe> Discipline::DogsInPiles()
{
    // A size of -1 marks a card that is no dog.
    return CardToBe::InPiles().Where(
        [](const CardData& card) { return Constants::PrefabToSize(card.BaseDogPrefab()) != -1; });
}

Task<> Discipline::GiveBadTraitsInDeck(int limit, Vector3 center, bool soundForEach)
{
    constexpr float kFirstAngle = 30, kArc = 60, kRadius = 0.5f;  // degrees, units
    Locator& game = Scrumble::Instance();
    std::vector<CardToBe> dogs = DogsInPiles();
    const int all = int(dogs.size());
    // Shuffles in place: each position swaps with a random one from itself onwards. The first
    // `count` entries are then a random choice without repeats.
    for (int i = 0; i < all; ++i)
        std::swap(dogs[std::size_t(i)], dogs[std::size_t(game.RandomInt(i, all))]);

    const int count = std::min(all, limit);
    NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
    std::vector<std::string> traits;
    std::vector<PromisePtr> promises;
    // All promises are made before the first wait, so dogs and traits are settled together.
    // `dogs`, `traits` and `promises` share one index from here on. Without a manager no promise
    // is made, and the discipline just ends.
    for (int i = 0; i < count && mover; ++i) {
        traits.push_back(game.RandomItem(Constants::Traits::BadBehaviourKeys()));
        promises.push_back(Promise::ToChange(dogs[std::size_t(i)],
                                             [trait = traits.back()](CardData& dog) { dog.AddBehaviour(trait); }));
    }
    Triggered = true;
    for (std::size_t i = 0; i < promises.size(); ++i) {
        co_await engine::Seconds(0.2);
        if (!promises[i]->record)
            continue;  // somebody has taken the card: see `NonPlayerCardManager::EndEdits`
        // The fan runs from 30 to 90 degrees: three dogs get 30, 60 and 90, a single one gets 30.
        // Testing `count` avoids a division by zero.
        const float degrees = kFirstAngle + (count > 1 ? kArc / float(count - 1) * float(i) : 0);
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        // Subtracting puts the fan to the left of the center and below it; at 90 degrees a card is
        // straight below.
        const Vector3 place = center - Vector3{std::cos(angle), std::sin(angle), 0} * kRadius;
        NonPlayerCardManager::Instance()->AddTraitToCardInDeckEffect(dogs[i], NonPlayerCardManager::DeckPosition(),
                                                                     place, {traits[i]});
        promises[i] = nullptr;
        if (soundForEach)
            PlaySounds();
    }
    // Reached also when the piles held no dog or the limit was 0.
    End();
}

}  // namespace Scrumble
