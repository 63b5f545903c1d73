/*
 * Holds what each dog wash tool does to a dog, along with the texts and sounds they share. The
 * base class builds text keys and sound names from the ID, so a tool mainly supplies its names and
 * ApplyEffect. DogWash calls ApplyEffect once for each dog in the row, and the changes go to the
 * dog's record or take it out of the run.
 */
#include "game/shops/DogWashComponent.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/AudioClickableCanvasElement.h"
#include "engine/base/Log.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/HorizontalCardHolder.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {

using Tamsel::LowerCase;

ComponentFamily DogWashFamily()
{
    return ComponentFamily::Of<DogWashComponent, DogWashCut, DogWashPamper, DogWashSoap, DogWashStyle>();
}

std::string DogWashComponent::Title() const
{
    // The ID counts here, not the class name: DogWashSoap has the ID "Wash" and so gets
    // "dogwash.wash.title".
    return "dogwash." + LowerCase(ID()) + ".title";
}

std::string DogWashComponent::Description() const
{
    return "dogwash." + LowerCase(ID()) + ".description";
}

void DogWashComponent::OnCreate()
{
    // The icon arrives later, so Sprite() may be empty at first.
    AssetManager::LoadAssetAsync<engine::Sprite>(
        IconAddress(), this, [this](std::shared_ptr<engine::Sprite> icon) { sprite_ = std::move(icon); });
    soundComponent_ = &Object().Add<Sonwick::AudioClickableCanvasElement>();
}

void DogWashComponent::OnStart()
{
    const std::string name = "ui_dogWash_" + LowerCase(ID());
    soundComponent_->hoverSFX = Sonwick::AudioPlayHelper::Find(name + "_hover_random");
    soundComponent_->clickSFX = Sonwick::AudioPlayHelper::Find(name + "_select_cue");
}

void DogWashComponent::PlayApplySound()
{
    Sonwick::AudioPlayHelper::Play("ui_dogWash_" + LowerCase(ID()) + "_apply_cue", Object().Position());
}

std::string DogWashPamper::Description() const
{
    const std::string key = DogWashComponent::Description();
    // Looks for the trait on the same card and tries a key that ends in its ID. What is returned
    // is the key, not the text; without a text for that trait it is the general one.
    for (const ITooltipItem* item : Object().GetAll<ITooltipItem>()) {
        if (dynamic_cast<const DogWashComponent*>(item))
            continue;  // itself, and in the registry the other tools
        const std::string named = key + "." + CompactID(item->ID());
        std::string text;
        if (Instance().TryGetLocalisedString(named, text))
            return named;
    }
    return key;
}

void DogWashPamper::ApplyEffect(Card& recipient)
{
    // The trait sits on the tool's own card, where BuildTargetedShop put it. Without one the dog
    // is left unchanged and no sound is played.
    const auto* trait = Object().Get<Trait>();
    if (!trait) {
        engine::Log::Error("Bad Trait Data In Pamper Card " + Object().Name());
        return;
    }
    PlayApplySound();
    recipient.Data()->AddBehaviour(trait->ID());
}

void DogWashSoap::ApplyEffect(Card& recipient)
{
    recipient.Data()->RemoveBehaviour(Constants::Traits::BadBehaviourKeys());
    PlayApplySound();
}

void DogWashCut::ApplyEffect(Card& recipient)
{
    const Player* player = Instance().Player();
    // A Fostered dog that was still being played when the wash opened has left the run by itself.
    if (player && player->cardHolder && std::ranges::count(player->Deck(), recipient.Data()) > 0)
        player->cardHolder->RemoveCardFromPlay(recipient.Data());
    PlayApplySound();
    // The row is separate from the run's cards, so the dog has to leave it too, even if it was no
    // longer in the deck.
    if (recipient.holder)
        recipient.holder->RemoveCardFromHand(&recipient);
}

void DogWashStyle::ApplyEffect(Card& recipient)
{
    const int size = Constants::PrefabToSize(recipient.Data()->BaseDogPrefab());
    // The size just below King still rises to King; a King stays as it is, without a sound.
    if (size < Constants::ACE_SIZE || size >= Constants::KING_SIZE)
        return;
    // Tells all cards that show the record, those in the hand too.
    recipient.Data()->SetSize(size + 1);
    PlayApplySound();
}

}  // namespace Scrumble
