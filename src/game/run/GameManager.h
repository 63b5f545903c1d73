#pragma once

#include <deque>
#include <initializer_list>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/tasks/Task.h"
#include "foundation/Game.h"
#include "foundation/files/FileManager.h"
#include "game/Engine.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/interface/InteractionLocks.h"
#include "game/run/Player.h"
#include "game/unlocks/Unlocks.h"
#include "game/yard/Spawning.h"

namespace engine {
class Camera;
}
namespace Sonwick {
class AudioAsset;
class AudioConfig;
}  // namespace Sonwick
namespace Tamsel {
class LocalisationManager;
class StyleSettings;
}  // namespace Tamsel

namespace Scrumble {

class AssetManager;
class InputManager;
class ParticleManager;
class ScrumbleCamera;
class ScrumbleParticle;
class SettingsAsset;
class TransitionManager;
class UIHighlight;
enum class ShopType : int;

/// The one component that lives from the first scene to the end of the program. It starts the game up, takes runs from
/// the menu to the yard and back, and owns the record of the run.
class GameManager final : public Component,
                          public IEventOrigin,
                          public Tamsel::Game::IGameManager,
                          public Tamsel::FileManager::IFile {
public:
    /// The moments at which a run is saved; flags.
    enum AutosaveType : int {
        None = 0,
        OnNewHand = 1,
        BeforeCardPlayed = 2,
        OnJostlingSettled = 4,
        OnExit = 8,
        OnShuffle = 16,
    };

    GameManager();
    ~GameManager() override;

    /// Null before the first scene.
    static GameManager* Instance();

    // -- What its scene gives it
    Ref<AssetManager> assetManager;
    Ref<Scrumble::InputManager> InputManager;
    std::shared_ptr<SettingsAsset> settings;
    std::shared_ptr<Tamsel::LocalisationManager> localisationManager;
    std::shared_ptr<Tamsel::StyleSettings> styleSettings;
    Ref<Scrumble::ParticleManager> ParticleManager;
    Ref<UIHighlight> highlight;
    Ref<Scrumble::TransitionManager> transitionManager;
    std::shared_ptr<Template> ShopPrefab, DisciplinePrefab;
    Ref<Sonwick::AudioAsset> openMenuSFX, closeMenuSFX;
    std::string targetGameSnapshot;
    int Autosave = OnNewHand;
    float NewSpawnJostleGracePeriod = 1;
    float VelocityThreshold = 0.05f;

    // -- What goes on
    Ref<SceneObject> shopInstance;       ///< the object of the open shop
    std::deque<ShopType> shopLoadStack;  ///< those waiting to open, in the order of asking
    Ref<ScrumbleParticle> ActiveConfetti;

    Scrumble::Player* Player() const { return player_.get(); }
    GameState State() const { return player_->State(); }
    void SetState(GameState state) { player_->SetState(state); }
    bool InShop() const { return player_->InShop(); }
    void SetInShop(bool inShop) { player_->SetInShop(inShop); }
    bool IsJostling() const { return player_->IsJostling(); }
    bool IsPaused() const;
    static bool IsActive();
    static bool IsLoading();
    DeckAssetPtr ActivePlayerDeck() const { return player_->deckAsset; }
    Scrumble::TransitionManager* TransitionManager() const { return transitionManager.Get(); }
    static Scrumble::ScrumbleCamera* ScrumbleCamera();
    static engine::Camera* Camera();
    static Scrumble::InputManager* Input();
    static UIHighlight* Highlight();
    static GameEvents* ScrumbleEvents();

    // -- The run's generator. Draw from it through `Scrumble::Instance()`, which asks here.
    static float RandomValue();
    static int RandomInt(int min, int max);
    static float RandomFloat(float min, float max);

    // -- Named locks, counted. `InteractionLocks` gives them back by itself.
    void AddLocks(std::initializer_list<std::string_view> names);
    void RemoveLocks(std::initializer_list<std::string_view> names);
    void ClearInteractionLocks();
    /// Freezes the yard while "physics" is locked, and closes what is locked to touches.
    void UpdateInteraction();
    /// Puts the cards that are held or lifted back to their places.
    void ResetInteraction();
    void TogglePanels(bool shown);

    /// False for a moment after each new dog, and while any of them moves. To be asked once in every step.
    bool AllRigidbodiesSettled();
    /// Until the yard changes, every body of the scene counts.
    void UpdateActiveRigidbodies();
    void NewDogSpawned(Spawning::SpawnEvent&) { newSpawnJostleGracePeriodTimer_ = 0; }
    /// Clears the yard with a blow for each body.
    Task<void> DestroyRigidbodiesOneByOne();
    /// Until the yard lies still, 3 s at most.
    Task<void> WaitForNoJostling();
    engine::PhysicsMaterial TargetEntityMaterial() const;
    void SetTargetEntityMaterial(std::optional<engine::PhysicsMaterial> material);

    // -- Runs. They start from the menu only.
    void NewMatchWithDeck(const IDeck& deck);
    void NewGame();  ///< with the same deck again
    void ContinueGame();
    void SetTargetSnapshot(std::string file) { targetGameSnapshot = std::move(file); }
    void SetDifficulty(IDeck::Difficulty difficulty) { player_->targetDifficulty = difficulty; }
    void QuitMatch();  ///< from the menu it quits the program
    void ExitMatch();
    void RestartGame();
    void GoToMainMenu();

    /// Called by `Scrumble::Instance()`, which ends and prolongs runs.
    void OnGameOver(GameOverCause cause);
    void ActivateEndlessMode();

    /// Saves the run if this is one of the chosen moments.
    void SaveAt(AutosaveType moment);
    /// The same for a moment that is an event: in the next frame.
    Task<void> SaveAfter(AutosaveType moment);

    // -- Shops
    /// Null when it was refused, or has to wait for another one.
    Task<Ref<Shop>> LoadShop(ShopType type);
    /// For a close button: false if the shop has to stay.
    bool RequestReturnFromShop();
    /// What `Shop` calls: it is closed, and the next one in the queue opens.
    void ReturnFromShop();
    void OpenNextShop();
    /// Closes hand and yard until `ReturnFromShop`.
    void LockForShop() { shopLocks_ = InteractionLocks({"gameplay", "physics"}); }

    // -- Awards. They fly from the place to their counter and count on arrival; with effects off, at once.
    void GivePoints(int amount, std::optional<Vector3> position = {}, IEventOrigin* origin = nullptr);
    void GiveMoney(int amount, std::optional<Vector3> position = {}, IEventOrigin* origin = nullptr);

    // -- For the library
    Tamsel::Platform::IPlatform* Platform() const override;
    std::string Title() const override { return "Scrumble"; }
    Component* Main() const override { return const_cast<GameManager*>(this); }
    Tamsel::Reporting::IReporter* Reporter() const override;
    std::string SaveFilePath() const override;
    Tamsel::IEventManager* Events() const override { return events_.get(); }
    std::string Version() const override;
    std::string BuildVersion() const override;
    Tamsel::Game::IGameSettings* GameSettings() const override;
    Tamsel::Game::IGameInstance* GameInstance() const override { return player_.get(); }
    std::string Filename() const override { return "game"; }
    void Describe(Fields&) override {}

    static void ResetStatics();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnStep(float seconds) override;
    void OnDestroy() override;

    Task<void> Initialise();
    Task<void> AsyncInitialisation();
    Task<void> MakeFeedbackPanel();
    Task<void> LoadStyles();
    Task<void> TryStep(const char* name, Task<void> step);
    Task<void> OnMenuLoaded();
    Task<void> OnGotoMenuLoaded();
    Task<void> AnnounceUnlocks();
    Task<void> OnResetLoaded();
    Task<void> StartMatch();
    Task<void> StartMatchOrReturn();
    void GoToGameplay();
    bool IsMatchLoading() const;
    Task<void> OnWin();
    void OnLoss();

    void AutosaveOnNewHandDrawn() { SaveAfter(OnNewHand); }
    void AutosaveOnCardPlayed();
    void CountShopAsUsed() { player_->shops.Use(); }
    void AutosaveOnPlayerDeckShuffle() { SaveAfter(OnShuffle); }
    void OnCardModified();
    Task<ListenerResponse> OnUnlock(std::shared_ptr<IUnlockable::OnUnlock> event);

    std::unique_ptr<Scrumble::Player> player_;
    std::unique_ptr<GameEvents> events_;
    std::unique_ptr<IScrumblePlatform> platform_;
    std::unique_ptr<Tamsel::Reporting::IReporter> reporter_;
    std::optional<engine::PhysicsMaterial> targetEntityMaterial_;
    InteractionLocks shopLocks_;
    float newSpawnJostleGracePeriodTimer_ = 0;
    bool loading_ = false;
};

}  // namespace Scrumble
