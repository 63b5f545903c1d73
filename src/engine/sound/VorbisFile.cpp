/*
 * Decodes an Ogg Vorbis sound from a string in memory through libvorbisfile. The library gets the
 * object itself as its data source and pulls bytes through three static callbacks, which share the
 * place at_. Reading moves both the decoder and at_, so calls must not overlap.
 */
#include "engine/sound/VorbisFile.h"

#include <algorithm>
#include <cstring>
#include <stdexcept>
#include <utility>

namespace engine {

VorbisFile::VorbisFile(std::string bytes) : bytes_(std::move(bytes))
{
    if (ov_open_callbacks(this, &file_, nullptr, 0, {ReadBytes, Seek, nullptr, Tell}) != 0)
        throw std::runtime_error("not an Ogg Vorbis sound");
    const vorbis_info* info = ov_info(&file_, -1);
    frames_ = ov_pcm_total(&file_, -1);
    channels_ = info->channels;
    rate_ = static_cast<int>(info->rate);
    if (ov_streams(&file_) == 1 && frames_ >= 0 && (channels_ == 1 || channels_ == 2) && rate_ > 0)
        return;
    // The destructor doesn't run when a constructor throws, so the decoder is released here.
    ov_clear(&file_);
    throw std::runtime_error("neither a mono nor a stereo sound");
}

VorbisFile::~VorbisFile()
{
    ov_clear(&file_);
}

std::int64_t VorbisFile::Read(std::int64_t frame, std::int64_t count, std::int16_t* into)
{
    // Reading on from where the last call ended needs no seek.
    if (ov_pcm_tell(&file_) != frame && ov_pcm_seek(&file_, frame) != 0)
        return 0;
    const std::size_t frameSize = static_cast<std::size_t>(channels_) * sizeof(std::int16_t);
    const std::size_t size = static_cast<std::size_t>(count) * frameSize;
    std::size_t done = 0;
    // ov_read may give less than asked, hence the loop: 16384 stereo frames of 4 bytes each are
    // 65536 bytes. Past the end of the sound, the rest of `into` stays as it was.
    while (done < size) {
        const int room = static_cast<int>(std::min<std::size_t>(size - done, 1 << 16));
        int section = 0;
        const long got = ov_read(&file_, reinterpret_cast<char*>(into) + done, room, 0, 2, 1, &section);
        if (got == OV_HOLE)  // a damaged page: what follows can still be heard
            continue;
        if (got <= 0)
            break;
        done += static_cast<std::size_t>(got);
    }
    return static_cast<std::int64_t>(done / frameSize);
}

std::size_t VorbisFile::ReadBytes(void* into, std::size_t size, std::size_t count, void* self)
{
    VorbisFile& file = *static_cast<VorbisFile*>(self);
    const std::size_t bytes = std::min(size * count, file.bytes_.size() - file.at_);
    std::memcpy(into, file.bytes_.data() + file.at_, bytes);
    file.at_ += bytes;
    return size ? bytes / size : 0;
}

int VorbisFile::Seek(void* self, ogg_int64_t offset, int whence)
{
    VorbisFile& file = *static_cast<VorbisFile*>(self);
    const auto size = static_cast<ogg_int64_t>(file.bytes_.size());
    const ogg_int64_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? static_cast<ogg_int64_t>(file.at_) : size;
    // The end itself is a valid place. at_ never gets beyond it, so the subtraction in ReadBytes
    // can't wrap.
    if (start + offset < 0 || start + offset > size)
        return -1;
    file.at_ = static_cast<std::size_t>(start + offset);
    return 0;
}

long VorbisFile::Tell(void* self)
{
    return static_cast<long>(static_cast<VorbisFile*>(self)->at_);
}

}  // namespace engine
