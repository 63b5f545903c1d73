/*
 * Carries the program from its first scene to its end. The first manager outlives scene changes,
 * and a second one gives way to it. OnCreate makes the events, OnStart brings up platform,
 * settings and audio, and the coroutine Initialise loads the rest behind the logo and opens the
 * menu. Later changes of scene go through SceneUtility, with a method from here to run once the
 * new scene is loaded. In between, each physics step tells the player's record whether bodies
 * still move, and named locks freeze the yard and close it to touches. OnDestroy stops the
 * listeners, saves what waits and clears the globals.
 */
#include "game/run/GameManager.h"

#include <fmt/format.h>

#include <charconv>

#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "audio/assets/AudioConfig.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/System.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "foundation/files/UnsavedFiles.h"
#include "foundation/localisation/Localisation.h"
#include "foundation/reporting/EmailReporter.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsDogWash.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/effects/ParticleManager.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/SceneRoot.h"
#include "game/interface/ScrumbleCamera.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/rules/Challenge.h"
#include "game/rules/DeckBehaviour.h"
#include "game/rules/Discipline.h"
#include "game/run/GameSnapshot.h"
#include "game/run/SceneUtility.h"
#include "game/screens/FeedbackPanel.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/UnlockPanel.h"
#include "game/screens/guide/GuideManager.h"
#include "game/shops/DogWashComponent.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Decks.h"
#include "game/unlocks/UnlockAsset.h"
#include "game/yard/YardEntity.h"
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/DogKeyword.h"
#include "look/palette/StyleLibrary.h"
#include "look/palette/StyleSettings.h"

namespace Scrumble {

using engine::Log;
using Tamsel::Attempt;
using Tamsel::FileManager;
using TransitionState = TransitionManager::TransitionState;

namespace {

// Set by the first manager in OnCreate and cleared by ResetStatics. OnStart and OnDestroy compare
// themselves with it, so a surplus manager does nothing there.
Ref<GameManager> instance;
Ref<ScrumbleCamera> camera;

// The argument counts only if its whole text is a positive number that fits an int: 144 is taken,
// while 144hz, 0 and -5 all give 60.
int TargetFrameRate()
{
    constexpr int kUsual = 60;
    std::string text;
    int rate = kUsual;
    if (Tamsel::Game::TryGetCommandLineArg("fps", text)) {
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), rate);
        if (error != std::errc() || end != text.data() + text.size() || rate <= 0)
            return kUsual;
    }
    return rate;
}

/// Everything that cards can carry.
std::vector<ComponentFamily> CardComponentFamilies()
{
    // Handed to InitialiseComponentLibrary at start-up. A new family of components that cards can
    // carry has to be added here, or the library isn't told of it.
    return {TagFamily(),         TraitFamily(),   ChallengeFamily(),  DisciplineFamily(),
            TrainerItemFamily(), DogWashFamily(), DogKeywordFamily(), DeckBehaviourFamily()};
}

}  // namespace

// The record of the run is made here, so the methods below use player_ without asking whether it
// is null.
GameManager::GameManager() : settings(std::make_shared<SettingsAsset>()), player_(std::make_unique<Scrumble::Player>())
{
}

GameManager::~GameManager() = default;

GameManager* GameManager::Instance()
{
    return instance.Get();
}

// The last step of OnDestroy, so that nobody reaches the manager through these globals once it is
// gone.
void GameManager::ResetStatics()
{
    instance = nullptr;
    camera = nullptr;
    Tamsel::Game::manager = nullptr;
}

// --- Start-up

void GameManager::OnCreate()
{
    const int frameRate = TargetFrameRate();
    Log::Info(fmt::format("Game FPS: {}", frameRate));
    engine::Time::SetTargetFrameRate(frameRate);
    Constants::Prototype::PortraitModeEnabled = false;

    // A second manager destroys its object and returns before it takes over the instance or makes
    // events of its own.
    if (instance) {
        Object().Destroy();
        return;
    }
    loading_ = true;
    World::Current().KeepAcrossScenes(Object());
    instance = this;
    // What stands below this object subscribes as soon as it is created.
    events_ = std::make_unique<GameEvents>();
    Scrumble::Instance().InitialiseFromManager(*this);
}

