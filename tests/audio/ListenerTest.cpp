/*
 * Moves the listener or a culling centre about and checks what follows from distance: reports of a
 * leap, players that start and stop, and objects that are switched on and off. The last test
 * leaves places aside and watches a shared volume sink while a voice of a certain group plays. A
 * new place takes effect as frames run, so the tests set it, let a frame or two pass and only then
 * look.
 */
#include "AudioWorld.h"
#include "audio/scene/AudioCuller.h"
#include "audio/scene/AudioPlayer.h"
#include "audio/voices/AudioListenerController.h"
#include "audio/voices/GlobalAudioController.h"
#include "engine/objects/World.h"

namespace Sonwick {

class Listener : public AudioWorld {
protected:
    Listener() : listener(AudioManager::Instance()->ListenerController()) {}

    AudioListenerController& listener;
};

// A move of exactly 5 units, as from (3, 4, 0) to the origin, tells nothing, while the next one of
// sqrt(9 + 16 + 0.01), about 5.001, counts as a leap. The string only grows, so standing still has
// to leave it at "12".
TEST_F(Listener, TellsWhenItLeaps)
{
    std::string told;
    listener.OnMovingTooFast1.Add([&](engine::Vector3) { told += '1'; });
    listener.OnMovingTooFast2.Add([&](engine::Vector3 place) {
        EXPECT_EQ(place, listener.Object().Position());
        told += '2';
    });
    const struct {
        engine::Vector3 place;
        const char* told;
    } steps[] = {{{3, 4, 0}, ""}, {{0, 0, 0}, ""}, {{3, 4, 0.1f}, "12"}, {{3, 4, 0.1f}, "12"}, {{-30, 4, 0}, "1212"}};
    for (const auto& step : steps) {
        listener.Object().SetPosition(step.place);
        Frames(1);
        EXPECT_EQ(told, step.told);
    }
}

TEST_F(Listener, HearsWhatNeverMovesWhileItIsNear)
{
    const auto hum = Cue(1);
    hum->Loop = true;
    const auto add = [&](float x) -> AudioPlayer& {
        engine::SceneObject& object = runtime.world.Create("player");
        // The object stays inactive until all fields are set, because a player with PlayOnEnable
        // needs its asset at the moment of activation.
        object.SetActive(false);
        object.SetPosition({x, 0, 0});
        auto& player = object.Add<AudioPlayer>();
        player.Asset = hum.get();
        player.PlayOnEnable = player.Static = true;
        object.SetActive(true);
        return player;
    };
    // Players up to about 20 away are to sound, and there is room for three. The fourth finds
    // none, so distance doesn't rule it and it plays on wherever the listener goes.
    listener.Initialize(false, 20, 3);
    AudioPlayer *near = &add(0), *middle = &add(30), *far = &add(60), *late = &add(1000);
    const auto heard = [&] {
        std::string all;
        for (const AudioPlayer* player : {near, middle, far, late})
            all += player && player->Event().IsPlaying() ? 'x' : '-';
        return all;
    };
    EXPECT_EQ(heard(), "x--x") << "there is no room for the last one";
    const auto at = [&](float x) {
        listener.Object().SetPosition({x, 0, 0});
        Frames(2);
        return heard();
    };
    EXPECT_EQ(at(15), "xx-x");
    EXPECT_EQ(at(45), "-xxx");
    middle->Object().Destroy();
    // The lambda above reads this variable by reference and would otherwise follow a pointer to a
    // destroyed player.
    middle = nullptr;
    // From 39 the far player is 21 away and still sounds, while the near one at 39 is silent.
    EXPECT_EQ(at(39), "--xx") << "one radius more";
    EXPECT_EQ(at(0), "x--x");
}

// The cullables are never given a place, so the difference between the two must come from where
// their targets stand. A target 40 away is kept, one 60 away is switched off.
TEST_F(Listener, ACullerLetsOnlyWhatIsNearBeThere)
{
    engine::SceneObject& center = runtime.world.Create("center");
    center.Add<AudioCuller>();
    std::vector<engine::SceneObject*> things;
    for (const float x : {10.0f, 60.0f}) {
        things.push_back(&runtime.world.Create("thing"));
        things.back()->SetPosition({x, 0, 0});
        engine::SceneObject& cullable = runtime.world.Create("cullable");
        cullable.SetActive(false);
        cullable.Add<AudioCullable>().TargetObject = things.back();
        cullable.SetActive(true);
    }
    const struct {
        float x;
        bool first, second;
    } cases[] = {{0, true, false}, {20, true, true}, {80, false, true}, {0, true, false}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.x);
        center.SetPosition({c.x, 0, 0});
        Frames(2);
        EXPECT_EQ(things[0]->IsActive(), c.first);
        EXPECT_EQ(things[1]->IsActive(), c.second);
    }
}

// The volume sinks by 0.1 a second, from 1 to 0.9 in the first, and halts at 0.2 where nine
// seconds would have brought it to 0.1. It rises at the same rate, from 0.2 to 0.4 in two seconds.
TEST_F(Listener, LandingsStepBackWhileOthersArrive)
{
    const auto arrivals = std::make_shared<VoltageControlledAmplifier>();
    arrivals->VoiceLimit = 2;
    const_cast<AudioConfig&>(AudioManager::Instance()->Config()).flyImpactVCA = arrivals;
    const auto coin = Cue(1);
    // The clip of one second has to keep sounding for nine.
    coin->Loop = true;
    coin->VCAs = {arrivals};
    const AudioVolume& landings = *AudioManager::Instance()->GlobalController().FadableVolume;
    Advance(1);
    EXPECT_EQ(landings.Value(), 1);
    const VoiceRef voice = AudioManager::Play(coin.get());
    Advance(1);
    EXPECT_NEAR(landings.Value(), 0.9f, 0.005f);
    Advance(8);
    EXPECT_FLOAT_EQ(landings.Value(), 0.2f);
    voice.Stop();
    Advance(2);
    EXPECT_NEAR(landings.Value(), 0.4f, 0.005f);
    engine::Time::SetPaused(true);
    Advance(2);
    EXPECT_NEAR(landings.Value(), 0.4f, 0.005f) << "nothing lands meanwhile";
}

}  // namespace Sonwick
