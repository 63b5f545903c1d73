/*
 * Keeps a picture in memory until the driver has it, and moves it there in portions. Writes land
 * in `pixels_` and widen the changed rows of their layer; `Prepare` then reads the file, creates
 * the driver's storage, uploads, rebuilds the smaller levels and drops the memory copy, one stage
 * at a time. `Handle` runs these stages to the end, while `CanBeShown` takes one step per
 * question. Empty `pixels_` therefore means that the driver has the only copy, or that a file is
 * still unread, which is why most access begins with `ReadFile`.
 */
#include "engine/draw/Texture.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstring>

#include "engine/draw/Gl.h"

namespace engine {
namespace {

/// Beyond a quarter of the size, neighbours on a page would run into each other.
constexpr int kMostLevels = 3;

/// Textures may go on any thread.
std::atomic<std::size_t> driverMemory = 0;

bool readsInBackground = false;

}  // namespace

Texture::Texture(int width, int height, TextureOptions options)
    : width_(std::max(width, 1)), height_(std::max(height, 1)), options_(options)
{
    const std::size_t layers = std::size_t(std::max(options.layers, 1));
    pixels_.resize(std::size_t(width_) * height_ * BytesPerPixel() * layers);
    // One entry even for a plain texture, so `changed_.size()` serves as the number of layers
    // everywhere, while `options_.layers` stays 0.
    changed_.assign(layers, {0, height_});
}

Texture::Texture(Picture picture, TextureOptions options) : width_(1), height_(1), options_(options)
{
    options_.format = TextureFormat::Rgba;
    options_.layers = 0;
    if (picture.Empty()) {
        pixels_.resize(4);
    } else {
        width_ = picture.width;
        height_ = picture.height;
        pixels_ = std::move(picture.pixels);
    }
    changed_.assign(1, {0, height_});
}

std::shared_ptr<Texture> Texture::FromFile(std::string path, TextureOptions options)
{
    const auto [width, height] = Picture::MeasurePng(path);
    if (width <= 0 || height <= 0)
        return nullptr;
    // The empty picture gives a 1 by 1 texture; the measured size replaces that at once, so
    // callers can lay things out before any pixel is read.
    const auto texture = std::make_shared<Texture>(Picture(), options);
    texture->width_ = width;
    texture->height_ = height;
    texture->pixels_.clear();
    texture->file_ = std::move(path);
    texture->isArriving_ = true;
    return texture;
}

void Texture::ReadInBackground(bool on)
{
    readsInBackground = on;
}

void Texture::ReadAhead() const
{
    if (!file_.empty() && !reading_.valid())
        reading_ = std::async(std::launch::async, Picture::ReadPng, file_);
}

bool Texture::IsBeingRead() const
{
    // Waiting for zero seconds just asks for the state and doesn't block.
    return reading_.valid() && reading_.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
}

void Texture::ReadFile() const
{
    if (file_.empty())
        return;
    // `get` waits for a read that has begun and leaves `reading_` invalid. Clearing the path
    // afterwards makes later calls return at once.
    Picture picture = reading_.valid() ? reading_.get() : Picture::ReadPng(file_);
    file_.clear();
    pixels_ = std::move(picture.pixels);
    // Offset of layer 1 is the length of one whole layer. A read that yields fewer bytes than the
    // measured size is filled up with zeros, so uploads never run past the end.
    pixels_.resize(Offset(0, 0, 1));
    changed_.assign(1, {0, height_});
}

bool Texture::CanBeDrawn()
{
    return DeviceGeneration();
}

Texture::~Texture()
{
    if (handle_) {
        // The generation goes along because the number means something only to the device that
        // gave it out.
        DeleteTextureLater(handle_, generation_);
        driverMemory -= DriverBytes();
    }
}

std::size_t Texture::DriverMemory()
{
    return driverMemory;
}

unsigned Texture::Kind() const
{
    return options_.layers > 0 ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D;
}

int Texture::Levels() const
{
    // 256 by 64 would allow log2(256) + 1 = 9 levels and gets 3; 2 by 1 gets 2.
    return options_.mipmaps ? std::clamp(int(std::log2(std::max(width_, height_))) + 1, 1, kMostLevels) : 1;
}

std::size_t Texture::DriverBytes() const
{
    // For 256 by 64 in Rgba with mipmaps: 16384 + 4096 + 1024 = 21504 pixels, so 86016 bytes a
    // layer.
    std::size_t pixels = 0;
    for (int level = 0; level < Levels(); ++level)
        pixels += std::size_t(std::max(width_ >> level, 1)) * std::size_t(std::max(height_ >> level, 1));
    return pixels * BytesPerPixel() * changed_.size();
}

std::size_t Texture::Offset(int x, int y, int layer) const
{
    return ((std::size_t(layer) * height_ + y) * width_ + x) * BytesPerPixel();
}

void Texture::Write(int x, int y, int width, int height, const std::uint8_t* bytes, int layer)
{
    // The rectangle is cut to the picture, but `bytes` keeps its full row length. With x = -2 and
    // width 5, columns 0 to 2 are written and each source row starts 2 pixels in.
    const int left = std::max(x, 0), right = std::min(x + width, width_);
    const int top = std::max(y, 0), bottom = std::min(y + height, height_);
    if (left >= right || top >= bottom || layer < 0 || layer >= int(changed_.size()))
        return;
    // Must come before the write, or reading the file later would replace what was written.
    ReadFile();
    const std::size_t rowLength = std::size_t(right - left) * BytesPerPixel();
    const auto source = [&](int row) { return bytes + (std::size_t(row - y) * width + (left - x)) * BytesPerPixel(); };

    if (pixels_.empty()) {
        // The driver has the only copy, so the rows go straight there. They go one by one, since
        // cut rows don't lie next to each other in `bytes`.
        if (handle_ && generation_ == DeviceGeneration()) {
            for (int row = top; row < bottom; ++row)
                Upload(left, row, right - left, 1, layer, source(row));
            return;
        }
        // The driver that had the pixels is gone.
        pixels_.resize(Offset(0, 0, int(changed_.size())));
    }
    for (int row = top; row < bottom; ++row)
        std::memcpy(&pixels_[Offset(left, row, layer)], source(row), rowLength);
    Rows& changed = changed_[std::size_t(layer)];
    // One range per layer covers all waiting changes: rows 2 to 5 and then 10 to 12 become 2 to
    // 12, and the rows between are sent again.
    changed = changed.top < changed.bottom ? Rows{std::min(changed.top, top), std::max(changed.bottom, bottom)}
                                           : Rows{top, bottom};
}

bool Texture::WriteLayer(int layer, const Texture& from)
{
    if (from.width_ != width_ || from.height_ != height_ || from.options_.format != options_.format || layer < 0 ||
        layer >= int(changed_.size()))
        return false;
    from.ReadFile();
    if (!from.pixels_.empty()) {
        Write(0, 0, width_, height_, from.pixels_.data(), layer);
        return true;
    }
    // `Read` answers with four bytes a pixel, which doesn't fit a layer of one byte a pixel.
    if (options_.format != TextureFormat::Rgba)
        return false;
    const Picture picture = from.Read();
    Write(0, 0, width_, height_, picture.pixels.data(), layer);
    return true;
}

void Texture::SetPixel(int x, int y, Color color, int layer)
{
    // Adding a half rounds to the nearest step: 0.5 becomes 128, and 1 stays 255.
    const auto byte = [](float value) { return std::uint8_t(Clamp01(value) * 255 + 0.5f); };
    const std::uint8_t bytes[4] = {byte(color.r), byte(color.g), byte(color.b), byte(color.a)};
    Write(x, y, 1, 1, bytes, layer);
}

Color Texture::Pixel(int x, int y, int layer) const
{
    ReadFile();
    if (pixels_.empty())
        return Color::Clear();
    x = std::clamp(x, 0, width_ - 1);
    y = std::clamp(y, 0, height_ - 1);
    layer = std::clamp(layer, 0, int(changed_.size()) - 1);
    const std::uint8_t* p = &pixels_[Offset(x, y, layer)];
    if (options_.format == TextureFormat::Red)
        return {float(p[0]) / 255, 0, 0, 1};
    return {float(p[0]) / 255, float(p[1]) / 255, float(p[2]) / 255, float(p[3]) / 255};
}

Picture Texture::Read(int layer) const
{
    Picture picture(width_, height_);
    if (layer < 0 || layer >= int(changed_.size()))
        return picture;
    ReadFile();
    if (!pixels_.empty()) {
        const std::size_t count = std::size_t(width_) * height_;
        const std::uint8_t* from = &pixels_[Offset(0, 0, layer)];
        if (options_.format == TextureFormat::Rgba) {
            std::copy_n(from, count * 4, picture.pixels.data());
        } else {
            for (std::size_t i = 0; i < count; ++i) {
                picture.pixels[i * 4] = from[i];
                picture.pixels[i * 4 + 3] = 255;
            }
        }
        return picture;
    }
    if (!handle_ || generation_ != DeviceGeneration())
        return picture;
    // The pixels are read back through a temporary framebuffer. Row 0 was uploaded first and is
    // read first, so nothing has to be flipped.
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    if (options_.layers > 0)
        glFramebufferTextureLayer(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, handle_, 0, layer);
    else
        glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, handle_, 0);
    glReadPixels(0, 0, width_, height_, GL_RGBA, GL_UNSIGNED_BYTE, picture.pixels.data());
    glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    glDeleteFramebuffers(1, &framebuffer);
    return picture;
}

