#include "engine/sound/SoundClip.h"

#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <condition_variable>
#include <cstring>
#include <deque>
#include <functional>
#include <mutex>
#include <stdexcept>
#include <stop_token>
#include <string_view>
#include <thread>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace engine {
namespace {

/// Longer sounds are decoded while they play.
constexpr std::int64_t kLong = 10 * 48000;

struct Memory {
    std::string_view bytes;
    std::size_t at = 0;
};

std::size_t ReadMemory(void* into, std::size_t size, std::size_t count, void* from)
{
    Memory& memory = *static_cast<Memory*>(from);
    const std::size_t bytes = std::min(size * count, memory.bytes.size() - memory.at);
    std::memcpy(into, memory.bytes.data() + memory.at, bytes);
    memory.at += bytes;
    return size ? bytes / size : 0;
}

int SeekMemory(void* from, ogg_int64_t offset, int whence)
{
    Memory& memory = *static_cast<Memory*>(from);
    const auto size = static_cast<ogg_int64_t>(memory.bytes.size());
    const ogg_int64_t start = whence == SEEK_SET ? 0 : whence == SEEK_CUR ? static_cast<ogg_int64_t>(memory.at) : size;
    if (start + offset < 0 || start + offset > size)
        return -1;
    memory.at = static_cast<std::size_t>(start + offset);
    return 0;
}

long TellMemory(void* from)
{
    return static_cast<long>(static_cast<Memory*>(from)->at);
}

/// An opened Vorbis stream; throws when it can't be played.
class Vorbis {
public:
    explicit Vorbis(std::string_view bytes) : memory_{bytes}
    {
        if (ov_open_callbacks(&memory_, &file_, nullptr, 0, {ReadMemory, SeekMemory, nullptr, TellMemory}) != 0)
            throw std::runtime_error("not an Ogg Vorbis sound");
        const vorbis_info* info = ov_info(&file_, -1);
        frames = ov_pcm_total(&file_, -1);
        channels = info->channels;
        rate = static_cast<int>(info->rate);
        if (ov_streams(&file_) == 1 && frames >= 0 && (channels == 1 || channels == 2) && rate > 0)
            return;
        ov_clear(&file_);
        throw std::runtime_error("neither a mono nor a stereo sound");
    }
    ~Vorbis() { ov_clear(&file_); }
    Vorbis(const Vorbis&) = delete;
    Vorbis& operator=(const Vorbis&) = delete;

    std::vector<std::int16_t> Decode()
    {
        std::vector<std::int16_t> values(static_cast<std::size_t>(frames) * channels);
        values.resize(Read(values.data(), values.size()) / channels * channels);
        return values;
    }

    void GoTo(std::int64_t frame)
    {
        if (ov_pcm_tell(&file_) != frame)
            ov_pcm_seek(&file_, frame);
    }

    /// Gives how many values there were.
    std::size_t Read(std::int16_t* values, std::size_t count)
    {
        const std::size_t size = count * sizeof(std::int16_t);
        std::size_t done = 0;
        while (done < size) {
            const int room = static_cast<int>(std::min<std::size_t>(size - done, 1 << 16));
            int section = 0;
            const long got = ov_read(&file_, reinterpret_cast<char*>(values) + done, room, 0, 2, 1, &section);
            if (got == OV_HOLE)  // a damaged page: what follows can still be heard
                continue;
            if (got <= 0)
                break;
            done += static_cast<std::size_t>(got);
        }
        return done / sizeof(std::int16_t);
    }

    std::int64_t frames = 0;
    int channels = 0;
    int rate = 0;

private:
    Memory memory_;
    OggVorbis_File file_{};
};

}  // namespace

namespace {

/// The thread that decodes sounds while the game goes on.
class Loader {
public:
    static Loader& Get()
    {
        static Loader loader;
        return loader;
    }

    void Add(std::function<void()> job, bool hasTime = false)
    {
        std::scoped_lock lock(mutex_);
        (hasTime ? laterJobs_ : jobs_).push_back(std::move(job));
        if (!thread_.joinable())
            thread_ = std::jthread([this](std::stop_token stop) { Run(stop); });
        wake_.notify_one();
    }