void GameManager::OnStart()
{
    if (instance != this)
        return;
    platform_ = Locator::GetPlatform();
    platform_->Initialise();
    Settings::SetInstance(settings.get());
    settings->TryLoad();
    camera = Object().GetInChildren<Scrumble::ScrumbleCamera>(true);
    // Audio comes after TryLoad, so that UpdateAudioManager passes on the loaded settings and not
    // the defaults.
    Sonwick::AudioManager::Initialize(engine::Assets::LoadNow<Sonwick::AudioConfig>("AudioConfig"));
    Sonwick::AudioManager::Instance()->SetActiveCamera(camera ? camera->Camera() : nullptr);
    settings->UpdateAudioManager();
    openMenuSFX = Sonwick::AudioPlayHelper::Find("ui_panel_open_cue");
    closeMenuSFX = Sonwick::AudioPlayHelper::Find("ui_panel_close_cue");
    // Not awaited: the coroutine goes on over the next frames, and loading_ stays true until it is
    // nearly through.
    Initialise();
}

Task<void> GameManager::Initialise()
{
    Listen(GameEvents::OnMatchRestartRequested, &GameManager::RestartGame);
    GameEvents::AddListener(this, &GameManager::OnUnlock);
    UIPanel::Initialise();

    // Both tasks are started before either is awaited, so the logo plays while the assets load.
    // The two awaits together last as long as the slower one.
    const Task<void> initialising = AsyncInitialisation();
    const Task<void> logo =
        transitionManager ? transitionManager->MoveToState(TransitionState::LogoEnter) : Task<void>();
    co_await initialising;
    co_await logo;
    co_await OnMenuLoaded();
    co_await (transitionManager ? transitionManager->MoveToState(TransitionState::Exit) : Task<void>());

    // Cleared only when the transition has left the screen, so IsLoading stays true through the
    // logo and the loading of the menu.
    loading_ = false;
    player_->SetState(GameState::Inactive);
    Decks::UpdateUniqueWinAchievement();
    co_await settings->CheckNewUnlocks();
    Scrumble::Instance().Log("GameManager.Initialise - Completed");
}

/// A step that fails is logged, and the ones after it still run: a game without its tips can be played.
Task<void> GameManager::TryStep(const char* name, Task<void> step)
{
    // What the step throws is kept in its task and comes out at the await, so the await has to
    // stand inside the try.
    try {
        co_await step;
    } catch (const std::exception& error) {
        Log::Exception(error, name);
    }
}

// The steps are awaited one at a time: the next begins when the one before has ended or failed,
// and so can build on what that one prepared.
Task<void> GameManager::AsyncInitialisation()
{
    co_await TryStep("AssetManager.Initialise", assetManager ? assetManager->Initialise() : Task<void>());
    Attempt("InputManager.Initialise", [this] {
        if (InputManager)
            InputManager->Initialise();
    });
    // If the reporter can't be made, a NoReporter takes its place, so Reporter() has something to
    // give from here until OnDestroy.
    try {
        reporter_ = std::make_unique<Tamsel::Reporting::EmailReporter>();
    } catch (const std::exception&) {
        reporter_ = std::make_unique<Tamsel::NoReporter>();
    }
    co_await TryStep("StyleSettings.InitInstance", LoadStyles());
    co_await TryStep("Constants.Traits", Constants::Traits::InitialiseBehaviours());
    co_await TryStep("Constants.DogWash", Constants::DogWash::InitialiseBehaviours());
    Attempt("Constants.Tags", [] { Constants::Tags::InitialiseBehaviours(); });
    Attempt("Constants.InitialiseComponentLibrary", [this] {
        SceneObject& examples = Object().AddChild("Examples");
        // Switched off before the library gets it, so that the examples made below it start out
        // inactive.
        examples.SetActive(false);
        Constants::InitialiseComponentLibrary(examples, CardComponentFamilies());
    });
    co_await TryStep("GuideEvent.InitialiseData", GuideEvent::InitialiseData());
    co_await TryStep("Unlocks.Initialise", Unlocks::Initialise());
    co_await TryStep("Decks.Initialise", Decks::Initialise());
    co_await TryStep("FeedbackPanel", MakeFeedbackPanel());
    Attempt("Settings.Initialise", [this] { settings->Initialise(); });
    AssetManager::PrepareLetters();  // goes on by itself, behind the logo
}