void Texture::Upload(int x, int y, int width, int height, int layer, const std::uint8_t* bytes) const
{
    const GLenum format = options_.format == TextureFormat::Rgba ? GL_RGBA : GL_RED;
    const GLenum kind = Kind();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(kind, handle_);
    // Rows are packed. With the default alignment of 4, a one-byte row 3 pixels wide would be
    // taken for 4 bytes, and the following rows would shift.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (options_.layers > 0)
        glTexSubImage3D(kind, 0, x, y, layer, width, height, 1, format, GL_UNSIGNED_BYTE, bytes);
    else
        glTexSubImage2D(kind, 0, x, y, width, height, format, GL_UNSIGNED_BYTE, bytes);
}

unsigned Texture::Handle() const
{
    // After this no read is pending, so `Prepare` can't answer false for a busy thread and the
    // loop below ends. Each round sends up to a whole layer.
    ReadFile();
    while (!Prepare(height_))
        ;
    return DeviceGeneration() ? handle_ : 0;
}

bool Texture::CanBeShown() const
{
    // Once `Prepare` has finished, the flag stays false, and later changes no longer keep the
    // texture out of a frame.
    if (isArriving_ && readsInBackground)
        isArriving_ = !Prepare();
    return !isArriving_ || !readsInBackground;
}

