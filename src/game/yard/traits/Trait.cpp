/*
 * Attaches traits to objects by keyword, finds the entity they act on, takes them off again, and
 * supplies their looks and tooltips. The trait table ties this together: a keyword leads to the
 * row with the class to attach, and an attached trait finds its row again by its type. Adding and
 * removing both end in the flea check, which switches the entity's traits anew. SetVFX shows the
 * look and, for dogs, loads a picture that fits their group, rank and size.
 */
#include "game/yard/traits/Trait.h"

#include <algorithm>

#include "engine/interface/Graphic.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Royal.h"
#include "game/yard/traits/TraitTable.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

// OnTraitAdded, and with it the flea check, is called only for a trait that begins enabled.
Trait& Attach(const TraitRow& trait, SceneObject& object, bool enabled)
{
    auto& added = dynamic_cast<Trait&>(trait.componentClass.attach(object, enabled));
    if (enabled)
        added.OnTraitAdded();
    return added;
}

}  // namespace

ComponentFamily TraitFamily()
{
    std::vector<ComponentClass> classes;
    for (const TraitRow& trait : TraitTable())
        classes.push_back(trait.componentClass);
    // Whoever picks one of them by chance relies on this order.
    std::ranges::sort(classes, {}, &ComponentClass::name);
    return ComponentFamily::Of<Trait>(std::move(classes));
}

// -- giving traits to an object

Trait* Trait::AddTraitFromKeyword(SceneObject& object, std::string_view keyword, bool beginEnabled)
{
    const TraitRow* trait = TraitRow::Find(keyword);
    return trait ? &Attach(*trait, object, beginEnabled) : nullptr;
}

void Trait::AddTraitsFromKeywords(SceneObject& object, const std::vector<std::string>& keywords, bool beginEnabled)
{
    // Traits that silence others are attached in a second pass, so that the others are already
    // there to be switched off. If the first of three keywords is such a one, the order becomes
    // second, third, first.
    for (const bool late : {false, true})
        for (const std::string& keyword : keywords)
            if (const TraitRow* trait = TraitRow::Find(keyword); trait && trait->silencesOthers == late)
                Attach(*trait, object, beginEnabled);
}

void Trait::AddBehaviour(SceneObject& object, std::string_view keyword, bool beginEnabled)
{
    const TraitRow* trait = TraitRow::Find(keyword);
    // Unlike Attach, this does not call OnTraitAdded, and it passes over Stinky and Zoomy.
    if (trait && keyword != Constants::Traits::Stinky && keyword != Constants::Traits::Zoomy)
        trait->componentClass.attach(object, beginEnabled);
}

void Trait::AddBehaviourLate(SceneObject& object, std::string_view keyword, bool beginEnabled)
{
    if (keyword == Constants::Traits::Fleas)
        AddBehaviour(object, keyword, beginEnabled);
}

std::string_view Trait::KeywordOf(std::type_index type)
{
    // A type without a row gives an empty keyword.
    const TraitRow* row = TraitRow::Find(type);
    return row ? row->keyword : std::string_view();
}

std::vector<SceneObject*> Trait::ObjectsWithTraits()
{
    std::vector<SceneObject*> objects;
    for (Dog* dog : YardEntity::GetEntityComponents<Dog>())
        objects.push_back(&dog->Object());
    if (const Player* player = Instance().Player())
        for (const Ref<Card>& card : player->Hand())
            if (card)
                objects.push_back(&card->Object());
    return objects;
}

const TraitRow& Trait::Row() const
{
    // The lookup goes by the class of the finished object, so it must not run in a constructor.
    // Every trait that is attached needs a row in the table; it is kept after the first lookup.
    if (!row_)
        row_ = TraitRow::Find(typeid(*this));
    return *row_;
}

std::string Trait::Keyword() const
{
    return Row().keyword;
}

// -- what happens to it

YardEntity* Trait::ThisEntity() const
{
    // The entity is looked up once and kept. After the trait has ended, no new lookup is made.
    if (!entity_ && !HasEnded())
        entity_ = Object().Get<YardEntity>();
    // On a card it belongs to nobody: the dog there is switched off.
    YardEntity* entity = entity_.Get();
    return entity && entity->IsEnabled() ? entity : nullptr;
}

bool Trait::ThisEntityHasFleas() const
{
    const YardEntity* entity = ThisEntity();
    const Fleas* fleas = entity ? entity->TryGetTrait<Fleas>() : nullptr;
    // Fleas that are switched off or about to go no longer silence anything.
    return fleas && fleas->IsEnabled() && !fleas->QueuedForDestruction();
}

void Trait::OnTraitAdded()
{
    // Fleas may have been there first, in which case the new trait has to be switched off at once.
    Fleas::CheckEntityForFleas(ThisEntity());
}

void Trait::OnTraitRemoved()
{
    YardEntity* entity = ThisEntity();
    if (!entity || queuedForDestruction_)
        return;
    // The flag is set first, so that a second call returns early and whatever runs during the
    // switching off already sees this trait as gone.
    queuedForDestruction_ = true;
    // What it shows and holds ends now, so that it takes nothing from one that is given back in this frame.
    SetEnabled(false);
    Destroy();
    // This comes last: if the fleas themselves were removed, they no longer count and the other
    // traits come back on.
    Fleas::CheckEntityForFleas(entity);
}

