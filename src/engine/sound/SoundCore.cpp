/*
 * Mixes voices into one stereo stream and carries out the orders that come through a ring. `Push`
 * fills the ring on one thread; `Render` cuts the time into blocks, and `RenderBlock` first obeys
 * the waiting orders, then adds the active voices to the buffers of their groups, then each group
 * to its parent and group 0 to the output. The clock counts frames and moves at the end of a
 * block, so voices measure their starts and ends against the block's first frame. Starts, ends and
 * positions go back through atomics.
 */
#include "engine/sound/SoundCore.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundFilter.h"

namespace engine {
namespace {

constexpr float kScale = 1.0f / 32767;
constexpr int kFadeFrames = SoundMixer::kRate / 200;

/// The smooth curve through four neighbours, `t` of the way from the second to the third.
float Cubic(float a, float b, float c, float d, float t)
{
    // With `t` at 0 this is `b`, at 1 it is `c`, so neighbouring stretches meet. It can swing past
    // its points: 0, 1, 1, 0 gives 1.125 halfway.
    return b + 0.5f * t * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * (b - c) + d - a)));
}

void Run(const SoundFilters& filters, float* stereo, int frames)
{
    for (const auto& filter : filters)
        if (filter->enabled)
            filter->Process(stereo, frames);
}

/// Many dogs at once are louder than a speaker can be. Bending the peaks is heard less than cutting them off.
float Soften(float sample)
{
    constexpr float kBend = 0.6f, kMost = 0.79f;
    constexpr float kRoom = kMost - kBend;
    const float over = std::abs(sample) - kBend;
    // The curve leaves 0.6 with the slope of the straight part, so there is no kink, and stays
    // within 0.79: a sample of 1 becomes 0.6 + 0.19 * tanh(0.4 / 0.19), about 0.784.
    return over <= 0 ? sample : std::copysign(kBend + kRoom * std::tanh(over / kRoom), sample);
}

}  // namespace

void SoundCore::Glide::To(float to, int frames)
{
    target = to;
    // Starts from wherever the value is now, so a new target in mid-glide makes no jump. `frames`
    // must not be 0.
    step = (to - value) / static_cast<float>(frames);
    left = frames;
}

float SoundCore::Glide::Next()
{
    if (left == 0)
        return value;
    // The last step sets the target itself, so rounding errors don't remain: from 1 to 0 in 4
    // frames gives 0.75, 0.5, 0.25, 0.
    value = --left == 0 ? target : value + step;
    return value;
}

void SoundCore::Glide::Skip(int frames)
{
    const int steps = std::min(frames, left);
    left -= steps;
    value = left == 0 ? target : value + step * static_cast<float>(steps);
}

// All groups are made here, so that adding one later allocates nothing on the audio thread.
SoundCore::SoundCore() : groups_(kGroups) {}

bool SoundCore::Push(const SoundCommand& command)
{
    // Both counters only grow; their difference is the number of orders waiting, and the remainder
    // gives the place. The acquire makes sure the reader is done with the place, and the release
    // shows it the complete order.
    const std::uint64_t at = written_.load(std::memory_order_relaxed);
    if (at - read_.load(std::memory_order_acquire) == kRing)
        return false;
    ring_[at % kRing] = command;
    written_.store(at + 1, std::memory_order_release);
    return true;
}

