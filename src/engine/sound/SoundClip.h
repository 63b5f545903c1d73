#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace engine {

/// A long sound, of which only what is played in the next seconds is decoded. The audio thread reads it, the game
/// thread says where it is played, a thread of its own decodes.
class SoundPieces : public std::enable_shared_from_this<SoundPieces> {
public:
    static constexpr std::int64_t kPiece = 1 << 16;  ///< frames

    /// Throws when the file is no usable sound.
    explicit SoundPieces(std::string file);
    ~SoundPieces();

    /// Null while it isn't decoded.
    const std::int16_t* At(std::int64_t frame) const
    {
        const std::int16_t* piece = pieces_[static_cast<std::size_t>(frame / kPiece)].load(std::memory_order_acquire);
        return piece ? piece + frame % kPiece * channels_ : nullptr;
    }
    /// Once a frame for each play of it. `clock` is that of the audio thread. False while nothing can be heard there.
    bool Want(std::int64_t frame, std::int64_t clock);

private:
    void Decode(std::size_t piece);

    struct Reader;
    std::unique_ptr<Reader> reader_;
    int channels_ = 1;
    std::vector<std::atomic<const std::int16_t*>> pieces_;
    // The rest belongs to the game thread.
    std::vector<std::int64_t> wanted_;  ///< for each piece the last time; 0 once it was given up
    std::vector<std::pair<std::int64_t, const std::int16_t*>> retired_;  ///< the audio thread may still read them
};

/// The decoded samples of a sound, interleaved. Never changed once made, so every thread may read them.
struct SoundSamples {
    std::vector<std::int16_t> values;
    int channels = 1;
    int rate = 48000;
    std::shared_ptr<SoundPieces> pieces;  ///< in place of the values, for long sounds
    std::int64_t longFrames = 0;

    std::int64_t Frames() const { return pieces ? longFrames : static_cast<std::int64_t>(values.size()) / channels; }
    /// All channels of this moment; null while it isn't decoded.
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
