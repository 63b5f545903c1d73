#pragma once

#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace engine {

/// The thread that decodes sounds while the game goes on.
class SoundLoader {
public:
    static SoundLoader& Get();

    /// What has time waits until everything else is done.
    void Add(std::function<void()> job, bool hasTime = false);

    std::atomic<bool> inBackground = false;  ///< see `SoundClip::LoadInBackground`

private:
    void Run(std::stop_token stop);

    std::mutex mutex_;
    std::condition_variable_any wake_;
    std::deque<std::function<void()>> jobs_, laterJobs_;
    std::jthread thread_;  // last, so that it ends before what it uses
};

}  // namespace engine