/// Errors can come in any scene.
Task<void> GameManager::MakeFeedbackPanel()
{
    if (const Ref<FeedbackPanel> panel = co_await UIPanel::CreatePanel<FeedbackPanel>())
        World::Current().KeepAcrossScenes(panel->Object());
}

Task<void> GameManager::LoadStyles()
{
    styleSettings = engine::Assets::LoadNow<Tamsel::StyleSettings>("StyleSettings");
    // Without the asset the step ends quietly, and neither the global nor the source of colours is
    // set.
    if (!styleSettings)
        co_return;
    co_await styleSettings->InitInstance();
    Tamsel::Data::styleSettings = styleSettings.get();
    // Colours are looked up in the first style, and front() needs a list that isn't empty. The
    // source stays in place until OnDestroy sets an empty one.
    if (!styleSettings->AllStyles().empty())
        Constants::SetColourSource(
            [style = styleSettings->AllStyles().front()](const std::string& id) { return style->GetColor(id); });
}

// The event is taken by value, so the coroutine keeps it alive for as long as the panel is open.
Task<ListenerResponse> GameManager::OnUnlock(std::shared_ptr<IUnlockable::OnUnlock> event)
{
    // Single dogs, traits and tags go without a panel.
    if (dynamic_cast<UnlockAsset*>(event->unlock) || dynamic_cast<DeckAsset*>(event->unlock))
        co_await UnlockPanel::ShowUnlock(event->unlock);
    co_return ListenerResponse::Continue;
}

void GameManager::OnDestroy()
{
    // A surplus manager leaves here, or its end would stop the listeners and clear the globals
    // that the first one still uses.
    if (instance != this)
        return;
    player_->Dispose();
    GameEvents::AbortGameplayListeners();
    GameEvents::AbortMetaListeners();
    // Choices in a panel that is still open are kept before the settings are disposed of and the
    // files written, so that they can be saved with the rest.
    if (SettingsPanel* options = SettingsPanel::Instance(); options && options->Active())
        options->KeepChoices();
    settings->Dispose();
    FileManager::UpdateBuffer();
    Tamsel::UnsavedFiles::SaveWaiting();
    reporter_ = nullptr;
    Settings::SetInstance(nullptr);
    Constants::SetColourSource({});
    Tamsel::Data::styleSettings = nullptr;
    ResetStatics();
}

// --- Scenes

Task<void> GameManager::OnMenuLoaded()
{
    if (ParticleManager)
        ParticleManager->Clear();  // what still flew as the run was left
    co_await SceneRoot::InitialiseMainMenu();
    // Comes before UpdateEntityGroup, while activeGroup still names the group of the last run. If
    // unloading fails, that is logged and the menu opens all the same.
    if (AssetManager::Instance()) {
        try {
            co_await AssetManager::Instance()->UnloadEntityGroup(player_->activeGroup);
        } catch (const std::exception& error) {
            Log::Error(error.what());
        }
    }
    player_->UpdateEntityGroup();  // the last run may have had another one than the player has chosen
    player_->SetState(GameState::Inactive);
}

Task<void> GameManager::OnGotoMenuLoaded()
{
    co_await OnMenuLoaded();
    // Not awaited: AnnounceUnlocks waits for the change of scene to end, and the change may itself
    // be waiting for this method.
    AnnounceUnlocks();
}

/// The panels wait for the player, who can't see them before the screen is uncovered.
Task<void> GameManager::AnnounceUnlocks()
{
    while (SceneUtility::IsChanging())
        co_await engine::NextFrame();
    if (!IsActive())  // who goes on at once hears of them the next time
        co_await settings->CheckNewUnlocks();
}

