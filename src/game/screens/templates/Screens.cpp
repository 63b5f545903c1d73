/*
 * Registers the garden, the menu, the gameplay screen and the three postcards as templates, each
 * as a path with the function that builds it. The builders are handed over, not called here, so a
 * path must be registered before something asks for it.
 */
#include "game/screens/templates/Screens.h"

#include "engine/assets/Assets.h"
#include "game/screens/templates/GameplayScreen.h"
#include "game/screens/templates/Garden.h"
#include "game/screens/templates/MenuScreen.h"
#include "game/screens/templates/ParticleLooks.h"
#include "game/screens/templates/Postcards.h"

namespace Scrumble {

void RegisterScreens()
{
    using engine::Assets;
    Assets::AddTemplate("environments/garden", {}, BuildGarden);
    Assets::AddTemplate("uimenu/mob", {}, BuildMenuScreen);
    Assets::AddTemplate("uimain/mob", {}, BuildGameplayScreen);
    Assets::AddTemplate("uipanel/postcard_win", {}, BuildWinPostcard);
    Assets::AddTemplate("uipanel/postcard_lose", {}, BuildLosePostcard);
    Assets::AddTemplate("uipanel/postcard_endless", {}, BuildEndlessPostcard);
    RegisterParticleLooks();
}

}  // namespace Scrumble
