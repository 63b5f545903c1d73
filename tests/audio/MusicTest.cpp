/*
 * Plays songs through the music manager and checks when one gives way to another, what is heard
 * meanwhile and what is left afterwards. Each test builds sections with a common tempo, asks for
 * songs at chosen moments and lets time run past the beat, bar line or sync point at which the
 * change is due. Playing() tells which song the manager has settled on, and that can be one that
 * hasn't sounded yet; Heard() tells which cues really sound. The tests compare the two, because a
 * change called off or badly ended shows up as a voice too many or too few.
 */
#include "AudioWorld.h"
#include "audio/music/MusicManager.h"
#include "audio/music/MusicTrigger.h"
#include "engine/objects/World.h"

namespace Sonwick {

using EndBehavior = MusicUtil::ReachEndBehaviorType;
using Transition = MusicUtil::TransitionBehaviorType;
using TransitionTime = MusicUtil::TransitionTimeType;

class Music : public AudioWorld {
protected:
    /// 120 beats a minute, 4/4: a bar lasts two seconds.
    std::shared_ptr<MusicSection> Section(const std::string& name, double seconds = 8)
    {
        auto section = std::make_shared<MusicSection>();
        section->SetName(name);
        section->TransitionTime = TransitionTime::Bar;
        section->PreviousTrackTransitionBehaviour = Transition::FadeOut;
        const auto cue = Cue(seconds, name);
        // Each section of a test gets a clip louder by 0.01 than the one before, 0.01 for the
        // first and 0.02 for the second, so that recorded samples tell which of them is sounding.
        cue->Clip = Clip(seconds, float(++level_) * 0.01f);
        section->SectionAssets = {cue};
        return section;
    }
    MusicManager& Manager() const { return *MusicManager::Instance(); }
    std::string Playing() const { return Manager().SongPlaying() ? Manager().SongPlaying()->Name() : ""; }

