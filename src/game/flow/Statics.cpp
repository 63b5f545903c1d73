/*
 * Puts the program-wide state of files, sound, game flow, catalogue and interface back to its
 * beginning in a single call. The classes do the clearing themselves; what is kept here is the
 * list of them and their order. A class that gains static state has to be added to this list, or
 * the state outlives the reset.
 */
#include "game/flow/Statics.h"

#include "audio/AudioManager.h"
#include "audio/MusicManager.h"
#include "audio/PhysicsAudioPlayer.h"
#include "foundation/StyleSettings.h"
#include "foundation/files/FileManager.h"
#include "foundation/reporting/Reporting.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/TagHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ICardEntity.h"
#include "game/flow/Decks.h"
#include "game/flow/GameEvents.h"
#include "game/flow/GameManager.h"
#include "game/flow/GoalManager.h"
#include "game/flow/ImpactFrame.h"
#include "game/flow/Locator.h"
#include "game/flow/SceneUtility.h"
#include "game/flow/Settings.h"
#include "game/flow/SharedVariables.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"
#include "game/screens/EnvironmentIndexVariable.h"
#include "game/screens/GameplayPanel.h"
#include "game/screens/PointsPopupManager.h"
#include "game/yard/YardEntity.h"
#include "look/palette/StyleSettings.h"

namespace Scrumble {

void ResetStatics()
{
    Tamsel::FileManager::Initialize();
    Tamsel::Reporting::Reset();
    Sonwick::AudioManager::ResetStatics();
    Sonwick::MusicManager::ResetStatics();
    Sonwick::PhysicsAudioPlayer::ResetStatics();

    GameManager::ResetStatics();
    Settings::SetInstance(nullptr);
    // The old settings instance has been taken away by now, so this cannot pick it up.
    Instance().Initialize();
    GameEvents::ResetStatics();
    SharedVariables::ResetStatics();
    SceneUtility::ResetStatics();
    GoalManager::ResetStatics();
    ImpactFrame::ResetStatics();

    Decks::ResetStatics();
    AssetManager::ResetStatics();
    // Constants has no single reset here: its component library, its prototype and its colour
    // source are each dealt with on a line of their own.
    Constants::ClearComponentLibrary();
    Constants::Prototype::Initialize();
    Constants::SetColourSource({});
    // This pointer is separate from the statics of Tamsel::StyleSettings, which are reset at the
    // end.
    Tamsel::Data::styleSettings = nullptr;
    EnvironmentIndexVariable::ResetStatics();
    ICardEntity::SizeRules::ClearRules();
    ICardEntity::TypeRules::ClearRules();

    InputManager::ResetStatics();
    // Init and Initialize stand among the resets on equal terms, so what they set up is set up
    // anew with each call.
    IRaycaster::Init();
    TransitionManager::Init();
    UIHighlight::Initialize();
    UIPanel::Init();

    NonPlayerCardManager::ResetStatics();
    TagHand::ResetStatics();
    VisualCardsHandler::ResetStatics();
    YardEntity::ResetStatics();
    GameplayPanel::ResetStatics();
    PointsPopupManager::ResetStatics();
    Tamsel::StyleSettings::ResetStatics();
}

}  // namespace Scrumble
