/*
 * Puts process-wide state of the game and of the libraries under it back to a starting point,
 * through one function that calls each owner in turn. It keeps no state itself: many classes offer
 * a reset of their own, while some public variables are assigned here directly. The calls go from
 * files, reporting and sound, over the run and the catalogue, to input, cards and effects. A class
 * that gains a static which must not reach the next game needs its reset in this list.
 */
#include "game/common/Statics.h"

#include "audio/AudioManager.h"
#include "foundation/StyleSettings.h"
#include "foundation/files/FileManager.h"
#include "foundation/pools/Pooling.h"
#include "foundation/reporting/Reporting.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/TagHand.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ICardEntity.h"
#include "game/common/Afterwards.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/effects/ImpactFrame.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"
#include "game/run/GameManager.h"
#include "game/run/GoalManager.h"
#include "game/run/Promise.h"
#include "game/run/SceneUtility.h"
#include "game/screens/GameplayPanel.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/guide/GuideEvent.h"
#include "game/screens/widgets/PointsPopupManager.h"
#include "game/shops/DeckPeekManager.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/FailToBuyFeedback.h"
#include "game/unlocks/Decks.h"
#include "game/yard/YardEntity.h"
#include "look/effects/Effects.h"
#include "look/helpers/GroupByProximity.h"
#include "look/palette/StyleSettings.h"

namespace Scrumble {

void ResetStatics()
{
    Tamsel::FileManager::Initialize();
    Tamsel::Reporting::Reset();
    Sonwick::AudioManager::ResetStatics();

    GameManager::ResetStatics();
    // The settings are let go before `Initialize` runs, so that nothing in there still finds those
    // of the previous game.
    Settings::SetInstance(nullptr);
    Instance().Initialize();
    GameEvents::ResetStatics();
    SharedVariables::ResetStatics();
    SceneUtility::ResetStatics();
    GoalManager::ResetStatics();
    FailToBuyFeedback::ResetStatics();
    ImpactFrame::ResetStatics();

    Decks::ResetStatics();
    AssetManager::ResetStatics();
    Constants::ClearComponentLibrary();
    // The debug menu flips switches in `Prototype` while the program runs, which is why it belongs
    // in this list.
    Constants::Prototype::Initialize();
    Constants::SetColourSource({});
    Tamsel::Data::styleSettings = nullptr;
    EnvironmentIndexVariable::ResetStatics();
    ICardEntity::SizeRules::ClearRules();
    ICardEntity::TypeRules::ClearRules();

    InputManager::ResetStatics();
    IRaycaster::Init();
    TransitionManager::Init();
    UIHighlight::Initialize();
    UIPanel::Init();

    DeckPeekManager::CurrentDeckPeekState = DeckPeekManager::DeckPeekState::Default;
    DisciplinePopup::AmountToChoose = 1;
    NonPlayerCardManager::ResetStatics();
    TagHand::ResetStatics();
    VisualCardsHandler::ResetStatics();
    Promise::ForgetAll();
    Afterwards::ForgetAll();
    YardEntity::ResetStatics();
    GameplayPanel::ResetStatics();
    GuideEvent::ResetStatics();
    PointsPopupManager::ResetStatics();
    Tamsel::StyleSettings::ResetStatics();
    Tamsel::Singletons::EffectManager = nullptr;
    // Cleared, not deleted: `EffectHost` owns the pools as a member and enters them here in its
    // `OnCreate`. The reset must therefore come before that object is created, or the pointer
    // would stay null.
    Tamsel::Pooling::manager = nullptr;
    Tamsel::GroupByProximity::Target = nullptr;
}

}  // namespace Scrumble
