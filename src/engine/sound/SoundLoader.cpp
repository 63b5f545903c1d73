/*
 * Runs jobs one after another on a thread of its own, which the first Add starts; jobs that have
 * time wait until the other queue is empty.
 */
#include "engine/sound/SoundLoader.h"

#include <utility>

namespace engine {

SoundLoader& SoundLoader::Get()
{
    static SoundLoader loader;
    return loader;
}

void SoundLoader::Add(std::function<void()> job, bool hasTime)
{
    std::scoped_lock lock(mutex_);
    (hasTime ? laterJobs_ : jobs_).push_back(std::move(job));
    if (!thread_.joinable())
        thread_ = std::jthread([this](std::stop_token stop) { Run(stop); });
    wake_.notify_one();
}

void SoundLoader::Run(std::stop_token stop)
{
    std::unique_lock lock(mutex_);
    while (wake_.wait(lock, stop, [this] { return !jobs_.empty() || !laterJobs_.empty(); })) {
        // Jobs may still be queued here; they are left undone when the loader ends.
        if (stop.stop_requested())
            return;
        auto& jobs = jobs_.empty() ? laterJobs_ : jobs_;
        std::function<void()> job = std::move(jobs.front());
        jobs.pop_front();
        // Without this, Add would block for as long as the job runs.
        lock.unlock();
        job();
        job = nullptr;  // what it held may take a while to free
        lock.lock();
    }
}

}  // namespace engine