Task<void> GameManager::OnResetLoaded()
{
    player_->SetState(GameState::Inactive);
    // The scene's own manager starts the new run. Until then the screen stays covered.
    const auto change = SceneUtility::ActiveLoadEvent();
    // Ends as soon as another load event has replaced the one noted above, which means the new
    // run's scene is on its way. After ten frames without one it gives up, so that the screen
    // can't stay covered for good.
    for (int frames = 0; frames < 10 && SceneUtility::ActiveLoadEvent() == change; ++frames)
        co_await engine::NextFrame();
}

void GameManager::GoToMainMenu()
{
    // Inactive with no change under way means that the menu is there already. During a change the
    // request goes through, because OnResetLoaded sets the state to Inactive while a new run is
    // still to come.
    if (player_->State() == GameState::Inactive && !SceneUtility::IsChanging())
        return;
    // Locks are counted, so one that the run left behind would still hold in the menu.
    ClearInteractionLocks();
    SceneUtility::GoToScene("Start-Screen", [this](std::string) { return OnGotoMenuLoaded(); });
}

void GameManager::RestartGame()
{
    // Shops that still wait were asked for in the old run and mustn't open in the new one.
    shopLoadStack.clear();
    ResetInteraction();  // a card in the player's fingers belongs to the deck that ends here
    // Stands before NewMatchSameDeck, so that listeners of the old run don't hear what the new
    // match may set off.
    GameEvents::AbortGameplayListeners();
    player_->NewMatchSameDeck();
    SceneUtility::GoToScene("Reset", [this](std::string) { return OnResetLoaded(); });
}

// --- Each frame and step

void GameManager::OnFrame(float)
{
    YardEntity::RefreshCache();
    FileManager::UpdateBuffer();
}

// The answer is turned round: the player's record is jostling for as long as the bodies aren't
// settled. Outside a run nothing is asked, and the timer stands still.
void GameManager::OnStep(float)
{
    if (player_->IsActive())
        player_->SetIsJostling(!AllRigidbodiesSettled());
}

bool GameManager::AllRigidbodiesSettled()
{
    // Each call adds the time of a step, so a second caller in the same step would use up the
    // grace period twice as fast: 1 s would be over after half a second. NewDogSpawned sets the
    // timer back to 0.
    newSpawnJostleGracePeriodTimer_ += engine::Time::Delta();
    if (newSpawnJostleGracePeriodTimer_ < NewSpawnJostleGracePeriod)
        return false;
    for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
        if (!body)
            continue;
        const Vector2 velocity = body->Velocity();
        // Comparing squares saves the root. With a threshold of 0.05 the limit is 0.0025: a
        // velocity of (0.03, 0.03) gives 0.0018 and counts as still, (0.04, 0.04) gives 0.0032 and
        // counts as moving. One moving body is enough for false.
        if (velocity.x * velocity.x + velocity.y * velocity.y > VelocityThreshold * VelocityThreshold)
            return false;
    }
    return true;
}

void GameManager::UpdateActiveRigidbodies()
{
    YardEntity::TakeAllBodies();
}

// --- Interaction

void GameManager::AddLocks(std::initializer_list<std::string_view> names)
{
    IRaycaster::AddRaycasterLock(names);
    UpdateInteraction();
}

void GameManager::RemoveLocks(std::initializer_list<std::string_view> names)
{
    IRaycaster::RemoveRaycasterLock(names);
    UpdateInteraction();
}

void GameManager::ClearInteractionLocks()
{
    IRaycaster::ClearLocks();
    UpdateInteraction();
}

