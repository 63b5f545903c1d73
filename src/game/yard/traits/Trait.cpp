#include "game/yard/traits/Trait.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/interface/Graphic.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/yard/Dog.h"
#include "game/yard/YardEntity.h"
#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Cool.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/ExtraGood.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Fostered.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Royal.h"
#include "game/yard/traits/Showdog.h"
#include "game/yard/traits/Sleepy.h"
#include "game/yard/traits/Stinky.h"
#include "game/yard/traits/Timid.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

struct TraitClass {
    std::string_view keyword;
    ComponentClass componentClass;
    bool comesLast = false;  ///< it looks at the others when it is added
};

/// By the names of the classes: whoever picks one of them by chance relies on the order.
const std::vector<TraitClass>& TraitClasses()
{
    namespace Keys = Constants::Traits;
    static const std::vector<TraitClass>* classes = new std::vector<TraitClass>{
        {Keys::Barky, ComponentClass::Of<Barky>()},         {Keys::Cool, ComponentClass::Of<Cool>()},
        {Keys::Crated, ComponentClass::Of<Crated>()},       {Keys::Digs, ComponentClass::Of<Digs>()},
        {Keys::ExtraGood, ComponentClass::Of<ExtraGood>()}, {Keys::Fleas, ComponentClass::Of<Fleas>(), true},
        {Keys::Fostered, ComponentClass::Of<Fostered>()},   {Keys::Friendly, ComponentClass::Of<Friendly>()},
        {Keys::Miniature, ComponentClass::Of<Miniature>()}, {Keys::Pack, ComponentClass::Of<Pack>()},
        {Keys::Royal, ComponentClass::Of<Royal>()},         {Keys::Showdog, ComponentClass::Of<Showdog>()},
        {Keys::Sleepy, ComponentClass::Of<Sleepy>()},       {Keys::Stinky, ComponentClass::Of<Stinky>()},
        {Keys::Timid, ComponentClass::Of<Timid>()},         {Keys::Zoomy, ComponentClass::Of<Zoomy>()},
    };
    return *classes;
}

const TraitClass* FindClass(std::string_view keyword)
{
    const auto& classes = TraitClasses();
    const auto found =
        std::find_if(classes.begin(), classes.end(), [&](const TraitClass& trait) { return trait.keyword == keyword; });
    return found == classes.end() ? nullptr : &*found;
}

Trait& Attach(const TraitClass& trait, SceneObject& object, bool enabled)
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
    for (const TraitClass& trait : TraitClasses())
        classes.push_back(trait.componentClass);
    return ComponentFamily::Of<Trait>(std::move(classes));
}

// -- giving traits to an object

Trait* Trait::AddTraitFromKeyword(SceneObject& object, std::string_view keyword, bool beginEnabled)
{
    const TraitClass* trait = FindClass(keyword);
    return trait ? &Attach(*trait, object, beginEnabled) : nullptr;
}

void Trait::AddTraitsFromKeywords(SceneObject& object, const std::vector<std::string>& keywords, bool beginEnabled)
{
    for (const bool late : {false, true})
        for (const std::string& keyword : keywords)
            if (const TraitClass* trait = FindClass(keyword); trait && trait->comesLast == late)
                Attach(*trait, object, beginEnabled);
}

std::string_view Trait::KeywordOf(std::type_index type)
{
    for (const TraitClass& trait : TraitClasses())
        if (trait.componentClass.type == type)
            return trait.keyword;
    return {};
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

// -- what happens to it

YardEntity* Trait::ThisEntity() const
{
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
    return fleas && fleas->IsEnabled() && !fleas->QueuedForDestruction();
}

void Trait::OnTraitAdded()
{
    Fleas::CheckEntityForFleas(ThisEntity());
}

void Trait::OnTraitRemoved()
{
    YardEntity* entity = ThisEntity();
    if (!entity || queuedForDestruction_)
        return;
    queuedForDestruction_ = true;
    Destroy();
    Fleas::CheckEntityForFleas(entity);
}

void Trait::LoadFrom(const CardData& snapshot)
{
    ReadValue(snapshot, Keyword(), triggered);
}

void Trait::SaveTo(CardData& snapshot)
{
    snapshot.ComponentValues()[Keyword()] = triggered ? "True" : "False";
}

void Trait::ReadValue(const CardData& snapshot, const std::string& key, bool& value)
{
    const auto& values = snapshot.ComponentValues();
    const auto found = values.find(key);
    if (found == values.end())
        return;
    const std::string text = LowerCase(found->second);
    if (text == "true" || text == "false")
        value = text == "true";
    else
        Log::Warning("\"" + key + "\" of a card is neither true nor false: " + found->second);
}

// -- how the dog shows it

SceneObject* Trait::FindVFXObject(std::string_view key) const
{
    // The body moves its looks about, so what it wears may lie deeper in the tree.
    return HasEnded() ? nullptr : Object().FindDescendant(key);
}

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
        vfx_ = FindVFXObject(VFXKey());
    if (!vfx_)
        return false;
    if (!active || (ThisEntityHasFleas() && !dynamic_cast<const Fleas*>(this))) {
        vfx_->SetActive(false);
        return true;
    }
    vfx_->SetActive(true);
    if (!LoadVFXImage())
        return true;

    const Player* player = Instance().Player();
    const std::string prefix = player ? player->GetEntityPrefix(*entity) : std::string("entities/dogs/group1");
    const CardDataPtr data = entity->EntityData();
    const std::string rank = Constants::PrefabToLabel(data ? data->BaseDogPrefab() : std::string());
    const std::string stem = LowerCase(prefix + "/overlay/" + rank + "_" + VFXKey());
    const bool small = entity->TryGetTrait<Miniature>(), large = entity->TryGetTrait<Royal>();
    const std::string suffix = small == large ? StandardSuffix() : small ? MiniatureSuffix() : RoyalSuffix();
    AssetManager::LoadAssetAsync<engine::Sprite>(
        stem + suffix, this,
        [this](const SpritePtr& picture) {
            if (!picture || !vfx_)
                return;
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
    const char* key = ColourKey();
    return key ? Constants::GetColour(key) : Constants::TooltipDefaultColours().background;
}

Color Trait::TooltipTextColour() const
{
    return Constants::TooltipDefaultColours().text;
}

std::string Trait::TabText() const
{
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
    const bool fleas = std::any_of(items.begin(), items.end(), [](const ITooltipItem* item) {
        return item && item->ID() == Constants::Traits::Fleas;
    });
    return fleas ? ValidationState::Disabled : ValidationState::Enabled;
}

}  // namespace Scrumble
