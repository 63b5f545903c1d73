// The half of the game manager that deals with runs: start, end, shops and awards.

#include "audio/music/MusicManager.h"
#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/physics/Rigidbody.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/common/Afterwards.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/common/ShopType.h"
#include "game/effects/ImpactFrame.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/interface/SceneRoot.h"
#include "game/interface/UIHighlight.h"
#include "game/interface/UIPanel.h"
#include "game/run/GameManager.h"
#include "game/run/GameSnapshot.h"
#include "game/run/GoalManager.h"
#include "game/run/SceneUtility.h"
#include "game/shops/Shop.h"
#include "game/unlocks/Achievements.h"
#include "game/yard/MergeManager.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

// --- Start

void GameManager::NewMatchWithDeck(const IDeck& deck)
{
    if (player_->State() != GameState::Inactive || IsMatchLoading())
        return;
    events_->ClearGameplayEvents();
    player_->NewMatchWithDeck(deck);
    GoToGameplay();
}

void GameManager::NewGame()
{
    if (player_->State() != GameState::Inactive || IsMatchLoading())
        return;
    events_->ClearGameplayEvents();
    player_->NewMatchSameDeck();
    GoToGameplay();
}

void GameManager::ContinueGame()
{
    if (player_->State() != GameState::Inactive || IsMatchLoading())
        return;
    events_->ClearGameplayEvents();
    player_->NewMatchFromSnapshot(targetGameSnapshot);
    GoToGameplay();
}

void GameManager::GoToGameplay()
{
    SceneUtility::GoToScene("Gameplay", [this](std::string) { return StartMatchOrReturn(); });
}

/// A match that can't be built must not leave the player before a covered screen.
Task<void> GameManager::StartMatchOrReturn()
{
    try {
        co_await StartMatch();
    } catch (const std::exception& error) {
        engine::Log::Exception(error, "StartMatch");
        SceneUtility::GoToScene("Start-Screen", [this](std::string) { return OnGotoMenuLoaded(); });
    }
}

bool GameManager::IsMatchLoading() const
{
    return SceneUtility::IsChanging() && SceneUtility::ActiveLoadEvent()->SceneID == "Gameplay";
}

Task<void> GameManager::StartMatch()
{
    // The player may leave while the match is still being built.
    const engine::CancelSource match = GameEvents::AbortGameplayToken();
    const auto stopIfLeft = [match] {
        if (match.IsCancelled())
            throw engine::Cancelled();
    };

    co_await AssetManager::PreloadMatch();
    stopIfLeft();
    co_await SceneRoot::InitialiseGameplay();
    stopIfLeft();

    GameEvents::AddListener(this, &GameManager::NewDogSpawned);
    Listen(GameEvents::OnPlayerHandDrawn, &GameManager::AutosaveOnNewHandDrawn);
    Listen(GameEvents::OnCardPlayed, &GameManager::AutosaveOnCardPlayed);
    Listen(GameEvents::OnCardModified, &GameManager::OnCardModified);
    Listen(GameEvents::OnPlayerDeckShuffle, &GameManager::AutosaveOnPlayerDeckShuffle);
    Listen(GameEvents::OnPlayerPurchased, &GameManager::CountShopAsUsed);
    Listen(GameEvents::OnRerollShop, &GameManager::CountShopAsUsed);
    SetTargetEntityMaterial(settings->DefaultMaterial);
    ClearInteractionLocks();
    ICardEntity::SizeRules::ClearRules();
    ICardEntity::TypeRules::ClearRules();
    YardEntity::NaturalMergesOnly = Switch();
    if (ParticleManager)
        ParticleManager->Clear();
    shopLoadStack.clear();
    shopInstance = nullptr;
    ActiveConfetti = nullptr;

    co_await player_->StartMatchInstance();
    stopIfLeft();
    player_->SetState(GameState::Active);
    if (player_->GameWon)  // the program may have ended before the postcard was answered
        Scrumble::Instance().ActivateEndlessMode();
}

// --- Saving

void GameManager::SaveAt(AutosaveType moment)
{
    // A run that is over has no next hand. In endless mode it isn't over.
    if (!(Autosave & moment) || Has(State(), GameState::GameOver) || GameEvents::AbortGameplayToken().IsCancelled())
        return;
    Afterwards::Finish();
    GameSnapshot::Autosave(*this);
}

Task<void> GameManager::SaveAfter(AutosaveType moment)
{
    // Until then the event isn't over: whoever raised it goes on (a hand is counted, two that merged are taken away),
    // others still answer to it. A run saved in the middle of that would lack it, or have it twice.
    co_await engine::NextFrame();
    SaveAt(moment);
}

void GameManager::AutosaveOnCardPlayed()
{
    SaveAt(BeforeCardPlayed);
}

void GameManager::OnCardModified()
{
    bool allCool = false;
    for (const CardDataPtr& card : player_->Deck()) {
        if (!card->IsRealDog())
            continue;
        if (!card->HasTrait("Cool"))
            return;
        allCool = true;
    }
    if (allCool)
        Achievements::Unlock(Achievements::ACH_COOL_1);
}

// --- Leaving

void GameManager::QuitMatch()
{
    // A second press on the way to the menu must not quit the program.
    if (player_->State() != GameState::Inactive || SceneUtility::IsChanging())
        ExitMatch();
    else if (engine::Runtime::Exists())
        engine::Runtime::Current().Quit();
}

