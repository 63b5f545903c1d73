/*
 * Sends tones, impulses and whole voices through the effects, and checks what places, followers,
 * animations and the debug text do with sound. The filters are first fed by hand with blocks of
 * interleaved stereo, then heard through the mixer on a playing voice. Tests with places set up
 * colliders in the world and wait until the values, which glide, have settled. The last ones need
 * no audio engine: a logger with limited room and random distributions compared by their means.
 */
#include <fmt/format.h>

#include <numbers>

#include "AudioWorld.h"
#include "audio/AudioLogger.h"
#include "audio/MathDistributionUtil.h"
#include "audio/effects/AudioBasicReverb.h"
#include "audio/effects/AudioDynamicReverb.h"
#include "audio/effects/AudioFilters.h"
#include "audio/effects/AudioOcclusion.h"
#include "audio/effects/EngineFilters.h"
#include "audio/scene/AnimatorSound.h"
#include "audio/scene/AudioGUI.h"
#include "audio/scene/PolyLine.h"
#include "audio/voices/AudioListenerController.h"
#include "engine/objects/World.h"
#include "engine/physics/Space.h"

namespace Sonwick {

namespace {

std::vector<float> Tone(float hertz, int frames = 48000)
{
    std::vector<float> stereo;
    // Both samples of a frame get the same value, because i / 2 drops the remainder: samples 6 and
    // 7 both belong to frame 3.
    for (int i = 0; i < 2 * frames; ++i)
        stereo.push_back(0.25f * std::sin(2 * std::numbers::pi_v<float> * hertz * float(i / 2) / 48000));
    return stereo;
}

/// How much of a tone comes through, in blocks as the mixer has them.
float Passes(engine::SoundFilter& filter, float hertz)
{
    std::vector<float> stereo = Tone(hertz);
    // Position and block size count frames, while the buffer holds two samples for each, hence the
    // factor of 2 in the address.
    for (int at = 0; at < 48000; at += 240)
        filter.Process(stereo.data() + 2 * at, 240);
    // Only the second half is measured, when the filter has got over the start of the tone.
    // Dividing by the tone's own peak of 0.25 makes 1 mean unchanged.
    float most = 0;
    for (std::size_t i = stereo.size() / 2; i < stereo.size(); ++i)
        most = std::max(most, std::abs(stereo[i]));
    return most / 0.25f;
}

/// The frames at which an impulse comes out again.
std::vector<int> Echoes(engine::SoundFilter& filter, int frames)
{
    std::vector<float> stereo(std::size_t(2 * frames));
    stereo[0] = stereo[1] = 1;
    // The last block may be shorter: 12000 frames are 46 blocks of 256 and one of 224. Without the
    // minimum the filter would write past the end of the buffer.
    for (int at = 0; at < frames; at += 256)
        filter.Process(stereo.data() + 2 * at, std::min(256, frames - at));
    std::vector<int> heard;
    for (int i = 0; i < frames; ++i)
        if (std::abs(stereo[std::size_t(2 * i)]) > 0.01f)
            heard.push_back(i);
    return heard;
}

}  // namespace

TEST(AudioFilters, LetTheirPartOfTheSpectrumPass)
{
    using Type = BiquadFilters::FilterType;
    // A shelf of -20 dB leaves 10^(-20 / 20) = 0.1 on its side and 1 on the other. At 0 dB it
    // changes nothing, and an all-pass shifts only the phase, so both let the two tones through.
    const struct {
        Type type;
        float gain, low, high;  ///< of 100 Hz and 10 kHz, at 1 kHz
    } cases[] = {{Type::LowPass, 0, 1, 0},       {Type::HighPass, 0, 0, 1},  {Type::HighShelf, -20, 1, 0.1f},
                 {Type::LowShelf, -20, 0.1f, 1}, {Type::HighShelf, 0, 1, 1}, {Type::Allpass, 0, 1, 1}};
    for (const auto& c : cases) {
        SCOPED_TRACE(int(c.type));
        BiquadFilters filter(c.type);
        filter.Frequency = 1000;
        filter.Q = 0.7f;
        filter.Gain = c.gain;
        EXPECT_NEAR(Passes(filter, 100), c.low, 0.08f);
        EXPECT_NEAR(Passes(filter, 10000), c.high, 0.08f);
    }
    BiquadFilters filter;
    // All three values lie out of range and are pulled to the nearest bound as they are assigned,
    // so reading them back gives the bounds.
    filter.Gain = -40;
    filter.Frequency = 50;
    filter.Q = 10;
    EXPECT_EQ(filter.Gain, -30);
    EXPECT_EQ(filter.Frequency, 100);
    EXPECT_EQ(filter.Q, 5);
    engine::LowPassFilter low;
    engine::HighPassFilter high;
    EXPECT_LT(Passes(low, 10000), 0.05f);
    EXPECT_LT(Passes(high, 100), 0.05f);
    EXPECT_NEAR(Passes(high, 10000), 1, 0.05f);
}

// A delay of 100 ms is 4800 frames at 48000 per second. The basic delay is followed for 12000
// frames to see its echo repeated at 9600; the others run for 6000 and have room for one. The
// engine's echo takes seconds, so its 0.1 means the same time.
TEST(AudioFilters, EchoesComeWhenTheyShould)
{
    BasicDelay basic;
    basic.Delay = 100;
    EXPECT_THAT(Echoes(basic, 12000), testing::ElementsAre(0, 4800, 9600));
    TapeDelay tape;
    tape.Delay = 100;
    EXPECT_THAT(Echoes(tape, 6000), testing::ElementsAre(0, 4800));
    engine::EchoFilter echo;
    echo.delay = 0.1f;
    EXPECT_THAT(Echoes(echo, 6000), testing::ElementsAre(0, 4800));
    // The first run has left its impulse in the delay. After 0, 4800 and 9600 the next echo would
    // be due at 14400, which is frame 2400 of this run. The bypass has to keep it out.
    basic.Bypass = true;
    EXPECT_THAT(Echoes(basic, 4000), testing::ElementsAre(0));
}

TEST(AudioFilters, AReverbDiesAwayInItsTime)
{
    engine::ReverbFilter room;
    room.room = 0;
    // Takes the tone itself out of the result, so that only the reverb is measured.
    room.dryLevel = -10000;
    room.decayTime = 0.5f;
    std::vector<float> stereo = Tone(440);
    const auto loudest = [&] {
        float most = 0;
        for (int at = 0; at < 48000; at += 240)
            room.Process(stereo.data() + 2 * at, 240);
        for (const float sample : stereo)
            most = std::max(most, std::abs(sample));
        // The buffer is silent after the first call, so whatever later calls find in it comes from
        // the reverb alone.
        stereo.assign(stereo.size(), 0.0f);
        return most;
    };
    EXPECT_GT(loudest(), 0.05f);
    // Lets one second of the tail go by unmeasured, twice the decay time. What the third call
    // hears is quieter still.
    loudest();
    EXPECT_LT(loudest(), 0.001f);
}

TEST(AudioFilters, ALineSentIsReceived)
{
    const auto send = std::make_shared<AudioSend>();
    const auto receive = std::make_shared<AudioReceive>();
    receive->Vol = 0.5f;
    // One round of the mixer in small: the sender runs before the receiver, on blocks of four
    // frames. The receiver adds to what is already in its buffer.
    const auto heard = [&](bool sends) {
        std::vector<float> from(8, 0.4f), into(8, 0.1f);
        if (sends)
            send->Process(from.data(), 4);
        receive->Process(into.data(), 4);
        return into[3];
    };
    EXPECT_FLOAT_EQ(heard(true), 0.1f) << "nobody was told to receive it";
    send->SetReceives({receive});
    // 0.1 + 0.5 * 0.4 = 0.3. Without a new block from the sender the next result is 0.1 again, so
    // a received block is used once and not repeated.
    EXPECT_FLOAT_EQ(heard(true), 0.3f);
    EXPECT_FLOAT_EQ(heard(false), 0.1f) << "the sender's voice has ended";
    receive->MultiplyMode = true;
    // Now what is received is a factor: 0.1 * 0.5 * 0.4 = 0.02. With nothing received that factor
    // is 0, so the sound is silenced rather than left as it was.
    EXPECT_FLOAT_EQ(heard(true), 0.02f);
    send->SetReceives({});
    EXPECT_FLOAT_EQ(heard(true), 0);
}

TEST_F(AudioWorld, TheEnginesEffectsFollowTheirVoice)
{
    using Type = EngineFilterType;
    const struct {
        Type type;
        float hertz;
        float least, most;  ///< of the plain sound's loudness, after half a second
    } cases[] = {{Type::LowPassFilter, 100, 0.9f, 1.2f}, {Type::LowPassFilter, 5000, 0, 0.05f},
                 {Type::HighPassFilter, 100, 0, 0.05f},  {Type::HighPassFilter, 5000, 0.9f, 1.2f},
                 {Type::EchoFilter, 100, 1.3f, 3},       {Type::ChorusFilter, 100, 0.2f, 2.1f},
                 {Type::ReverbFilter, 100, 0.5f, 5},     {Type::DistortionFilter, 100, 1.1f, 5}};
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} at {} Hz", int(c.type), c.hertz));
        const auto cue = Cue(1);
        cue->Loop = true;
        std::vector<float> tone;
        // One second holds a whole number of waves at both 100 and 5000 Hz, so the loop has no
        // click that could disturb the measurement.
        for (int i = 0; i < 48000; ++i)
            tone.push_back(0.1f * std::sin(2 * std::numbers::pi_v<float> * c.hertz * float(i) / 48000));
        cue->Clip = engine::SoundClip::FromSamples("tone", tone);
        // Measures the mean power over the second half of what was heard, against that of a sine
        // with a peak of 0.1, which is 0.1 / sqrt 2. The plain voice therefore gives 1.
        const auto loudness = [&] {
            const std::vector<float> heard = Listen(1);  // effects only hear what is listened to
            double sum = 0;
            for (std::size_t i = heard.size() / 2; i < heard.size(); ++i)
                sum += heard[i] * heard[i];
            return float(std::sqrt(sum / double(heard.size() / 2))) / (0.1f / std::numbers::sqrt2_v<float>);
        };
        const auto within = testing::AllOf(testing::Ge(c.least), testing::Le(c.most));

