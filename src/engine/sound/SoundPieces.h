#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <mutex>
#include <utility>
#include <vector>

#include "engine/sound/VorbisFile.h"

namespace engine {

/// A long sound, of which only what is played in the next seconds is decoded. The audio thread reads it, the game
/// thread says in each frame where it is played, and another one decodes ahead. If the game hangs for longer than
/// that reaches, the sound falls silent until the game goes on.
class SoundPieces : public std::enable_shared_from_this<SoundPieces> {
public:
    static constexpr std::int64_t kPiece = 1 << 14;  ///< frames, a third of a second

    /// Called from the thread that loads: the beginning is decoded within the call, and always stays.
    explicit SoundPieces(std::unique_ptr<VorbisFile> file);
    ~SoundPieces();

    std::int64_t Frames() const { return frames_; }
    /// All channels of this moment. Null while it isn't decoded.
    const std::int16_t* At(std::int64_t frame) const
    {
        const std::int16_t* piece = pieces_[static_cast<std::size_t>(frame / kPiece)].load(std::memory_order_acquire);
        return piece ? piece + frame % kPiece * channels_ : nullptr;
    }

    // What follows is for the game thread. `clock` is that of the audio thread, in frames.

    /// Somebody plays this place. What can be heard before the next call is there when this one returns.
    void Want(std::int64_t frame, std::int64_t clock);
    /// Frees what nobody has wanted for a second. To be called after all who play it have said where. True once
    /// there is nothing left to free.
    bool Tidy(std::int64_t clock);

private:
    void Decode(std::size_t piece);

    const std::int64_t frames_;
    const int channels_;
    std::mutex decoding_;  ///< held while the file is read
    const std::unique_ptr<VorbisFile> file_;
    std::vector<std::atomic<const std::int16_t*>> pieces_;
    std::atomic<int> jobs_ = 0;  ///< pieces that are still to be decoded ahead
    // The rest belongs to the game thread.
    static constexpr std::int64_t kNever = -(std::int64_t(1) << 60);
    std::vector<std::int64_t> wanted_;                                   ///< when each piece was wanted last
    std::vector<std::pair<std::int64_t, const std::int16_t*>> retired_;  ///< the audio thread may still read them
};

}  // namespace engine