void GameManager::ExitMatch()
{
    // Leaving takes a moment, in which the buttons are still there.
    if (SceneUtility::IsChanging() && SceneUtility::ActiveLoadEvent()->SceneID == "Start-Screen")
        return;
    if (Has(State(), GameState::GameOver))
        GameSnapshot::DeleteAutosave(*this);
    else if (player_->IsActive())
        SaveAt(OnExit);
    if (auto* music = Sonwick::MusicManager::Instance())
        music->Stop();
    shopLoadStack.clear();
    player_->Dispose();
    if (highlight)
        highlight->ExitAllHighlights();
    GameEvents::AbortGameplayListeners();
    GoToMainMenu();
    UIPanel::ExitAllPanels();
    if (SceneUtility::IsChanging())
        engine::Time::SetPaused(true);  // or the run would go on below the cover, and be heard in the menu
}

// --- The end of a run

void GameManager::OnGameOver(GameOverCause cause)
{
    Shop::CloseShop();
    ResetInteraction();
    if (cause == GameOverCause::Overflow)
        OnLoss();
    else if (cause == GameOverCause::Victory)
        OnWin();
}

Task<void> GameManager::OnWin()
{
    if (Settings::VFXEnabled() && ParticleManager) {
        ActiveConfetti = ParticleManager->SpawnParticle("confetti", {});
        if (ActiveConfetti)
            ActiveConfetti->Play();
    }
    AddLocks({"gameplay"});
    co_await GameEvents::GameplayYield();
    GameSnapshot::Autosave(*this);  // should the program end here, the run that goes on can't be won again
    co_await GameEvents::GameplayMilliseconds(2000);
    co_await UIPanel::ClearTheWay();
    if (State() != GameState::GameOver)
        co_return;
    AddLocks({"physics"});
    co_await UIPanel::ShowPanel<UIPanel>("postcard_win");
}

/// The player may just be choosing a card, and that list stays in front until he has.
static Task<void> ShowPostcard(std::string id)
{
    co_await UIPanel::ClearTheWay();
    co_await UIPanel::ShowPanel<UIPanel>(id);
}

void GameManager::OnLoss()
{
    AddLocks({"gameplay", "physics"});
    ShowPostcard(player_->EndlessMode ? "postcard_endless" : "postcard_lose");
}

void GameManager::ActivateEndlessMode()
{
    player_->SetState(GameState::Active);
    RemoveLocks({"gameplay", "physics"});
    if (ActiveConfetti)
        ActiveConfetti->StopAndRelease();
    ActiveConfetti = nullptr;
    UIPanel* postcard = nullptr;
    if (UIPanel::GetPanel("postcard_win", postcard))
        postcard->SetActive(false);
    if (shopInstance) {
        shopInstance->SetActive(true);
        SetInShop(true);
    }
}

// --- Shops

Task<Ref<Shop>> GameManager::LoadShop(ShopType type)
{
    return Shop::ShowShop(type);
}

Task<void> GameManager::DestroyRigidbodiesOneByOne()
{
    constexpr float kSeconds = 0.05f;
    std::vector<Ref<SceneObject>> stars;
    while (!YardEntity::ActiveEntityBodies().empty()) {
        if (const Ref<engine::Rigidbody> body = YardEntity::ActiveEntityBodies().front()) {
            if (ImpactFrame* impact = ImpactFrame::Instance())
                impact->Trigger(kSeconds);
            const MergeManager* merges = MergeManager::Instance();
            if (merges && merges->MergeStarAnimator)
                stars.emplace_back(
                    &World::Current().Spawn(*merges->MergeStarAnimator, &Object(),
                                            [&](SceneObject& star) { star.SetPosition(body->Object().Position()); }));
            body->Object().Destroy();
        }
        co_await GameEvents::GameplayMilliseconds(kSeconds * 1000);
        YardEntity::RefreshCache();
    }
    for (const Ref<SceneObject>& star : stars)
        if (star)
            star->Destroy();
}

Task<void> GameManager::WaitForNoJostling()
{
    const double end = engine::Time::Real() + 3;
    while (IsJostling() && engine::Time::Real() < end)
        co_await GameEvents::GameplayYield();
}

bool GameManager::RequestReturnFromShop()
{
    return Shop::CloseShop();
}

void GameManager::ReturnFromShop()
{
    SetInShop(false);
    const Ref<Shop> shop = GameEvents::ActiveShop.Current();
    // The light comes on in the next frame, when the shop has gone, or else it would flash before another one opens.
    if (shopInstance)
        shopInstance->Destroy();
    shopInstance = nullptr;
    if (shop) {
        try {
            GameEvents::ActiveShop.Invoke(nullptr);
        } catch (const std::exception& error) {
            engine::Log::Exception(error, "ActiveShop");
        }
    }
    shopLocks_.Release();
    if (player_->shops.IsOpen(ShopType::Discipline))
        GoalManager::EndPunishment();
    player_->shops.Close();
    OpenNextShop();
}

void GameManager::OpenNextShop()
{
    if (!shopLoadStack.empty()) {
        const ShopType next = shopLoadStack.front();
        shopLoadStack.pop_front();
        LoadShop(next);
    }
}

// --- Awards

void GameManager::GivePoints(int amount, std::optional<Vector3> position, IEventOrigin*)
{
    if (player_->PaysPoints() && ParticleManager)
        ParticleManager->SpawnPoints(amount, position.value_or(Vector3()));
}

void GameManager::GiveMoney(int amount, std::optional<Vector3> position, IEventOrigin* origin)
{
    if (player_->PaysMoney() && ParticleManager)
        ParticleManager->SpawnMoney(amount, position.value_or(Vector3()), origin);
}

// --- Chance

float GameManager::RandomValue()
{
    return Instance()->player_->random.Value();
}

int GameManager::RandomInt(int min, int max)
{
    return Instance()->player_->random.Int(min, max);
}

float GameManager::RandomFloat(float min, float max)
{
    return Instance()->player_->random.Float(min, max);
}

}  // namespace Scrumble