    std::vector<std::string> Heard() const
    {
        std::vector<std::string> names;
        for (const AudioSourceController* voice : AudioManager::Instance()->Pool().ActuallyPlayingControllers())
            if (voice->IsPlaying())
                names.push_back(voice->Cue()->Name());
        return names;
    }

private:
    int level_ = 0;
};

// The change is asked for 3.3 s in and is due on the bar line at 4 s.
TEST_F(Music, ChangesOnABarLineToTheSample)
{
    const auto first = Section("first"), second = Section("second");
    Manager().PlaySong(first);
    Advance(3.3);
    Manager().PlaySong(second);
    EXPECT_EQ(Playing(), "second");
    const std::vector<float> heard = Listen(2);
    // The first song alone gives 0.01 and the second brings at least 0.02, so the first sample
    // above 0.015 marks the entry. If there is none, the index is the length of the recording, and
    // the place comes out far from a bar line.
    const auto began = std::ranges::find_if(heard, [](float sample) { return sample > 0.015f; }) - heard.begin();
    // The first song began 0.02 s after the first frame.
    const double place = std::fmod(3.3 - 0.02 + double(began) / 48000, 2);
    // A place just before a bar line comes out near 2 and one just after it near 0, so the shorter
    // way round is measured.
    EXPECT_NEAR(std::min(place, 2 - place), 0, 0.01);
    EXPECT_THAT(Heard(), testing::ElementsAre("second"));
}

// A beat is 0.5 s here. The request for "third" is dropped because "other" is still waiting for
// its bar line, but the ending pushes "other" aside: asked for at 0.3 s, it begins at 0.5 s and is
// alone by 1 s.
TEST_F(Music, OneChangeAtATimeButAnEndingComesAtOnce)
{
    const auto yard = Section("yard"), other = Section("other"), third = Section("third"), win = Section("win", 1);
    win->ReachEndBehavior = EndBehavior::StopAtEnd;
    win->IsSongEnding = true;
    win->TransitionTime = TransitionTime::Beat;
    Manager().PlaySong(yard);
    Advance(0.3);
    Manager().PlaySong(other);
    Manager().PlaySong(third);
    EXPECT_EQ(Playing(), "other") << "a change is under way";
    Manager().PlaySong(yard);
    EXPECT_EQ(Playing(), "yard") << "back to the one that is being left";
    Manager().PlaySong(other);
    Manager().PlaySong(win);
    Advance(0.7);
    EXPECT_THAT(Heard(), testing::ElementsAre("win")) << "on the next beat, and nothing else";
    // The ending lasts 1 s from its start at 0.5 s, so it is over by 2 s, and nothing follows it
    // by itself.
    Advance(1);
    EXPECT_FALSE(Manager().MusicIsPlaying());
    Manager().PlaySong(yard);
    Advance(0.7);
    EXPECT_THAT(Heard(), testing::ElementsAre("yard"));
}

// The second song is asked for at 0.3 s and taken back at 0.6 s, both before the bar line at 2 s.
// Listening at 3.6 s shows whether an end that had been planned for the first song at that line is
// still in force.
TEST_F(Music, AChangeCalledOffCutsNothing)
{
    const auto first = Section("first"), second = Section("second");
    second->PreviousTrackTransitionBehaviour = Transition::Stitch;
    second->ReachEndBehavior = EndBehavior::StopAtEnd;
    Manager().PlaySong(first);
    Advance(0.3);
    Manager().PlaySong(second);
    Advance(0.3);
    Manager().PlaySong(first);
    Advance(3);
    EXPECT_THAT(Heard(), testing::ElementsAre("first"));
}

// The tune would have reached its own end at 4 s, but it is stopped at 1 s and two other songs
// follow. At 5 s that moment has passed, and an end still tied to the tune would have silenced the
// yard song.
TEST_F(Music, ATuneThatFadesAwayEndsNoOtherSong)
{
    const auto win = Section("win", 4), menu = Section("menu"), yard = Section("yard");
    win->ReachEndBehavior = EndBehavior::StopAtEnd;
    win->SectionAssets.front()->TryGetCue()->FadeOut = 0.6f;
    Manager().PlaySong(win);
    Advance(1);
    Manager().Stop();
    Manager().PlaySong(menu);
    Advance(1);
    Manager().PlaySong(yard);
    Advance(3);
    EXPECT_THAT(Heard(), testing::ElementsAre("yard"));
}

// The trigger asks while the ending waits for the bar line at 2 s and is turned down. The ending
// then sounds from 2 s to 3 s, so at 4.3 s the trigger's song can only be heard if it has gone on
// asking by itself.
TEST_F(Music, ATriggerAsksUntilItsSongIsTaken)
{
    const auto yard = Section("yard"), win = Section("win", 1), endless = Section("endless");
    win->ReachEndBehavior = EndBehavior::StopAtEnd;
    win->IsSongEnding = true;
    Manager().PlaySong(yard);
    Advance(0.3);
    Manager().PlaySong(win);
    auto& trigger = runtime.world.Create("trigger").Add<MusicTrigger>();
    // With this off, the only request at the outset is the explicit call below.
    trigger.playOnStart = false;
    trigger.music = endless;
    trigger.PlaySong();
    EXPECT_EQ(Playing(), "win") << "the tune is about to begin";
    Advance(4);
    EXPECT_THAT(Heard(), testing::ElementsAre("endless"));
}

// Every row stops at 0.6 s, with "yard" sounding and "other" due at 2 s, and listens at 3.6 s.
// Cancelling keeps the old song; resetting the flags lets the change go through.
TEST_F(Music, EachWayToStopLeavesWhatItSays)
{
    const auto yard = Section("yard"), other = Section("other"), next = Section("next");
    const struct {
        const char* what;
        std::function<void()> stop;
        std::vector<std::string> heard;  ///< after the change would have come
    } cases[] = {{"Stop()", [&] { Manager().Stop(); }, {}},
                 {"Stop(bool)", [&] { Manager().Stop(true); }, {}},
                 {"CancelTransition()", [&] { Manager().CancelTransition(); }, {"yard"}},
                 {"ResetMusicFlags()", [&] { Manager().ResetMusicFlags(); }, {"other"}}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Manager().PlaySong(yard);
        Advance(0.3);
        Manager().PlaySong(other);
        Advance(0.3);
        c.stop();
        Advance(3);
        EXPECT_THAT(Heard(), testing::ElementsAreArray(c.heard));
        // After the flags are reset "other" is heard, yet the manager says that no music plays.
        // Only the cancelled change leaves both in agreement.
        EXPECT_EQ(Manager().MusicIsPlaying(), c.heard == std::vector<std::string>{"yard"});
        Manager().PlaySong(next);
        Advance(3);
        // Merely contained, because the voice that the reset left behind may still sound beside
        // the new song. The stop that follows has to silence both, or the next row would begin
        // with leftovers.
        EXPECT_THAT(Heard(), testing::Contains("next"));
        Manager().Stop();
        Advance(1);
        EXPECT_THAT(Heard(), testing::IsEmpty());
    }
}

// Both clips last 3 s but their point is after one bar, so the intro hands over at 2 s, between
// the checks at 1.9 s and 2.2 s, and the loop then starts again every 2 s.
TEST_F(Music, LoopsAndGoesOnAtItsPoints)
{
    const auto intro = Section("intro", 3), loop = Section("loop", 3);
    intro->ReachEndBehavior = EndBehavior::GoTo;
    intro->LoopPointBar = 1;
    intro->GoTo = loop;
    loop->ReachEndBehavior = EndBehavior::LoopPoint;
    loop->LoopPointBar = 1;
    Manager().PlaySong(intro);
    Advance(1.9);
    EXPECT_EQ(Playing(), "intro");
    engine::Time::SetPaused(true);
    Advance(0.3);
    EXPECT_EQ(Playing(), "loop") << "also while the game is paused";
    Advance(10);
    EXPECT_EQ(Playing(), "loop");
    EXPECT_FALSE(Heard().empty());
    // Around a loop point the outgoing and the incoming voice overlap; a third would mean that
    // earlier rounds pile up.
    EXPECT_LE(Heard().size(), 2u);
}

// The loop starts again at 2 s, and at 2.2 s its previous round is still fading. The clip is 20 s
// long, so a round that the change forgot would still be heard at 5.2 s.
TEST_F(Music, AChangeJustAfterALoopLeavesNothingBehind)
{
    const auto loop = Section("loop", 20), next = Section("next");
    loop->ReachEndBehavior = EndBehavior::LoopPoint;
    loop->LoopPointBar = 1;
    Manager().PlaySong(loop);
    Advance(2.2);
    EXPECT_EQ(Heard().size(), 2u) << "its end fades for a beat";
    Manager().PlaySong(next);
    Advance(3);
    EXPECT_THAT(Heard(), testing::ElementsAre("next"));
}

TEST_F(Music, ASectionThatCantBePlayedLeavesNothingBehind)
{
    const auto broken = Section("broken");
    // The first asset can be played and the second can't, so a voice already begun for the first
    // has to be taken back.
    broken->SectionAssets.push_back(std::make_shared<SoundCue>());  // without a clip
    Manager().PlaySong(broken);
    Advance(0.2);
    EXPECT_THAT(Heard(), testing::IsEmpty());
    EXPECT_FALSE(Manager().MusicIsPlaying());
    EXPECT_FALSE(errors.empty());
    errors.clear();
    Manager().PlaySong(Section("good"));
    Advance(0.2);
    EXPECT_THAT(Heard(), testing::ElementsAre("good"));
}

TEST_F(Music, WaitsForTheNextSyncPoint)
{
    const auto section = Section("points", 30), next = Section("next");
    section->TransitionTime = TransitionTime::NextSyncPoint;
    section->TransitionPoints = {{2, 0, 0.5f, engine::Curve::Linear(0, 1, 1, 0)}, {4, 0, 0.5f, {}}};
    Manager().PlaySong(section);
    Advance(3.2 + 0.02);
    Manager().PlaySong(next);
    Advance(0.7);
    EXPECT_THAT(Heard(), testing::ElementsAre("points"));
    Advance(0.2);
    EXPECT_THAT(Heard(), testing::ElementsAre("points", "next"));
    Advance(0.6);
    EXPECT_THAT(Heard(), testing::ElementsAre("next"));

    const auto win = Section("win");
    win->IsSongEnding = true;
    Manager().Stop();
    Manager().PlaySong(section);
    Advance(0.3);
    Manager().PlaySong(win);
    Advance(0.4);
    // This is 0.7 s into the song, long before the bar line at 2 s and the sync point at 4 s.
    EXPECT_THAT(Heard(), testing::ElementsAre("points", "win")) << "an ending waits for none, but their fade is heard";
    Advance(0.6);
    EXPECT_THAT(Heard(), testing::ElementsAre("win"));
}

}  // namespace Sonwick