void Trait::Remember(Memory& memory)
{
    memory(Keyword(), triggered);
}

// -- how the dog shows it

SceneObject* Trait::FindVFXObject(std::string_view key) const
{
    // The body moves its looks about, so what it wears may lie deeper in the tree.
    return HasEnded() ? nullptr : Object().FindDescendant(key);
}

// Returns whether there was a look to switch, not whether it is visible now. It is false without
// an entity, while that is spawning or destroyed, and when no look is found.
bool Trait::SetVFX(bool active)
{
    const YardEntity* entity = ThisEntity();
    if (!entity) {
        if (vfx_)
            vfx_->SetActive(false);
        return false;
    }
    if (entity->IsSpawning || entity->IsDestroyed())
        return false;
    if (!vfx_)
        vfx_ = FindVFXObject(Row().look);
    if (!vfx_)
        return false;
    // With fleas on the entity, any look but theirs stays hidden, even when it is asked for.
    if (!active || (ThisEntityHasFleas() && !dynamic_cast<const Fleas*>(this))) {
        vfx_->SetActive(false);
        return true;
    }
    vfx_->SetActive(true);
    if (!Row().hasPictures || !dynamic_cast<const Dog*>(entity))
        return true;  // a Rock has its pictures from the start

    const Player* player = Instance().Player();
    const std::string prefix = player ? player->GetEntityPrefix(*entity) : std::string("entities/dogs/group1");
    const CardDataPtr data = entity->EntityData();
    const std::string rank = Constants::PrefabToLabel(data ? data->BaseDogPrefab() : std::string());
    // Without a player this gives entities/dogs/group1/overlay/, then the rank, an underscore and
    // the look, all in lower case.
    const std::string stem = LowerCase(prefix + "/overlay/" + rank + "_" + Row().look);
    const bool small = entity->TryGetTrait<Miniature>(), large = entity->TryGetTrait<Royal>();
    // Small and large cancel each other out, so a dog with both gets the standard picture, like
    // one with neither.
    const std::string suffix = small == large ? StandardSuffix() : small ? MiniatureSuffix() : RoyalSuffix();
    AssetManager::LoadAssetAsync<engine::Sprite>(
        stem + suffix, this,
        [this](const SpritePtr& picture) {
            // The picture arrives later, and the look may be gone by then, so it is checked again.
            if (!picture || !vfx_)
                return;
            // A look may be drawn in the world or in the interface; whichever component it has
            // gets the picture.
            if (auto* renderer = vfx_->Get<engine::SpriteRenderer>())
                renderer->sprite = picture;
            if (auto* image = vfx_->Get<engine::Image>())
                image->sprite = picture;
        },
        stem + StandardSuffix());
    return true;
}

// -- how it explains itself

bool Trait::IsGoodBehaviour() const
{
    return Constants::Traits::IsGood(Keyword());
}

std::string Trait::UnlockID() const
{
    return "trait." + CompactID(Keyword());
}

std::string Trait::Title() const
{
    return "trait." + CompactID(Keyword()) + ".title";
}

std::string Trait::Description() const
{
    return "trait." + CompactID(Keyword()) + ".description";
}

SpritePtr Trait::Sprite() const
{
    // A keyword without a tooltip gives no sprite here, no large icon and an empty address below.
    const auto* tooltip = Constants::Traits::GetTooltip(Keyword());
    return tooltip ? tooltip->Sprite() : nullptr;
}

SpritePtr Trait::LargeIcon() const
{
    const auto* tooltip = Constants::Traits::GetTooltip(Keyword());
    return tooltip ? tooltip->LargeIcon : nullptr;
}

std::string Trait::SpriteAddress() const
{
    const auto* tooltip = Constants::Traits::GetTooltip(Keyword());
    return tooltip ? tooltip->SpriteAddress() : std::string();
}

Color Trait::TooltipBackgroundColour() const
{
    return Constants::GetColour(Row().colour);
}

Color Trait::TooltipTextColour() const
{
    return Constants::TooltipDefaultColours().text;
}

std::string Trait::TabText() const
{
    // The four tab methods all ask IsGoodBehaviour, so they agree: "Good" is black on cream and 70
    // wide, "Bad" is cream on black and 50 wide.
    return IsGoodBehaviour() ? "Good" : "Bad";
}

Vector2 Trait::TabSize() const
{
    return {IsGoodBehaviour() ? 70.0f : 50.0f, 22};
}

Color Trait::TabColor() const
{
    return Constants::GetColour(IsGoodBehaviour() ? "global/cream" : "global/black");
}

Color Trait::TabTextColor() const
{
    return Constants::GetColour(IsGoodBehaviour() ? "global/black" : "global/cream");
}

ITooltipValidator::ValidationState Trait::Validate(std::span<const ITooltipItem* const> items) const
{
    // The items are compared by ID, and null ones are skipped. One Fleas among them disables this
    // tooltip, unless the row says that the trait withstands silence.
    const bool fleas = std::any_of(items.begin(), items.end(), [](const ITooltipItem* item) {
        return item && item->ID() == Constants::Traits::Fleas;
    });
    return fleas && !Row().withstandsSilence ? ValidationState::Disabled : ValidationState::Enabled;
}

}  // namespace Scrumble
