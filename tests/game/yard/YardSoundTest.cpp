/*
 * Listens to the yard: what the mixer plays on each bus, which cue a merge starts, how many voices
 * sound at once, and what number the merge star shows. Loudness is measured on a recording of the
 * mixer's output, and voices by counting its sources against a count taken beforehand. The last
 * two tests run matches with effects on and read the star instead of the sound.
 */
#include <algorithm>
#include <cmath>

#include "YardTest.h"
#include "audio/AudioManager.h"
#include "audio/AudioPlayHelper.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/animation/Animator.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/World.h"
#include "game/catalogue/Selection.h"
#include "game/common/GameEvents.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/MergeStar.h"
#include "support/Listening.h"

namespace Scrumble {

class YardSound : public YardTest {
protected:
    /// The loudest sample that one bus plays in this time.
    float Heard(const char* bus, double seconds)
    {
        engine::SoundMixer& mixer = match.runtime.mixer;
        // Mutes the other buses so that the recording holds one alone. The volumes stay like this
        // until the next call.
        for (const char* name : {"SFX", "UI", "VO", "Music", "Environment", "Foley"})
            mixer.AddGroup(name).SetVolume(std::string_view(name) == bus ? 1 : 0);
        // This tenth of a second is not recorded, so a call takes up 0.1 s of the match more than
        // the time asked for.
        match.Advance(0.1);
        std::vector<float> tape;
        mixer.Record(&tape);
        match.Advance(seconds);
        // The mixer writes into a local vector, so recording has to stop before this function
        // returns.
        mixer.Record(nullptr);
        float loudest = 0;
        for (const float sample : tape)
            loudest = std::max(loudest, std::abs(sample));
        return loudest;
    }
};

TEST_F(YardSound, MusicPlaysInTheYardAndInTheMenu)
{
    EXPECT_GT(Heard("Music", 2), 0.01f);
    EXPECT_GT(Heard("Environment", 1), 0.001f);
    match.Leave();
    EXPECT_GT(Heard("Music", 2), 0.01f);
}

TEST_F(YardSound, DogsThudWhenTheyBounceAndAreSilentOtherwise)
{
    match.Advance(1);
    // Silence is expected to be exactly 0, not just low, which works because the music is muted
    // for this bus.
    EXPECT_EQ(Heard("Foley", 0.5), 0);
    Put(5, 0, 3);
    EXPECT_GT(Heard("Foley", 1.5), 0.02f);
    EXPECT_EQ(Heard("Foley", 1), 0);
    // Starts low, unlike the drop from 3 above, so it settles without a thud.
    Put(5, 3, -1.2f);
    EXPECT_EQ(Heard("Foley", 1), 0) << "it only comes to rest";
}

TEST_F(YardSound, BiggerDogsMergeToRicherChordsAndAKingToAFanfare)
{
    // Lays two dogs of one size 0.4 apart and returns the name of the merge cue that plays within
    // 2 s, or an empty name if none does.
    const auto merged = [&](int size) {
        Lay(size, -0.2f);
        Lay(size, 0.2f);
        std::string name;
        match.WaitFor(
            [&] {
                for (const auto* voice : Sonwick::AudioManager::Instance()->Pool().PlayingControllers())
                    if (voice->Cue()->Name().starts_with("sfx_merge"))
                        name = voice->Cue()->Name();
                return !name.empty();
            },
            2);
        // Sounds and dogs are both cleared, or the next pair could find this cue still playing or
        // merge with what is left.
        Sonwick::AudioPlayHelper::StopAll();
        for (YardEntity* dog : World::Current().FindAll<YardEntity>())
            YardEntity::DestroyYardEntity(dog);
        match.Advance(0.2);
        return name;
    };
    EXPECT_EQ(merged(1), "sfx_merge_1_random");
    EXPECT_EQ(merged(6), "sfx_merge_3_random");
    // Two Queens make a King, which has a cue of its own.
    EXPECT_EQ(merged(12), "sfx_merge_king_cue");
}

TEST_F(YardSound, WhatComesTogetherIsHeardAsAFewVoices)
{
    match.Advance(3);
    // Other sources may be playing already, so only the difference from this count is judged.
    const int before = match.runtime.mixer.CountSources();
    // Seven different sizes, so none can merge, from x = -4.2 to 3.6 and all thrown down at speed
    // 9 to land close together. At most three voices may come of it.
    for (int size = 1; size <= 7; ++size)
        Lay(size, -4.2f + 1.3f * float(size - 1)).Body()->SetVelocity({0, -9});
    int most = 0;
    for (int frame = 0; frame < 3; ++frame) {
        match.Frame();
        most = std::max(most, match.runtime.mixer.CountSources() - before);
    }
    EXPECT_GE(most, 1);
    EXPECT_LE(most, 3);

    match.Advance(3);
    const int quiet = match.runtime.mixer.CountSources();
    int voices = 0;
    // Two cues are started again in each of 30 frames, 60 calls in all. No more than one source
    // for each may play at a time.
    for (int frame = 0; frame < 30; ++frame) {
        Sonwick::AudioPlayHelper::Play("sfx_goal_points_random");
        Sonwick::AudioPlayHelper::Play("ui_money_gain_random");
        match.Frame();
        voices = std::max(voices, match.runtime.mixer.CountSources() - quiet);
    }
    EXPECT_EQ(voices, 2);
}

TEST(MergeNumber, TellsThePointsAndNothingForStinkyDogs)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard, .effects = true});
    // Lets two Aces with the given traits merge and returns the star's text. The wait of 2 s lets
    // the star go before the next call, which expects to find exactly one.
    const auto shown = [&](const std::vector<std::string>& traits) {
        for (const float x : {-0.25f, 0.25f})
            Spawning::SpawnEntity(std::make_shared<CardData>(1, "A", "Dog-x1", traits), Vector3{x, -2.5f});
        match.Advance(0.4);
        const std::vector<MergeStar*> stars = World::Current().FindAll<MergeStar>();
        EXPECT_EQ(stars.size(), 1u);
        // "none" stands for a missing star, which keeps it apart from a star with empty text, as
        // Stinky dogs have.
        std::string text = stars.empty() ? "none" : stars.front()->text->GetText();
        match.Advance(2);
        for (YardEntity* dog : World::Current().FindAll<YardEntity>())
            YardEntity::DestroyYardEntity(dog);
        match.Advance(0.2);
        return text;
    };
    EXPECT_EQ(shown({}), "+20");
    EXPECT_EQ(shown({"Stinky"}), "");
    // Extra Good doubles the 20 points of the plain pair.
    EXPECT_EQ(shown({"Extra Good"}), "+40");
}

