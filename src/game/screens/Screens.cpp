/*
 * Ties the addresses of screens, panels, backdrops and guide panels to the functions that build
 * them. RegisterScreens hands each builder to Assets as a function without calling it, so the
 * registration itself builds no screen. A new screen needs its address and builder added here. For
 * some panels it also gives UIPanel a list of pictures.
 */
#include "game/screens/Screens.h"

#include "engine/assets/Assets.h"
#include "game/effects/ParticleLooks.h"
#include "game/interface/UIPanel.h"
#include "game/screens/CreditsPanel.h"
#include "game/screens/DeckChoiceScreen.h"
#include "game/screens/FeedbackPanel.h"
#include "game/screens/GameplayScreen.h"
#include "game/screens/MenuScreen.h"
#include "game/screens/Postcards.h"
#include "game/screens/SettingsScreen.h"
#include "game/screens/UnlockPanel.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/glossary/GlossaryScreen.h"
#include "game/screens/guide/GuidePanel.h"

namespace Scrumble {

void RegisterScreens()
{
    using engine::Assets;
    // The garden's three looks have separate builders, so the address alone decides between plain,
    // snow and night.
    Assets::AddTemplate("environments/garden", {}, BuildGarden);
    Assets::AddTemplate("environments/garden_snow", {}, BuildSnowyGarden);
    Assets::AddTemplate("environments/garden_night", {}, BuildNightGarden);
    Assets::AddTemplate("uimenu/mob", {}, BuildMenuScreen);
    Assets::AddTemplate("uimain/mob", {}, BuildGameplayScreen);
    Assets::AddTemplate("uipanel/deckchoicepanel", {}, BuildDeckChoice);
    // SetPictures takes the panel's name without the "uipanel/" that its template address has. The
    // rest must match: "uipanel/deckchoicepanel" goes with "deckchoicepanel".
    UIPanel::SetPictures("deckchoicepanel", {"deckchoice/chosen", "decks/firstlitter/back", "decks/locked/back"});
    Assets::AddTemplate("uipanel/settingspanel", {}, BuildSettings);
    Assets::AddTemplate("uipanel/glossarypanel", {}, BuildGlossary);
    UIPanel::SetPictures("glossarypanel", {"glossary/tab_yellow"});
    Assets::AddTemplate("uipanel/feedbackpanel", {}, BuildFeedback);
    Assets::AddTemplate("uipanel/creditspanel", {}, BuildCredits);
    UIPanel::SetPictures("creditspanel", {"credits/heading"});
    Assets::AddTemplate("uipanel/unlockpanel", {}, BuildUnlock);
    Assets::AddTemplate("uipanel/postcard_win", {}, BuildWinPostcard);
    Assets::AddTemplate("uipanel/postcard_lose", {}, BuildLosePostcard);
    Assets::AddTemplate("uipanel/postcard_endless", {}, BuildEndlessPostcard);
    // The guide panels are addressed without a "uipanel/" prefix.
    Assets::AddTemplate("ftue_flea_1", {}, BuildGuidePanel);
    Assets::AddTemplate("ftue_flea_2", {}, BuildUnlockGuidePanel);
    Assets::AddTemplate("ftue_flea_3", {}, BuildSideGuidePanel);
    RegisterParticleLooks();
}

}  // namespace Scrumble
