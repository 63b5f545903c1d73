#pragma once

#include <memory>

namespace engine {

class RenderTarget;

/// The connection to the graphics driver. There is at most one at a time, used by one thread.
///
/// Without one everything in this folder still works and draws nothing: textures keep their pixels in memory and reach
/// the driver once they are drawn with. So logic can be tested without waiting for a driver, and pictures may be loaded
/// on any thread.
class GraphicsDevice {
public:
    /// Draws without any window. Null, and a line in the log, where the driver can't.
    static std::unique_ptr<GraphicsDevice> CreateOffscreen();
    /// For the window whose OpenGL ES 3 context is current. It has to go before the window does.
    static std::unique_ptr<GraphicsDevice> CreateForWindow();
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;
    GraphicsDevice& operator=(const GraphicsDevice&) = delete;

    /// The one that exists, or null.
    static GraphicsDevice* Current();

    /// Puts a finished picture into the window of this size in pixels, as large as fits, with black bars beside it. The
    /// window shows it when it next swaps.
    void Present(const RenderTarget& picture, int windowWidth, int windowHeight);

    /// After each frame. With a window, swapping keeps the driver in step; without one it would queue picture upon
    /// picture.
    void EndFrame() const;

    /// Different for every device of this run; what was made with another one is made anew.
    int Generation() const { return generation_; }

private:
    struct Context;
    explicit GraphicsDevice(std::unique_ptr<Context> context);

    std::unique_ptr<Context> context_;
    int generation_ = 0;
};

}  // namespace engine
