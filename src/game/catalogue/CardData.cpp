/*
 * Holds what makes up a card (id, picture, body key, keywords) and tells others when that changes.
 * Setters such as SetImage write the field and then call AlterCard, which sends the record itself
 * through GameEvents; the record therefore has to be owned by a shared_ptr, or EntityData gives
 * null. Size, type, rarity and main component are not stored but worked out on request. Copies
 * share one map of component values until one of them replaces its own.
 */
#include "game/catalogue/CardData.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/json/Fields.h"
#include "engine/objects/SceneObject.h"
#include "foundation/chance/Identifier.h"
#include "foundation/helpers/LowerCase.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/ScrumbleExtensions.h"
#include "game/common/GameEvents.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/ISnapshotTarget.h"
#include "game/yard/Dog.h"
#include "game/yard/items/Trainer.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

bool Contains(const std::vector<std::string>& keywords, std::string_view keyword)
{
    return std::find(keywords.begin(), keywords.end(), keyword) != keywords.end();
}

/// Stands in saved files where other readers expect an object.
struct Nothing {
    void Describe(Fields&) {}
};

}  // namespace

CardData::CardData() : CardData(Tamsel::Identifier::RandomInt(), {}, {}) {}

CardData::CardData(int id, std::string image, std::string baseDogPrefab, std::vector<std::string> behaviours)
    : idName_(id),
      image_(std::move(image)),
      baseDogPrefab_(std::move(baseDogPrefab)),
      behaviours_(std::move(behaviours)),
      componentValues_(std::make_shared<Values>())
{
}

// The id is drawn anew, and the map that the other constructor makes is at once replaced by the
// shared one. World position and the ignore flag are not taken over.
CardData::CardData(const CardData& other)
    : CardData(Tamsel::Identifier::RandomInt(), other.Image(), other.baseDogPrefab_, other.behaviours_)
{
    componentValues_ = other.componentValues_;
}

CardData::~CardData() = default;

CardDataPtr CardData::Copy() const
{
    return std::make_shared<CardData>(*this);
}

CardDataPtr CardData::ForDog(int size, std::vector<std::string> traits)
{
    return std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), Constants::SizeToImage(size),
                                      Constants::SizeToPrefab(size), std::move(traits));
}

CardDataPtr CardData::ForTag(const IComponentID& tag)
{
    return std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), tag.ID(), "", std::vector{tag.ID()});
}

void CardData::SetIDName(int id)
{
    if (id == idName_)
        return;
    idName_ = id;
    AlterCard();
}

const std::string& CardData::Image() const
{
    // Worked out at first need and kept, which is why `image_` is mutable. Once filled it no
    // longer follows the body key, so SetSize writes both.
    if (image_.empty())
        image_ = Constants::SizeToImage(Size());
    return image_;
}

void CardData::SetImage(std::string image)
{
    if (image == image_)
        return;
    image_ = std::move(image);
    AlterCard();
}

void CardData::SetBaseDogPrefab(std::string key)
{
    if (key == baseDogPrefab_)
        return;
    baseDogPrefab_ = std::move(key);
    AlterCard();
}

void CardData::SetSize(int size)
{
    // The fields are written directly, not through SetImage and SetBaseDogPrefab, so that
    // listeners hear of one change and don't meet a new picture with an old body.
    image_ = Constants::SizeToImage(size);
    baseDogPrefab_ = Constants::SizeToPrefab(size);
    std::erase(behaviours_, "Rock");
    AlterCard();
}

void CardData::Promote(int largest)
{
    // Sizes from ACE_SIZE up to one below `largest` grow: a card at `largest` - 1 becomes
    // `largest`, and one that is already there stays.
    if (const int size = Size(); size >= Constants::ACE_SIZE && size < largest)
        SetSize(size + 1);
}

void CardData::SetComponentValues(Values values)
{
    // A new map, not new contents for the old one: cards that shared the old map go on with it
    // unchanged.
    componentValues_ = std::make_shared<Values>(std::move(values));
}

void CardData::OwnComponentValues()
{
    // Clones the map as it is now. References taken from ComponentValues() before this belong to
    // the old map and must be fetched again.
    componentValues_ = std::make_shared<Values>(*componentValues_);
}

