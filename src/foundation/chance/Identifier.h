#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace Tamsel {

/// Makes ids and seeds. Nothing may depend on their sequence: they are new in every process.
class Identifier {
public:
    static void SetSeed(std::int32_t seed);

    static int RandomInt();             ///< 0 to 2147483646
    static std::uint32_t RandomUInt();  ///< 1 to 2147483646: a seed of 0 would give the same draw for ever

    // As text
    static std::string FromRandomInt();
    static std::string FromRandomLong();
    static std::string FromRandomDoubleLong();
    static std::string FromDate();   ///< year to second, local time: 20260131235959
    static std::string FromTicks();  ///< the same moment, counted in steps of 100 ns since the year 1
    static std::string FromGuid();
    static std::string FromGuidBase64();   ///< 15 letters
    static std::string FromGuidShorted();  ///< 15 letters

    /// Finds the newest of some names made by `FromDate`; false, and -1, when none is one.
    static bool TryGetLatest(std::span<const std::string> names, int& index);
};

}  // namespace Tamsel
