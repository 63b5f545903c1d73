/*
 * Runs the measurements of a fixed table in their order there: all of them without words,
 * otherwise those whose names are among the words.
 */
#include <fmt/core.h>

#include <cstdio>
#include <string_view>

#include "Bench.h"

namespace {

struct Measurement {
    std::string_view name;
    void (*run)();
};

constexpr Measurement kMeasurements[] = {
    {"yard", MeasureYard},
};

}  // namespace

void Figure(std::string_view name, double value, std::string_view unit)
{
    fmt::print("{} {:.4g} {}\n", name, value, unit);
    std::fflush(stdout);
}

/// With words, runs only the measurements of these names.
int main(int count, char** words)
{
    bool ran = false;
    for (const Measurement& measurement : kMeasurements) {
        bool wanted = count == 1;
        for (int i = 1; i < count; ++i)
            wanted |= measurement.name == words[i];
        if (wanted)
            measurement.run();
        ran |= wanted;
    }
    // An unknown name beside a known one passes silently; the status is 1 only when nothing ran.
    if (!ran)
        fmt::print(stderr, "There is no measurement of that name.\n");
    return ran ? 0 : 1;
}
