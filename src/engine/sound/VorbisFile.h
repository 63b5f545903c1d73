#pragma once

#include <vorbis/vorbisfile.h>

#include <cstddef>
#include <cstdint>
#include <string>

namespace engine {

/// An Ogg Vorbis sound in memory, mono or stereo, that can be decoded from anywhere. For one thread at a time.
class VorbisFile {
public:
    /// Throws when it can't be played.
    explicit VorbisFile(std::string bytes);
    ~VorbisFile();
    VorbisFile(const VorbisFile&) = delete;
    VorbisFile& operator=(const VorbisFile&) = delete;

    std::int64_t Frames() const { return frames_; }
    int Channels() const { return channels_; }
    int Rate() const { return rate_; }

    /// Decodes what begins at `frame`, and gives how many frames there were.
    std::int64_t Read(std::int64_t frame, std::int64_t count, std::int16_t* into);

private:
    static std::size_t ReadBytes(void* into, std::size_t size, std::size_t count, void* self);
    static int Seek(void* self, ogg_int64_t offset, int whence);
    static long Tell(void* self);

    const std::string bytes_;
    std::size_t at_ = 0;
    OggVorbis_File file_{};
    std::int64_t frames_ = 0;
    int channels_ = 0, rate_ = 0;
};

}  // namespace engine
