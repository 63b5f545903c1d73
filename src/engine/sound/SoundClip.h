#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/sound/SoundPieces.h"

namespace engine {

/// The samples of a sound, interleaved: all decoded, or long ones in pieces while they play. Every thread may read
/// them.
struct SoundSamples {
    std::vector<std::int16_t> values;
    std::shared_ptr<SoundPieces> pieces;  ///< in place of the values
    int channels = 1;
    int rate = 48000;

    std::int64_t Frames() const
    {
        return pieces ? pieces->Frames() : static_cast<std::int64_t>(values.size()) / channels;
    }
    /// All channels of this moment. Null while it isn't decoded.
    const std::int16_t* At(std::int64_t frame) const { return pieces ? pieces->At(frame) : &values[frame * channels]; }
};

/// One sound, mono or stereo: where it comes from, how long it is and, while they are loaded, its samples.
/// Belongs to the game thread.
class SoundClip {
public:
    enum class State { Unloaded, Loading, Loaded, Failed };

    /// An Ogg Vorbis file, read when its length is first asked for or when it is loaded.
    static std::shared_ptr<SoundClip> FromFile(std::string path, std::string name = {});
    /// From samples between -1 and 1, interleaved. Always loaded.
    static std::shared_ptr<SoundClip> FromSamples(std::string name, const std::vector<float>& samples, int channels = 1,
                                                  int rate = 48000);

    const std::string& Name() const { return name_; }
    double Length() const;         ///< seconds
    std::int64_t Samples() const;  ///< of each channel
    int Channels() const;
    int Rate() const;  ///< samples per second

    State LoadState() const;
    bool IsLoaded() const { return LoadState() == State::Loaded; }
    /// Starts loading. Done within the call unless `LoadInBackground` is on.
    void Load();
    /// Loads when there is nothing better to do. Only in the background; otherwise it does nothing.
    void LoadAhead();
    /// Loads within the call, or waits for the load that is under way. False when the sound can't be read.
    bool LoadNow();
    /// Frees the samples; whatever is playing them ends undisturbed.
    void Unload();
    /// Null unless loaded.
    std::shared_ptr<const SoundSamples> Data() const;

    /// Whether `Load` leaves the decoding to another thread. Off at first, so that a test plays out the same every
    /// time.
    static void LoadInBackground(bool on);

private:
    struct Source;

    SoundClip() = default;

    std::string name_;
    std::shared_ptr<Source> source_;
};

}  // namespace engine
