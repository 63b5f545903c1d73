#pragma once

#include <chrono>
#include <string_view>

/// Prints one measured value, as "name value unit".
void Figure(std::string_view name, double value, std::string_view unit);

/// Seconds that the call takes.
template <class Call>
double Measure(Call call)
{
    const auto start = std::chrono::steady_clock::now();
    call();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

/// Seconds of this thread's own work, whatever else the machine is busy with.
double WorkDone();

/// How often this thread has asked for memory with `new`.
long Allocations();

/// What has been asked for with `new` and not given back, on all threads.
long HeapBytes();

// All measurements. A new one is declared here and added to the list in Main.cpp.
void MeasureYard();
void MeasureBoot();
void MeasureFirsts();
void MeasureMatch();
void MeasurePeek();
void MeasureDrawing();
void MeasureSound();
void MeasureTags();
void MeasureGarden();
void MeasureGlossary();
