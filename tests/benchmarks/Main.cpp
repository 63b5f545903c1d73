#include <fmt/core.h>
#include <malloc.h>

#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <ctime>
#include <new>
#include <string_view>

#include "Bench.h"

namespace {

struct Measurement {
    std::string_view name;
    void (*run)();
};

constexpr Measurement kMeasurements[] = {
    {"boot", MeasureBoot},  // first, while the process is fresh
    {"firsts", MeasureFirsts}, {"yard", MeasureYard},       {"match", MeasureMatch},
    {"peek", MeasurePeek},     {"drawing", MeasureDrawing}, {"sound", MeasureSound},
    {"tags", MeasureTags},     {"garden", MeasureGarden},   {"glossary", MeasureGlossary},
};

thread_local long allocations = 0;
std::atomic<long> heapBytes = 0;

}  // namespace

// The standard library sends all other forms of new and delete through these, but for types of unusual alignment.
void* operator new(std::size_t size)
{
    ++allocations;
    if (void* memory = std::malloc(size ? size : 1)) {
        heapBytes += long(malloc_usable_size(memory));
        return memory;
    }
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept
{
    heapBytes -= long(malloc_usable_size(memory));
    std::free(memory);
}
void operator delete(void* memory, std::size_t) noexcept
{
    operator delete(memory);
}

double WorkDone()
{
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return double(time.tv_sec) + double(time.tv_nsec) * 1e-9;
}

long Allocations()
{
    return allocations;
}

long HeapBytes()
{
    return heapBytes;
}

void Figure(std::string_view name, double value, std::string_view unit)
{
    fmt::print("{} {:.4g} {}\n", name, value, unit);
    std::fflush(stdout);
}

/// The driver that draws in software clears each new texture. In memory that was never touched, that alone takes longer
/// than ten frames, which no graphics chip would need. So everything is touched here once, and kept.
static void TouchMemory()
{
    constexpr std::size_t kBytes = std::size_t(400) << 20;
    mallopt(M_MMAP_THRESHOLD, 1 << 30);
    mallopt(M_TRIM_THRESHOLD, 1 << 30);
    void* memory = std::malloc(kBytes);
    std::memset(memory, 1, kBytes);
    asm volatile("" : : "r"(memory) : "memory");  // or the compiler would leave it out
    std::free(memory);
}

/// With words, runs only the measurements of these names.
int main(int count, char** words)
{
    TouchMemory();
    bool ran = false;
    for (const Measurement& measurement : kMeasurements) {
        bool wanted = count == 1;
        for (int i = 1; i < count; ++i)
            wanted |= measurement.name == words[i];
        if (wanted)
            measurement.run();
        ran |= wanted;
    }
    if (!ran)
        fmt::print(stderr, "There is no measurement of that name.\n");
    return ran ? 0 : 1;
}
