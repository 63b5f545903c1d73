/*
 * Derives what a dog shows, from its id and texts to the addresses of its pictures, from its size
 * and its record. SizeInternal reads the size out of the prefab named in the record, and OnStart
 * writes Size() back there once the dog is in the yard.
 */
#include "game/yard/Dog.h"

#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

std::string Prefix(const Dog& dog)
{
    // Without a player the pictures are those of group1.
    const Player* player = Instance().Player();
    return player ? player->GetEntityPrefix(dog) : "entities/dogs/group1";
}

}  // namespace

void Dog::OnStart()
{
    if (State() != EntityVisualState::Yard || !EntityData())
        return;
    // From now on the record says what a rule has made of the dog.
    const int size = Size();
    const std::string body = Constants::SizeToPrefab(size);
    // A size without a prefab leaves the record as it was.
    if (body.empty() || body == EntityData()->BaseDogPrefab())
        return;
    // Image and prefab change together: the addresses use the one, SizeInternal the other.
    EntityData()->SetImage(Constants::SizeToImage(size));
    EntityData()->SetBaseDogPrefab(body);
}

Vector3 Dog::PattingPosition() const
{
    return pattingPosition ? pattingPosition->Position() : Object().Position();
}

int Dog::SizeInternal() const
{
    return EntityData() ? Constants::PrefabToSize(EntityData()->BaseDogPrefab()) : -1;
}

std::string Dog::ID() const
{
    return Constants::SizeToLabel(Size());
}

std::string Dog::UnlockID() const
{
    const Player* player = Instance().Player();
    const std::string id = "entity." + LowerCase(Constants::SizeToImage(Size()));
    // Ids of group1 have no suffix: a King is "entity.k" there and "entity.k.group2" in group2.
    return player && player->activeGroup != "group1" ? id + "." + player->activeGroup : id;
}

CardDataPtr Dog::GetMergeResult() const
{
    // A 12 becomes a King (13), and a King starts again as an Ace (1).
    return CardData::ForDog(Size() == Constants::KING_SIZE ? Constants::ACE_SIZE : Size() + 1);
}

std::string Dog::Title() const
{
    return "keyword." + LowerCase(ID()) + ".title";
}

std::string Dog::Description() const
{
    return "keyword." + LowerCase(ID()) + ".description";
}

SpritePtr Dog::TabAppendedSprite() const
{
    return Tooltips::GetSprite("tab_" + LowerCase(ID()));
}

SpritePtr Dog::TabSoloSprite() const
{
    return Tooltips::GetSprite("yard_tag_" + LowerCase(ID()));
}

std::string Dog::InnerImage() const
{
    // Without a record there is no image to name, so the address is empty.
    return EntityData() ? Prefix(*this) + "/card/" + EntityData()->Image() : std::string();
}

std::string Dog::Yard() const
{
    return EntityData() ? Prefix(*this) + "/yard/" + EntityData()->Image() + "/standard" : std::string();
}

std::string Dog::Corner() const
{
    // Corners take no prefix, so they don't depend on the group.
    return EntityData() ? "CardArt/Cards/card_corner_" + EntityData()->Image() : std::string();
}

}  // namespace Scrumble
