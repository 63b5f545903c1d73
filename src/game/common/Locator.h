#pragma once

#include <memory>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

#include "game/Engine.h"

namespace engine {
class Font;
class Text;
}  // namespace engine

namespace Tamsel {
class ILocalisationManager;
}

namespace Scrumble {

class ChallengeManager;
class GameManager;
class GuideManager;
class IScrumblePlatform;
class InputManager;
class ParticleManager;
class Player;
class SceneRoot;
class ScrumbleCamera;
class UITooltipCanvas;

enum class GameOverCause { Overflow = 1, Victory = 2 };

/// Where everybody finds the running game: `Scrumble::Instance().Player()->Money()`.
class Locator {
public:
    // -- Set by whoever they name
    Ref<Scrumble::SceneRoot> SceneRoot;
    Ref<Scrumble::ChallengeManager> ChallengeManager;
    Ref<UITooltipCanvas> Tooltips;
    Ref<Scrumble::GuideManager> GuideManager;
    Tamsel::ILocalisationManager* Localisation = nullptr;
    Ref<SceneObject> BucketTransform, DropTransform, PlayableTransform;

    // -- Null before the game manager is there; the run record lives as long as it does
    GameManager* Manager() const;
    Scrumble::Player* Player() const;
    InputManager* Input() const;
    ParticleManager* Particles() const;
    ScrumbleCamera* Camera() const;
    IScrumblePlatform* Platform() const;

    /// The player is in a shop, a panel is open, or the guide is speaking.
    bool IsPaused() const;
    bool IsActive() const;  ///< a run is being played
    bool GameOver() const;
    bool GameWon() const;

    /// In world units; all zero while the place is unknown.
    Rect BucketArea() const;
    Rect DropArea() const;
    Rect PlayableArea() const;
    /// Drawn from the free generator.
    Vector3 RandomTopPlayablePosition() const;

    // -- The run's generator: every choice that matters, one draw per statement. New code draws its chance here.
    std::uint32_t Random() const;
    void SetRandom(std::uint32_t seed);
    float RandomValue();              ///< 0 to 1, never 1
    int RandomInt(int min, int max);  ///< never `max`, unless both are equal
    float RandomFloat(float min, float max);
    /// One of the list; a list that is empty gives an empty one and takes no draw.
    template <class T>
    T RandomItem(const std::vector<T>& list)
    {
        return list.empty() ? T() : list[std::size_t(RandomInt(0, int(list.size())))];
    }

    /// Ends the run, once.
    void TriggerGameOver(GameOverCause cause);
    /// Goes on playing after a win.
    void ActivateEndlessMode();

    // -- Texts. "{0}", "{1}" … stand for the substitutions.
    using Texts = std::vector<std::string>;
    bool TryGetLocalisedString(std::string_view id, std::string& value, const Texts& substitutions = {}) const;
    /// "LOC_ERROR" when no language has it.
    std::string GetLocalisedString(std::string_view id, const Texts& substitutions = {}) const;
    std::string FormatString(std::string_view format, const Texts& substitutions = {}) const;
    /// Shows the text of the id, or else the id itself, in the font of the language.
    bool UpdateLocalisedComponent(engine::Text& text, std::string_view id, const Texts& substitutions = {}) const;
    std::shared_ptr<engine::Font> GetFont() const;
    std::shared_ptr<engine::Font> GetFallbackFont() const;
    std::shared_ptr<engine::Font> GetFallbackFontThin() const;

    /// A line in the log that says how far the run is, and all the values.
    template <class... Values>
    void Log(const Values&... values) const
    {
        std::ostringstream line;
        ((line << values << ' '), ...);
        LogLine(nullptr, line.str());
    }
    template <class... Values>
    void LogFrom(const engine::Tracked& who, const Values&... values) const
    {
        std::ostringstream line;
        ((line << values << ' '), ...);
        LogLine(&who, line.str());
    }

    /// A new platform object; the game manager keeps it.
    static std::unique_ptr<IScrumblePlatform> GetPlatform();
    /// Forgets everything, at the start of the program.
    void Initialize();
    void InitialiseFromManager(GameManager& manager);

private:
    void LogLine(const engine::Tracked* who, const std::string& text) const;
    static Rect AreaOf(const Ref<SceneObject>& place);
};

Locator& Instance();

}  // namespace Scrumble
