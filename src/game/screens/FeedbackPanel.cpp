/*
 * Lets the player write a letter or report an error, and answers the reporter at most once for
 * each request. A request sets asked_, and Open shows the panel, perhaps some frames later.
 * Sending, closing and being turned away all go through Answer, which posts only while asked_ is
 * set. The interaction locks are held from OnActivated to OnDeactivated. BuildFeedback puts the
 * parts together and enables the panel last.
 */
#include "game/screens/FeedbackPanel.h"

#include <utility>

#include "engine/base/System.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/common/GameEvents.h"
#include "game/interface/Build.h"
#include "game/run/GameManager.h"
#include "game/run/SceneUtility.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/guide/GuideManager.h"

namespace Scrumble {

using Tamsel::Reporting::ReportType;
using Response = Tamsel::Reporting::ResponseEvent::Response;

void FeedbackPanel::OnStart()
{
    // The panel waits switched off. A request comes in through this listener, and Open switches it
    // on again.
    GameEvents::AddListener(this, &FeedbackPanel::OnRequest);
    Object().SetActive(false);
}

void FeedbackPanel::OnRequest(Tamsel::Reporting::RequestEvent& request)
{
    // Set before Open, which may turn the request away with NotAsked; without the flag Answer
    // would post nothing.
    asked_ = true;
    Open(request.reportType == ReportType::BugReport);
}

/// Nobody is asked about an error in the middle of a tip or a change of scenes.
Task<void> FeedbackPanel::Open(bool isBug)
{
    // Both conditions are looked at again in each frame. A letter that the player asked for
    // doesn't wait.
    while (isBug && (GuideManager::ActiveGuideEvent() || SceneUtility::IsChanging()))
        co_await engine::NextFrame();
    // Checked after the wait, since another panel may have locked the screen in the meantime. If
    // this one is open already, it goes on and starts afresh with an empty field.
    if (!Active() && ActivePanelLocked()) {
        Answer(Response::NotAsked);
        co_return;
    }
    inputField->SetValue("");
    // Exactly one of the two hints is on, whichever was shown last time.
    bugReportLayout->SetActive(isBug);
    feedbackLayout->SetActive(!isBug);
    Build::ChangeWords(*sign, isBug ? "ui.feedback.bug.title" : "ui.feedback.title");
    SetActive(true);
}

void FeedbackPanel::Answer(Response response, std::string message)
{
    // Reads the flag and clears it in one step, so a second call for the same request posts
    // nothing. It is cleared before the post, so a new request made by a listener during the post
    // keeps its flag.
    if (std::exchange(asked_, false))
        GameEvents::Post(Tamsel::Reporting::ResponseEvent(response, std::move(message)));
}

void FeedbackPanel::SendReport()
{
    // Has to come before Disable: OnClose answers with Exit if the request is still open, and the
    // player's words would be lost.
    Answer(Response::SendReport, inputField->Value());
    Disable();
}

void FeedbackPanel::EnableForFeedback()
{
    // Opening takes the long way round: the reporter is asked for feedback, and its request leads
    // to OnRequest. Without a reporter nothing happens.
    if (Active())
        SetActive(false);
    else if (Tamsel::Reporting::IReporter* reporter = GameManager::Instance()->Reporter())
        Tamsel::ReportingExtensions::RequestFeedback(*reporter);
}

void FeedbackPanel::OnActivated()
{
    GameManager::Instance()->ResetInteraction();
    // Kept in a member so that the locks last beyond this call, until OnDeactivated releases them.
    locks_ = InteractionLocks({"gameplay", "deck", "physics"});
    UIPanel::OnActivated();
}

void FeedbackPanel::OnWake()
{
    // What lay over it went with its scene, and the next one doesn't begin with a letter.
    if (SceneUtility::IsChanging())
        SetActive(false);
    else
        UIPanel::OnWake();
}

void FeedbackPanel::OnDeactivated()
{
    locks_.Release();
    UIPanel::OnDeactivated();
}

void FeedbackPanel::OnClose()
{
    // Covers leaving without a letter, so the reporter isn't left waiting. After SendReport the
    // flag is already cleared.
    Answer(Response::Exit);
}

void BuildFeedback(SceneObject& root)
{
    constexpr Build::Area kField{168, 164, 1048, 312};
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPanels + 1});
    // Stays disabled until the last line, when its references are filled; Open uses the field,
    // both hints and the sign without a check.
    auto& panel = root.AddDisabled<FeedbackPanel>();
    panel.priority = kPriorityOfScreens;
    Build::Shade(screen, Color::Clear());
    Build::Plate(screen, "panel_cream", {116, 72, 1688, 668});

    SceneObject& field = Build::Box(screen, "Letter", kField);
    Build::Plate(field, "shapes/box_28", {0, 0, kField.width, kField.height}, Color::White());
    // The frame reaches 4 beyond the plate on each side, hence 8 more in width and height. It lies
    // over the field and mustn't take the touches meant for it.
    Build::Plate(field, "shapes/frame_28", {-4, -4, kField.width + 8, kField.height + 8}, Build::kInk).catchesTouches =
        false;
    Build::Picture(field, "letter/lines", Vector2{447, 186});
    Build::Picture(field, "postcards/stamp", Vector2{953, 98}).Object().SetLocalAngle(-3);
    // Counted from the corner of the field, so on the screen the words begin at 168 + 54 = 222
    // across and 164 + 38 = 202 down.
    constexpr Build::Area kWords{54, 38, 812, 228};
    const Build::Letters letters = Build::Sentence(42);
    SceneObject& hints = Build::Box(field, "Hints", kWords);
    const Build::Letters pale = letters.In(Color::Hex(0x736A84));
    panel.feedbackLayout = &hints.AddChild("Feedback");
    // Both hints lie in the same place, as Open shows only one at a time.
    panel.bugReportLayout = &hints.AddChild("Bug");
    for (const auto& [layout, key] : {std::pair{panel.feedbackLayout, "ui.feedback.placeholder"},
                                      std::pair{panel.bugReportLayout, "ui.feedback.bug.placeholder"}}) {
        layout->MakeRect().Stretch();
        Build::Label(*layout, {0, 0, kWords.width, kWords.height}, key, pale);
    }
    panel.inputField = &Build::TextField(field, kWords, letters, &hints);
    panel.hoveredElementOnActivate = &panel.inputField->Object();
    panel.inputField->text->style.lineSpacing = 1.326f;  // that of the dotted lines

    UIButton& send = Build::Button(screen, "Send", {1240, 164, 512, 144}, "green", "ui.feedback.send", 64);
    UIButton& later = Build::Button(screen, "NotNow", {1240, 332, 512, 144}, "yellow", "ui.feedback.close", 48);
    panel.Listen(send.onClick, &FeedbackPanel::SendReport);
    panel.Listen(later.onClick, &FeedbackPanel::Disable);
    Build::Picture(screen, "letter/dog", Vector2{287, 596});
    Build::Label(screen, {430, 551, 700, 110}, "ui.feedback.note", Build::Sentence(36).ShrinkTo(30));
    Build::Text(screen, {1440, 646, 312, 40}, engine::System::Version(), [] {
        Build::Letters version = Build::Sentence(30).In(Color::Hex(0x736A84));
        version.align = engine::TextAlign::Right;
        return version;
    }());
    // Kept so that Open can change the words; this title is only the first one.
    panel.sign = &Build::Sign(screen, "sign_yellow", {680, 12, 560, 120}, "ui.feedback.title").Object();
    panel.SetEnabled(true);
}

}  // namespace Scrumble