        const VoiceRef voice = AudioManager::Play(cue.get());
        EXPECT_NEAR(loudness(), 1, 0.02f);
        EngineFilterBase* filter = voice->AddEngineFilter(c.type);
        EXPECT_EQ(voice->AddEngineFilter(c.type), filter) << "one of each kind";
        const float changed = loudness();
        EXPECT_THAT(changed, within);
        // Pausing this way gives the source back, and the engine's filter goes with it. The object
        // that was returned stays and sets up a new filter on the next source, so it can still be
        // switched off below.
        voice->Pause(true);
        EXPECT_EQ(filter->Filter(), nullptr) << "it went with the source";
        voice->Play();
        EXPECT_THAT(loudness(), within) << "and came back with the next one";
        filter->SetEnabled(false);
        EXPECT_NEAR(loudness(), 1, 0.02f);
        voice.Stop();
        // Sources are used again, so a filter left on one would be heard in this voice.
        const VoiceRef next = AudioManager::Play(cue.get());
        EXPECT_NEAR(loudness(), 1, 0.02f) << "the next voice has none";
        next.Stop();
    }
}

class Places : public AudioWorld {
protected:
    engine::SpaceCollider& Solid(const char* name, engine::Vector3 place, engine::Vector3 size,
                                 const std::string& material = {}, bool trigger = false)
    {
        engine::SceneObject& object = runtime.world.Create(name);
        // The object sleeps while its collider is set up, so it wakes with its place, size and
        // material complete.
        object.SetActive(false);
        object.SetPosition(place);
        auto& collider = object.Add<engine::SpaceCollider>();
        collider.size = size;
        collider.material = material;
        collider.isTrigger = trigger;
        object.SetActive(true);
        return collider;
    }
};

