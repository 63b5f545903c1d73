#include "audio/music/MusicTrigger.h"

#include "audio/music/MusicManager.h"

namespace Sonwick {

void MusicTrigger::OnStart()
{
    if (!playOnStart)
        return;
    if (!stopMusic)
        PlaySong();
    else if (MusicManager* manager = MusicManager::Instance())
        manager->Stop();
}

void MusicTrigger::PlaySong()
{
    if (music)
        Run(&MusicTrigger::Ask);
}

engine::Task<void> MusicTrigger::Ask()
{
    constexpr double kMilliseconds = 250;
    const int request = ++lastRequest_;
    while (request == lastRequest_) {
        MusicManager* manager = MusicManager::Instance();
        if (manager && manager->MusicIsPlaying() && manager->SongPlaying() == music)
            co_return;
        if (manager)
            manager->PlaySong(music);
        co_await engine::RealMilliseconds(kMilliseconds);
    }
}

}  // namespace Sonwick
