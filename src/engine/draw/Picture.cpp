/*
 * Holds pictures as rows of RGBA bytes in memory and moves them to and from PNG files, and out to
 * JPEG files. Reading goes through `DecodePng`, which brings every kind of PNG to the same four
 * bytes per pixel. Failures are logged and end in an empty picture, a size of 0 x 0 or false, so
 * callers have to check the result.
 */
#include "engine/draw/Picture.h"

#include <jpeglib.h>
#include <png.h>

#include <cstdlib>
#include <cstring>
#include <memory>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

// Rounds to the nearest step, so 0.5 becomes 128. Values outside 0 to 1 are limited first, since a
// byte can't hold them.
std::uint8_t ToByte(float value)
{
    return std::uint8_t(Clamp01(value) * 255 + 0.5f);
}

}  // namespace

Picture::Picture(int width, int height, Color fill)
    : width(width), height(height), pixels(std::size_t(width) * height * 4)
{
    // The bytes begin as zeros, which is clear already.
    if (fill == Color::Clear())
        return;
    const std::uint8_t bytes[4] = {ToByte(fill.r), ToByte(fill.g), ToByte(fill.b), ToByte(fill.a)};
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        std::memcpy(&pixels[i], bytes, 4);
}

Picture Picture::DecodePng(const std::uint8_t* data, std::size_t size, const std::string& name)
{
    // The library wants the struct zeroed and the version set before the first call.
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    Picture picture;
    if (png_image_begin_read_from_memory(&image, data, size)) {
        // A broken header may promise any size; nothing of ours comes near this one.
        if (image.width > 16384 || image.height > 16384) {
            // Beginning to read has taken memory, which must be given back when the reading isn't
            // finished. `png_image_finish_read` does that by itself.
            png_image_free(&image);
            Log::Error(fmt::format("{}: the picture is too large", name));
            return {};
        }
        // Has to be set before `PNG_IMAGE_SIZE`, which works out the bytes from it: 10 x 10 pixels
        // need 400.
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

// Reads only the header and unpacks no pixels, so it's cheap for large files.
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
    // Writes faster, at the price of a larger file.
    image.flags = PNG_IMAGE_FLAG_FAST;
    if (!Empty() && png_image_write_to_file(&image, path.c_str(), 0, pixels.data(), 0, nullptr))
        return true;
    Log::Error(fmt::format("{}: the picture can't be written: {}", path, Empty() ? "it is empty" : image.message));
    return false;
}

// JPEG has no alpha, so only the first three bytes of each pixel are written and clear areas show
// whatever colour they hold.
bool Picture::WriteJpeg(const std::string& path) const
{
    constexpr int kQuality = 85;
    if (Empty()) {
        Log::Error(fmt::format("{}: the picture can't be written: it is empty", path));
        return false;
    }
    jpeg_compress_struct jpeg{};
    jpeg_error_mgr errors{};
    // Comes before `jpeg_create_compress`, which already reports its errors through it.
    jpeg.err = jpeg_std_error(&errors);
    jpeg_create_compress(&jpeg);
    // Into memory: a full disk would make the library end the program.
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    // Given null, the library takes the buffer itself and enlarges it as needed.
    jpeg_mem_dest(&jpeg, &bytes, &size);
    jpeg.image_width = JDIMENSION(width);
    jpeg.image_height = JDIMENSION(height);
    jpeg.input_components = 3;
    jpeg.in_color_space = JCS_RGB;
    // Chooses its settings by the colour space, so that must be set before, and the quality after.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, kQuality, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    std::vector<std::uint8_t> row(std::size_t(width) * 3);
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x)
            std::copy_n(At(x, y), 3, &row[std::size_t(x) * 3]);
        JSAMPROW rows[] = {row.data()};
        jpeg_write_scanlines(&jpeg, rows, 1);
    }
    jpeg_finish_compress(&jpeg);
    jpeg_destroy_compress(&jpeg);
    // `bytes` and `size` are final only after `jpeg_finish_compress`. The library leaves the
    // buffer to its caller, and the owner frees it even when writing throws.
    const std::unique_ptr<unsigned char, decltype(&std::free)> owner(bytes, std::free);
    try {
        Files::Delete(path);
        Files::WriteNew(path, {reinterpret_cast<const char*>(bytes), size});
        return true;
    } catch (const FileError& error) {
        Log::Error(error.what());
        return false;
    }
}

}  // namespace engine