TEST(MergeNumber, StandsAboveTheDogThatATagPutsThere)
{
    TestMatch match({.difficulty = IDeck::Difficulty::Hard, .effects = true});
    // The subscription has to outlive the merge; it swaps the result for a Nine before the star is
    // placed.
    const Listening subscription = GameEvents::OnMerge.AddListener(
        [](const MergeEventPtr& merge) { merge->ReplaceResult(CardData::ForDog(9), nullptr); });
    for (const float x : {-0.25f, 0.25f})
        Spawning::SpawnEntity(CardData::ForDog(1), Vector3{x, -2.5f});
    ASSERT_TRUE(match.WaitFor([] { return World::Current().Find<MergeStar>(); }, 1));
    const MergeStar& star = *World::Current().Find<MergeStar>();
    // Half the height of the dog that now lies there. Being above 0.7 shows that it is the large
    // Nine and not the small dog that two Aces make, and the number must stand that far above the
    // star's centre.
    const float radius = YardEntity::Dogs()[0]->Object().Get<engine::Collider>()->Bounds().height / 2;
    EXPECT_GT(radius, 0.7f);
    EXPECT_NEAR(star.number->Position().y - star.Object().Position().y, radius, 0.1f);
    EXPECT_EQ(star.Object().Get<engine::Animator>()->CurrentState(), "MergeA") << "two Aces have merged all the same";
}

}  // namespace Scrumble
