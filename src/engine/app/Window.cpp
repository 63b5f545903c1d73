/*
 * Opens an SDL window with an OpenGL ES 3 context and carries its events to the game's devices.
 * `Open` hands out a window only once both exist; whatever fails before that is undone by the
 * destructor of `Impl`. From then on `Pump` is to be called once a frame: it first brings cursor
 * and text input into line with what the devices want, then empties SDL's queue. The remaining
 * methods ask SDL anew each time, so they also see changes that the player made.
 */
#include "engine/app/Window.h"

#include <SDL.h>

#include <algorithm>
#include <utility>

#include "engine/base/Log.h"
#include "engine/devices/Devices.h"
#include "engine/devices/SdlEvents.h"

namespace engine {

struct Window::Impl {
    SDL_Window* window = nullptr;
    SDL_GLContext context = nullptr;
    bool quit = false, typing = false, cursor = true;

    // The context goes before its window, and the video subsystem after both. Either pointer may
    // still be null, when `Open` gave up halfway.
    ~Impl()
    {
        if (context)
            SDL_GL_DeleteContext(context);
        if (window)
            SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER);
    }

    Vector2 Points() const
    {
        int width = 0, height = 0;
        SDL_GetWindowSize(window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }

    // On a dense screen this is more than `Points`: a window of 800 by 600 points may have 1600 by
    // 1200 pixels.
    Vector2 Pixels() const
    {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window, &width, &height);
        return {static_cast<float>(width), static_cast<float>(height)};
    }
};

Window::Window(std::unique_ptr<Impl> impl) : impl_(std::move(impl)) {}
Window::~Window() = default;

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height, WindowMode mode)
{
    // Fingers and mouse are told apart in one place, and it isn't there.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_ANDROID_TRAP_BACK_BUTTON, "1");
    SDL_SetHint(SDL_HINT_ORIENTATIONS, "LandscapeLeft LandscapeRight");

    // Reads SDL's error before the caller's `impl` is destroyed, since the clean-up could replace
    // the text.
    const auto fail = [](const char* what) {
        Log::Error(fmt::format("{}: {}", what, SDL_GetError()));
        return nullptr;
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        return fail("There is no screen");
    // The game can be played without gamepads, so this failure is only logged.
    if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
        Log::Warning(fmt::format("No gamepads: {}", SDL_GetError()));
    auto impl = std::make_unique<Impl>();

    // SDL takes these into account when it creates the window and the context, so they have to be
    // set before.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    impl->window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                    SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!impl->window)
        return fail("Can't open the window");
    impl->context = SDL_GL_CreateContext(impl->window);
    if (!impl->context)
        return fail("OpenGL ES 3 is missing");
    SDL_GL_SetSwapInterval(1);
    // SDL may begin with text input switched on. Switching it off makes the state agree with
    // `typing`, which starts as false; `Pump` acts only on a difference.
    SDL_StopTextInput();

    // The constructor is private, which `std::make_unique` couldn't reach.
    std::unique_ptr<Window> window(new Window(std::move(impl)));
    if (mode != WindowMode::Windowed)
        window->SetMode(mode);
    return window;
}

void Window::Tell(const std::string& title, const std::string& text)
{
    Log::Error(text);
    // Needs no parent window, so it also works when `Open` has failed. It returns once the player
    // has closed the box.
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

bool Window::Pump(Devices& devices)
{
    Impl& my = *impl_;
    if (my.cursor != devices.IsCursorVisible()) {
        my.cursor = devices.IsCursorVisible();
        SDL_ShowCursor(my.cursor ? SDL_ENABLE : SDL_DISABLE);
    }
    if (my.typing != devices.WantsTextInput()) {
        my.typing = devices.WantsTextInput();
        my.typing ? SDL_StartTextInput() : SDL_StopTextInput();
    }

    SDL_Event event;
    // A request to quit doesn't end the loop: the events behind it still reach the devices. The
    // flag is never taken back, so each later call answers false too.
    while (SDL_PollEvent(&event)) {
        if (event.type == SDL_QUIT)
            my.quit = true;
        // Both sizes are asked for again with every event, as the window may change its size
        // between frames.
        if (const auto input = Translate(event, my.Points(), my.Pixels()))
            devices.Push(*input);
    }
    return !my.quit;
}

void Window::Swap()
{
    SDL_GL_SwapWindow(impl_->window);
}
int Window::Width() const
{
    return static_cast<int>(impl_->Pixels().x);
}
int Window::Height() const
{
    return static_cast<int>(impl_->Pixels().y);
}
void Window::Quit()
{
    impl_->quit = true;
}

WindowMode Window::Mode() const
{
    const Uint32 flags = SDL_GetWindowFlags(impl_->window);
    // The borderless flag contains the bit of the plain fullscreen flag. It must therefore be
    // compared as a whole and come first, or borderless would be reported as fullscreen.
    if ((flags & SDL_WINDOW_FULLSCREEN_DESKTOP) == SDL_WINDOW_FULLSCREEN_DESKTOP)
        return WindowMode::Borderless;
    return flags & SDL_WINDOW_FULLSCREEN ? WindowMode::Fullscreen : WindowMode::Windowed;
}

void Window::SetMode(WindowMode mode)
{
    const Uint32 flags = mode == WindowMode::Fullscreen   ? SDL_WINDOW_FULLSCREEN
                         : mode == WindowMode::Borderless ? SDL_WINDOW_FULLSCREEN_DESKTOP
                                                          : 0;
    if (SDL_SetWindowFullscreen(impl_->window, flags) != 0)
        Log::Warning(fmt::format("Can't change the window: {}", SDL_GetError()));
}

std::vector<Window::Resolution> Window::Resolutions() const
{
    std::vector<Resolution> all;
    // SDL answers with a negative number on failure; the first screen is taken then.
    const int screen = std::max(SDL_GetWindowDisplayIndex(impl_->window), 0);
    // If the modes can't be counted, the number is negative, the loop doesn't run and the list
    // stays empty.
    for (int i = SDL_GetNumDisplayModes(screen) - 1; i >= 0; --i) {  // the system gives the largest first
        SDL_DisplayMode mode;
        if (SDL_GetDisplayMode(screen, i, &mode) != 0)
            continue;
        const Resolution resolution{mode.w, mode.h, static_cast<float>(mode.refresh_rate)};
        if (std::find(all.begin(), all.end(), resolution) == all.end())  // it may come in several depths of colour
            all.push_back(resolution);
    }
    return all;
}

void Window::SetResolution(int width, int height)
{
    // The zeros leave colour format and refresh rate to SDL. If no mode is large enough the answer
    // is null, and the mode for fullscreen stays as it was.
    SDL_DisplayMode wanted{0, width, height, 0, nullptr}, closest;
    const int screen = std::max(SDL_GetWindowDisplayIndex(impl_->window), 0);
    if (SDL_GetClosestDisplayMode(screen, &wanted, &closest))
        SDL_SetWindowDisplayMode(impl_->window, &closest);
    // The display mode counts only in exclusive fullscreen, so a normal window is resized as well.
    // A borderless one keeps the size of the screen.
    if (Mode() == WindowMode::Windowed)
        SDL_SetWindowSize(impl_->window, width, height);
}

}  // namespace engine