TEST_F(Places, RaysHitWhatIsInTheWay)
{
    Solid("wall", {0, 0, 5}, {4, 4, 1});
    engine::SpaceCollider& ball = Solid("ball", {0, 0, 10}, {});
    ball.shape = engine::SpaceCollider::Shape::Sphere;
    ball.radius = 2;
    engine::SpaceCollider& pole = Solid("pole", {5, 0, 5}, {});
    pole.shape = engine::SpaceCollider::Shape::Capsule;
    Solid("room", {}, {100, 100, 100}, {}, true);

    // The wall is centered at 5 and one unit deep, so its face is at 4.5. The ball begins at 10 -
    // 2 = 8. The room surrounds everything, but as a trigger it stops no ray, which leaves two
    // hits in order of distance.
    const auto hits = engine::Space::CastAll({{}, {0, 0, 1}, 50});
    ASSERT_EQ(hits.size(), 2u);
    EXPECT_NEAR(hits[0].distance, 4.5f, 1e-3f);
    EXPECT_NEAR(hits[1].distance, 8, 1e-3f);
    // The ray ends after 4 units, half a unit before the wall.
    EXPECT_FALSE(engine::Space::Cast({{}, {0, 0, 1}, 4}).collider);
    EXPECT_FALSE(engine::Space::Cast({{}, {0, 0, 1}, 50, 2}).collider) << "another layer";
    // The pole keeps its default measures. From the side it is met at 4.5, which makes its radius
    // 0.5; from a height of 5 it is met after 4, so its top is at 1.
    EXPECT_NEAR(engine::Space::Cast({{5, 0, 0}, {0, 0, 1}, 50}).distance, 4.5f, 1e-3f);
    EXPECT_NEAR(engine::Space::Cast({{5, 5, 5}, {0, -1, 0}, 50}).distance, 4, 1e-3f);
}

