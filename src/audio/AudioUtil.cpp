/*
 * Unit conversions, volume sums and random directions for the audio code, with no state of their
 * own. The random helpers of AudioUtil draw from the shared engine::Sparkle sequence, so an added
 * or dropped draw shifts what later callers get. ConstantTimeRandom stands apart: it hashes an
 * index and a seed, so its results depend on no earlier call. Directions take x as right, y as up
 * and z as forward.
 */
#include "audio/AudioUtil.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

using engine::kDegrees;
using engine::kPi;
using engine::kRadians;
using engine::Log;
using engine::Sparkle;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float kTwelfthRootOfTwo = 1.0594631f;

/// `azimuth` turns from x to z.
Vector3 Direction(float elevation, float azimuth)
{
    const float flat = std::cos(elevation);
    return Vector3{flat * std::cos(azimuth), std::sin(elevation), flat * std::sin(azimuth)}.Normalized();
}

}  // namespace

// `to` has to stay exclusive: ShuffleSonwick passes the element count here and uses the result as
// an index.
int AudioUtil::RandomInt(int from, int to)
{
    return Sparkle::RandomInt(from, to);
}

double AudioUtil::RandomDouble()
{
    return std::min(double(Sparkle::RandomValue()), 0.99999994);
}

float AudioUtil::NextFloat()
{
    // The mantissa runs from -1 to just under 1 and the exponent ends at 127, so the largest size
    // is 2^127, which a float still holds.
    const double mantissa = RandomDouble() * 2 - 1;
    return float(std::ldexp(mantissa, RandomInt(-126, 128)));
}

int AudioUtil::GetEngineChannels(engine::SpeakerMode mode)
{
    switch (mode) {
        case engine::SpeakerMode::Mono:
            return 1;
        case engine::SpeakerMode::Quad:
            return 4;
        case engine::SpeakerMode::Surround:
            return 5;
        case engine::SpeakerMode::FivePointOne:
            return 6;
        case engine::SpeakerMode::SevenPointOne:
            return 8;
        default:
            return 2;
    }
}

float AudioUtil::DecibelsToLinear(float db)
{
    return std::pow(10.0f, db / 20);
}

float AudioUtil::LinearToDecibels(float linear)
{
    // The floor keeps silence finite: 0 is taken as 0.0001, whose logarithm is -4, which gives
    // -80.
    return 20 * std::log10(std::max(linear, Epsilon));
}

float AudioUtil::SemitoneToPitch(float semitone)
{
    // 12 semitones give 2 and -12 give 0.5. Past 24 the result stays at 4, so PitchToSemitone
    // can't bring larger steps back.
    return std::clamp(std::pow(kTwelfthRootOfTwo, semitone), 0.0f, 4.0f);
}

float AudioUtil::PitchToSemitone(float pitch)
{
    if (pitch <= 0)
        Log::Warning(fmt::format(
            "AudioUtil.PitchToSemitone({}) is invalid because input is less than or equal to zero!", pitch));
    return std::log(pitch) / std::log(kTwelfthRootOfTwo);
}

int AudioUtil::Modulo(int dividend, int divisor)
{
    // % rounds towards zero, so -1 % 4 is -1, and adding the divisor makes it 3.
    const int rest = dividend % divisor;
    return rest < 0 ? rest + divisor : rest;
}

float AudioUtil::Modulo(float dividend, float divisor)
{
    return dividend - std::floor(dividend / divisor) * divisor;
}

float AudioUtil::RoundAndClamp(float value, float min, float max, int digits)
{
    // Clamping comes after rounding, so the result can't pass a limit: 0.996 with a max of 0.995
    // rounds to 1 and ends at 0.995.
    const double unit = std::pow(10.0, digits);
    const float rounded = float(std::nearbyint(double(value) * unit) / unit);
    return rounded < min ? min : rounded > max ? max : rounded;
}

Vector3 AudioUtil::RandomInSphere()
{
    // Tries points of the surrounding cube until one lies inside, which spreads them evenly over
    // the volume. About every second try succeeds.
    for (;;) {
        const float x = Sparkle::RandomFloat(-1, 1);
        const float y = Sparkle::RandomFloat(-1, 1);
        const Vector3 point{x, y, Sparkle::RandomFloat(-1, 1)};
        if (point.LengthSquared() <= 1)
            return point;
    }
}

Vector2 AudioUtil::RandomInCircle()
{
    for (;;) {
        const float x = Sparkle::RandomFloat(-1, 1);
        const Vector2 point{x, Sparkle::RandomFloat(-1, 1)};
        if (point.LengthSquared() <= 1)
            return point;
    }
}

Vector3 AudioUtil::GenerateRandomPointForward(const engine::SceneObject& center, float minY)
{
    const float lowest = std::clamp(minY, -1.0f, 0.9f);
    // The height, not the angle, is drawn evenly, which spreads points evenly over the sphere:
    // from 0 up, a draw of 0.5 gives height 0.5, or 30 degrees. minY counts before the rotation of
    // `center`.
    const float elevation = std::asin(std::min(1.0f, lowest + (1 - lowest) * Sparkle::RandomValue()));
    const float azimuth = -kPi / 2 + kPi * Sparkle::RandomValue();
    const float flat = std::cos(elevation);
    return center.Rotation() * Vector3{std::sin(azimuth) * flat, std::sin(elevation), std::cos(azimuth) * flat};
}

