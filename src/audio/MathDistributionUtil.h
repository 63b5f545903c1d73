#pragma once

#include <cstdint>

namespace Sonwick {

/// Random numbers of the usual distributions, always the same ones for the same seed.
class MathDistributionUtil {
public:
    struct Seed {
        std::uint32_t U = 0, V = 0;
    };

    MathDistributionUtil() = default;
    explicit MathDistributionUtil(std::uint32_t u, std::uint32_t v = 0) : w_(u), z_(v) {}

    /// A part of 0 stays as it is.
    void SetSeed(std::uint32_t u, std::uint32_t v);
    void SetSeed(std::uint32_t u) { w_ = u; }
    void SetSeed(Seed seed) { w_ = seed.U, z_ = seed.V; }
    void SetSeedFromSystemTime();
    Seed GetSeed() const { return {w_, z_}; }

    std::uint32_t GetUint();
    double GetUniform();  ///< between 0 and 1, never one of them
    /// Tells where the numbers have got to.
    double GetUniform(Seed& seed);
    double GetNormal();
    double GetNormal(double mean, double standardDeviation);
    double GetExponential();
    double GetExponential(double mean);
    double GetGamma(double shape, double scale);
    double GetChiSquare(double degreesOfFreedom) { return GetGamma(0.5 * degreesOfFreedom, 2); }
    double GetInverseGamma(double shape, double scale) { return 1 / GetGamma(shape, 1 / scale); }
    double GetWeibull(double shape, double scale);
    double GetCauchy(double median, double scale);
    double GetStudentT(double degreesOfFreedom);
    double GetLaplace(double mean, double scale);
    double GetLogNormal(double mu, double sigma);
    double GetBeta(double a, double b);

private:
    std::uint32_t w_ = 521288629, z_ = 362436069;
};

}  // namespace Sonwick