TEST_F(Places, WhatStandsBetweenCoversASound)
{
    AudioMaterialConfig materials;
    materials.Materials = {{"curtain", 0.3f, 0.9f}, {"wall", 0.8f, 0.1f}};
    materials.OnAssetEnabled();
    const auto config = std::make_shared<AudioOcclusionConfig>();
    config->Layers = 1;
    config->BasicOcclusion = true;
    config->UseHighShelfFilter = true;
    // Points to the local object without owning it, since the pointer it shares with is empty.
    // Nothing is deleted through it, and the materials have to outlive the config's use.
    config->MaterialConfig = std::shared_ptr<AudioMaterialConfig>(std::shared_ptr<void>(), &materials);

    const auto cue = Cue(1);
    cue->Loop = true;
    cue->OcclusionConfig = config;
    const VoiceRef voice = AudioManager::Play(cue.get(), {.position = {0, 0, 10}});
    float level = 0;
    // The level glides to its new value, so two seconds pass before it is read.
    const auto settled = [&] {
        Advance(2);
        EXPECT_TRUE(voice->GetX(XAxisType::OcclusionLevel, level));
        return level;
    };
    EXPECT_NEAR(settled(), 0, 0.01f);
    Solid("curtain", {0, 0, 3}, {4, 4, 0.1f}, "curtain");
    EXPECT_NEAR(settled(), 0.3f, 0.01f);
    engine::SpaceCollider& wall = Solid("wall", {0, 0, 5}, {40, 40, 0.1f}, "wall");
    // The curtain still hangs between listener and sound. The result is the 0.8 of the stronger
    // material and not the sum of both, 1.1.
    EXPECT_NEAR(settled(), 0.8f, 0.01f);
    wall.Object().Destroy();

    config->BasicOcclusion = false;
    // The new voice sounds from the other side of the listener, where nothing stands, so the
    // fuller method must find it uncovered.
    const VoiceRef full = AudioManager::Play(cue.get(), {.position = {0, 0, -10}});
    Advance(3);
    EXPECT_TRUE(full->GetX(XAxisType::OcclusionLevel, level));
    EXPECT_NEAR(level, 0, 0.01f);
}

