/*
 * Listens to running matches by asking the music manager for its song and the audio pool for the
 * cues being played. Both helpers describe a single instant, so the tests either let time pass
 * before asking or gather the answers over a whole wait. That second way is needed to show that a
 * sound never occurred in between. Runs are driven through TestMatch, and sounds are provoked by
 * dogs, points, tags and shops, or played directly.
 */
#include <set>

#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "audio/assets/SoundCue.h"
#include "audio/music/MusicManager.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/base/Time.h"
#include "game/TestMatch.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/run/GameSnapshot.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/widgets/SpriteImageSetter.h"
#include "game/tags/DogTag.h"
#include "game/yard/Spawning.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble {
namespace {

// Returns the address of the current song, or an empty string when no music plays; the song is not
// touched in that case.
std::string Song()
{
    const auto* music = Sonwick::MusicManager::Instance();
    return music->MusicIsPlaying() ? music->SongPlaying()->Address() : "";
}

// Several voices with the same cue become one entry, so the result tells what can be heard but not
// how often.
std::set<std::string> Sounds()
{
    std::set<std::string> names;
    for (const auto* voice : Sonwick::AudioManager::Instance()->Pool().PlayingControllers())
        names.insert(voice->Cue()->Name());
    return names;
}

void Spawn(const char* key, float x, float y)
{
    Spawning::SpawnEntity(std::make_shared<CardData>(1, "", key), Vector3{x, y});
}

}  // namespace

TEST(MatchSound, EachPartOfTheGameHasItsSong)
{
    TestMatch match;
    EXPECT_TRUE(match.WaitFor([] { return Song() == "Music/Yard"; }, 5));
    // The king in the yard wins the run, which brings up the postcard and its song.
    Spawn("Dog-xK", 0, -2);
    EXPECT_TRUE(match.WaitFor([] { return FrontPanel() == "postcard_win"; }, 10));
    EXPECT_EQ(Song(), "Music/Win");
    Instance().ActivateEndlessMode();  // "Play on", before the tune has begun
    EXPECT_TRUE(match.WaitFor([] { return Song() == "Music/Endless"; }, 3));
    // The win tune was still to begin when the run went on. The extra seconds show that it does
    // not cut in late over the endless song.
    match.Advance(3);
    EXPECT_EQ(Song(), "Music/Endless");

    match.Leave();
    EXPECT_TRUE(match.WaitFor([] { return Song() == "Music/Menu"; }, 3));
}

/// The bones that still fly meet the goal when the run goes on.
TEST(MatchSound, NothingOfARunIsHeardOnTheWayToTheMenu)
{
    TestMatch match({.effects = true});
    // 200 points exceed the first goal of 150, so the success cue would sound if they were allowed
    // to land.
    match.manager().GivePoints(200, Vector3{});
    match.Advance(0.2);
    match.manager().ExitMatch();
    std::set<std::string> sounds;
    EXPECT_TRUE(match.WaitFor([&] {
        // Collected each time the condition is tested, because a short cue could start and end
        // before the menu is reached.
        sounds.merge(Sounds());
        return match.player().State() == GameState::Inactive;
    }));
    EXPECT_FALSE(sounds.contains("sfx_goal_success_cue"));
}

TEST(MatchSound, AContinuedEndlessRunNeverPlaysTheSongOfTheYard)
{
    TestMatch match;
    Instance().ActivateEndlessMode();
    match.Advance(1);
    // Saved explicitly once endless mode is on, so that the continued run begins in that mode.
    GameSnapshot::Autosave(match.manager());
    match.Leave();
    std::string save;
    ASSERT_TRUE(GameSnapshot::TryFindLatestAutosave(save));
    match.manager().SetTargetSnapshot(save + ".json");
    match.manager().ContinueGame();
    std::set<std::string> songs;
    // The result is not needed: the check on the collected songs fails if the endless song never
    // came.
    match.WaitFor(
        [&] {
            songs.insert(Song());
            return Song() == "Music/Endless";
        },
        10);
    EXPECT_THAT(songs,
                testing::AllOf(testing::Contains("Music/Endless"), testing::Not(testing::Contains("Music/Yard"))));
}

TEST(MatchSound, TheMusicStepsBackForTheFlea)
{
    TestMatch match;
    match.Advance(1);
    const auto music = engine::Assets::LoadNow<Sonwick::AudioBus>("Buses/Music");
    // The bus must be at full volume first, or the drop to about 0.75 could not be put down to the
    // voice.
    ASSERT_EQ(music->BusVolume->Value(), 1);
    const Sonwick::VoiceRef flea = Sonwick::AudioPlayHelper::Play("vo_flea_ra_cue");
    ASSERT_TRUE(flea);
    match.Advance(0.1);
    EXPECT_NEAR(music->BusVolume->Value(), 0.75f, 0.06f);
    // The voice reference turns false when the voice has ended; a little later the volume must be
    // exactly 1 again.
    EXPECT_TRUE(match.WaitFor([&] { return !flea; }, 3));
    match.Advance(0.3);
    EXPECT_EQ(music->BusVolume->Value(), 1);

    // With effects muted the cue still gets a voice, but the music must not give way to it.
    match.manager().settings->sfxVolume = 0;
    ASSERT_TRUE(Sonwick::AudioPlayHelper::Play("vo_flea_ra_cue"));
    match.Advance(0.1);
    EXPECT_EQ(music->BusVolume->Value(), 1) << "nobody hears it";
}