void CardData::AddBehaviour(const std::vector<std::string>& keywords)
{
    bool changed = false;
    for (const std::string& keyword : keywords) {
        // Checked against the list as it grows, so doubles within `keywords` are dropped too:
        // {"Barky", "", "Barky"} on a card without it adds one entry and tells one change.
        if (keyword.empty() || Contains(behaviours_, keyword))
            continue;
        behaviours_.push_back(keyword);
        changed = true;
    }
    if (changed)
        AlterCard();
}

void CardData::RemoveBehaviour(const std::vector<std::string>& keywords)
{
    bool changed = false;
    for (const std::string& keyword : keywords) {
        auto found = std::find(behaviours_.begin(), behaviours_.end(), keyword);
        // The fallback lowers the wanted keyword, not the stored ones: "Cool" can also take off
        // "cool", but "cool" doesn't take off "Cool".
        if (found == behaviours_.end())
            found = std::find(behaviours_.begin(), behaviours_.end(), LowerCase(keyword));
        if (found == behaviours_.end())
            continue;
        behaviours_.erase(found);
        changed = true;
    }
    if (changed)
        AlterCard();
}

void CardData::SetBehaviours(const std::vector<std::string>& keywords)
{
    if (&keywords != &behaviours_)
        behaviours_ = keywords;
}

void CardData::ClearBehaviours()
{
    behaviours_.clear();
    AlterCard();
}

bool CardData::IsRealDog() const
{
    return Size() > 0 && baseDogPrefab_.find("Dog") != std::string::npos;
}

bool CardData::IsRealTrainer() const
{
    return Contains(behaviours_, "Trainer");
}

std::string CardData::BaseComponent() const
{
    if (behaviours_.empty())
        return baseDogPrefab_;
    // {"Trainer", "Barky"} gives "Barky"; {"Trainer"} has nothing behind it and gives "Trainer";
    // {"Barky", "Trainer"} gives "Barky".
    return behaviours_.size() > 1 && behaviours_[0] == "Trainer" ? behaviours_[1] : behaviours_[0];
}

std::string CardData::UnlockID() const
{
    return "entity." + LowerCase(Size() > 0 ? Image() : baseDogPrefab_);
}

Tamsel::Rarity CardData::Rarity() const
{
    const CardComponentData* data = Constants::GetComponent(BaseComponent());
    // An unknown keyword, or a library that isn't built yet, finds no data and ends in the default
    // rarity.
    return data ? data->rarity : Tamsel::Rarity();
}

CardDataPtr CardData::EntityData() const
{
    // lock() gives null instead of throwing when no shared_ptr owns the record. The cast is needed
    // because a const method only gets a pointer to const.
    return std::const_pointer_cast<CardData>(weak_from_this().lock());
}

int CardData::Size() const
{
    return SizeRules::GetSize(*this);
}

int CardData::SizeInternal() const
{
    // Read from the body key alone, while Size() hands the whole record to SizeRules.
    return Constants::PrefabToSize(baseDogPrefab_);
}

bool CardData::HasTrait(std::string_view keyword) const
{
    return Contains(behaviours_, keyword) || Contains(behaviours_, LowerCase(keyword));
}

bool CardData::IsType(std::type_index type) const
{
    // The rules are asked first; for Dog, Trainer and Rock the record's own body key and keywords
    // can also say yes.
    return TypeRules::IsType(*this, type) || (type == typeid(Dog) && IsRealDog()) ||
           (type == typeid(Trainer) && IsRealTrainer()) || (type == typeid(Rock) && HasTrait("Rock"));
}

void CardData::AddTrait(std::type_index trait)
{
    // A class that the library doesn't know is ignored. The id goes straight to the end of the
    // list, with no look for a double and no change told, unlike in AddBehaviour.
    if (const CardComponentData* data = Constants::TryGetComponentData(trait))
        behaviours_.push_back(data->id);
}

bool CardData::ExactlyEquals(const CardData& other) const
{
    // The order of keywords counts, and component values are left out. A copy normally differs by
    // its random id alone.
    return IDMatches(other) && Image() == other.Image() && baseDogPrefab_ == other.baseDogPrefab_ &&
           behaviours_ == other.behaviours_;
}