TEST_F(Places, RoomsAreEnteredAndLeft)
{
    const auto reverb = std::make_shared<DynamicReverbConfig>();
    reverb->Basic = true;
    // The fixture has already built a manager without a reverb config. It is destroyed, and a
    // frame passes, before another one is started with the config.
    AudioManager::Instance()->Object().DestroyNow();
    Frames(1);
    auto config = std::make_shared<AudioConfig>();
    config->ReverbConfig = reverb;
    AudioManager::Initialize(config);

    engine::SpaceCollider& hall = Solid("hall", {100, 0, 0}, {20, 20, 20}, {}, true);
    auto& zone = hall.Object().Add<BasicReverbZone>();
    zone.Config = std::make_shared<BasicReverbConfig>();
    engine::SpaceCollider& player = Solid("player", {}, {1, 1, 1});
    // Names the object whose place decides which room counts.
    AudioManager::Instance()->PlayerTransform = &player.Object();
    const auto room = [&] {
        Advance(3);
        return runtime.mixer.Value("Room");
    };
    EXPECT_NEAR(room(), -10000, 20);
    // The hall reaches from 90 to 110 on the x axis, so this is its middle and the origin lies
    // well outside. The three seconds in each reading let the mixer's value glide to its end.
    player.Object().SetPosition({100, 0, 0});
    EXPECT_NEAR(room(), -225, 20);
    EXPECT_TRUE(zone.InZone);
    player.Object().SetPosition({});
    EXPECT_NEAR(room(), -10000, 20);
}

TEST_F(Places, TheDynamicReverbFeelsTheOpenSky)
{
    const auto materials = std::make_shared<AudioMaterialConfig>();
    const auto config = std::make_shared<DynamicReverbConfig>();
    config->Layers = 1;
    config->MaterialConfig = materials;
    auto& reverb = runtime.world.Create("reverb").Add<AudioDynamicReverb>();
    reverb.Initialize(config);
    // The world holds no collider, so nothing closes the place in. Five seconds of updates give
    // the values time to settle at fully outdoors, without any reverb time.
    for (int i = 0; i < 300; ++i) {
        Frames(1);
        reverb.UpdateReverb(1.0f / 60);
    }
    EXPECT_NEAR(reverb.Outdoorness, 100, 1);
    EXPECT_NEAR(reverb.RoomSize, 100, 1);
    EXPECT_NEAR(reverb.ReverbTime, 0, 1);
    EXPECT_NEAR(runtime.mixer.Value("Reverb"), -2500, 30);
}

TEST_F(Places, FollowersStayOnTheNearestStretch)
{
    engine::SceneObject& object = runtime.world.Create("river");
    auto& line = object.Add<PolyLine>();
    line.Points = {{-10, 0, 5}, {0, 0, 5}, {10, 0, 5}};
    auto& follower = runtime.world.Create("follower").Add<PolyLineFollower>();
    engine::SceneObject& water = runtime.world.Create("water");
    follower.polyline = &line;
    follower.followers = {&water};
    follower.maxDistance = 100;
    // Without a speed the follower is put in its place at once, so the positions can be compared
    // exactly.
    follower.lerpSpeed = 0;
    AudioManager::Instance()->ListenerController().Object().SetPosition({-4, 0, 0});
    Frames(2);
    // The line runs along x at a depth of 5, so its nearest point has the listener's own x: -4 on
    // the first stretch and later 7 on the second.
    EXPECT_EQ(water.Position(), engine::Vector3(-4, 0, 5));
    AudioManager::Instance()->ListenerController().Object().SetPosition({7, 0, 0});
    Frames(2);
    EXPECT_EQ(water.Position(), engine::Vector3(7, 0, 5));
}