    std::atomic<bool> inBackground = false;

private:
    void Run(std::stop_token stop)
    {
        std::unique_lock lock(mutex_);
        while (wake_.wait(lock, stop, [this] { return !jobs_.empty() || !laterJobs_.empty(); })) {
            if (stop.stop_requested())
                return;
            auto& jobs = jobs_.empty() ? laterJobs_ : jobs_;
            const std::function<void()> job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            job();
            lock.lock();
        }
    }

    std::mutex mutex_;
    std::condition_variable_any wake_;
    std::deque<std::function<void()>> jobs_;
    std::deque<std::function<void()>> laterJobs_;  // when the others are done
    std::jthread thread_;                          // last, so that it ends before what it uses
};

}  // namespace

struct SoundPieces::Reader {
    std::mutex mutex;
    const std::string file;
    Vorbis vorbis;

    explicit Reader(std::string bytes) : file(std::move(bytes)), vorbis(file) {}
};

SoundPieces::SoundPieces(std::string file)
    : reader_(std::make_unique<Reader>(std::move(file))),
      channels_(reader_->vorbis.channels),
      pieces_(static_cast<std::size_t>((reader_->vorbis.frames + kPiece - 1) / kPiece)),
      wanted_(pieces_.size())
{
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
    std::scoped_lock lock(reader_->mutex);
    if (pieces_[piece].load(std::memory_order_relaxed))
        return;
    const std::size_t count = static_cast<std::size_t>(kPiece * channels_);
    auto values = std::make_unique<std::int16_t[]>(count);
    reader_->vorbis.GoTo(static_cast<std::int64_t>(piece) * kPiece);
    reader_->vorbis.Read(values.get(), count);
    pieces_[piece].store(values.release(), std::memory_order_release);
}

bool SoundPieces::Want(std::int64_t frame, std::int64_t clock)
{
    constexpr std::size_t kAhead = 4;
    constexpr std::int64_t kUnused = 48000;  // of the clock: by then nobody reads it
    const std::size_t count = pieces_.size(), now = static_cast<std::size_t>(frame / kPiece) % count;
    ++clock;
    for (std::size_t i = 0; i < kAhead; ++i) {
        const std::size_t piece = (now + i) % count;  // it may begin again
        if (!std::exchange(wanted_[piece], clock))
            Loader::Get().Add([self = shared_from_this(), piece] { self->Decode(piece); });
    }
    for (std::size_t piece = 1; piece < count; ++piece)  // the first one is always there to begin with
        if (wanted_[piece] && wanted_[piece] + kUnused < clock && pieces_[piece].load(std::memory_order_relaxed)) {
            retired_.emplace_back(clock, pieces_[piece].exchange(nullptr));
            wanted_[piece] = 0;
        }
    std::erase_if(retired_, [clock](const auto& old) {
        const bool over = old.first + kUnused < clock;
        if (over)
            delete[] old.second;
        return over;
    });
    return At(frame);
}

struct SoundClip::Source {
    const std::string path;

    std::mutex decoding;  ///< held while samples are made, so that they are made once
    std::mutex mutex;     ///< guards what follows
    State state = State::Unloaded;
    std::shared_ptr<const SoundSamples> data;
    bool measured = false;
    std::int64_t frames = 0;
    int channels = 1;
    int rate = SoundSamples().rate;

    explicit Source(std::string path) : path(std::move(path)) {}

    /// Reads length and format if nobody has yet.
    void Measure()
    {
        {
            std::scoped_lock lock(mutex);
            if (measured)
                return;
        }
        try {
            const std::string bytes = Files::Read(path);
            Keep(Vorbis(bytes));
        } catch (const std::exception& error) {
            std::scoped_lock lock(mutex);
            measured = true;
            state = State::Failed;
            Log::Warning(fmt::format("{}: {}", path, error.what()));
        }
    }

    void Keep(const Vorbis& vorbis)
    {
        std::scoped_lock lock(mutex);
        frames = vorbis.frames;
        channels = vorbis.channels;
        rate = vorbis.rate;
        measured = true;
    }