void SoundCore::Obey(const SoundCommand& command)
{
    using Type = SoundCommand::Type;
    switch (command.type) {
        case Type::AddGroup:
            groups_[command.target].parent = static_cast<int>(command.number);
            groupCount_ = std::max(groupCount_, command.target + 1);
            return;
        case Type::GroupVolume:
            groups_[command.target].volume.To(command.left);
            return;
        case Type::GroupLowPass:
            groups_[command.target].lowPass.Set(command.left);
            return;
        case Type::GroupFilters:
            groups_[command.target].filters = static_cast<const SoundFilters*>(command.pointer);
            return;
        case Type::Pause:
            pausing_ = command.number != 0;
            running_.To(pausing_ ? 0.0f : 1.0f);
            return;
        case Type::Width:
            width_.To(command.left);
            return;
        default:
            break;
    }

    Voice& voice = voices_[command.target];
    if (command.type == Type::Start) {
        voice = Voice();
        voice.play = command.play;
        voice.active = true;
        voice.now = *static_cast<const SoundStart*>(command.pointer);
        voice.at = voice.now.position;
        voice.step = voice.now.pitch * voice.now.samples->rate / SoundMixer::kRate;
        voice.left.Jump(voice.now.left);
        voice.right.Jump(voice.now.right);
        voice.lowPass.Reset(voice.now.lowPass);
        // In the middle of a clip the first sample is a step. One that was planned follows on another without a gap.
        if (voice.now.position > 0 && voice.now.start <= now_) {
            voice.fade.Jump(0);
            voice.fade.To(1, kFadeFrames);
        }
        reports_[command.target].position.store(voice.at, std::memory_order_relaxed);
        return;
    }
    // An ended voice keeps its play number, so both have to be checked.
    if (!voice.active || voice.play != command.play)
        return;
    switch (command.type) {
        case Type::Stop:
            // A voice that sounds goes on until its fade is over and `RenderVoice` ends it; one
            // that hasn't begun has nothing to fade.
            voice.stopping = true;
            voice.fade.To(0, kFadeFrames);
            if (!voice.started)
                End(command.target);
            break;
        case Type::StartAt:
            if (!voice.started)
                voice.now.start = static_cast<std::int64_t>(command.number);
            break;
        case Type::EndAt:
            voice.now.end = static_cast<std::int64_t>(command.number);
            break;
        case Type::Position:
            voice.at = command.number;
            voice.leapt = voice.started;
            reports_[command.target].position.store(voice.at, std::memory_order_relaxed);
            break;
        case Type::Gains:
            // Before the first sample nothing can click, so the volume is set at once rather than
            // gliding in audibly.
            if (voice.started) {
                voice.left.To(command.left);
                voice.right.To(command.right);
            } else {
                voice.left.Jump(command.left);
                voice.right.Jump(command.right);
            }
            break;
        case Type::Pitch:
            voice.step = command.number * voice.now.samples->rate / SoundMixer::kRate;
            break;
        case Type::Loop:
            voice.now.loop = command.number != 0;
            break;
        case Type::WhilePaused:
            voice.now.whilePaused = command.number != 0;
            break;
        case Type::Group:
            voice.now.group = static_cast<int>(command.number);
            break;
        case Type::LowPass:
            if (voice.started)
                voice.lowPass.Set(command.left);
            else
                voice.lowPass.Reset(command.left);
            break;
        case Type::Filters:
            voice.now.filters = static_cast<const SoundFilters*>(command.pointer);
            break;
        default:
            break;
    }
}

void SoundCore::End(int slot)
{
    voices_[slot].active = false;
    // The release makes the position stored before it visible to whoever reads the end.
    reports_[slot].ended.store(voices_[slot].play, std::memory_order_release);
}

void SoundCore::Render(float* stereo, int frames)
{
    while (frames > 0) {
        // The buffers hold one block, so a longer request is split; orders take effect at the
        // beginning of each part.
        const int part = std::min(frames, kBlock);
        RenderBlock(stereo, part);
        if (stereo)
            stereo += 2 * part;
        frames -= part;
    }
}

void SoundCore::Narrow(float* stereo, int frames)
{
    for (int i = 0; i < frames; ++i) {
        // Left 1 and right 0 at a width of 0.5 become 0.75 and 0.25; the sum of both sides stays
        // the same.
        const float middle = (stereo[2 * i] + stereo[2 * i + 1]) / 2;
        const float side = (stereo[2 * i] - middle) * width_.Next();
        stereo[2 * i] = middle + side;
        stereo[2 * i + 1] = middle - side;
    }
}

