#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "engine/sound/SoundMixer.h"

namespace Sonwick {

/// Plays one song at a time. The next one comes in on a bar line, and they cross-fade for a bar.
class MusicManager final : public engine::Component {
public:
    /// Null until the game has started.
    static MusicManager* Instance() { return instance_.Get(); }
    static void ResetStatics() { instance_ = nullptr; }

    /// A sound of the global bank. What plays already goes on.
    void PlaySong(std::string_view name);
    void Stop();

protected:
    void OnCreate() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;

private:
    struct Song {
        engine::SoundSource source;
        double start = 0;  ///< both in seconds of the audio clock
        double end = 0;    ///< when its fade begins; 0 while nobody follows
        float fadeIn = 0, fadeOut = 0;
    };
    void Leave(double when, float fade);

    static inline engine::Ref<MusicManager> instance_;
    std::string playing_;
    std::vector<Song> songs_;
};

/// Starts a song when its panel appears.
class MusicTrigger final : public engine::Component {
public:
    std::string song;

protected:
    void OnEnable() override;
};

}  // namespace Sonwick
