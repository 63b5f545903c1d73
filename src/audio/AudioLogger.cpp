#include "audio/AudioLogger.h"

#include <fmt/format.h>

#include "audio/AudioManager.h"
#include "audio/assets/AudioConfig.h"
#include "audio/assets/SoundCue.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"

namespace Sonwick {

void AudioLogger::Add(AudioLog log)
{
    if (!Recording)
        return;
    if (count_ < logs_.size()) {
        logs_[(first_ + count_++) % logs_.size()] = std::move(log);
    } else {
        logs_[first_] = std::move(log);
        first_ = (first_ + 1) % logs_.size();
    }
    ++totalAdded_;
}

void AudioLogger::Clear()
{
    logs_.assign(logs_.size(), {});
    first_ = count_ = 0;
    totalAdded_ = 0;
}

std::vector<std::string> DescribeVoices()
{
    const AudioManager* manager = AudioManager::Instance();
    if (!manager)
        return {};
    const auto& playing = manager->Pool().PlayingControllers();
    const std::size_t heard = manager->Pool().ActuallyPlayingControllers().size();
    const int sources = manager->Config().SourcePoolSize;
    std::vector<std::string> lines{fmt::format("[Audio GUI Debug] real: {} / {}, virtual: {} / {}", heard, sources,
                                               playing.size() - heard, manager->Config().ControllerPoolSize - sources),
                                   fmt::format("[DSP Clock]: {:.3f}", AudioClock::DSPTime())};
    for (const AudioSourceController* voice : playing) {
        const std::string name = voice->Cue() ? voice->Cue()->Name() : "";
        lines.push_back(fmt::format(fmt::runtime(voice->HasSource() ? "● {:.2f} | {}" : "● {:.2f} | ({})"),
                                    voice->FinalVolume(), name));
    }
    return lines;
}

}  // namespace Sonwick
