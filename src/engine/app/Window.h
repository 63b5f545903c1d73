#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/view/Screen.h"

namespace engine {

class Devices;

/// The game's window with its OpenGL ES 3 context. On a phone it is the whole screen.
class Window {
public:
    using Resolution = ScreenResolution;

    /// Null, with the reason in the log, when there is no screen or no OpenGL ES 3.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height,
                                        WindowMode mode = WindowMode::Windowed);
    /// For what must be said without a window.
    static void Tell(const std::string& title, const std::string& text);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Passes on to the devices what happened since the last frame. False once the player closes the game.
    bool Pump(Devices& devices);
    /// Shows the picture drawn.
    void Swap();

    int Width() const;  ///< in pixels
    int Height() const;

    WindowMode Mode() const;
    void SetMode(WindowMode mode);
    /// Of the screen that the window is on, smallest first.
    std::vector<Resolution> Resolutions() const;
    void SetResolution(int width, int height);

    /// Lets `Pump` answer false.
    void Quit();

private:
    struct Impl;
    explicit Window(std::unique_ptr<Impl> impl);

    std::unique_ptr<Impl> impl_;
};

}  // namespace engine
