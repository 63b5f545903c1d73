#include <algorithm>
#include <chrono>
#include <csignal>
#include <random>
#include <thread>

#include "engine/app/Runtime.h"
#include "engine/app/Window.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/System.h"
#include "engine/base/Time.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Texture.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Screen.h"
#include "foundation/files/Platform.h"
#include "game/Game.h"

using Clock = std::chrono::steady_clock;

int main(int argc, char** argv)
{
    std::signal(SIGPIPE, SIG_IGN);  // whoever read what is logged may have gone
    engine::System::SetArguments(argc, argv);
    if (!engine::Files::Occupy(engine::Files::PersistentFolder())) {
        // Each would save over what the other has won.
        engine::Window::Tell("Scrumble", "The game is open already.");
        return 1;
    }
    engine::Log::SetFile(engine::Files::Join(engine::Files::PersistentFolder(), "log.txt"));
    const auto window = engine::Window::Open("Scrumble", 1280, 720);
    const auto device = window ? engine::GraphicsDevice::CreateForWindow() : nullptr;
    if (!device)
        return 1;

    engine::Sparkle::Seed(std::random_device()());  // or each start would have the same luck
    engine::Runtime runtime;
    engine::SoundClip::LoadInBackground(true);
    engine::Texture::ReadInBackground(true);
    Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(true);
    runtime.mixer.OpenDevice();
    engine::Screen::SetSize(window->Width(), window->Height());
    engine::Screen::SetResolutions(window->Resolutions());
    Scrumble::Begin(runtime);

    Clock::time_point last = Clock::now();
    while (!runtime.HasQuit() && window->Pump(runtime.devices)) {
        engine::Screen::SetSize(window->Width(), window->Height());
        const Clock::time_point now = Clock::now();
        runtime.Frame(std::chrono::duration<double>(now - last).count());
        last = now;
        device->Present(runtime.view->Target(), window->Width(), window->Height());
        window->Swap();
        if (const auto wish = engine::Screen::TakeRequest()) {
            window->SetMode(wish->mode);
            window->SetResolution(wish->resolution.width, wish->resolution.height);
        }

        // With a fast screen, or none that waits, the game would otherwise heat the room. Where the screen waits, it
        // alone keeps the time: a sleep as long as a frame ends a little late, and now and then a picture would be
        // missed.
        const std::chrono::duration<double> frame(0.9 / std::max(1, engine::Time::TargetFrameRate()));
        std::this_thread::sleep_until(now + std::chrono::duration_cast<Clock::duration>(frame));
    }
    return 0;
}
