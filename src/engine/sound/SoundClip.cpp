/*
 * Reads, decodes and hands out the samples of a sound. A clip keeps its state in a shared
 * `Source`, so that a decoding job on another thread can outlive the clip. Loading moves the state
 * from Unloaded to Loading under the lock, and `Decode` then turns it into Loaded or Failed;
 * `Unload` leads back to the beginning. Length and format are read on the first question and
 * survive an unload. Where both locks are held, `decoding` is taken before `mutex`.
 */
#include "engine/sound/SoundClip.h"

#include <algorithm>
#include <cmath>
#include <mutex>
#include <utility>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/sound/SoundLoader.h"
#include "engine/sound/VorbisFile.h"

namespace engine {
namespace {

/// Seconds. Longer sounds are decoded while they play.
constexpr std::int64_t kLong = 10;

}  // namespace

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
            // The lock isn't held while the file is read, so others can ask for the state
            // meanwhile. Two threads that come at once may both read it.
            std::scoped_lock lock(mutex);
            if (measured)
                return;
        }
        try {
            Keep(VorbisFile(Files::Read(path)));
        } catch (const std::exception& error) {
            std::scoped_lock lock(mutex);
            // A failure counts as measured too, so the file isn't read again for each question;
            // the length is then 0 frames. `Load` does nothing until `Unload` has reset the state.
            measured = true;
            state = State::Failed;
            Log::Warning(fmt::format("{}: {}", path, error.what()));
        }
    }

    void Keep(const VorbisFile& file)
    {
        std::scoped_lock lock(mutex);
        frames = file.Frames();
        channels = file.Channels();
        rate = file.Rate();
        measured = true;
    }

    /// Makes the samples if they are still wanted.
    void Decode()
    {
        // Whoever comes second waits here until the first has finished, then finds the state
        // changed and leaves. `LoadNow` relies on this to wait for a background load.
        std::scoped_lock once(decoding);
        {
            std::scoped_lock lock(mutex);
            if (state != State::Loading)
                return;
        }
        std::shared_ptr<SoundSamples> samples;
        try {
            auto file = std::make_unique<VorbisFile>(Files::Read(path));
            Keep(*file);
            samples = std::make_shared<SoundSamples>();
            samples->channels = file->Channels();
            samples->rate = file->Rate();
            // At 48000 a second the limit is 480000 frames: a sound of exactly that length is
            // still decoded whole; with one frame more, the open file goes to `SoundPieces`.
            if (file->Frames() > kLong * file->Rate()) {
                samples->pieces = std::make_shared<SoundPieces>(std::move(file));
            } else {
                samples->values.resize(static_cast<std::size_t>(file->Frames() * file->Channels()));
                const std::int64_t frames = file->Read(0, file->Frames(), samples->values.data());
                samples->values.resize(static_cast<std::size_t>(frames * file->Channels()));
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
    // Scales by 32767 on both sides, so 0.5 becomes 16384 and -1 becomes -32767; without the clamp
    // a louder sample would overflow 16 bits.
    for (const float sample : samples)
        data->values.push_back(static_cast<std::int16_t>(std::lround(std::clamp(sample, -1.0f, 1.0f) * 32767)));
    // Drops an incomplete last frame: 5 values in stereo become 5 / 2 * 2 = 4.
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
    // Takes the same mutex, which one thread can't lock twice, so it has to come before the lock
    // below. The same goes for the three methods that follow.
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
    if (SoundLoader::Get().inBackground)
        SoundLoader::Get().Add([source = source_] { source->Decode(); });
    else
        source_->Decode();
}

void SoundClip::LoadAhead()
{
    if (LoadState() != State::Unloaded || !SoundLoader::Get().inBackground)
        return;
    // Holds the source weakly, so a clip dropped before its turn isn't decoded. The state stays
    // Unloaded until the job runs, which lets a `Load` in between go first.
    SoundLoader::Get().Add(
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
    // Decodes here if a queued job hasn't begun, and that job then finds nothing to do. A sound
    // that failed before isn't tried again.
    source_->Decode();
    return IsLoaded();
}

void SoundClip::Unload()
{
    std::scoped_lock lock(source_->mutex);
    if (source_->path.empty())  // made from samples: they could not come back
        return;
    // A decoding under way sees this at its end and throws its samples away, unless a new load has
    // begun by then, which takes them.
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
    SoundLoader::Get().inBackground = on;
}

}  // namespace engine
