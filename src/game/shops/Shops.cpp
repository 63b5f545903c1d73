/*
 * Ties each panel address to the function that builds it. Shop::ShowShop loads by the addresses in
 * its own table, so both lists must agree, and this has to run before the first shop opens.
 */
#include "game/shops/Shops.h"

#include "engine/assets/Assets.h"
#include "game/shops/CardShop.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/DogWash.h"
#include "game/shops/RewardPopup.h"

namespace Scrumble {

void RegisterShops()
{
    using engine::Assets;
    Assets::AddTemplate("uipanel/deckpeekmanager", {}, BuildDeckPeek);
    Assets::AddTemplate("uipanel/discipline", {}, BuildDisciplinePopup);
    Assets::AddTemplate("uipanel/reward", {}, BuildRewardPopup);
    Assets::AddTemplate("uipanel/petshop", {}, BuildPetShop);
    Assets::AddTemplate("uipanel/dogwash", {}, BuildDogWash);
}

}  // namespace Scrumble