// The line has three stretches for two followers. From -10 the nearest points are -10 on the first
// and -5 on the second stretch. From 10 they are 10 on the third and 5 on the second. With the
// fewest jumps the second follower keeps its stretch and the first leaps to 10. Otherwise both
// move up by one, to 5 and 10.
TEST_F(Places, FollowersStayOrMoveUp)
{
    for (const bool stay : {true, false}) {
        auto& line = runtime.world.Create("river").Add<PolyLine>();
        line.Points = {{-15, 0, 5}, {-5, 0, 5}, {5, 0, 5}, {15, 0, 5}};
        auto& follower = runtime.world.Create("follower").Add<PolyLineFollower>();
        engine::SceneObject &first = runtime.world.Create("first"), &second = runtime.world.Create("second");
        follower.polyline = &line;
        follower.followers = {&first, &second};
        follower.lerpSpeed = 0;
        follower.fewestJumps = stay;
        follower.MoveFollowers({-10, 0, 0});
        EXPECT_EQ(first.Position(), engine::Vector3(-10, 0, 5));
        EXPECT_EQ(second.Position(), engine::Vector3(-5, 0, 5));
        // The objects are swapped by hand, yet each goes back to its own stretch. So the stretch
        // is remembered and not worked out from where the object stands.
        first.SetPosition({-5, 0, 5});
        second.SetPosition({-10, 0, 5});
        follower.MoveFollowers({-10, 0, 0});
        EXPECT_EQ(first.Position().x, -10) << "each keeps its place while that is near";
        follower.MoveFollowers({10, 0, 0});
        EXPECT_EQ(first.Position().x, stay ? 10 : 5);
        EXPECT_EQ(second.Position().x, stay ? 5 : 10);
    }
}

TEST_F(Places, AFollowerTurnsAroundTheListener)
{
    auto& line = runtime.world.Create("river").Add<PolyLine>();
    line.Points = {{10, 0, 0}, {20, 0, 0}};
    auto& follower = runtime.world.Create("follower").Add<PolyLineFollower>();
    engine::SceneObject& water = runtime.world.Create("water");
    follower.polyline = &line;
    follower.followers = {&water};
    follower.slerp = true;
    // At 60 frames per second the share is 15 / 60 = 0.25. The way from the z axis to the x axis
    // is 90 degrees, so one step turns by 22.5 and keeps the distance of 10. A straight step would
    // end at (2.5, 0, 7.5).
    follower.lerpSpeed = 15;  // a quarter of the way in each frame
    water.SetPosition({0, 0, 10});
    follower.MoveFollowers({});
    EXPECT_NEAR(water.Position().x, 10 * std::sin(22.5f * engine::kRadians), 0.01f);
    EXPECT_NEAR(water.Position().z, 10 * std::cos(22.5f * engine::kRadians), 0.01f);
}

TEST_F(Places, SoundsOfAStateComeOncePerRound)
{
    auto& sounds = runtime.world.Create("dog").Add<AnimatorSound>();
    const auto step = Cue(0.02, "step");
    sounds.soundEvents.resize(1);
    sounds.soundEvents[0].Sound = step.get();
    sounds.soundEvents[0].PlayTime = 0.5f;
    sounds.OnStateEnter();
    int steps = 0, before = 0;
    for (int frame = 0; frame < 90; ++frame) {
        // The time counts rounds of the state. Ninety frames at 1/30 each reach 2.97, which passes
        // the middle of a round at 0.5, 1.5 and 2.5 and gives three steps.
        sounds.OnStateUpdate(float(frame) / 30, true);
        steps += Heard() > before;
        before = Heard();
        Frames(1);
        // A step may end during the frame. Lowering the count here lets the next one show up as a
        // rise again.
        before = std::min(before, Heard());
    }
    EXPECT_EQ(steps, 3);
}