    /// Makes the samples if they are still wanted.
    void Decode()
    {
        std::scoped_lock once(decoding);
        {
            std::scoped_lock lock(mutex);
            if (state != State::Loading)
                return;
        }
        std::shared_ptr<SoundSamples> samples;
        try {
            const std::string bytes = Files::Read(path);
            Vorbis vorbis(bytes);
            Keep(vorbis);
            samples = std::make_shared<SoundSamples>();
            samples->channels = vorbis.channels;
            samples->rate = vorbis.rate;
            if (Loader::Get().inBackground && vorbis.frames > kLong) {
                samples->longFrames = vorbis.frames;
                samples->pieces = std::make_shared<SoundPieces>(bytes);
            } else {
                samples->values = vorbis.Decode();
            }
        } catch (const std::exception& error) {
            Log::Warning(fmt::format("{}: {}", path, error.what()));
            samples = nullptr;
        }
        std::scoped_lock lock(mutex);
        if (state != State::Loading)  // unloaded meanwhile
            return;
        state = samples ? State::Loaded : State::Failed;
        data = std::move(samples);
    }
};

std::shared_ptr<SoundClip> SoundClip::FromFile(std::string path, std::string name)
{
    std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = name.empty() ? path : std::move(name);
    clip->source_ = std::make_shared<Source>(std::move(path));
    return clip;
}

std::shared_ptr<SoundClip> SoundClip::FromSamples(std::string name, const std::vector<float>& samples, int channels,
                                                  int rate)
{
    const auto data = std::make_shared<SoundSamples>();
    data->channels = channels == 2 ? 2 : 1;
    data->rate = std::max(rate, 1);
    data->values.reserve(samples.size());
    for (const float sample : samples)
        data->values.push_back(static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
    data->values.resize(data->values.size() / data->channels * data->channels);

    std::shared_ptr<SoundClip> clip(new SoundClip);
    clip->name_ = std::move(name);
    clip->source_ = std::make_shared<Source>(std::string());
    clip->source_->state = State::Loaded;
    clip->source_->measured = true;
    clip->source_->frames = data->Frames();
    clip->source_->channels = data->channels;
    clip->source_->rate = data->rate;
    clip->source_->data = data;
    return clip;
}

double SoundClip::Length() const
{
    source_->Measure();
    std::scoped_lock lock(source_->mutex);
    return static_cast<double>(source_->frames) / source_->rate;
}

std::int64_t SoundClip::Samples() const
{
    source_->Measure();
    std::scoped_lock lock(source_->mutex);
    return source_->frames;
}

int SoundClip::Channels() const
{
    source_->Measure();
    std::scoped_lock lock(source_->mutex);
    return source_->channels;
}

int SoundClip::Rate() const
{
    source_->Measure();
    std::scoped_lock lock(source_->mutex);
    return source_->rate;
}

SoundClip::State SoundClip::LoadState() const
{
    std::scoped_lock lock(source_->mutex);
    return source_->state;
}

void SoundClip::Load()
{
    {
        std::scoped_lock lock(source_->mutex);
        if (source_->state != State::Unloaded)
            return;
        source_->state = State::Loading;
    }
    if (Loader::Get().inBackground)
        Loader::Get().Add([source = source_] { source->Decode(); });
    else
        source_->Decode();
}

void SoundClip::LoadAhead()
{
    if (LoadState() != State::Unloaded || !Loader::Get().inBackground)
        return;
    Loader::Get().Add(
        [weak = std::weak_ptr(source_)] {
            const std::shared_ptr<Source> source = weak.lock();
            if (!source)
                return;
            {
                std::scoped_lock lock(source->mutex);
                if (source->state != State::Unloaded)  // somebody needed it meanwhile
                    return;
                source->state = State::Loading;
            }
            source->Decode();
        },
        true);
}

bool SoundClip::LoadNow()
{
    {
        std::scoped_lock lock(source_->mutex);
        if (source_->state == State::Unloaded)
            source_->state = State::Loading;
    }
    source_->Decode();
    return IsLoaded();
}

void SoundClip::Unload()
{
    std::scoped_lock lock(source_->mutex);
    if (source_->path.empty())  // made from samples: they could not come back
        return;
    source_->state = State::Unloaded;
    source_->data = nullptr;
}

std::shared_ptr<const SoundSamples> SoundClip::Data() const
{
    std::scoped_lock lock(source_->mutex);
    return source_->data;
}

void SoundClip::LoadInBackground(bool on)
{
    Loader::Get().inBackground = on;
}

}  // namespace engine
