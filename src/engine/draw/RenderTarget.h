#pragma once

#include <memory>

#include "engine/draw/Picture.h"

namespace engine {

class Texture;

/// An off-screen picture that can be drawn into, and then with.
class RenderTarget {
public:
    RenderTarget(int width, int height);
    ~RenderTarget();
    RenderTarget(const RenderTarget&) = delete;
    RenderTarget& operator=(const RenderTarget&) = delete;

    int Width() const { return width_; }
    int Height() const { return height_; }
    /// Forgets what was drawn unless the size is the same.
    void Resize(int width, int height);

    /// Its picture as a texture, for drawing it elsewhere. Another one after a change of size.
    const std::shared_ptr<Texture>& Color() const { return color_; }
    /// Waits for the driver and copies the picture. Clear without a device.
    Picture Read() const;

    /// The driver's number for it; 0 without a device.
    unsigned Handle() const;

private:
    void Release() const;

    int width_, height_;
    std::shared_ptr<Texture> color_;
    mutable unsigned framebuffer_ = 0, depthStencil_ = 0;
    mutable int generation_ = 0;
};

}  // namespace engine