// Each call does one stage. 1200 rows at 512 a call take five: one creates the storage, three send
// 512, 512 and 176 rows, and the last finds nothing waiting, builds the levels and answers true.
bool Texture::Prepare(int mostRows) const
{
    const int generation = DeviceGeneration();
    if (!generation)
        return true;
    // A number from an earlier device is as good as none, so the storage is made anew.
    if (!handle_ || generation_ != generation) {
        if (readsInBackground)
            ReadAhead();
        if (IsBeingRead() && readsInBackground)
            return false;
        ReadFile();
        Create();
        generation_ = generation;
        return pixels_.empty();
    }
    if (pixels_.empty())
        return true;
    if (!UploadRows(mostRows))
        return false;
    if (hasOldLevels_) {
        hasOldLevels_ = false;
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(Kind(), handle_);
        glGenerateMipmap(Kind());
    }
    if (!options_.keepPixels)
        pixels_ = std::vector<std::uint8_t>();  // assigning {} would keep the memory
    return true;
}

/// Makes room for it in the driver.
void Texture::Create() const
{
    const GLenum kind = Kind();
    const GLenum format = options_.format == TextureFormat::Rgba ? GL_RGBA8 : GL_R8;
    // After a change of device the old number is still set and its bytes are already counted;
    // adding them again would leave a remainder when the texture ends.
    if (!handle_)
        driverMemory += DriverBytes();
    glActiveTexture(GL_TEXTURE0);
    glGenTextures(1, &handle_);
    glBindTexture(kind, handle_);
    const int levels = Levels();
    if (options_.layers > 0)
        glTexStorage3D(kind, levels, format, width_, height_, options_.layers);
    else
        glTexStorage2D(kind, levels, format, width_, height_);
    const GLint filter = options_.filter == TextureFilter::Linear ? GL_LINEAR : GL_NEAREST;
    const GLint edge = options_.repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    // Smaller levels are blended whatever the chosen filter; that one still applies when the
    // picture is enlarged.
    glTexParameteri(kind, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_LINEAR : filter);
    glTexParameteri(kind, GL_TEXTURE_MAG_FILTER, filter);
    glTexParameteri(kind, GL_TEXTURE_WRAP_S, edge);
    glTexParameteri(kind, GL_TEXTURE_WRAP_T, edge);
    // New storage has none of the rows, not even those that an earlier device had received.
    if (!pixels_.empty())
        std::fill(changed_.begin(), changed_.end(), Rows{0, height_});
}

/// True if the driver had all changed rows already.
bool Texture::UploadRows(int most) const
{
    for (std::size_t layer = 0; layer < changed_.size(); ++layer) {
        Rows& rows = changed_[layer];
        if (rows.top >= rows.bottom)
            continue;
        const int count = std::min(rows.bottom - rows.top, most);
        Upload(0, rows.top, width_, count, int(layer), &pixels_[Offset(0, rows.top, int(layer))]);
        rows.top += count;
        // The smaller levels now lag behind; `Prepare` rebuilds them once, after the last portion,
        // and not for each one.
        hasOldLevels_ = options_.mipmaps;
        return false;
    }
    return true;
}

}  // namespace engine
