/*
 * Runs particle systems inside a real World and judges them by what can be counted: the living
 * particles, where they are, and the arrivals told to onArrive. The fixture supplies the world and
 * an object to carry a system; a test sets the system's public fields and then lets frames pass
 * with Play, or calls Simulate where the system is held. The expected numbers follow from rate,
 * life, speed and bursts, so whoever changes one of these has to work out the bounds again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <numeric>

#include "engine/base/Time.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics/CircleCollider.h"

using namespace engine;

namespace {

struct Particles : testing::Test {
    Particles() { ParticleSystem::AddTo(world); }
    // Counts whole frames instead of adding up time, so rounding cannot cost a frame: 0.4 seconds
    // at 1/30 are exactly 12 calls.
    void Play(double seconds, double frame = 1.0 / 60)
    {
        for (long i = std::lround(seconds / frame); i > 0; --i)
            world.Frame(frame);
    }
    World world;
    SceneObject& source = world.Create("Source");
};

}  // namespace

TEST_F(Particles, PayOutsArriveOnceEachHoweverLongTheFrames)
{
    SceneObject& purse = world.Create("Purse");
    purse.SetPosition({6, 4, 0});
    CircleCollider& end = purse.Add<CircleCollider>(0.3f);
    end.SetTrigger(true);
    std::vector<double> first;
    for (const double frame : {1.0 / 120, 1.0 / 30, 0.1}) {
        SCOPED_TRACE(frame);
        SceneObject& coins = world.Create("Coins");
        ParticleSystem& system = coins.Add<ParticleSystem>();
        system.paysOut = true;
        system.speed = {2, 5};
        system.life = 0.1f;  // none is lost for that
        system.end = &end;
        // As a pay-out does it: the burst is set once the effect already plays.
        system.bursts = {{0, 1, 12, 0.05f}};
        std::vector<int> arrivals;
        std::vector<double> times;
        const double start = Time::Now();
        system.onArrive.Add([&](int count) {
            EXPECT_TRUE(Time::InStep());
            arrivals.push_back(count);
            times.push_back(Time::Now() - start);
        });
        Play(0.4, frame);
        // With a life of 0.1 and a coin every 0.05, about three could be alive at once, so a
        // larger count shows that life does not end a coin that pays out.
        EXPECT_GT(system.Count(), 3);
        Play(1.5, frame);
        EXPECT_EQ(std::accumulate(arrivals.begin(), arrivals.end(), 0), 12);
        EXPECT_EQ(system.Count(), 0);
        ASSERT_FALSE(times.empty());
        // The twelfth coin leaves after eleven gaps, at 0.55; the other 0.95 covers its flight and
        // frames as long as 0.1.
        EXPECT_LT(times.back(), 0.05 * 11 + 0.8 + 0.1 + 0.05);
        if (first.empty())
            first = times;
        EXPECT_EQ(times.size(), first.size());
        coins.Destroy();
    }
}

TEST_F(Particles, ArrivalsMayDestroyAndSpawn)
{
    CircleCollider& end = world.Create("End").Add<CircleCollider>(1.0f);
    int count = 0;
    for (int i = 0; i < 3; ++i) {
        SceneObject& object = world.Create("Coin");
        ParticleSystem& system = object.Add<ParticleSystem>();
        system.paysOut = true;
        system.end = &end;
        system.bursts = {{}};
        system.onArrive.Add([&](int) {
            // Only the three coins carry this handler, so the systems spawned here are not counted
            // and the limit of 20 stays out of reach.
            if (++count < 20)
                world.Create("Next").Add<ParticleSystem>().paysOut = true;
            object.DestroyNow();
        });
    }
    Play(1);
    EXPECT_EQ(count, 3);
}

TEST_F(Particles, FollowTheirRate)
{
    ParticleSystem& system = source.Add<ParticleSystem>();
    system.rate = 40;
    system.life = 0.5f;
    Play(2);
    // 40 a second, living for 0.5 seconds, make 20; at 400 it would be 200, which the maximum of
    // 25 cuts short.
    EXPECT_NEAR(system.Count(), 20, 2);
    system.maximum = 25;
    system.rate = 400;
    Play(1);
    EXPECT_EQ(system.Count(), 25);
    system.Stop();
    Play(0.6);
    EXPECT_EQ(system.Count(), 0);

    // Fast ones come evenly, not in clumps of a frame.
    system.rate = 300;
    system.maximum = 1000;
    system.speed = 10;
    system.direction = 0;
    system.life = 10;
    system.Play();
    Play(0.5);
    float widest = 0;
    std::vector<float> places;
    for (const Particle& particle : system.Living())
        places.push_back(particle.position.x);
    std::sort(places.begin(), places.end());
    for (std::size_t i = 1; i < places.size(); ++i)
        widest = std::max(widest, places[i] - places[i - 1]);
    // 300 a second at speed 10 lie 0.033 apart; if all of a frame started together, gaps would be
    // near 0.167, far over the bound of 0.05.
    EXPECT_LT(widest, 10.0f / 300 * 1.5f);
}

TEST_F(Particles, AreDrivenByHand)
{
    ParticleSystem& system = source.Add<ParticleSystem>();
    system.held = true;
    system.bursts = {{0.1f, 5}};
    system.speed = 2;
    system.direction = 90;
    source.SetLocalScale(0.5f);
    source.SetPosition({3, 0, 0});
    Play(1);
    EXPECT_EQ(system.Count(), 0);
    system.Simulate(0.1f);
    ASSERT_EQ(system.Count(), 5);
    system.Simulate(0.5f);
    EXPECT_NEAR(system.Living()[0].position.y, 0.5f, 0.01f);  // half as fast on half the scale
    EXPECT_NEAR(system.Living()[0].position.x, 3, 0.01f);
    // Changes made through Living() reach the system: the first particle goes at the next
    // Simulate, and the moved one has to take its place at the front.
    system.Living()[0].life = 0;
    system.Living()[1].position = {9, 9, 0};
    system.Simulate(0.01f);
    EXPECT_EQ(system.Count(), 4);
    EXPECT_NEAR(system.Living()[0].position.x, 9, 0.01f);

    // Out of a pool it begins anew.
    source.SetActive(false);
    EXPECT_EQ(system.Count(), 0);
    source.SetActive(true);
    system.Simulate(0.1f);
    EXPECT_EQ(system.Count(), 5);
}

TEST_F(Particles, StandStillWhilePausedUnlessAskedNotTo)
{
    ParticleSystem& scaled = source.Add<ParticleSystem>();
    ParticleSystem& unscaled = world.Create("Menu").Add<ParticleSystem>();
    scaled.rate = unscaled.rate = 100;
    unscaled.unscaled = true;
    Time::SetPaused(true);
    Play(0.5);
    EXPECT_EQ(scaled.Count(), 0);
    EXPECT_GT(unscaled.Count(), 40);
}
