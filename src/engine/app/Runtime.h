#pragma once

#include <memory>

#include "engine/devices/Devices.h"
#include "engine/devices/InputActions.h"
#include "engine/objects/World.h"
#include "engine/sound/SoundMixer.h"
#include "engine/view/View.h"

namespace engine {

/// Everything that a running game stands on, wired into the order of a frame. The program makes one with a window,
/// tests and the driver one without.
class Runtime {
public:
    struct Options {
        bool draws = true;  ///< off: no picture is made, which is faster
    };
    explicit Runtime(Options options);
    Runtime() : Runtime(Options{}) {}
    ~Runtime();
    Runtime(const Runtime&) = delete;
    static Runtime& Current();
    static bool Exists();

    /// Plays one frame of this length on the player's clock.
    void Frame(double seconds);
    /// Plays on in frames of 1/60 s.
    void Advance(double seconds);

    /// The program ends after this frame.
    void Quit() { quit_ = true; }
    bool HasQuit() const { return quit_; }

private:
    /// Goes last: objects of the world still look for the devices when they end.
    struct Registration {
        explicit Registration(Runtime& runtime);
        ~Registration();
    } registration_{*this};
    bool quit_ = false;

public:
    Devices devices;
    InputActions actions = InputActions::Usual();
    SoundMixer mixer;
    World world;
    std::unique_ptr<View> view;
};

}  // namespace engine
