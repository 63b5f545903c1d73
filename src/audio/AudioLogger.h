#pragma once

#include <string>
#include <vector>

#include "audio/AudioAsset.h"

namespace Sonwick {

struct AudioLog {
    std::string Message;
    double DSPTime = 0;
    int FrameCount = 0;
    std::string AssetName, ObjName;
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
    int TotalAdded() const { return totalAdded_; }  ///< since the beginning, or since it was cleared

private:
    std::vector<AudioLog> logs_;
    std::size_t first_ = 0, count_ = 0;
    int totalAdded_ = 0;
};

/// What the audio engine is doing, line by line: how many voices are heard, and each of them with its volume.
std::vector<std::string> DescribeVoices();

}  // namespace Sonwick
