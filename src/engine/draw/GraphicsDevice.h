#pragma once

#include <memory>

struct SDL_Window;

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
    /// To be called before the window is created (with SDL_WINDOW_OPENGL).
    static void PrepareWindow();
    static std::unique_ptr<GraphicsDevice> CreateForWindow(SDL_Window* window);
    ~GraphicsDevice();
    GraphicsDevice(const GraphicsDevice&) = delete;
    GraphicsDevice& operator=(const GraphicsDevice&) = delete;

    /// The one that exists, or null.
    static GraphicsDevice* Current();

    /// Shows a finished picture in the window, stretched to its size; bars stay black when the proportions differ.
    void Present(const RenderTarget& picture);
    /// Whether `Present` waits for the screen. On at first.
    void SetVerticalSync(bool on);

    /// Different for every device of this run; what was made with another one is made anew.
    int Generation() const { return generation_; }

private:
    struct Context;
    explicit GraphicsDevice(std::unique_ptr<Context> context);

    std::unique_ptr<Context> context_;
    int generation_ = 0;
};

}  // namespace engine
