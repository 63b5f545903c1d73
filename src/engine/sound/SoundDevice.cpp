/*
 * Plays what a callback delivers through SDL's default audio output and notices when that device
 * is unplugged. `Open` starts SDL's audio part and then the device, and `Close` undoes both in
 * reverse. The number of a removed device goes into a variable shared by the whole program, and
 * `HasGone` compares it with its own.
 */
#include "engine/sound/SoundDevice.h"

#include <SDL.h>

#include <atomic>
#include <utility>

#include "engine/base/Log.h"
#include "engine/sound/SoundMixer.h"

namespace engine {
namespace {

std::atomic<unsigned> lost = 0;  // number of the last device that went away

int Watch(void*, SDL_Event* event)
{
    if (event->type == SDL_AUDIODEVICEREMOVED && !event->adevice.iscapture)
        lost = event->adevice.which;
    return 1;
}

}  // namespace

SoundDevice::SoundDevice()
{
    SDL_AddEventWatch(Watch, this);
}

SoundDevice::~SoundDevice()
{
    Close();
    SDL_DelEventWatch(Watch, this);
}

bool SoundDevice::Open(Callback callback)
{
    Close();
    lost = 0;  // numbers are used again
    callback_ = std::move(callback);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        Log::Warning(fmt::format("No sound: {}", SDL_GetError()));
        return false;
    }
    SDL_AudioSpec spec{};
    spec.freq = SoundMixer::kRate;
    spec.format = AUDIO_F32SYS;
    spec.channels = 2;
    spec.samples = SoundMixer::kBlock;
    spec.userdata = this;
    spec.callback = [](void* self, Uint8* out, int bytes) {
        static_cast<SoundDevice*>(self)->callback_(reinterpret_cast<float*>(out),
                                                   bytes / static_cast<int>(2 * sizeof(float)));
    };
    // With no changes allowed, SDL converts from this format where the hardware wants another.
    device_ = SDL_OpenAudioDevice(nullptr, 0, &spec, nullptr, 0);
    if (!device_) {
        Log::Warning(fmt::format("No sound: {}", SDL_GetError()));
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return false;
    }
    SDL_PauseAudioDevice(device_, 0);
    return true;
}

void SoundDevice::Close()
{
    if (!device_)
        return;
    SDL_CloseAudioDevice(device_);
    device_ = 0;
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundDevice::HasGone() const
{
    // A closed device is number 0, as is `lost` while nothing has gone, so the first test is
    // needed.
    return device_ && lost == device_;
}

}  // namespace engine
