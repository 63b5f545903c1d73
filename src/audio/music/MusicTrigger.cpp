/*
 * Asks the music manager for a section again and again until that section plays or a later request
 * takes over.
 */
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
        Ask(music);
}

// No routine: a card asks as it appears, before it is active.
engine::Task<void> MusicTrigger::Ask(std::shared_ptr<MusicSection> music)
{
    constexpr double kMilliseconds = 250;
    // The newest number wins: an older loop finds after its wait that lastWish has moved on, and
    // ends.
    const int wish = ++MusicManager::lastWish;
    while (wish == MusicManager::lastWish) {
        // Looked up anew in each round, so a request made before there is a manager waits for one.
        MusicManager* manager = MusicManager::Instance();
        if (manager && manager->MusicIsPlaying() && manager->SongPlaying() == music)
            co_return;
        if (manager)
            manager->PlaySong(music);
        co_await engine::RealMilliseconds(kMilliseconds);
    }
}

}  // namespace Sonwick