TEST_F(AudioWorld, WhatIsRegisteredIsWrittenOverThePicture)
{
    struct Writer final : IAudioGUI {
        explicit Writer(std::string text) : text(std::move(text)) {}
        std::string Identifier() const override { return text; }
        void DrawGUI(AudioGUI& gui) override { gui.Label(text, 20, {}); }
        std::string text;
    } first("first"), last("last");
    AudioGUI& gui = AudioManager::Instance()->GUI();
    const auto written = [&] {
        std::vector<std::string> texts;
        for (const AudioGUI::Line& line : gui.Collect())
            texts.push_back(line.text);
        return texts;
    };
    EXPECT_FALSE(gui.Object().IsActive());
    gui.RegisterGUI(last);
    // Registered later, but its order of 0 puts it ahead of the other. Registering "last" a second
    // time below adds no second line.
    gui.RegisterGUI(first, 0);
    gui.RegisterGUI(last);
    EXPECT_TRUE(gui.Object().IsActive());
    EXPECT_THAT(written(), testing::ElementsAre("first", "last"));
    // The writers are local, so they are taken out before they go. The object is active only while
    // something is registered.
    gui.DeregisterGUI(first);
    gui.DeregisterGUI(last);
    EXPECT_FALSE(gui.Object().IsActive());

    AudioGUI3DDebugText& voices = AudioManager::Instance()->GUI3DDebugText();
    const auto bark = Cue(1, "bark"), hum = Cue(1, "hum");
    bark->Volume->SetValue(0.5f);
    // A constant attenuation of 0 makes the sound inaudible. The voice turns virtual and is listed
    // in brackets, while the bark stays real at its volume of 0.50.
    hum->Attenuation.Term = AudioRTPCTerm(TermType::Constant, YAxisType::Volume, 0);
    AudioManager::Play(bark.get());
    AudioManager::Play(hum.get());
    Frames(1);
    EXPECT_FALSE(voices.Enabled());
    voices.SetEnabled(true);
    EXPECT_TRUE(voices.Enabled());
    EXPECT_THAT(written(),
                testing::ElementsAre("[Audio GUI Debug] real: 1 / 32, virtual: 1 / 96",
                                     testing::StartsWith("[DSP Clock]: 0.0"), "• 0.50 | bark", "• 0.00 | (hum)"));
}

TEST(AudioLogger, KeepsTheLastOnes)
{
    // There is room for three, so five entries push out "1" and "2", and index 0 is the oldest one
    // left. The sixth comes while recording is off and isn't counted in the total either.
    AudioLogger log(3);
    for (const char* text : {"1", "2", "3", "4", "5"})
        log.Add({text});
    log.Recording = false;
    log.Add({"6"});
    EXPECT_EQ(log[0].Message + log[1].Message + log[2].Message, "345");
    EXPECT_EQ(log.Count(), 3);
    EXPECT_EQ(log.TotalAdded(), 5);
}

TEST(MathDistributions, HaveTheirMeans)
{
    MathDistributionUtil random;
    const struct {
        const char* name;
        std::function<double()> draw;
        // The means follow from the parameters: a gamma has shape times scale, 2 * 3 = 6, and a
        // beta 1 / (1 + 3) = 0.25. The exponential takes its mean and not its rate.
        double mean;
    } cases[] = {{"normal", [&] { return random.GetNormal(3, 2); }, 3},
                 {"exponential", [&] { return random.GetExponential(2); }, 2},
                 {"gamma", [&] { return random.GetGamma(2, 3); }, 6},
                 {"small gamma", [&] { return random.GetGamma(0.5, 2); }, 1},
                 {"laplace", [&] { return random.GetLaplace(1, 1); }, 1},
                 {"beta", [&] { return random.GetBeta(1, 3); }, 0.25}};
    for (const auto& c : cases) {
        double sum = 0;
        for (int i = 0; i < 20000; ++i)
            sum += c.draw();
        // The widest of them, the gamma with mean 6, has a deviation of about 4.2. Over 20000
        // draws the mean is then off by about 0.03, so 0.1 leaves room for chance.
        EXPECT_NEAR(sum / 20000, c.mean, 0.1) << c.name;
    }
    EXPECT_THROW(random.GetGamma(0, 1), std::out_of_range);
    EXPECT_THROW(random.GetCauchy(0, 0), std::invalid_argument);
    EXPECT_THROW(random.GetStudentT(0), std::invalid_argument);
}

}  // namespace Sonwick
