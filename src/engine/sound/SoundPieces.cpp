#include "engine/sound/SoundPieces.h"

#include <algorithm>
#include <cassert>
#include <utility>

#include "engine/sound/SoundLoader.h"

namespace engine {

namespace {

constexpr std::size_t kAhead = 16;       // pieces: more than five seconds
constexpr std::size_t kAtOnce = 2;       // of them, as nobody should wait for the rest
constexpr std::int64_t kUnused = 48000;  // of the clock: whoever read it then has long finished

}  // namespace

SoundPieces::SoundPieces(std::unique_ptr<VorbisFile> file)
    : frames_(file->Frames()),
      channels_(file->Channels()),
      file_(std::move(file)),
      pieces_(static_cast<std::size_t>((frames_ + kPiece - 1) / kPiece)),
      wanted_(pieces_.size(), kNever)
{
    assert(frames_ > 0);
    Decode(0);
}

SoundPieces::~SoundPieces()
{
    for (const auto& piece : pieces_)
        delete[] piece.load();
    for (const auto& [clock, piece] : retired_)
        delete[] piece;
}

void SoundPieces::Decode(std::size_t piece)
{
    std::scoped_lock lock(decoding_);
    if (pieces_[piece].load(std::memory_order_relaxed))
        return;
    auto values = std::make_unique<std::int16_t[]>(static_cast<std::size_t>(kPiece * channels_));
    file_->Read(static_cast<std::int64_t>(piece) * kPiece, kPiece, values.get());
    pieces_[piece].store(values.release(), std::memory_order_release);
}

void SoundPieces::Want(std::int64_t frame, std::int64_t clock)
{
    const std::size_t count = pieces_.size();
    // Between two samples, the one before is read too.
    const auto first = static_cast<std::size_t>((frame + frames_ - 1) % frames_ / kPiece);
    for (std::size_t i = 0; i < std::min(kAhead, count); ++i) {
        const std::size_t piece = (first + i) % count;  // it may begin again
        const bool isNew = std::exchange(wanted_[piece], clock) == kNever;
        if (i < kAtOnce || !SoundLoader::Get().inBackground) {
            if (!pieces_[piece].load(std::memory_order_relaxed))
                Decode(piece);
        } else if (isNew) {
            ++jobs_;
            SoundLoader::Get().Add([self = shared_from_this(), piece] {
                self->Decode(piece);
                --self->jobs_;
            });
        }
    }
}

bool SoundPieces::Tidy(std::int64_t clock)
{
    const auto isOver = [clock](std::int64_t last) { return last + kUnused < clock; };
    // What is still under way was wanted once, and may have to be freed when it comes.
    bool isTidy = jobs_ == 0;
    for (std::size_t piece = 0; piece < pieces_.size(); ++piece) {
        if (!isOver(wanted_[piece])) {
            isTidy = false;
            continue;
        }
        wanted_[piece] = kNever;
        if (piece > 0 && pieces_[piece].load(std::memory_order_relaxed))
            retired_.emplace_back(clock, pieces_[piece].exchange(nullptr));
    }
    std::erase_if(retired_, [&](const auto& old) {
        if (isOver(old.first))
            delete[] old.second;
        return isOver(old.first);
    });
    return isTidy && retired_.empty();
}

}  // namespace engine