TEST(MatchSound, TagsShufflingAndShopsCanBeHeard)
{
    TestMatch match;
    match.Advance(1);
    const Player& player = *match.manager().Player();
    // The predicate accepts any tag, as the sound does not depend on which one is picked.
    player.tagHolder->AddCardToHand(
        CardData::ForTag(*Constants::FindOfType<DogTag>([](const DogTag&) { return true; })));
    EXPECT_THAT(Sounds(), testing::Contains("sfx_tag_acquire_cue"));
    player.cardHolder->AwaitDeckShuffle();
    EXPECT_THAT(Sounds(), testing::Contains("ui_deck_shuffle_random"));
    Spawn("PetShop", 0, 0);
    // The shop is given a frame before its sound is checked, while the tag and shuffle cues must
    // be there as soon as their calls return.
    match.Frame();
    EXPECT_THAT(Sounds(), testing::Contains("sfx_item_petshop_cue"));
}

TEST(MatchSound, WhatIsRandomIsChosenBeforeARunShowsIt)
{
    TestMatch match({.starts = false});
    EnvironmentIndexVariable& gardens = EnvironmentIndexVariable::Palette();
    CollarIndexVariable& collars = match.manager().settings->collars;
    // Garden and collar both start at their last item, so the runs begin from a known choice.
    gardens.SetValue(gardens.ItemCount() - 1);
    collars.SetValue(collars.ItemCount() - 1);
    std::set<std::string> places;
    std::set<SpritePtr> shown;
    for (int run = 0; run < 6; ++run) {
        match.Start();
        match.Advance(0.5);
        const std::string place = gardens.Target()->IsDarkMode() ? "env_night_loop" : "env_day_loop";
        // The garden's sound must match the garden chosen for this run; a choice made too late
        // would leave the previous one playing.
        EXPECT_THAT(Sounds(), testing::Contains(place));
        places.insert(place);
        SpritePtr collar;
        EXPECT_TRUE(collars.TryGetTargetItem("collar", collar));
        // Every picture of the collar in the world must show the chosen sprite, so none may have
        // been set before the choice was made.
        for (const auto* setter : engine::World::Current().FindAll<SpriteImageSetter>())
            if (setter->spriteID == "collar")
                EXPECT_EQ(setter->image->sprite, collar);
        shown.insert(collar);
        match.Leave();
    }
    // Over six runs both day and night must come up, and more than one collar, or the choice is
    // not varying.
    EXPECT_EQ(places.size(), 2u);
    EXPECT_GT(shown.size(), 1u);
}

TEST(MatchSound, NothingOfARunIsHeardOrSeenInTheMenu)
{
    TestMatch match({.effects = true});
    match.Advance(1);
    // Drops eight dogs side by side, one unit apart from x = -3.5 to x = 3.5, to fill the yard
    // with things that can sound.
    for (int i = 0; i < 8; ++i)
        Spawn(i % 2 ? "Dog-x3" : "Dog-x4", float(i) - 3.5f, 3);
    auto* zone = engine::World::Current().Find<DogOverflowingZone>();
    ASSERT_TRUE(zone);
    // The alarm is started by hand on the zone, so the test need not wait for a real overflow.
    Sonwick::AudioPlayHelper::Play("sfx_overflow_alarm_loop", {}, zone);
    match.Advance(0.4);
    ParticleManager& effects = *match.manager().ParticleManager;
    effects.SpawnParticle("confetti", {})->Play();
    match.Leave();
    // Particles must be gone as soon as the match is left, whereas sounds get three seconds to
    // fade.
    EXPECT_THAT(effects.Object().GetAllInChildren<ScrumbleParticle>(), testing::IsEmpty());
    match.Advance(3);
    // The match is exact: any additional cue left over from the run fails it.
    EXPECT_THAT(Sounds(), testing::UnorderedElementsAre("env_day_loop", "music_menu_loop"));
}

TEST(MatchSound, MusicGoesOnWhilePausedAndFadesEnd)
{
    TestMatch match;
    match.Advance(3);
    // 50 points stay below the goal of 150, so they start the points loop without completing the
    // goal.
    match.manager().GivePoints(50);
    match.Frame();
    EXPECT_THAT(Sounds(), testing::Contains("sfx_goal_points_loop"));
    engine::Time::SetPaused(true);
    const auto& pool = Sonwick::AudioManager::Instance()->Pool();
    const auto song = std::ranges::find_if(pool.PlayingControllers(),
                                           [](const auto* voice) { return voice->Cue()->Name() == "music_yard_loop"; });
    // The iterator is dereferenced next, so the test has to stop if the song is not playing.
    ASSERT_NE(song, pool.PlayingControllers().end());
    const double before = (*song)->SourceTime();
    match.Advance(1);
    // One second passes while paused and the song must move on by the same second; the points loop
    // has to end in that time although the game stands still.
    EXPECT_NEAR((*song)->SourceTime() - before, 1, 0.05);
    EXPECT_THAT(Sounds(), testing::Not(testing::Contains("sfx_goal_points_loop")));
    // The pause is set through a static call and not on this match, so it is lifted before the
    // test ends.
    engine::Time::SetPaused(false);
}

}  // namespace Scrumble