void SoundCore::RenderBlock(float* stereo, int frames)
{
    std::uint64_t at = read_.load(std::memory_order_relaxed);
    for (const std::uint64_t end = written_.load(std::memory_order_acquire); at != end; ++at)
        Obey(ring_[at % kRing]);
    // Only now may `Push` write over these places, since `Obey` reads the orders where they lie.
    read_.store(at, std::memory_order_release);

    // Taken before the fade moves on, so the block in which it reaches 0 is still played and only
    // the next one stands still.
    frozen_ = pausing_ && running_.left == 0;
    for (int i = 0; i < frames; ++i)
        pause_[i] = running_.Next();
    for (int g = 0; g < groupCount_ && stereo; ++g)
        std::fill_n(groups_[g].mix.begin(), 2 * frames, 0.0f);

    for (int slot = 0; slot < kSlots; ++slot)
        if (voices_[slot].active)
            RenderVoice(slot, frames, stereo);

    // A group comes after its parent, so going backwards each one is complete before it is passed on.
    for (int g = groupCount_ - 1; g >= 0; --g) {
        Group& group = groups_[g];
        if (!stereo) {
            group.volume.Skip(frames);
            continue;
        }
        group.lowPass.Process(group.mix.data(), frames);
        if (group.filters)
            Run(*group.filters, group.mix.data(), frames);
        float* out = g == 0 ? stereo : groups_[group.parent].mix.data();
        if (g == 0)
            std::fill_n(out, 2 * frames, 0.0f);
        for (int i = 0; i < frames; ++i) {
            const float volume = group.volume.Next();
            out[2 * i] += group.mix[2 * i] * volume;
            out[2 * i + 1] += group.mix[2 * i + 1] * volume;
        }
    }
    if (!stereo)
        width_.Skip(frames);
    else if (width_.value != 1 || width_.left > 0)
        Narrow(stereo, frames);
    for (int i = 0; i < 2 * frames && stereo; ++i)
        stereo[i] = Soften(stereo[i]);
    now_ += frames;
    clock_.store(now_, std::memory_order_release);
}

int SoundCore::ReadClip(Voice& voice, float* stereo, int frames)
{
    const SoundSamples& clip = *voice.now.samples;
    const std::int64_t length = clip.Frames();
    const int channels = clip.channels;
    const bool loop = voice.now.loop;
    const auto sample = [&](std::int64_t frame, int channel) {
        if (frame < 0 || frame >= length) {
            if (!loop)
                return 0.0f;
            // Frame -1 of 100 becomes 99 and 101 becomes 1, so the curve runs on across the seam
            // of a loop.
            frame = (frame + length) % length;
        }
        const std::int16_t* values = clip.At(frame);
        return values ? static_cast<float>(values[channel]) : 0.0f;
    };

    for (int i = 0; i < frames; ++i) {
        if (voice.at >= static_cast<double>(length)) {
            if (!loop)
                return i;
            voice.at = std::fmod(voice.at, static_cast<double>(length));
        }
        const auto frame = static_cast<std::int64_t>(voice.at);
        const auto between = static_cast<float>(voice.at - static_cast<double>(frame));
        for (int c = 0; c < channels; ++c)
            stereo[2 * i + c] = kScale * (between == 0 ? sample(frame, c)
                                                       : Cubic(sample(frame - 1, c), sample(frame, c),
                                                               sample(frame + 1, c), sample(frame + 2, c), between));
        if (channels == 1)
            stereo[2 * i + 1] = stereo[2 * i];
        voice.at += voice.step;
    }
    return frames;
}

int SoundCore::SkipClip(Voice& voice, int frames)
{
    const auto length = static_cast<double>(voice.now.samples->Frames());
    // Counts as `ReadClip` would: with 100 frames, at 97 and a step of 2, it is ceil(1.5) = 2, the
    // reads at 97 and 99. A step of 0 doesn't reach the end and mustn't divide.
    if (!voice.now.loop && voice.step > 0)
        frames = std::clamp(static_cast<int>(std::ceil((length - voice.at) / voice.step)), 0, frames);
    voice.at += voice.step * frames;
    if (voice.now.loop && voice.at >= length)
        voice.at = std::fmod(voice.at, length);
    return frames;
}