void CardData::AlterCard()
{
    if (ignoreModification_)
        return;
    // The setter has already written its field, so an exception from a listener is logged here and
    // doesn't reach the setter's caller.
    try {
        GameEvents::OnCardModified(EntityData());
    } catch (const std::exception& error) {
        Tamsel::ReportingExtensions::LogException(error, "CardData.AlterCard");
    }
}

void CardData::CopyFrom(const CardData& other)
{
    baseDogPrefab_ = other.baseDogPrefab_;
    image_ = other.Image();
    behaviours_ = other.behaviours_;
    try {
        // Posted directly rather than through AlterCard, so `ignoreModification_` doesn't hold it
        // back.
        GameEvents::OnCardModified(EntityData());
    } catch (const std::exception& error) {
        Log::Exception(error, "CardData.CopyFrom");
    }
}

void CardData::SaveFrom(const Card* card)
{
    if (!card)
        return;
    // The id comes first, so that the components write into a record that already bears it.
    SetIDName(card->ID());
    for (auto* component : card->Object().GetAll<ISnapshotTarget>())
        component->SaveTo(*this);
}

void CardData::LoadTo(Card& card)
{
    // If the card already holds this very record, the id is equal and nothing is told; the
    // components still get their state.
    card.data->SetIDName(idName_);
    for (auto* component : card.Object().GetAll<ISnapshotTarget>())
        component->LoadFrom(*this);
}

std::string CardData::GetDebugString() const
{
    std::string text = std::to_string(idName_) + ": " + image_ + ", " + baseDogPrefab_ + ", ";
    for (const std::string& keyword : behaviours_)
        text += keyword + ", ";
    return text;
}

void CardData::DebugLogCard(std::string_view label, std::string_view hexColor) const
{
    Log::Info(Colorize(label, hexColor) + GetDebugString());
}

void CardData::ValidOverlayTraits(std::vector<const ITooltipItem*>& output, bool validateFleas) const
{
    namespace Traits = Constants::Traits;
    // Fleas go in first, without the test for a sprite that the others must pass. With
    // `validateFleas` the method ends here even if fleas have no tooltip.
    if (Contains(behaviours_, Traits::Fleas)) {
        if (const auto* fleas = Traits::GetTooltip(Traits::Fleas))
            output.push_back(fleas);
        if (validateFleas)
            return;
    }
    for (const std::string& keyword : behaviours_) {
        const auto* trait = Traits::GetTooltip(keyword);
        // The search covers all of `output`, so neither the fleas from above nor what the caller
        // had put in is added twice.
        if (trait && trait->sprite && std::find(output.begin(), output.end(), trait) == output.end())
            output.push_back(trait);
    }
}

void CardData::Describe(Fields& f)
{
    // Id, picture and body go through getters and setters: the picture is written as Image()
    // resolves it, and a setter tells a change if the value differs. IgnoreModification stands
    // before them in the chain. The second group binds the fields themselves, so no setter runs
    // for the authored names.
    f("ComponentValues", *componentValues_)("behaviours", behaviours_, Fields::Replace)
        .Written("Holder", nullptr)("IgnoreModification", ignoreModification_)(
            "IDName", [&] { return idName_; }, [&](int id) { SetIDName(id); })(
            "Image", [&] { return Image(); }, [&](std::string image) { SetImage(std::move(image)); })(
            "BaseDogPrefab", [&] { return baseDogPrefab_; }, [&](std::string key) { SetBaseDogPrefab(std::move(key)); })
        .Written("Rarity", Nothing());

    // The names that authored decks use. "name" is an old one.
    f("_idName", idName_, Fields::NotWritten)("name", idName_, Fields::NotWritten)(
        "_image", image_, Fields::NotWritten)("_baseDogPrefab", baseDogPrefab_, Fields::NotWritten)(
        "_behaviours", behaviours_, Fields::Replace | Fields::NotWritten)(
        "_componentValues", *componentValues_, Fields::NotWritten)("_worldPosition", worldPosition_,
                                                                   Fields::NotWritten);
}

}  // namespace Scrumble
