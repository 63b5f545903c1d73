#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

/// Pixels in memory: RGBA, 8 bits each, the upper row first.
struct Picture {
    int width = 0, height = 0;
    std::vector<std::uint8_t> pixels;

    Picture() = default;
    Picture(int width, int height, Color fill = Color::Clear());

    bool Empty() const { return pixels.empty(); }
    std::uint8_t* At(int x, int y) { return &pixels[(std::size_t(y) * width + x) * 4]; }
    const std::uint8_t* At(int x, int y) const { return &pixels[(std::size_t(y) * width + x) * 4]; }

    /// Empty, and a line in the log, when the file is missing or broken. May be called on any thread.
    static Picture ReadPng(const std::string& path);
    /// Width and height without reading the rest; 0 and 0, and a line in the log, when it is no picture.
    static std::pair<int, int> MeasurePng(const std::string& path);
    /// From the bytes of a file; `name` is for the log.
    static Picture DecodePng(const std::uint8_t* data, std::size_t size, const std::string& name);
    /// False, and a line in the log, when it can't be written.
    bool WritePng(const std::string& path) const;
    /// The same, small and without transparency.
    bool WriteJpeg(const std::string& path) const;
};

}  // namespace engine
