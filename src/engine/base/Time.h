#pragma once

namespace engine {

/// The clocks of the game, all in seconds.
///
/// Pause is a flag and slow motion a factor, so that a slow motion that ends can't wake a paused game.
class Time {
public:
    static constexpr float kStep = 0.02f;         ///< one physics step
    static constexpr float kLongestFrame = 0.1f;  ///< a frame never counts for more game time than this

    /// Game time. Inside a physics step it is the time of that step.
    static double Now();
    /// Length of this frame in game time; inside a physics step the length of the step.
    static float Delta();
    /// Length of this frame on the player's clock, which goes on while the game is paused.
    static float UnscaledDelta();
    /// `Delta`, evened out over the last frames.
    static float SmoothDelta();
    /// Time since the start on the player's clock. The test driver pushes it by hand.
    static double Real();
    static int Frame();
    static bool InStep();

    static void SetPaused(bool paused);
    static bool IsPaused();
    static void SetScale(float factor);
    static float Scale();  ///< 0 while paused

    static void SetTargetFrameRate(int frames);
    static int TargetFrameRate();

    /// True in one frame out of each period, in the same frame for everybody who asks with the same period.
    static bool Tick(double period);

private:
    friend class World;
    static void Reset();
    static void BeginFrame(double realSeconds);
    static bool BeginStep();  ///< false when no step is due in this frame any more
    static void EndSteps();
};

}  // namespace engine
