#include "engine/draw/Picture.h"

#include <png.h>

#include <cstring>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

std::uint8_t ToByte(float value)
{
    return std::uint8_t(Clamp01(value) * 255 + 0.5f);
}

}  // namespace

Picture::Picture(int width, int height, Color fill)
    : width(width), height(height), pixels(std::size_t(width) * height * 4)
{
    if (fill == Color::Clear())
        return;
    const std::uint8_t bytes[4] = {ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        std::memcpy(&pixels[i], bytes, 4);
}

Picture Picture::DecodePng(const std::uint8_t* data, std::size_t size, const std::string& name)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    Picture picture;
    if (png_image_begin_read_from_memory(&image, data, size)) {
        // A broken header may promise any size; nothing of ours comes near this one.
        if (image.width > 16384 || image.height > 16384) {
            png_image_free(&image);
            Log::Error(fmt::format("{}: the picture is too large", name));
            return {};
        }
        image.format = PNG_FORMAT_RGBA;
        picture.width = int(image.width);
        picture.height = int(image.height);
        picture.pixels.resize(PNG_IMAGE_SIZE(image));
        if (png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr))
            return picture;
    }
    Log::Error(fmt::format("{}: not a usable picture: {}", name, image.message));
    png_image_free(&image);
    return {};
}

Picture Picture::ReadPng(const std::string& path)
{
    try {
        const std::string bytes = Files::Read(path);
        return DecodePng(reinterpret_cast<const std::uint8_t*>(bytes.data()), bytes.size(), path);
    } catch (const FileError& error) {
        Log::Error(error.what());
        return {};
    }
}

std::pair<int, int> Picture::MeasurePng(const std::string& path)
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, path.c_str())) {
        Log::Error(fmt::format("{}: not a usable picture: {}", path, image.message));
        return {};
    }
    const std::pair<int, int> size(image.width, image.height);
    png_image_free(&image);
    return size;
}

bool Picture::WritePng(const std::string& path) const
{
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = png_uint_32(width);
    image.height = png_uint_32(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!Empty() && png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr))
        return true;
    Log::Error(fmt::format("{}: the picture can't be written: {}", path, Empty() ? "it is empty" : image.message));
    return false;
}

}  // namespace engine
