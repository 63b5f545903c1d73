/*
 * Fills a ring of fixed size with log entries and overwrites the oldest once it is full.
 */
#include "audio/AudioLogger.h"

#include <utility>

namespace Sonwick {

AudioLog::AudioLog(std::string text, double dspTime, int frameCount, const AudioAsset* asset,
                   const engine::Tracked* object)
    : Message(std::move(text)),
      DSPTime(dspTime),
      FrameCount(frameCount),
      Asset(asset),
      Obj(object),
      ObjName(object ? object->Name() : "")
{
}

void AudioLogger::Add(AudioLog log)
{
    if (!Recording)
        return;
    if (count_ < logs_.size()) {
        // With 4 slots, first_ 0 and count_ 2, the entry goes to slot 2 and count_ becomes 3.
        logs_[(first_ + count_++) % logs_.size()] = std::move(log);
    } else {
        // When full, first_ is the oldest slot; moving it on keeps index 0 the oldest.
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

}  // namespace Sonwick