Vector3 AudioUtil::GenerateRandomPointUpward(float lowestAngle, float highestAngle, RandomPointSection section)
{
    if (lowestAngle > highestAngle) {
        Log::Error(fmt::format("Invalid angle bounds: highestAngle {} is lower than lowestAngle {}", highestAngle,
                               lowestAngle));
        return {};
    }
    float from = 0, to = 2 * kPi;
    switch (section) {
        case RandomPointSection::LeftForward:
            from = kPi / 2, to = kPi;
            break;
        case RandomPointSection::RightForward:
            to = kPi / 2;
            break;
        case RandomPointSection::LeftBackward:
            from = kPi, to = 1.5f * kPi;
            break;
        case RandomPointSection::RightBackward:
            from = 1.5f * kPi;
            break;
        case RandomPointSection::All:
            break;
    }
    // The angle itself is drawn evenly here, so points gather towards the pole.
    const float elevation = Sparkle::RandomFloat(lowestAngle, highestAngle) * kRadians;
    return Direction(elevation, Sparkle::RandomFloat(from, to));
}

Vector3 AudioUtil::GenerateRandomPointWithAngleRanges(float lowestVertical, float highestVertical,
                                                      float lowestHorizontal, float highestHorizontal)
{
    if (lowestVertical > highestVertical)
        Log::Error(fmt::format("Invalid vertical angle bounds: highestAngle {} is lower than lowestAngle {}",
                               highestVertical, lowestVertical));
    if (lowestHorizontal > highestHorizontal)
        Log::Error(fmt::format(
            "Invalid horizontal angle bounds: highestHorizontalAngle {} is lower than lowestHorizontalAngle {}",
            highestHorizontal, lowestHorizontal));
    if (lowestVertical > highestVertical || lowestHorizontal > highestHorizontal)
        return {};
    // Direction counts from x to z, so the horizontal angle is taken from a quarter turn: 0 gives
    // z, 90 gives x.
    const float elevation = Sparkle::RandomFloat(lowestVertical, highestVertical) * kRadians;
    // From forward towards the right.
    return Direction(elevation, kPi / 2 - Sparkle::RandomFloat(lowestHorizontal, highestHorizontal) * kRadians);
}

Vector3 AudioUtil::RandomDirectionTowards(Vector3 target, Vector3 source)
{
    const Vector3 towards = (target - source).Normalized();
    const Vector3 direction = RandomInSphere().Normalized();
    return Dot(towards, direction) < 0 ? -direction : direction;
}

float AudioUtil::GetAngle360(Vector2 from, Vector2 to)
{
    const float lengths = from.LengthSquared() * to.LengthSquared();
    if (lengths < 1e-30f)
        return 0;
    // Rounding can push the cosine just past 1, where acos gives NaN, hence the clamp.
    // Counter-clockwise turns are positive until the last line: 90 that way becomes 270, 90
    // clockwise stays 90.
    const float angle = std::acos(std::clamp(Dot(from, to) / std::sqrt(lengths), -1.0f, 1.0f)) * kDegrees;
    const float turned = Cross(from, to) >= 0 ? angle : -angle;
    return turned > 0 ? 360 - turned : -turned;
}

Vector3 AudioUtil::InverseTransformPoint(Vector3 position, engine::Quaternion rotation, Vector3 scale, Vector3 point)
{
    return engine::Matrix4::Place(position, rotation, scale).Inverse().Point(point);
}

float AudioUtil::AddLinearVolume(float a, float b, bool& overOne)
{
    // Unrelated sounds add by power: 0.5 and 0.5 give about 0.71, not 1. The sum isn't clamped;
    // the caller learns of it through overOne.
    const float sum = std::hypot(a, b);
    overOne = sum > 1;
    return sum;
}

std::int32_t AudioUtil::HashStringToInt(std::u16string_view text)
{
    // Unsigned, because long texts overflow and only unsigned arithmetic wraps in a defined way.
    std::uint32_t hash = 5381;
    for (const char16_t unit : text)
        hash = hash * 33 + unit;
    return std::int32_t(hash);
}

// --- Always the same

std::uint64_t ConstantTimeRandom::SplitMix64(std::uint64_t z)
{
    // Without this step an input of 0 would come out as 0.
    z += 0x9E3779B97F4A7C15;
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
    return z ^ (z >> 31);
}

std::uint64_t ConstantTimeRandom::Hash(std::uint64_t index, std::uint64_t seed)
{
    // The product spreads the seed over all 64 bits. With a plain XOR, index 1 with seed 2 would
    // equal index 2 with seed 1.
    return SplitMix64(index ^ (seed * 0x9E3779B97F4A7C15));
}

double ConstantTimeRandom::GetRandomNumber(int index, int seed)
{
    // The top 53 bits are what a double holds exactly, so the largest result is 1 - 2^-53.
    return double(Hash(std::uint64_t(std::int64_t(index)), std::uint64_t(std::int64_t(seed))) >> 11) * 0x1p-53;
}

int ConstantTimeRandom::GetRandomInt(int index, int seed, int min, int max)
{
    if (min >= max)
        throw std::invalid_argument("max must be > min");
    const std::uint64_t hash = Hash(std::uint64_t(std::int64_t(index)), std::uint64_t(std::int64_t(seed)));
    // Unsigned subtraction lets the range span all ints without overflow. The low half of the hash
    // is then scaled: from 10 to 20, a half of 0x80000000 gives 10 + 5 = 15, and max is never
    // reached.
    const std::uint64_t range = std::uint32_t(max) - std::uint32_t(min);
    return int(std::uint32_t(min) + std::uint32_t((range * (hash & 0xFFFFFFFF)) >> 32));
}

}  // namespace Sonwick