void SoundCore::MixVoice(Voice& voice, int begin, int end, int frames)
{
    float* out = scratch_.data();
    // Whatever lies outside the stretch, or past the end of the clip, stays silent; the filters
    // below still run over the whole block.
    std::fill_n(out, 2 * frames, 0.0f);
    const int read = ReadClip(voice, out + 2 * begin, end - begin);
    for (int i = begin; i < begin + read; ++i) {
        const float fade = voice.fade.Next() * (voice.now.whilePaused ? 1 : pause_[i]);
        out[2 * i] *= voice.left.Next() * fade;
        out[2 * i + 1] *= voice.right.Next() * fade;
    }
    if (voice.leapt) {
        voice.leapt = false;
        // The difference is added to what follows and shrinks by 2 percent a frame: from 0.5 to
        // -0.1 it is 0.6, so the first sample is still 0.5, and after 240 frames less than a
        // hundredth of it is left.
        voice.jump = {voice.last[0] - out[2 * begin], voice.last[1] - out[2 * begin + 1]};
    }
    if (voice.jump[0] != 0 || voice.jump[1] != 0) {
        for (int i = begin; i < end; ++i)
            for (int side = 0; side < 2; ++side) {
                out[2 * i + side] += voice.jump[side];
                voice.jump[side] *= 0.98f;
            }
        if (std::abs(voice.jump[0]) + std::abs(voice.jump[1]) < 1e-5f)
            voice.jump = {};
    }
    // Taken before the filters, since a leap is also hidden before them.
    voice.last = {out[2 * end - 2], out[2 * end - 1]};

    voice.lowPass.Process(out, frames);
    if (voice.now.filters)
        Run(*voice.now.filters, out, frames);
    float* mix = groups_[voice.now.group].mix.data();
    for (int i = 0; i < 2 * frames; ++i)
        mix[i] += out[i];
}

void SoundCore::RenderVoice(int slot, int frames, bool isHeard)
{
    Voice& voice = voices_[slot];
    if (frozen_ && !voice.now.whilePaused) {
        // It is silent already, so it needn't wait for its fade.
        if (voice.stopping)
            return End(slot);
        // The plan moves along, so that sections of music still meet.
        if (!voice.started && voice.now.start > now_)
            voice.now.start += frames;
        if (voice.now.end > 0)
            voice.now.end += frames;
        return;
    }

    int begin = 0;
    if (!voice.started) {
        if (voice.now.start >= now_ + frames)
            return;
        // With the clock at 1000 and a start at 1200 it begins 200 frames into the block; a start
        // that has passed, or 0, gives 0.
        begin = static_cast<int>(std::max<std::int64_t>(voice.now.start - now_, 0));
    }
    int end = frames;
    if (voice.now.end > 0 && voice.now.end < now_ + frames)
        end = static_cast<int>(std::max<std::int64_t>(voice.now.end - now_, 0));
    // Nothing is left to play, as when the end was moved to a time gone by.
    if (end <= begin)
        return End(slot);
    if (!voice.started) {
        voice.started = true;
        reports_[slot].started.store(voice.play, std::memory_order_release);
    }

    if (isHeard) {
        MixVoice(voice, begin, end, frames);
    } else {
        const int read = SkipClip(voice, end - begin);
        // Keeps the glides where they would be if the voice had been mixed.
        for (Glide* glide : {&voice.left, &voice.right, &voice.fade})
            glide->Skip(read);
        voice.leapt = false;
    }

    const double length = static_cast<double>(voice.now.samples->Frames());
    const bool over = !voice.now.loop && voice.at >= length;
    // A looping clip may stand past its end until the next read wraps it, so the remainder is
    // reported: 100.5 of 100 is 0.5.
    reports_[slot].position.store(over ? length : std::fmod(voice.at, length), std::memory_order_relaxed);
    const bool cut = voice.now.end > 0 && voice.now.end <= now_ + frames;
    if (over || cut || (voice.stopping && voice.fade.left == 0))
        End(slot);
}

}  // namespace engine
