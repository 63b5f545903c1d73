#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <thread>

#include "engine/base/Files.h"
#include "engine/json/Json.h"
#include "foundation/files/Platform.h"
#include "foundation/reporting/ReportingExtensions.h"
#include "game/TestMatch.h"
#include "game/screens/FeedbackPanel.h"

using namespace Scrumble;
using testing::HasSubstr;

namespace {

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
    EXPECT_EQ(Locks(), 0);
    const std::string letter = LastLetter();
    for (const char* part : {"Scrumble - Feedback", "More dogs, please", "save.data", "device.json", "errors.log"})
        EXPECT_THAT(letter, HasSubstr(part));

    // Put away, it answers too, and the next one can be written.
    for (int i = 0; i < 2; ++i) {
        panel.EnableForFeedback();
        ASSERT_TRUE(panel.Active());
        EXPECT_EQ(panel.inputField->Value(), "");
        panel.Disable();
        match.Advance(0.2);
        EXPECT_EQ(LastLetter(), "");
        EXPECT_FALSE(Tamsel::ReportingExtensions::IsWaitingForPlayer());
    }
}

TEST(Feedback, AnErrorAsksOnceFromWhateverThreadItCame)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    Tamsel::Reporting::reportUnhandledExceptions = true;
    const auto fail = [] { engine::Log::Exception(std::runtime_error("A bone\nis stuck"), "Bowl"); };
    std::thread(fail).join();
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "feedback"; }, 1));
    FeedbackPanel& panel = *UIPanel::GetPanel<FeedbackPanel>();
    EXPECT_TRUE(panel.bugReportLayout->IsActive());
    panel.SendReport();
    match.Advance(0.2);
    EXPECT_THAT(LastLetter(), HasSubstr("A bone is stuck"));
    fail();
    match.Advance(0.2);
    EXPECT_EQ(FrontPanel(), "MenuPanel");
}
