#pragma once

#include <string>
#include <vector>

#include "audio/AudioAsset.h"

namespace Sonwick {

/// Something that happened to a sound.
struct AudioLog {
    AudioLog() = default;
    AudioLog(std::string text, double dspTime = 0, int frameCount = 0, const AudioAsset* asset = nullptr,
             const engine::Tracked* object = nullptr);

    std::string Message;
    double DSPTime = 0;
    int FrameCount = 0;
    engine::Ref<const AudioAsset> Asset;
    engine::Ref<const engine::Tracked> Obj;
    std::string ObjName;  ///< still known when the object has gone
};

/// The last so many things that happened to sounds, the oldest first.
class AudioLogger {
public:
    explicit AudioLogger(int size) : logs_(std::size_t(size > 0 ? size : 1)) {}

    bool Recording = true;

    void Add(AudioLog log);
    void Clear();
    const AudioLog& operator[](int index) const { return logs_[(first_ + std::size_t(index)) % logs_.size()]; }
    int Size() const { return int(logs_.size()); }
    int Count() const { return int(count_); }
    bool IsFull() const { return count_ == logs_.size(); }
    int TotalAdded() const { return totalAdded_; }  ///< since the beginning, or since it was cleared

private:
    std::vector<AudioLog> logs_;
    std::size_t first_ = 0, count_ = 0;
    int totalAdded_ = 0;
};

}  // namespace Sonwick
