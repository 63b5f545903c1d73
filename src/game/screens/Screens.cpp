#include "game/screens/Screens.h"

#include "engine/assets/Assets.h"
#include "game/effects/ParticleLooks.h"
#include "game/screens/GameplayScreen.h"
#include "game/screens/MenuScreen.h"
#include "game/screens/Postcards.h"
#include "game/screens/garden/Garden.h"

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
