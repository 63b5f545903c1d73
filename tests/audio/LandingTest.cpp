/*
 * Checks which sounds a moving body makes when it strikes a ground, for different ground tags,
 * materials, velocities and looks. A single test runs through a table: for each row it builds a
 * ground and a ball afresh, sets the ball going, lets 0.4 s pass and compares the names of the
 * playing cues with the row's list. The pickers are shared by the rows, while objects and sounds
 * are cleared away after each one.
 */
#include "AudioWorld.h"
#include "audio/AudioPlayHelper.h"
#include "audio/assets/AudioPicker.h"
#include "audio/scene/PhysicsAudioPlayer.h"
#include "engine/objects/World.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/CircleCollider.h"
#include "engine/physics/Rigidbody.h"

namespace Sonwick {

class Landing : public AudioWorld {
protected:
    /// Any bump sounds like this.
    std::shared_ptr<AudioPicker> Thump(const char* name) const
    {
        // The cue lasts 5 s, far longer than the 0.4 s until the test listens, so a sound once
        // started is still among the playing voices.
        auto picker = std::make_shared<AudioPicker>();
        picker->InputType = AudioPicker::PickerInputType::Float;
        picker->Items = {{Cue(5, name), 1, 1000}};
        return picker;
    }
    static std::vector<std::string> Heard()
    {
        std::vector<std::string> names;
        for (const AudioSourceController* voice : AudioManager::Instance()->Pool().PlayingControllers())
            names.push_back(voice->Cue()->Name());
        return names;
    }
};

TEST_F(Landing, SoundsLikeTheGroundAndTheBody)
{
    enum Look { Plain = 0, Crated = 1, Sleepy = 2 };
    constexpr engine::Vector2 kDown{0, -3}, kSlide{2, -8};
    // Where both look bits are set, 1 | 2 = 3, the crated sound wins. The reduced sound joins that
    // of a look on YardFloor but not on YardWalls, and an empty tag stays silent although a
    // default picker is there.
    const struct {
        const char* ground;
        float bounce;
        engine::Vector2 velocity;
        int look;
        bool hasYardSound;
        std::vector<std::string> heard;
    } cases[] = {
        {"YardFloor", 1, kDown, Plain, true, {"yard"}},
        {"YardFloor", 0, kSlide, Plain, true, {"yard"}},
        {"YardFloor", 0, kDown, Plain, true, {}},  // comes to rest at once
        {"YardWalls", 1, kDown, Plain, true, {"yard"}},
        {"YardWalls", 1, kDown, Plain, false, {}},
        {"Dog", 1, kDown, Plain, true, {"body"}},
        {"Rock", 1, kDown, Plain, true, {"body"}},
        {"", 1, kDown, Plain, true, {}},
        {"YardFloor", 1, kDown, Sleepy, false, {"sleepy", "reduced"}},
        {"YardFloor", 1, kDown, Crated | Sleepy, true, {"crated", "reduced"}},
        {"YardWalls", 1, kDown, Crated | Sleepy, false, {"crated"}},
        {"Dog", 1, kDown, Crated, true, {"crated"}},
    };
    // The player gets plain pointers to these, so they have to outlive every ball of the loop.
    const auto onBody = Thump("body"), yard = Thump("yard"), reduced = Thump("reduced"), sleepy = Thump("sleepy"),
               crated = Thump("crated");
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << "on '" << one.ground << "', look " << one.look);
        engine::SceneObject& ground = runtime.world.Create("ground");
        ground.tag = one.ground;
        ground.Add<engine::BoxCollider>(engine::Vector2{20, 1});
        engine::SceneObject& ball = runtime.world.Create("ball");
        ball.SetPosition({0, 1.2f, 0});
        auto& body = ball.Add<engine::Rigidbody>();
        // Without gravity the ball keeps its speed: from 0.2 above the point of contact it needs
        // about 0.07 s at speed 3, and once it has bounced off it doesn't come back for a second
        // sound.
        body.SetGravityScale(0);
        body.SetMaterial({.friction = 0, .bounciness = one.bounce});
        ball.Add<engine::CircleCollider>(0.5f);
        auto& player = ball.Add<PhysicsAudioPlayer>();
        player.audioPickerDefault = onBody.get();
        player.audioPickerYard = one.hasYardSound ? yard.get() : nullptr;
        player.audioPickerYardReduced = reduced.get();
        player.audioPickerSleepy = sleepy.get();
        player.audioPickerCrated = crated.get();
        player.sleepyObject = &ball.AddChild("Sleepy");
        player.sleepyObject->SetActive(one.look & Sleepy);
        player.cratedObject = &ball.AddChild("Crated");
        player.cratedObject->SetActive(one.look & Crated);
        Frames(1);
        body.SetVelocity(one.velocity);
        Advance(0.4);
        // Whole vectors are compared, so a second thump or another order would fail too.
        EXPECT_EQ(Heard(), one.heard);
        // The 5 s cues would otherwise still be heard in the next row.
        AudioPlayHelper::StopAll();
        ball.Destroy();
        ground.Destroy();
        Frames(2);
    }
}

}  // namespace Sonwick
