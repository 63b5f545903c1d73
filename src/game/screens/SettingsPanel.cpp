/*
 * Runs the options panel: opening it stops time and locks the game below, and closing it undoes
 * both and saves. OnActivated and OnDeactivated mirror each other, so whatever one takes (pause,
 * locks, highlight) the other must give back. The buttons act on the settings or the run directly,
 * or open further panels.
 */
#include "game/screens/SettingsPanel.h"

#include "audio/AudioPlayHelper.h"
#include "engine/base/Time.h"
#include "engine/objects/SceneObject.h"
#include "game/common/Settings.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/run/GameManager.h"
#include "game/screens/CreditsPanel.h"
#include "game/screens/FeedbackPanel.h"
#include "game/screens/guide/GuideManager.h"

namespace Scrumble {

namespace {

// Set by the first panel created; a later one leaves it alone while it still holds. Before that,
// Instance() gives null.
Ref<SettingsPanel> instance;

}  // namespace

SettingsPanel* SettingsPanel::Instance()
{
    return instance.Get();
}

// Closing works at once, but opening is refused during a transition, during a guide event, or
// while a panel of postcard priority or higher is active.
void SettingsPanel::Toggle()
{
    if (instance && instance->Active())
        instance->Hide();
    else if (!TransitionManager::TransitionActive() && !GuideManager::ActiveGuideEvent() &&
             ActivePanelPriority() < kPriorityOfPostcards)
        ShowPanel<SettingsPanel>();
}

void SettingsPanel::OnCreate()
{
    if (!instance)
        instance = this;
}

void SettingsPanel::OnFocus(bool focused)
{
    if (!focused && Active())
        KeepChoices();
}

// Saves in two parts: the asset goes through FileManager, while `local` has a Save of its own.
// Without settings it does nothing.
void SettingsPanel::KeepChoices()
{
    if (SettingsAsset* settings = Settings::Instance()) {
        Tamsel::FileManager::SaveFile(*settings);
        settings->local.Save();
    }
}

void SettingsPanel::OnActivated()
{
    // Clears the table first: another active panel is switched off and the interaction reset
    // before time stops and the locks are taken.
    EmergencyButton();
    Object().SetActive(true);
    quitMatchButton->SetActive(GameManager::IsActive());
    lastSavedText->Object().SetActive(GameManager::IsActive());
    // Not by the time scale: a hit-stop that ends would set that back.
    engine::Time::SetPaused(true);
    locks_ = InteractionLocks({"gameplay", "deck", "physics"});
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PushHighlight(*this);
    if (const GameManager* manager = GameManager::Instance())
        Sonwick::AudioPlayHelper::Play(manager->openMenuSFX.Get());
    DelayedEnable();
    // The voice setting may have changed since the last opening, so the pictures are matched to it
    // each time.
    ShowVoice();
}

void SettingsPanel::OnDeactivated()
{
    Object().SetActive(false);
    engine::Time::SetPaused(false);
    locks_.Release();
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PopHighlight(*this);
    KeepChoices();
    if (const GameManager* manager = GameManager::Instance())
        Sonwick::AudioPlayHelper::Play(manager->closeMenuSFX.Get());
}

void SettingsPanel::EmergencyButton()
{
    // OnActivated calls this too, when this panel may already be the active one; the check keeps
    // it from closing itself.
    if (UIPanel* panel = ActivePanel(); panel && panel != this)
        panel->SetActive(false);
    if (GameManager* manager = GameManager::Instance())
        manager->ResetInteraction();
}

void SettingsPanel::TutorialButton()
{
    // Forgets the guide events. During a run the first guide is shown at once; otherwise clearing
    // them is all that happens.
    Settings::Instance()->guideEvents.clear();
    if (GameManager::IsActive())
        Scrumble::Instance().Player()->ShowFirstGuide();
}

void SettingsPanel::CreditsButton()
{
    ShowPanel<CreditsPanel>();
}

void SettingsPanel::ReportButton()
{
    if (auto* letter = GetPanel<FeedbackPanel>())
        letter->EnableForFeedback();
}

void SettingsPanel::QuitGameButton()
{
    GameManager::Instance()->QuitMatch();
}

void SettingsPanel::ToggleVO()
{
    Shared<bool>& voice = Settings::Instance()->voiceEnabled;
    voice = !voice;
    ShowVoice();
    // The earlier remark must be cancelled before `remark_` is overwritten, or quick presses would
    // leave it without a handle here to stop it by.
    if (remark_)
        remark_->cancellation.Cancel();
    // `voice` already has its new value: switching from on to off asks for "voice.off".
    remark_ = GuideEvent::FindRandom(voice ? "voice.on" : "voice.off");
    if (GuideManager* guide = Scrumble::Instance().GuideManager.Get())
        guide->PlayGuideEvent(remark_);
}

void SettingsPanel::ShowVoice()
{
    const bool on = Settings::Instance()->voiceEnabled;
    voiceOverOn->SetActive(on);
    voiceOverOff->SetActive(!on);
}

}  // namespace Scrumble
