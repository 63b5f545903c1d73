#pragma once

#include <cstdint>
#include <random>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class SceneObject;
enum class SpeakerMode;
}  // namespace engine

namespace Sonwick {

/// Small things that several parts of the audio engine need.
class AudioUtil {
public:
    /// Follows the seed of `Sparkle`, so that a scripted game sounds the same each time.
    static int RandomInt(int from, int to);
    static double RandomDouble();  ///< from 0 up to 1
    static float NextFloat();      ///< of any size and sign

    static constexpr float Epsilon = 0.0001f;

    static int GetEngineChannels(engine::SpeakerMode mode);

    static float DecibelsToLinear(float db);
    static float LinearToDecibels(float linear);  ///< never below -80
    static float SemitoneToPitch(float semitone);
    static float PitchToSemitone(float pitch);

    /// Never negative for a positive divisor.
    static int Modulo(int dividend, int divisor);
    static float Modulo(float dividend, float divisor);
    static float RoundAndClamp(float value, float min, float max, int digits = 2);
    static float RoundAndClamp01(float value, int digits = 2) { return RoundAndClamp(value, 0, 1, digits); }

    static engine::Vector3 RandomInSphere();
    static engine::Vector2 RandomInCircle();
    /// Into the half that `center` faces, and no lower than `minY`.
    static engine::Vector3 GenerateRandomPointForward(const engine::SceneObject& center, float minY = -1);
    enum class RandomPointSection { LeftForward, RightForward, LeftBackward, RightBackward, All };
    /// Angles above the horizon, in degrees.
    static engine::Vector3 GenerateRandomPointUpward(float lowestAngle, float highestAngle,
                                                     RandomPointSection section = RandomPointSection::All);
    static engine::Vector3 GenerateRandomPointWithAngleRanges(float lowestVertical, float highestVertical,
                                                              float lowestHorizontal, float highestHorizontal);
    /// Into the half that faces the target.
    static engine::Vector3 RandomDirectionTowards(engine::Vector3 target, engine::Vector3 source);

    /// Clockwise, from 0 up to 360 degrees.
    static float GetAngle360(engine::Vector2 from, engine::Vector2 to);
    static engine::Vector3 InverseTransformPoint(engine::Vector3 position, engine::Quaternion rotation,
                                                 engine::Vector3 scale, engine::Vector3 point);
    /// Loudness of two sounds that have nothing to do with each other.
    static float AddLinearVolume(float a, float b, bool& overOne);
    static engine::Vector2 ToVector2_XZ(engine::Vector3 v) { return {v.x, v.z}; }
    static engine::Vector3 ToVector3_XZ(engine::Vector2 v, float y = 0) { return {v.x, y, v.y}; }
    static engine::Vector3 NewY(engine::Vector3 v, float y) { return {v.x, y, v.z}; }
    static float Parabola(float x) { return (2 - x) * x; }
    static std::int32_t HashStringToInt(std::u16string_view text);

    template <class T>
    static void ShuffleSonwick(std::vector<T>& list)
    {
        for (int n = int(list.size()); n > 1; --n)
            std::swap(list[std::size_t(RandomInt(0, n))], list[std::size_t(n - 1)]);
    }
};

/// Random numbers that are always the same for the same two numbers.
class ConstantTimeRandom {
public:
    static std::uint64_t SplitMix64(std::uint64_t z);
    static std::uint64_t Hash(std::uint64_t index, std::uint64_t seed);
    static double GetRandomNumber(int index, int seed);  ///< from 0 up to 1
    static int GetRandomInt(int index, int seed, int min, int max);
};

}  // namespace Sonwick
