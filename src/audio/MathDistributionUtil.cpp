/*
 * Draws numbers of several distributions from one small generator whose whole state is w_ and z_.
 * The distributions all come down to GetUniform, which advances that state. The same seed
 * therefore gives the same numbers only while the calls, and the draws inside each method, keep
 * their order. Bad parameters throw before anything is drawn.
 */
#include "audio/MathDistributionUtil.h"

#include <fmt/format.h>

#include <chrono>
#include <cmath>
#include <numbers>
#include <stdexcept>
#include <string_view>

namespace Sonwick {

namespace {

/// The message has a place for each value.
template <class Error = std::out_of_range, class... Values>
void Need(bool isSo, std::string_view message, Values... values)
{
    if (!isSo)
        throw Error(fmt::format(fmt::runtime(message), values...));
}

}  // namespace

void MathDistributionUtil::SetSeed(std::uint32_t u, std::uint32_t v)
{
    // A half that is 0 would stay 0 in GetUint for good, so 0 leaves the old value in place.
    if (u != 0)
        w_ = u;
    if (v != 0)
        z_ = v;
}

void MathDistributionUtil::SetSeedFromSystemTime()
{
    const auto ticks = std::uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
    SetSeed(std::uint32_t(ticks >> 16), std::uint32_t(ticks));
}

std::uint32_t MathDistributionUtil::GetUint()
{
    // Each half keeps its value in the low 16 bits and a carry in the high 16: a z_ of 65538 is
    // value 2 and carry 1, and becomes 36969 * 2 + 1 = 73939.
    z_ = 36969 * (z_ & 0xFFFF) + (z_ >> 16);
    w_ = 18000 * (w_ & 0xFFFF) + (w_ >> 16);
    return (z_ << 16) + w_;
}

double MathDistributionUtil::GetUniform()
{
    // The factor is 1 / (2^32 + 2). With the added 1, neither 0 nor 1 can come out, so the
    // logarithms below stay finite.
    return (double(GetUint()) + 1) * 2.328306435454494e-10;
}

double MathDistributionUtil::GetUniform(Seed& seed)
{
    const double value = GetUniform();
    seed = GetSeed();
    return value;
}

double MathDistributionUtil::GetNormal()
{
    // Takes two uniform draws for each result, the radius first and then the angle.
    const double radius = std::sqrt(-2 * std::log(GetUniform()));
    return radius * std::sin(2 * std::numbers::pi * GetUniform());
}

double MathDistributionUtil::GetNormal(double mean, double standardDeviation)
{
    Need(standardDeviation > 0, "Shape must be positive. Received {}.", standardDeviation);
    return mean + standardDeviation * GetNormal();
}

double MathDistributionUtil::GetExponential()
{
    return -std::log(GetUniform());
}

double MathDistributionUtil::GetExponential(double mean)
{
    Need(mean > 0, "Mean must be positive. Received {}.", mean);
    return mean * GetExponential();
}

double MathDistributionUtil::GetGamma(double shape, double scale)
{
    Need(shape > 0, "Shape must be positive. Received {}.", shape);
    if (shape < 1) {
        // The loop below needs a shape of at least 1, so a smaller one is raised by 1 and the
        // result scaled back by a power of a uniform draw.
        const double larger = GetGamma(shape + 1, 1);
        return scale * larger * std::pow(GetUniform(), 1 / shape);
    }
    const double d = shape - 1.0 / 3, c = 1 / std::sqrt(9 * d);
    for (;;) {
        const double x = GetNormal();
        const double root = 1 + c * x;
        // The cube must be positive for its logarithm below.
        if (root <= 0)
            continue;
        const double v = root * root * root, u = GetUniform();
        if (u < 1 - 0.0331 * x * x * x * x || std::log(u) < 0.5 * x * x + d * (1 - v + std::log(v)))
            return d * v * scale;
    }
}

double MathDistributionUtil::GetWeibull(double shape, double scale)
{
    Need(shape > 0 && scale > 0, "Shape and scale parameters must be positive. Recieved shape {} and scale{}.", shape,
         scale);
    return scale * std::pow(GetExponential(), 1 / shape);
}

double MathDistributionUtil::GetCauchy(double median, double scale)
{
    Need<std::invalid_argument>(scale > 0, "Scale must be positive. Received {}.", scale);
    return median + scale * std::tan(std::numbers::pi * (GetUniform() - 0.5));
}

double MathDistributionUtil::GetStudentT(double degreesOfFreedom)
{
    Need<std::invalid_argument>(degreesOfFreedom > 0, "Degrees of freedom must be positive. Received {}.",
                                degreesOfFreedom);
    // Drawn in its own statement, since the order of the two draws decides the sequence.
    const double normal = GetNormal();
    return normal / std::sqrt(GetChiSquare(degreesOfFreedom) / degreesOfFreedom);
}

double MathDistributionUtil::GetLaplace(double mean, double scale)
{
    const double u = GetUniform();
    // One draw serves both sides: 0.25 gives mean - 0.69 * scale, and 0.75 gives mean + 0.69 *
    // scale.
    return u < 0.5 ? mean + scale * std::log(2 * u) : mean - scale * std::log(2 * (1 - u));
}

double MathDistributionUtil::GetLogNormal(double mu, double sigma)
{
    return std::exp(GetNormal(mu, sigma));
}

double MathDistributionUtil::GetBeta(double a, double b)
{
    Need(a > 0 && b > 0, "Beta parameters must be positive. Received {} and {}.", a, b);
    // The same draw has to stand above and below the line, or the result could exceed 1.
    const double first = GetGamma(a, 1);
    return first / (first + GetGamma(b, 1));
}

}  // namespace Sonwick
