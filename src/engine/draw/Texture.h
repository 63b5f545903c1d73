#pragma once

#include <cstdint>
#include <future>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "engine/draw/Picture.h"

namespace engine {

enum class TextureFilter { Linear, Nearest };
enum class TextureFormat { Rgba, Red };  ///< four bytes a pixel, or one

struct TextureOptions {
    TextureFilter filter = TextureFilter::Linear;
    TextureFormat format = TextureFormat::Rgba;
    int layers = 0;       ///< above 0 it is an array of pictures, which shaders read by layer
    bool repeat = false;  ///< goes on beyond its edges instead of holding the last pixel
    bool mipmaps =
        false;  ///< stays calm when shown at less than half of its size; parts of a page need 4 pixels between them
    bool keepPixels = false;  ///< keeps a copy in memory, for code that reads pixels
};

/// A picture that can be drawn with. Row 0 is the upper one, and texture coordinates count from the upper left corner.
/// What is written reaches the driver when it is next drawn with. Colours count as premultiplied by their alpha.
class Texture : public std::enable_shared_from_this<Texture> {
public:
    /// All zeros at first.
    Texture(int width, int height, TextureOptions options = {});
    explicit Texture(Picture picture, TextureOptions options = {});
    /// A PNG file whose pixels are read when they are first needed: never, if nothing is drawn. Null, and a line in the
    /// log, when the file is missing or no picture.
    static std::shared_ptr<Texture> FromFile(std::string path, TextureOptions options = {});
    /// Off at first: whoever draws a file that hasn't been read waits for it, so that a picture always shows the same.
    /// On, it is left out of the frames until it is ready, and none of them is held up.
    static void ReadInBackground(bool on);
    /// Whether there is a device to draw with.
    static bool CanBeDrawn();
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    int Layers() const { return options_.layers; }
    const TextureOptions& Options() const { return options_; }

    /// Replaces a rectangle of one layer; the bytes are packed rows of the texture's format. What lies outside is cut.
    void Write(int x, int y, int width, int height, const std::uint8_t* bytes, int layer = 0);
    /// Copies a whole picture of the same size into a layer. False when the sizes differ.
    bool WriteLayer(int layer, const Texture& from);
    void SetPixel(int x, int y, Color color, int layer = 0);
    /// The raw values of a pixel, nearest inside the picture. Clear unless pixels are kept.
    Color Pixel(int x, int y, int layer = 0) const;
    /// A copy of one layer, from the memory or else from the driver.
    Picture Read(int layer = 0) const;

    /// The driver's number for it, after bringing it up to date; 0 without a device.
    unsigned Handle() const;

    /// Begins to read its file on another thread.
    void ReadAhead() const;
    /// Does a part of the work that `Handle` would do, with up to so many rows. True once nothing is left: then drawing
    /// won't wait for it.
    bool Prepare(int mostRows = kRowsInAFrame) const;
    /// Whether another thread is still busy with its file. Then `Prepare` has nothing to do yet.
    bool IsBeingRead() const;
    /// Whether a frame may draw with it now. If not, it gets a little further with each question.
    bool CanBeShown() const;

    /// What all textures take of the driver's memory, in bytes.
    static std::size_t DriverMemory();

private:
    static constexpr int kRowsInAFrame = 512;

    struct Rows {
        int top = 0, bottom = 0;
    };

    unsigned Kind() const;  ///< as the driver calls it
    int Levels() const;
    void ReadFile() const;
    void Create() const;
    bool UploadRows(int most) const;
    std::size_t DriverBytes() const;
    int BytesPerPixel() const { return options_.format == TextureFormat::Rgba ? 4 : 1; }
    std::size_t Offset(int x, int y, int layer) const;
    void Upload(int x, int y, int width, int height, int layer, const std::uint8_t* bytes) const;

    int width_, height_;
    mutable std::string file_;  ///< still to be read
    mutable std::future<Picture> reading_;
    mutable bool isArriving_ = false;  ///< from its file; no frame has shown it yet
    TextureOptions options_;
    /// Until the driver has them, and longer if they are to be kept.
    mutable std::vector<std::uint8_t> pixels_;
    mutable std::vector<Rows> changed_;  ///< of each layer: the rows that the driver hasn't seen yet
    mutable bool hasOldLevels_ = false;  ///< smaller copies of what was there before
    mutable unsigned handle_ = 0;
    mutable int generation_ = 0;
};

}  // namespace engine
