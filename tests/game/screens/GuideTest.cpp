/*
 * Plays a match with tips switched on and checks when a tip comes, which line shows and what a tap
 * does to it. Many tests begin with HearIntroduction, because the introduction comes first in a
 * new run and other tips are refused while it speaks. After that they post tips by id, or cause
 * them by play, and tap through them. The rest after a tap matters: a tip that has just come
 * ignores taps for a moment, and a quick second tap is taken as part of a double click.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/app/Runtime.h"
#include "engine/view/Screen.h"
#include "game/TestMatch.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/ShopType.h"
#include "game/interface/TransitionManager.h"
#include "game/interface/UIHighlight.h"
#include "game/screens/SettingsPanel.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/screens/guide/GuideManager.h"
#include "game/shops/DeckPeekManager.h"
#include "game/yard/Spawning.h"

using namespace Scrumble;
using engine::InputEvent;
using Tamsel::ListenerResponse;

namespace {

class Guide : public testing::Test {
protected:
    Guide() { engine::Screen::SetSize(1920, 1080); }

    static std::string Tip()
    {
        const GuideEvent* tip = GuideManager::ActiveGuideEvent();
        return tip ? tip->id : "";
    }
    static std::string Line() { return Instance().GuideManager->ShownLine(); }
    // One finger goes down and up, with a frame for each so that they arrive as separate events.
    // The place is in pixels, with y counted from the lower edge.
    void Touch(double rest = 0.3, engine::Vector2 place = {900, 580})  // a shorter rest makes a double click
    {
        for (const InputEvent::Kind kind : {InputEvent::Kind::TouchBegan, InputEvent::Kind::TouchEnded}) {
            match.runtime.devices.Push(InputEvent::Touch(kind, 1, place));
            match.Frame();
        }
        match.Advance(rest);
    }
    /// It comes while the screen is still being uncovered.
    bool WaitForIntroduction()
    {
        // The tip can be active before its line shows and before the screen is uncovered, so all
        // three are waited for. The reaction time after that makes the next tap count.
        const bool came = match.WaitFor(
            [] { return Tip() == "intro.1" && !Line().empty() && !TransitionManager::TransitionActive(); });
        match.Advance(kReaction);
        return came;
    }
    void HearIntroduction()
    {
        ASSERT_TRUE(WaitForIntroduction());
        for (int i = 0; i < 3; ++i)
            Touch();
        ASSERT_EQ(Tip(), "");
    }
    SettingsAsset& settings() { return *match.manager().settings; }

    // Long enough for a tap to count: 0.1 seconds after a tip has come a tap leaves it standing,
    // after 0.3 it ends it.
    static constexpr double kReaction = 0.3;
    TestMatch match{{.tips = true}};
};

}  // namespace

TEST_F(Guide, AFreshPlayerHearsEachTipOnce)
{
    ASSERT_TRUE(WaitForIntroduction());
    EXPECT_TRUE(match.manager().IsPaused());
    for (const char* line : {"intro.1.0", "intro.1.1", "intro.1.2"}) {
        EXPECT_EQ(Line(), line);
        Touch();
    }
    EXPECT_EQ(Tip(), "");
    EXPECT_EQ(Locks(), 0);

    // Two dogs with the same data are put 0.8 apart around the middle, at -0.4 and 0.4 for a
    // middle of 0, and two seconds leave them time to merge. A different middle is used for each
    // pair.
    const auto merge = [&](float middle) {
        for (const float x : {middle - 0.4f, middle + 0.4f})
            Spawning::SpawnEntity(std::make_shared<CardData>(1, "", "Dog-x3", std::vector<std::string>{}),
                                  &match.manager(), Vector3{x, -2.4f, 0});
        match.Advance(2);
    };
    const auto hear = [&](const std::vector<std::string>& tips) {
        for (const std::string& tip : tips) {
            EXPECT_EQ(Tip(), tip);
            Touch();
        }
        EXPECT_EQ(Tip(), "");
    };
    // In this mode the first merge brings one tip only; the other two follow with the first merge
    // outside it. A third merge brings none, as all three are known by then.
    match.player().PedigreeMode = true;  // neither money nor goals
    merge(0);
    hear({"merge.first.1"});
    match.player().PedigreeMode = false;
    merge(-2.5f);
    hear({"merge.first.2", "merge.first.3"});
    merge(2.5f);
    EXPECT_EQ(Tip(), "");
    EXPECT_EQ(Locks(), 0);
}

TEST_F(Guide, WhoTapsWhileTheMatchLoadsStillReadsAllOfIt)
{
    // Taps go on for as long as the screen is covered, and none of them may turn the first line.
    while (TransitionManager::TransitionActive())
        Touch();
    EXPECT_EQ(Line(), "intro.1.0");
}

TEST_F(Guide, WhoTapsTwiceOrHammersOnTheScreenStillReadsEachLine)
{
    ASSERT_TRUE(WaitForIntroduction());
    for (const char* line : {"intro.1.0", "intro.1.1", "intro.1.2"}) {
        EXPECT_EQ(Line(), line);
        // The second tap comes 0.1 seconds after the first and must not turn another line; the
        // rest of 0.4 lets the next pair count anew.
        Touch(0.1);
        Touch(0.4);
    }
    for (const char* tip : {"merge.first.1", "merge.first.2"})
        GuideEvent::TryPost(tip, {});
    for (int i = 0; i < 8; ++i)
        Touch(0.1);
    EXPECT_EQ(Tip(), "merge.first.1");
}

TEST_F(Guide, TheIntroductionComesAtOnceToWhoAsksForItAgainAlsoWithAnEmptyHand)
{
    HearIntroduction();
    PlayerCardsHand& hand = *match.player().cardHolder;
    while (hand.HandCount() > 0)
        hand.AddCardToDiscard(hand.cardsInHand.front().Get(), nullptr);
    // The heard tips are forgotten first, so that the introduction is new again.
    settings().guideEvents.clear();
    match.player().ShowFirstGuide();
    EXPECT_EQ(Tip(), "intro.1");
    match.Advance(kReaction);
    HearIntroduction();
    EXPECT_TRUE(match.WaitFor([&] { return hand.HandCount() == 3; }));
    EXPECT_EQ(Tip(), "");
}

TEST_F(Guide, APanelThatWasAskedForInTheSameMomentOpensBelowIt)
{
    HearIntroduction();
    GuideEvent::TryPost("merge.first.1", {});
    UIPanel::ShowPanel<GlossaryPanel>();
    match.Advance(0.5);
    EXPECT_EQ(Tip(), "merge.first.1");
    EXPECT_EQ(FrontPanel(), "glossary");
    Touch();
    EXPECT_EQ(Tip(), "");
    EXPECT_TRUE(UIPanel::ExitActivePanel());
    EXPECT_EQ(Locks(), 0);
}

TEST_F(Guide, ScissorsThatLandAsItBeginsToSpeakWait)
{
    HearIntroduction();
    UIPanel::ShowPanel<DeckPeekManager>();  // the player knows the deck: it opens at once from here on
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "deckpeek"; }));
    UIPanel::ExitActivePanel();
    GuideEvent::TryPost("merge.first.1", {});
    // Asked for while the tip is up, the panel is held back until a tap ends the tip, and is not
    // dropped.
    DeckPeekManager::OpenForCutSelect();
    match.Advance(kReaction);
    EXPECT_EQ(FrontPanel(), "");
    Touch();
    EXPECT_EQ(FrontPanel(), "deckpeek");
}

TEST_F(Guide, AThumbThatRestsOnTheScreenHoldsNoTipUp)
{
    ASSERT_TRUE(WaitForIntroduction());
    // Finger 2 goes down and is not lifted again. Its touch turns one line by itself, and finger 1
    // can still turn the next while it rests there.
    match.runtime.devices.Push(InputEvent::Touch(InputEvent::Kind::TouchBegan, 2, {20, 580}));
    match.Advance(0.5);
    EXPECT_EQ(Line(), "intro.1.1");
    Touch();
    EXPECT_EQ(Line(), "intro.1.2");
}

TEST_F(Guide, ADoubleClickThatLeavesAScreenSkipsNoTip)
{
    HearIntroduction();
    UIPanel::ShowPanel<GlossaryPanel>();
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "glossary"; }));
    // First half of a double click, made on the glossary. The tip comes before the second half,
    // which follows about 0.1 seconds later and must not end it.
    Touch(0.1);
    UIPanel::ExitActivePanel();
    GuideEvent::TryPost("merge.first.1", {});
    match.Frame();
    Touch(0.5);
    EXPECT_EQ(Tip(), "merge.first.1");
    Touch();
    EXPECT_EQ(Tip(), "");
}

TEST_F(Guide, WhoReachesForTheNextCardAsItBeginsToSpeakStillReadsIt)
{
    HearIntroduction();
    GuideEvent::TryPost("merge.first.1", {});
    match.Advance(0.1);
    Touch();
    EXPECT_EQ(Tip(), "merge.first.1");
    Touch();
    EXPECT_EQ(Tip(), "");
}

TEST_F(Guide, InAShopTheMoneyStaysLitOrWhatThereIsToChooseFrom)
{
    HearIntroduction();
    for (const auto& [type, lit] : {std::pair{ShopType::PetShop, "Money"}, std::pair{ShopType::DogWash, "Money"},
                                    std::pair{ShopType::Discipline, "DisciplineHand"}}) {
        match.manager().LoadShop(type);
        ASSERT_TRUE(match.WaitFor([] { return !Line().empty(); }));
        // Exactly one name is lit while the shop's tip speaks.
        EXPECT_THAT(UIHighlight::ActiveHighlight().highlightedComponents, testing::ElementsAre(lit));
        match.Advance(kReaction);
        Touch();
        ASSERT_TRUE(match.WaitFor([] { return bool(GameEvents::ActiveShop.Current()); }));
        match.manager().ReturnFromShop();
        match.Advance(1);
    }
}

TEST_F(Guide, ADoubleClickIsForTheFleaAloneNotForAPriceBelow)
{
    constexpr engine::Vector2 kPrice{899, 498};
    HearIntroduction();
    match.player().SetMoney(50);
    match.manager().LoadShop(ShopType::PetShop);
    ASSERT_TRUE(match.WaitFor([] { return !Line().empty(); }));
    match.Advance(kReaction);
    // The place lies on a price. The first tap ends the tip; the second, 0.1 seconds later, is
    // swallowed as its double click and spends nothing; the third, after a rest, buys.
    Touch(0.1, kPrice);
    Touch(0.3, kPrice);
    ASSERT_EQ(Tip(), "");
    EXPECT_EQ(match.player().Money(), 50);
    Touch(0.3, kPrice);
    EXPECT_LT(match.player().Money(), 50);
}

TEST_F(Guide, ARunLeftInMidTipTakesItAway)
{
    ASSERT_TRUE(WaitForIntroduction());
    match.Leave();
    match.Advance(1);
    EXPECT_EQ(Tip(), "");
    EXPECT_EQ(Line(), "");
    EXPECT_EQ(Locks(), 0);
    EXPECT_FALSE(UIHighlight::ActiveHighlight().Enabled());
    // Cut short, the introduction does not count as seen. Even so the continued run does not bring
    // it; the next new run does.
    EXPECT_FALSE(settings().HasSeenGuideEvent("intro.1"));
    ASSERT_TRUE(match.Continue());
    EXPECT_FALSE(match.WaitFor([] { return Tip() != ""; }, 5)) << "it comes with the first hand of a run";
    match.Leave();
    match.Start();
    EXPECT_TRUE(WaitForIntroduction());
}

TEST_F(Guide, ATipIsGivenOnceAlsoIfTheRunIsLeftMeanwhile)
{
    const auto merge = [] {
        // All three are posted at once and queue up. When the run is left the second is showing
        // and the third still waits, yet none comes again: unlike the introduction, they count as
        // given even if they were not heard to the end.
        for (const char* tip : {"merge.first.1", "merge.first.2", "merge.first.3"})
            GuideEvent::TryPost(tip, {});
    };
    HearIntroduction();
    merge();
    match.Advance(kReaction);
    Touch();
    EXPECT_EQ(Tip(), "merge.first.2");
    match.Leave();
    ASSERT_TRUE(match.Continue());
    ASSERT_TRUE(match.WaitFor([] { return !TransitionManager::TransitionActive(); }));
    merge();
    EXPECT_EQ(Tip(), "");
}

TEST_F(Guide, TheIntroductionComesAgainOnceHoweverOftenItIsAskedFor)
{
    HearIntroduction();
    UIPanel::ShowPanel<SettingsPanel>();
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "SettingsPanel"; }));
    // Two presses must lead to one introduction, not to two in a row.
    SettingsPanel::Instance()->TutorialButton();
    SettingsPanel::Instance()->TutorialButton();
    match.Advance(0.5);
    EXPECT_EQ(Tip(), "") << "it waits for the panel";
    UIPanel::ExitActivePanel();
    HearIntroduction();
    match.Advance(1);
    EXPECT_EQ(Tip(), "");
}

TEST_F(Guide, RefusesWhatIsKnownUnknownOrOnItsWay)
{
    // True means refused: the post is over at once with EventAborted. An accepted tip is still
    // pending here, so IsDone is asked before Result.
    const auto answer = [](const char* id) {
        const auto post = GuideEvent::TryPost(id, {});
        return post.IsDone() && post.Result() == ListenerResponse::EventAborted;
    };
    ASSERT_TRUE(WaitForIntroduction());
    EXPECT_TRUE(answer("shuffle.first")) << "nothing comes before the introduction";
    EXPECT_TRUE(answer("intro.1"));
    for (int i = 0; i < 3; ++i)
        Touch();
    EXPECT_TRUE(answer("no.such.tip"));
    EXPECT_FALSE(answer("shuffle.first"));
    EXPECT_TRUE(answer("shuffle.first"));
    // Accepted while shuffle.first is up, so it waits and comes after the tap. The second post of
    // shuffle.first was refused because that tip was already on its way.
    EXPECT_FALSE(answer("shop.reward"));
    EXPECT_EQ(Tip(), "shuffle.first") << "one after the other";
    match.Advance(kReaction);
    Touch();
    EXPECT_EQ(Tip(), "shop.reward");
}

TEST_F(Guide, ARemarkStaysAsLongAsItSounds)
{
    HearIntroduction();
    GuideManager& guide = *Instance().GuideManager;
    const std::shared_ptr<GuideEvent> first = GuideEvent::Find("voice.on.1"), second = GuideEvent::Find("voice.on.2");
    guide.PlayGuideEvent(first);
    match.Advance(0.3);
    EXPECT_EQ(Line(), "voice.on.1");
    // The second remark takes the place of the first: just one voice sounds, counted by cues whose
    // names begin with vo_.
    guide.PlayGuideEvent(second);
    match.Advance(0.1);
    const auto& heard = Sonwick::AudioManager::Instance()->Pool().PlayingControllers();
    EXPECT_EQ(std::ranges::count_if(heard, [](const auto* one) { return one->Cue()->Name().starts_with("vo_"); }), 1);
    // The first remark is cancelled late, when the second already speaks, and must not stop it.
    first->cancellation.Cancel();
    match.Advance(0.3);
    EXPECT_EQ(Line(), "voice.on.2") << "it ends its own voice only";
    EXPECT_TRUE(match.WaitFor([] { return Line().empty(); }, 8));
    settings().voiceEnabled = false;
    guide.PlayGuideEvent(first);
    match.Advance(0.3);
    EXPECT_EQ(Line(), "");
}

TEST_F(Guide, ARunEndsWithARemark)
{
    HearIntroduction();
    GuideManager& guide = *Instance().GuideManager;
    guide.PlayWinBark();
    // The remark waits about three seconds: nothing at 2.9, a line at 3.2.
    match.Advance(2.9);
    EXPECT_EQ(Line(), "");
    match.Advance(0.3);
    EXPECT_THAT(Line(), testing::StartsWith("win."));
    EXPECT_TRUE(match.WaitFor([] { return Line().empty(); }, 8));
    guide.PlayLoseBark();
    match.Leave();
    match.Advance(3);
    EXPECT_EQ(Line(), "") << "nobody talks about a run that was left";
}
