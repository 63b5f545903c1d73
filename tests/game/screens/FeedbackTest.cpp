/*
 * Follows a letter from the feedback panel to where it ends up: a file in the temporary folder, or
 * a mail server that the test runs itself. The panel is opened directly or by logging an
 * exception, then its letter is sent or put away, and frames have to pass before the outcome can
 * be read. FrontPanel names the panel on top, which shows how the feedback gets along with
 * postcards, the deck view and a card in the hand. LastLetter deletes what it reads, so a later
 * check sees only letters written since.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/base/Files.h"
#include "engine/base/System.h"
#include "engine/interface/Graphic.h"
#include "engine/json/Json.h"
#include "engine/objects/RectTransform.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "foundation/files/Platform.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/TestMatch.h"
#include "game/cards/Card.h"
#include "game/common/Locator.h"
#include "game/screens/FeedbackPanel.h"
#include "game/shops/DeckPeekManager.h"
#include "support/MailBox.h"

using namespace Scrumble;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

namespace {

// Returns the letter in the temporary folder and removes it. An empty string means that none has
// been written since the last call.
std::string LastLetter()
{
    const std::string path = Tamsel::Game::Platform().FilePath("report.json", Tamsel::PathType::Temp);
    const std::string text = engine::Files::Exists(path) ? engine::Files::Read(path) : "";
    engine::Files::Delete(path);
    return text;
}

}  // namespace

TEST(Feedback, ALetterGoesOnlyWhenItIsSent)
{
    TestMatch match;
    match.Advance(1);
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    EXPECT_FALSE(panel.Active());
    panel.EnableForFeedback();
    ASSERT_EQ(FrontPanel(), "feedback");
    EXPECT_TRUE(match.manager().IsPaused());
    panel.inputField->SetValue("More dogs, please");
    panel.SendReport();
    match.Advance(0.2);
    // The open panel has paused the match. Once the letter is sent, no lock may be left behind.
    EXPECT_EQ(Locks(), 0);
    const std::string letter = LastLetter();
    for (const char* part : {"Scrumble - Feedback", "More dogs, please", "save.data", "device.json", "errors.log"})
        EXPECT_THAT(letter, HasSubstr(part));

    // Put away, it answers too, and the next one can be written.
    for (int i = 0; i < 2; ++i) {
        panel.EnableForFeedback();
        ASSERT_TRUE(panel.Active());
        // The text of the letter that was sent must not turn up in the next one.
        EXPECT_EQ(panel.inputField->Value(), "");
        panel.Disable();
        match.Advance(0.2);
        EXPECT_EQ(LastLetter(), "");
        EXPECT_FALSE(Tamsel::ReportingExtensions::IsWaitingForPlayer());
    }

    // Before the first run it has no logs either.
    engine::Files::Delete(Tamsel::Game::Platform().AutosavePath() + ".json");
    match.expectsErrors = true;
    panel.EnableForFeedback();
    panel.inputField->SetValue("No run yet");
    panel.SendReport();
    match.Advance(0.2);
    EXPECT_THAT(LastLetter(), AllOf(HasSubstr("No run yet"), Not(HasSubstr("errors.log"))));
}

TEST(Feedback, ALongLetterStaysOnItsPaper)
{
    TestMatch match;
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    panel.EnableForFeedback();
    // At five characters a word these are 5, 150 and 1000 characters, from a short line to far
    // more than fits on one.
    for (int words : {1, 30, 200}) {
        std::string letter;
        for (int i = 0; i < words; ++i)
            letter += "woof ";
        panel.inputField->SetValue(letter);
        const SceneObject& paper = panel.inputField->Object();
        // The caret stands behind the last character. Its position is turned into the paper's own
        // coordinates, so the check doesn't depend on where the panel lies on the screen.
        const Vector2 pen = paper.ToLocal(panel.inputField->caret->Object().Position()).XY();
        EXPECT_TRUE(paper.Rect()->LocalRect().Contains(pen)) << words;
    }
}

TEST(Feedback, WhoPlaysWithAGamepadWritesWithTheKeyboard)
{
    using engine::InputEvent;
    TestMatch match({.starts = false});
    // Lets frames pass after the press and again after the release, so that the two aren't taken
    // in by the same frame.
    const auto press = [&](engine::PadButton button) {
        for (const bool down : {true, false}) {
            match.runtime.devices.Push(InputEvent::Pad(button, down));
            match.Advance(0.1);
        }
    };
    press(engine::PadButton::North);  // takes up the gamepad
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    panel.EnableForFeedback();
    match.Advance(1);
    press(engine::PadButton::South);
    // A real keyboard sends both the key and the text. Only the text may write, and the W must not
    // set off anything else, so the field reads Woof with a single W.
    match.runtime.devices.Push(InputEvent::KeyPress(engine::Key::W, true));
    match.runtime.devices.Push(InputEvent::Typed("Woof"));
    match.Advance(0.1);
    EXPECT_EQ(panel.inputField->Value(), "Woof");

    // The new size must neither take the field's focus away nor empty it, as the next text is
    // typed without choosing the field again.
    engine::Screen::SetSize(1200, 900);  // a keyboard on the screen takes some of it
    match.Advance(0.1);
    match.runtime.devices.Push(InputEvent::Typed(" wau"));
    match.Advance(0.1);
    EXPECT_EQ(panel.inputField->Value(), "Woof wau");
    // The size belongs to the whole program and not to this match, so it is put back for the tests
    // that follow.
    engine::Screen::SetSize(1920, 1080);
}

TEST(Feedback, ALetterBelowAPostcardGoesWithTheRun)
{
    TestMatch match;
    Instance().TriggerGameOver(GameOverCause::Victory);
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    panel.EnableForFeedback();
    ASSERT_EQ(FrontPanel(), "feedback");
    panel.inputField->SetValue("Dear flea");
    // The postcard arrives later and lies over the unfinished letter. Quitting from there has to
    // close the letter too and end the waiting for the player, which would otherwise outlast the
    // run.
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }, 4));
    match.manager().QuitMatch();
    ASSERT_TRUE(match.WaitFor([&] { return match.player().State() == GameState::Inactive; }));
    EXPECT_FALSE(panel.Active());
    EXPECT_FALSE(Tamsel::ReportingExtensions::IsWaitingForPlayer());
    panel.EnableForFeedback();
    EXPECT_EQ(panel.inputField->Value(), "") << "each letter begins empty";
}

TEST(Feedback, AnErrorAsksOnceFromWhateverThreadItCame)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    Tamsel::Reporting::reportUnhandledExceptions = true;
    const auto fail = [] { engine::Log::Exception(std::runtime_error("A bone\nis stuck"), "Bowl"); };
    // The thread has ended before the next frame begins, so the panel must be opened by the
    // match's own frames and not by the thread that failed.
    std::thread(fail).join();
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "feedback"; }, 1));
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    EXPECT_TRUE(panel.bugReportLayout->IsActive());
    EXPECT_EQ(panel.sign->GetInChildren<engine::Text>()->GetText(), "Something tripped!");
    panel.SendReport();
    match.Advance(0.2);
    const std::string letter = LastLetter();
    // The line break inside the message has become a space, which keeps the title on one line.
    EXPECT_THAT(letter, HasSubstr("Scrumble - BugReport  ---   Bowl: A bone is stuck"));
    // The letter is JSON, so its line breaks are found as a backslash followed by n.
    EXPECT_THAT(letter, HasSubstr("\\nException\\n\\nbuild " + engine::System::Version()));
    // The same error has been asked about already. This time it must leave the menu in front.
    fail();
    match.Advance(0.2);
    EXPECT_EQ(FrontPanel(), "MenuPanel");
}

TEST(Feedback, AnErrorAsksAtOnceAndAHeldCardGoesBack)
{
    using Kind = engine::InputEvent::Kind;
    TestMatch match;
    match.expectsErrors = true;
    Tamsel::Reporting::reportUnhandledExceptions = true;
    ASSERT_TRUE(match.WaitFor([&] { return match.player().HandCount() == 3; }));
    match.Advance(1.5);
    // Touches are given in screen coordinates, so the place in the world goes through the camera
    // first.
    const auto finger = [&](Kind kind, Vector3 world) {
        match.runtime.devices.Push(engine::InputEvent::Touch(kind, 1, engine::Camera::Main()->WorldToScreen(world)));
        match.Advance(0.2);
    };
    finger(Kind::TouchBegan, match.player().Hand().front()->Object().Position());
    finger(Kind::TouchMoved, {0, -1});
    finger(Kind::TouchMoved, {0, 0});
    // The finger still holds the card when the error comes. Lifting it later at the same spot must
    // not play the card, so the hand has its 3 cards again.
    engine::Log::Exception(std::runtime_error("A bone is stuck"), "Bowl");
    match.Advance(0.5);
    EXPECT_EQ(FrontPanel(), "feedback");
    finger(Kind::TouchEnded, {0, 0});
    EXPECT_EQ(match.player().HandCount(), 3);
}

TEST(Feedback, AnErrorThatFoundNoRoomToAskAsksTheNextTime)
{
    TestMatch match;
    match.expectsErrors = true;
    Tamsel::Reporting::reportUnhandledExceptions = true;
    const auto fail = [&] {
        engine::Log::Exception(std::runtime_error("A bone is stuck"), "Bowl");
        match.Advance(0.2);
        return FrontPanel();
    };
    match.Advance(1);
    DeckPeekManager::OpenForCutSelect();
    ASSERT_TRUE(match.WaitFor([] { return DeckPeekManager::IsCutting(); }, 4));
    // While a cut is being chosen, the panel can't open. The error must not be noted as asked
    // then, because the same one has to bring up the panel as soon as there is room.
    EXPECT_EQ(fail(), "deckpeek") << "the choice would be lost";
    UIPanel::ActivePanel()->SetActive(false);
    EXPECT_EQ(fail(), "feedback");
}

TEST(Feedback, AnErrorAsksOverAPostcardWhichComesBack)
{
    TestMatch match;
    match.expectsErrors = true;
    Tamsel::Reporting::reportUnhandledExceptions = true;
    Instance().TriggerGameOver(GameOverCause::Victory);
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }, 4));
    engine::Log::Exception(std::runtime_error("A bone is stuck"), "Bowl");
    match.Advance(0.2);
    ASSERT_EQ(FrontPanel(), "feedback");
    // Closing the question has to do more than put the postcard's name in front again; its object
    // must be active as well, or the player would face an empty screen.
    UIPanel::GetPanel<FeedbackPanel>()->Disable();
    EXPECT_EQ(FrontPanel(), "postcard_win");
    EXPECT_TRUE(UIPanel::ActivePanel()->Object().IsActive());
}

TEST(Feedback, ALetterArrivesAlsoAfterOneThatWasRefused)
{
    MailBox box;
    ASSERT_TRUE(box.Open("closed"));
    const std::pair<const char*, std::string> settings[] = {{"SCRUMBLE_MAIL_HOST", "localhost"},
                                                            {"SCRUMBLE_MAIL_PORT", std::to_string(box.account.port)},
                                                            {"SCRUMBLE_MAIL_MAILBOX", box.account.user},
                                                            {"SCRUMBLE_MAIL_PASSWORD", box.account.password},
                                                            {"SCRUMBLE_MAIL_CERTIFICATES", box.account.certificates}};
    // The account reaches the game through the environment. The variables exist only while the
    // match is created and are removed right after it, so that later tests don't send mail.
    for (const auto& [name, value] : settings)
        setenv(name, value.c_str(), 1);
    TestMatch match;
    for (const auto& [name, value] : settings)
        unsetenv(name);
    match.expectsErrors = true;
    match.Advance(1);
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    const auto send = [&](const char* text) {
        panel.EnableForFeedback();
        panel.inputField->SetValue(text);
        panel.SendReport();
        const Tamsel::Reporting::IReporter& reporter = *match.manager().Reporter();
        // The mail travels in real time, not on the match's clock, so each round runs a frame and
        // then really sleeps for 1 ms. The limit of 10000 rounds keeps a stuck reporter from
        // hanging the test.
        for (int i = 0; i < 10000 && reporter.Status() != Tamsel::Reporting::ReporterStatus::None; ++i) {
            match.Frame();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return box.TakeLetter();
    };
    // The refused letter doesn't get as far as its subject. It is kept as a file instead, where
    // LastLetter finds it.
    EXPECT_THAT(send("Nobody hears me"), Not(HasSubstr("Subject")));
    EXPECT_THAT(LastLetter(), HasSubstr("Nobody hears me"));
    ASSERT_TRUE(box.Open());
    const std::string letter = send("More hats");
    for (const char* part : {"RCPT TO:<dog@example.com>", "save.data", "device.json", "errors.log"})
        EXPECT_TRUE(letter.find(part) != std::string::npos) << part;
    EXPECT_EQ(letter.find("bone"), std::string::npos) << "the password";
    // A letter that arrived by mail leaves no file, and the refused one from before was removed
    // when it was read.
    EXPECT_EQ(LastLetter(), "");
}