void GameManager::UpdateInteraction()
{
    if (Scrumble::SceneRoot* root = Scrumble::Instance().SceneRoot.Get()) {
        const bool frozen = IRaycaster::LockActive("physics");
        bool thaws = false;
        for (const Ref<engine::Rigidbody>& body : YardEntity::ActiveEntityBodies()) {
            if (!body)
                continue;
            // Has to be read before SetKinematic overwrites the old state. Only a body that goes
            // from frozen to free asks for Settle, so calls that change nothing about the freeze
            // don't trigger it.
            thaws = thaws || (body->IsKinematic() && !frozen);
            body->SetKinematic(frozen);
            // Bodies start from rest after a freeze. It happens at each call, so a change of some
            // other lock brings moving bodies to a halt too.
            body->SetVelocity({});
            body->SetFixedRotation(frozen);
        }
        if (thaws)
            engine::Physics::Settle();
        IRaycaster::UpdateLocks(root);
    }
    // Outside the check for a scene root, so the active panel and the open shop are brought up to
    // date even where there is none.
    IRaycaster::UpdateLocks(UIPanel::ActivePanel());
    IRaycaster::UpdateLocks(shopInstance.Get());
}

void GameManager::ResetInteraction()
{
    // Has to run while the run is still active, which is why RestartGame calls it before it starts
    // the new match.
    if (!player_->IsActive())
        return;
    for (CardDropZone* zone : World::Current().FindAll<CardDropZone>())
        zone->MouseOverDropZone = false;
    for (const std::vector<Ref<Card>>* row : {&player_->Hand(), &player_->TagCards()}) {
        // A copy of the row, so that the loop holds even if resetting a card changes the hand
        // itself.
        const std::vector<Ref<Card>> cards = *row;
        for (const Ref<Card>& card : cards) {
            if (!card)
                continue;
            card->SetVisualState(EntityVisualState::Card);
            card->ResetState();
        }
    }
    if (InputManager)
        InputManager->ClearSelection();
}

void GameManager::TogglePanels(bool shown)
{
    UIPanel::ToggleAllActivePanels(shown);
    if (highlight)
        highlight->ToggleHighlights(shown);
    if (Scrumble::Instance().Tooltips)
        Scrumble::Instance().Tooltips->SetCanvasState(shown);
}

engine::PhysicsMaterial GameManager::TargetEntityMaterial() const
{
    return targetEntityMaterial_.value_or(settings->DefaultMaterial);
}

void GameManager::SetTargetEntityMaterial(std::optional<engine::PhysicsMaterial> material)
{
    // An empty value takes the special material away: TargetEntityMaterial then falls back to the
    // default of the settings, and the bodies already in the yard get that one at once.
    targetEntityMaterial_ = material;
    for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
        if (entity)
            entity->SetPhysicsMaterial(TargetEntityMaterial());
}

// --- What others ask for

bool GameManager::IsPaused() const
{
    return InShop() || UIPanel::ActivePanel() || GuideManager::ActiveGuideEvent();
}

bool GameManager::IsActive()
{
    // Can be asked without a manager, before the first scene or after the end: the answer is then
    // false.
    return instance && instance->player_->IsActive();
}

bool GameManager::IsLoading()
{
    return instance && instance->loading_;
}

Scrumble::ScrumbleCamera* GameManager::ScrumbleCamera()
{
    return camera.Get();
}

engine::Camera* GameManager::Camera()
{
    return camera ? camera->Camera() : nullptr;
}

Scrumble::InputManager* GameManager::Input()
{
    return instance ? instance->InputManager.Get() : nullptr;
}

UIHighlight* GameManager::Highlight()
{
    return instance ? instance->highlight.Get() : nullptr;
}

GameEvents* GameManager::ScrumbleEvents()
{
    return instance ? instance->events_.get() : nullptr;
}

Tamsel::Platform::IPlatform* GameManager::Platform() const
{
    // Null until OnStart has taken the platform from the locator.
    return platform_.get();
}

Tamsel::Reporting::IReporter* GameManager::Reporter() const
{
    return reporter_.get();
}

std::string GameManager::SaveFilePath() const
{
    return GameSnapshot::AutosaveFilePath();
}

std::string GameManager::Version() const
{
    return engine::System::Version();
}

std::string GameManager::BuildVersion() const
{
    return engine::System::BuildLabel();
}

Tamsel::Game::IGameSettings* GameManager::GameSettings() const
{
    // Reads the global that OnStart sets and OnDestroy clears, not the member, which is there from
    // the constructor on.
    return Settings::Instance();
}

}  // namespace Scrumble
