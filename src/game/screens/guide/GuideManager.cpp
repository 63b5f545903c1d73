/*
 * Lets the flea speak through one shared panel, in two ways. A tip comes as a posted event, waits
 * until no other is active, locks the game through Tip and goes from line to line at the player's
 * touch. A remark is played directly, locks nothing and gives way to tips. Both raise spoken_ when
 * they begin to speak, which is how a running remark learns that it has been replaced. The
 * listeners at the end turn moments of the run into requests for tips.
 */
#include "game/screens/guide/GuideManager.h"

#include <algorithm>

#include "audio/AudioPlayHelper.h"
#include "engine/base/Log.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/interface/InteractionLocks.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIPanel.h"
#include "game/run/GameManager.h"
#include "game/screens/guide/GuidePanel.h"
#include "game/yard/YardEntity.h"

namespace Scrumble {

using Tamsel::ListenerResponse;

namespace {

Ref<GuideEvent> active;

// For intro.1, a tip's first line gives vo_intro_1_0_cue, and a remark, which passes no line,
// vo_intro_1_cue.
std::string CueName(const GuideEvent& event, const std::string& line)
{
    std::string name = event.id;
    std::replace(name.begin(), name.end(), '.', '_');
    return "vo_" + name + line + "_cue";
}

bool VoiceIsOn()
{
    const SettingsAsset* settings = Settings::Instance();
    return !settings || settings->voiceEnabled;
}

}  // namespace

GuideEvent* GuideManager::ActiveGuideEvent()
{
    return active.Get();
}

void GuideManager::OnCreate()
{
    // active outlives the manager, and one left over from before would keep new tips waiting.
    active = nullptr;
    Instance().GuideManager = this;
}

void GuideManager::OnStart()
{
    GameEvents::AddListener(this, &GuideManager::OnGuideEvent);
    GameEvents::AddListener(this, &GuideManager::OnGameStarted);
}

// --- Tips

/// Who touches the next card so soon has read nothing yet. A gamepad, which takes longer, says so itself.
constexpr double kReaction = 0.25;

/// There is something new to read. Who taps twice or hammers on the screen hasn't seen it yet.
static void ExpectStrayPresses(double reaction = 0)
{
    constexpr double kDoubleClick = 0.2, kHammering = 1;  // quick readers tap a bit slower
    if (engine::EventSystem* system = engine::EventSystem::Current())
        system->strayPresses.Expect({.rhythm = kDoubleClick, .reaction = reaction, .longest = kHammering});
}

/// What holds while a tip is shown, on every way out. Leaving the run is one of them.
struct GuideManager::Tip {
    Tip(GuideManager& manager, GuideEvent& event) : manager(&manager), event(&event)
    {
        // HighlightActive answers by this, so it is set before the highlight is pushed.
        active = &event;
        if (GameManager* game = GameManager::Instance())
            game->ResetInteraction();
        locks = InteractionLocks({"gameplay", "deck", "ui", "physics"});
        if (UIHighlight* highlight = UIHighlight::Instance())
            highlight->PushHighlight(event.id, event, kPriority);
        ExpectStrayPresses(kReaction);
    }
    // A copy would undo everything a second time when it ends.
    Tip(const Tip&) = delete;
    ~Tip()
    {
        locks.Release();
        active = nullptr;
        if (UIHighlight* highlight = UIHighlight::Instance(); highlight && event)
            highlight->PopHighlight(*event);
        if (manager)
            manager->HidePanel();
        engine::EventSystem::EndDoubleClicks();  // the second press was for the flea, too, not for a price below it
    }

