/*
 * Gives collars their pictures, from members where they are filled and otherwise loaded by name on
 * the spot. A random collar keeps one picked target and asks it for both collar and buckles, so
 * the two match until SetAsTarget picks again.
 */
#include "game/catalogue/CollarData.h"

#include "engine/assets/Assets.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/json/Fields.h"
#include "engine/tasks/Task.h"
#include "game/catalogue/AssetManager.h"

namespace Scrumble {

SpritePtr CollarData::GetSprite(std::string_view id)
{
    SpritePtr sprite = id == "icon" ? Icon() : id == "collar" ? Collar() : id == "buckles" ? Buckles() : nullptr;
    // For a collar named "Red", the id "tag" loads "Collars/Red_tag".
    return sprite ? sprite : engine::Assets::LoadNow<Sprite>("Collars/" + Name() + "_" + std::string(id));
}

Task<void> CollarData::Preload()
{
    const Ref<CollarData> self = this;
    const SpritePtr collar = co_await AssetManager::LoadAssetAsync<Sprite>(collarAddress);
    // The collar can go away while a load is awaited, so the Ref is tested after each wait before
    // a member is touched.
    if (!self)
        co_return;
    collar_ = collar;
    const SpritePtr buckles = co_await AssetManager::LoadAssetAsync<Sprite>(bucklesAddress);
    if (self)
        buckles_ = buckles;
}

void CollarData::Describe(Fields& f)
{
    f("_icon", icon_)("_collar", collar_)("_buckles", buckles_)("iconAddress", iconAddress)(
        "collarAddress", collarAddress)("bucklesAddress", bucklesAddress)("uiSound", uiSound);
}

void RandomCollarData::SetAsTarget()
{
    // With an empty list the target stays null, and Collar and Buckles then give null too.
    targetRandomData_ =
        collars.empty() ? nullptr : collars[std::size_t(engine::Sparkle::RandomInt(0, int(collars.size())))];
}

CollarData* RandomCollarData::Target()
{
    if (!targetRandomData_)
        SetAsTarget();
    return targetRandomData_.get();
}

SpritePtr RandomCollarData::Collar()
{
    CollarData* target = Target();
    return target ? target->GetSprite("collar") : nullptr;
}

SpritePtr RandomCollarData::Buckles()
{
    CollarData* target = Target();
    return target ? target->GetSprite("buckles") : nullptr;
}

void RandomCollarData::Describe(Fields& f)
{
    CollarData::Describe(f);
    f("collars", collars, Fields::Replace);
}

}  // namespace Scrumble