    static constexpr int kPriority = 3;
    Ref<GuideManager> manager;
    Ref<GuideEvent> event;
    InteractionLocks locks;
};

Task<ListenerResponse> GuideManager::OnGuideEvent(std::shared_ptr<GuideEvent> event)
{
    event->isPending = true;
    // A shared_ptr calls its deleter even when it holds null, so this clears the flag on every way
    // out. Its copy of the event keeps that alive until then.
    const std::shared_ptr<void> pending(nullptr, [event](void*) { event->isPending = false; });

    // Tips posted together queue up here. There is no wait between the end of this loop and the
    // making of Tip, so two of them can't both find the place free.
    while (active || (event->yieldForNoShopsOrPanels && (Instance().IsPaused() || Instance().GameOver())))
        co_await GameEvents::GameplayYield();
    if (GameEvents::AbortGameplayToken().IsCancelled())
        co_return ListenerResponse::EventAborted;

    const Tip tip(*this, *event);
    if (!co_await ShowPanel(event->panelID))
        co_return ListenerResponse::EventAborted;
    for (std::size_t i = 0; i < event->lines.size(); ++i)
        co_await SayLine(event, i);
    // One of the TryPost overloads has noted it already; the other leaves it to this line, which
    // an aborted tip doesn't reach.
    if (!Settings::HasSeenGuide(event->id))
        Settings::AddGuideEvent(event->id);
    co_return ListenerResponse::Continue;
}

/// Until the player touches the screen.
Task<void> GuideManager::SayLine(std::shared_ptr<GuideEvent> event, std::size_t index)
{
    // A remark that is still running sees the new number and stops without hiding the panel.
    ++spoken_;
    line_ = event->lines[index];
    currentPanel_->ShowLine(line_);
    const std::string cue = CueName(*event, "_" + std::to_string(index));
    Sonwick::VoiceRef voice;
    if (Sonwick::AudioAsset* sound = Sonwick::AudioPlayHelper::Find(cue)) {
        currentPanel_->mouth->PlayTalkingAnimation();
        if (VoiceIsOn())
            voice = Sonwick::AudioPlayHelper::Play(sound);
    } else {
        engine::Log::Warning("GuideManager - could not find " + cue);
    }
    // Stops the voice and the mouth however the line ends. The panel is tested because it may be
    // gone by then.
    const std::shared_ptr<void> quiet(nullptr, [voice, panel = currentPanel_](void*) {
        voice.Stop();
        if (panel)
            panel->mouth->PlayIdleAnimation();
    });

    const Ref<InputManager> input = InputManager::Instance();
    // A frame passes before the first question, so the touch that brought the line up doesn't also
    // end it.
    do {
        co_await GameEvents::GameplayYield();
        // With the voice off there is no sound whose end could be awaited, so the mouth moves
        // until the touch.
        if (VoiceIsOn() && !voice.IsPlaying())
            currentPanel_->mouth->PlayIdleAnimation();
        if (TransitionManager::TransitionActive())
            ExpectStrayPresses(kReaction);  // the match still loads behind its cover
    } while (!input->AnyKeyPressed());
    ExpectStrayPresses();
    co_await GameEvents::GameplayYield();  // the same touch must not end the next line
}

Task<bool> GuideManager::ShowPanel(std::string panelID)
{
    const std::shared_ptr<Template> source = co_await AssetManager::LoadAssetAsync<Template>(panelID, {}, defaultPanel);
    if (!source) {
        engine::Log::Error("GuideManager - could not load panels from asset bundles");
        co_return false;
    }
    // The panel is kept between lines and events and replaced only when another template is
    // wanted. The copy takes the template's name below, because this comparison goes by it.
    if (!currentPanel_ || currentPanel_->Object().Name() != source->Name()) {
        if (currentPanel_)
            currentPanel_->Object().Destroy();
        SceneObject& object = World::Current().Spawn(*source, panelParent.Get());
        object.SetName(source->Name());
        currentPanel_ = object.Get<GuidePanel>();
    }
    currentPanel_->EnableGroup(true);
    co_return true;
}

void GuideManager::HidePanel()
{
    line_.clear();
    if (currentPanel_)
        currentPanel_->EnableGroup(false);
}

// --- Remarks

Task<void> GuideManager::PlayGuideEvent(std::shared_ptr<GuideEvent> event)
{
    if (!event || !(VoiceIsOn() || event->overrideVOSetting))
        co_return;
    // A cancelled source stays cancelled. Without a new one, an event once cut short could not be
    // heard again.
    if (event->cancellation.IsCancelled())
        event->cancellation = {};
    co_await PlayFleaBark(event, event->cancellation);
}

void GuideManager::PlayRandomBark(std::string_view type, double preDelay)
{
    const std::shared_ptr<GuideEvent> event = GuideEvent::FindRandom(type);
    if (event && VoiceIsOn())
        PlayFleaBark(event, GameEvents::AbortGameplayToken(), preDelay, 1);
}

Task<void> GuideManager::PlayFleaBark(std::shared_ptr<GuideEvent> event, engine::CancelSource token, double preDelay,
                                      double postDelay)
{
    if (preDelay > 0)
        co_await engine::RealMilliseconds(preDelay * 1000, token);
    // Asked after the delay, since a tip may have begun during it.
    if (active)
        co_return;  // a tip waits for its touch
    if (!co_await ShowPanel(event->panelID))
        co_return;
    // The number of this remark. If it is 7 and a tip begins, spoken_ becomes 8: the loop below
    // ends, and the guard leaves the panel to the tip.
    const int mine = ++spoken_;
    const Ref<GuideManager> self = this;
    // The guard holds this by reference, as each line may put a new voice in it. It has to stand
    // before the guard, so that it is destroyed after it.
    Sonwick::VoiceRef voice;
    // Whoever has spoken since keeps the balloon.
    const std::shared_ptr<void> end(nullptr, [self, mine, &voice](void*) {
        voice.Stop();
        if (!self || self->spoken_ != mine)
            return;
        if (self->currentPanel_)
            self->currentPanel_->mouth->PlayIdleAnimation();
        self->HidePanel();
    });
    for (const std::string& line : event->lines) {
        if (spoken_ != mine)
            co_return;
        line_ = line;
        currentPanel_->ShowLine(line);
        // The name has no line number, so all lines of a remark share one sound. Where there is
        // none, a line stays just for postDelay.
        if (Sonwick::AudioAsset* sound = Sonwick::AudioPlayHelper::Find(CueName(*event, ""))) {
            currentPanel_->mouth->PlayTalkingAnimation();
            voice = Sonwick::AudioPlayHelper::Play(sound);
            do {
                co_await engine::NextFrame(token);
                if (spoken_ != mine)
                    co_return;
            } while (voice.IsPlaying() && !GameEvents::AbortMetaToken().IsCancelled());
            currentPanel_->mouth->PlayIdleAnimation();
        }
        if (postDelay > 0)
            co_await engine::RealMilliseconds(postDelay * 1000, token);
    }
}

// --- What it watches

void GuideManager::OnGameStarted(Tamsel::Game::Event::GameStarted&)
{
    Listen(GameEvents::OnPlayerHandDrawn, &GuideManager::OnHandDrawn);
    Listen(GameEvents::OnPlayerDeckShuffle, &GuideManager::OnShuffle);
    Listen(GameEvents::OnMerge, &GuideManager::OnMerge);
}

void GuideManager::OnHandDrawn()
{
    for (const Ref<Card>& card : Instance().Player()->Hand()) {
        const CardDataPtr record = card ? card->Data() : nullptr;
        if (!record || !record->IsRealDog() || record->Behaviours().empty())
            continue;
        // One dog is enough: the first in the hand with a behaviour is lit by its entity ID. Later
        // hands come here too, but TryPost refuses once the tip was given.
        GuideEvent::TryPost("trait.first", {std::to_string(card->EntityID())});
        return;
    }
}

void GuideManager::OnShuffle()
{
    GuideEvent::TryPost("shuffle.first", {UIHighlight::Deck});
}

/// A moment later: the merge may have won the run.
static Task<void> TellOfMerge(std::string result)
{
    co_await GameEvents::GameplayYield();
    // None of the three is awaited. Each is noted as seen at once, and OnGuideEvent shows them one
    // after another.
    GuideEvent::TryPost("merge.first.1", {result});
    if (Instance().Player()->PedigreeMode)
        co_return;  // neither money nor goals
    GuideEvent::TryPost("merge.first.2", {result, UIHighlight::Money});
    GuideEvent::TryPost("merge.first.3", {result, UIHighlight::GoalBar});
}

void GuideManager::OnMerge(const std::shared_ptr<MergeEvent>& merge)
{
    if (!merge || !merge->ResultingEntity)
        return;
    const auto* entity = merge->ResultingEntity->Get<ICardEntity>();
    // What has no card entity is lit by its object's name instead of a number.
    TellOfMerge(entity ? std::to_string(entity->EntityID()) : merge->ResultingEntity->Name());
}

GuideManager& AddGuide(SceneObject& parent)
{
    SceneObject& object = parent.AddChild("Guide");
    SceneObject& frame = Build::Screen(object, {.lock = "", .order = 900, .overlay = true});
    auto& guide = object.Add<GuideManager>();
    // ShowPanel spawns its panels into this frame, so it must be set before anything is said.
    guide.panelParent = &frame;
    return guide;
}

}  // namespace Scrumble
