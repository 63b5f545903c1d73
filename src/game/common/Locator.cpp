/*
 * Gives the whole program one object through which it reaches the running game: the manager, the
 * player record, areas of the scene, chance, the end of a run and its texts. Most accessors ask
 * the game manager anew at each call and fall back to null, false or zero without one, so results
 * should be checked and not kept. InitialiseFromManager has to run before texts can be looked up.
 * A looked-up text passes through FormatString, which joins words first and fills in the
 * substitutions last.
 */
#include "game/common/Locator.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/System.h"
#include "engine/base/TypeName.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "foundation/Game.h"
#include "foundation/localisation/Localisation.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/ScrumblePlatform.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/rules/ChallengeManager.h"
#include "game/rules/DeckBehaviour.h"
#include "game/rules/disciplines/Rock.h"
#include "game/run/GameManager.h"
#include "game/run/GameSnapshot.h"
#include "game/unlocks/Achievements.h"
#include "game/unlocks/Decks.h"

namespace Scrumble {

namespace {

constexpr std::string_view kNoBreakSpace = "\xC2\xA0";

// Searches on behind the inserted text, so a replacement that contains the pattern isn't replaced
// again. The pattern must not be empty, since that would be found at every position without end.
void ReplaceAll(std::string& text, std::string_view from, std::string_view to)
{
    for (std::size_t at = text.find(from); at != std::string::npos; at = text.find(from, at + to.size()))
        text.replace(at, from.size(), to);
}

/// Words joined by no-break spaces are wrapped, so that the layout keeps them on one line.
std::string KeepTogether(const std::string& text)
{
    std::string result;
    std::size_t start = 0;
    while (start < text.size()) {
        // With no further separator, min turns npos into the length of the text, so the last word
        // ends there.
        const std::size_t end = std::min(text.find_first_of(" \t\r\n", start), text.size());
        std::string word = text.substr(start, end - start);
        // Only what has words on both sides of each such space counts.
        const auto isJoined = [&] {
            const std::size_t at = word.find(kNoBreakSpace);
            return at != std::string::npos && at > 0 && at + kNoBreakSpace.size() < word.size();
        };
        if (isJoined()) {
            // Inside the tag plain spaces are enough: "10&nbsp;points" has its entity turned into
            // a no-break space by FormatString and leaves here as "<nobr>10 points</nobr>".
            ReplaceAll(word, kNoBreakSpace, " ");
            word = "<nobr>" + word + "</nobr>";
        }
        result += word;
        // The separator is copied as it was, so line breaks and runs of spaces survive.
        if (end < text.size())
            result += text[end];
        start = end + 1;
    }
    return result;
}

}  // namespace

Locator& Instance()
{
    static Locator locator;
    return locator;
}

void Locator::Initialize()
{
    *this = Locator();
}

void Locator::InitialiseFromManager(GameManager& manager)
{
    Tamsel::Game::manager = &manager;
    // Only borrowed: the manager keeps the object, so this pointer must not be used once the
    // manager has let go of it.
    Localisation = manager.localisationManager.get();
    if (Localisation)
        Localisation->Initialise(engine::System::LanguageCode(), "en");
    SharedVariables::ForgetListeners();
}

std::unique_ptr<IScrumblePlatform> Locator::GetPlatform()
{
    return std::make_unique<Scrumble::Platform::Android>();
}

GameManager* Locator::Manager() const
{
    return GameManager::Instance();
}

Scrumble::Player* Locator::Player() const
{
    return Manager() ? Manager()->Player() : nullptr;
}

InputManager* Locator::Input() const
{
    return Manager() ? Manager()->InputManager.Get() : nullptr;
}

ParticleManager* Locator::Particles() const
{
    return Manager() ? Manager()->ParticleManager.Get() : nullptr;
}

ScrumbleCamera* Locator::Camera() const
{
    return GameManager::ScrumbleCamera();
}

IScrumblePlatform* Locator::Platform() const
{
    // Null also when the manager's platform isn't an IScrumblePlatform, so having a manager is no
    // guarantee of a result.
    return Manager() ? dynamic_cast<IScrumblePlatform*>(Manager()->Platform()) : nullptr;
}

bool Locator::IsPaused() const
{
    return Manager() && Manager()->IsPaused();
}

bool Locator::IsActive() const
{
    return GameManager::IsActive();
}

bool Locator::GameOver() const
{
    return Player() && Has(Player()->State(), GameState::GameOver);
}

bool Locator::GameWon() const
{
    return Player() && Player()->GameWon;
}

// The upright box around the four corners in world space. A turned place gets a box larger than
// itself: a square of side 1 turned by 45 degrees gives one of about 1.41.
Rect Locator::AreaOf(const Ref<SceneObject>& place)
{
    if (!place || !place->Rect())
        return {};
    const Rect local = place->Rect()->LocalRect();
    // Starts inside out, so that the first corner replaces both limits.
    Vector2 min{1e9f, 1e9f}, max{-1e9f, -1e9f};
    for (const Vector2 corner :
         {local.Min(), Vector2{local.XMax(), local.y}, local.Max(), Vector2{local.x, local.YMax()}}) {
        const Vector3 world = place->ToWorld(Vector3(corner));
        min = {std::min(min.x, world.x), std::min(min.y, world.y)};
        max = {std::max(max.x, world.x), std::max(max.y, world.y)};
    }
    return Rect::MinMax(min, max);
}

Rect Locator::BucketArea() const
{
    return AreaOf(BucketTransform);
}

Rect Locator::DropArea() const
{
    return AreaOf(DropTransform);
}

Rect Locator::PlayableArea() const
{
    return AreaOf(PlayableTransform);
}

Vector3 Locator::RandomTopPlayablePosition() const
{
    const Rect area = PlayableArea();
    // Doesn't touch the run's generator: a draw from that one would shift all later choices of the
    // run.
    return {engine::Sparkle::RandomFloat(area.XMin(), area.XMax()), area.YMax(), 0};
}

// --- Chance

std::uint32_t Locator::Random() const
{
    return Player() ? Player()->random.state : 0;
}

// Together with Random() this lets a caller put the generator back to an earlier state. Without a
// player nothing happens.
void Locator::SetRandom(std::uint32_t state)
{
    if (Player())
        Player()->random.state = state;
}

float Locator::RandomValue()
{
    return GameManager::RandomValue();
}

int Locator::RandomInt(int min, int max)
{
    return GameManager::RandomInt(min, max);
}

float Locator::RandomFloat(float min, float max)
{
    return GameManager::RandomFloat(min, max);
}

// --- The end of a run

void Locator::TriggerGameOver(GameOverCause cause)
{
    // A run that is being left is saved already, and goes on from there.
    if (!Player() || GameOver() || GameEvents::AbortGameplayToken().IsCancelled())
        return;
    Scrumble::Player& player = *Player();
    // A run is won once. Ending it again, in endless mode, would leave it over without a postcard.
    if (cause == GameOverCause::Victory && player.GameWon)
        return;
    // Set before anything else is told, so that a further call from one of the steps below ends at
    // the first check.
    player.SetState(GameState::GameOver);
    SettingsAsset* settings = Settings::Instance();

    if (cause == GameOverCause::Overflow) {
        GameSnapshot::DeleteAutosave(*Manager());
        // Losing in endless mode comes after a win that was counted already, so it isn't counted
        // as a loss too.
        if (!player.GameWon && settings)
            settings->unlocks.UpdatePlayCounter(false);
    } else if (cause == GameOverCause::Victory) {
        player.GameWon = true;
        if (player.DeckBehaviour)
            player.DeckBehaviour->OnWin();
        else if (const DeckAssetPtr deck = Decks::Find(player.startingDeckID))
            deck->OnWin(player.targetDifficulty);  // its rule couldn't be made
        if (settings)
            settings->unlocks.UpdatePlayCounter(true);
        Achievements::Unlock(Achievements::ACH_WIN_1);
        Achievements::Increment(Achievements::STAT_WINS);
        // The predicate accepts every Rock, so a single one is enough.
        if (YardEntity::HasEntityComponent<Rock>([](Rock&) { return true; }))
            Achievements::Unlock(Achievements::ACH_WEIRD_ROCK);
        Decks::UpdateUniqueWinAchievement();
    }
    // Comes last for both causes, so the manager finds the state, the win flag and the counters up
    // to date.
    Manager()->OnGameOver(cause);
}

void Locator::ActivateEndlessMode()
{
    if (!Player() || Player()->EndlessMode)
        return;
    // Set first, so that a second call, even from within the steps below, changes nothing.
    Player()->EndlessMode = true;
    Manager()->ActivateEndlessMode();
    if (ChallengeManager)
        ChallengeManager->PlayRandomChallenge();
    GameEvents::Post(Tamsel::Game::Event::EndlessModeStarted());
}

// --- Texts

std::string Locator::FormatString(std::string_view format, const Texts& substitutions) const
{
    std::string text(format);
    if (text.empty())
        return text;
    ReplaceAll(text, "{Player.ActiveGroup}", Player() ? Player()->activeGroup : "group1");
    // Has to come before KeepTogether, which looks for the real character and not for the entity.
    // Substitutions are filled in later, so their own entities and spaces stay untouched.
    ReplaceAll(text, "&nbsp;", kNoBreakSpace);
    text = KeepTogether(text);

    // One walk, so that a value that holds braces itself stays as it is.
    std::string result;
    for (std::size_t at = 0; at < text.size();) {
        // Without a closing brace the number stays empty and the brace is copied like any other
        // character.
        const std::size_t end = text[at] == '{' ? text.find('}', at) : std::string::npos;
        const std::string number = end == std::string::npos ? std::string() : text.substr(at + 1, end - at - 1);
        // At most three digits, so stoi can't overflow and throw.
        const bool isNumber = !number.empty() && number.size() < 4 &&
                              std::all_of(number.begin(), number.end(), [](char c) { return c >= '0' && c <= '9'; });
        // A number without a substitution stays visible: "{0} of {1}" with only "3" given becomes
        // "3 of {1}".
        if (isNumber && std::size_t(std::stoi(number)) < substitutions.size()) {
            result += substitutions[std::size_t(std::stoi(number))];
            at = end + 1;
        } else {
            // Moves on by one character only, so a placeholder right behind a stray brace still
            // counts: "{{0}" with "7" becomes "{7".
            result += text[at++];
        }
    }
    return result;
}

// On failure the value is left as it was, which UpdateLocalisedComponent relies on to show the id
// instead.
bool Locator::TryGetLocalisedString(std::string_view id, std::string& value, const Texts& substitutions) const
{
    std::string found;
    if (Localisation && Localisation->TryGetValue(id, found)) {
        value = FormatString(found, substitutions);
        return true;
    }
    engine::Log::Warning("ScrumbleInstance.TryGetLocalisedString - " + std::string(id) +
                         " - could not find localised string with this ID!");
    return false;
}

std::string Locator::GetLocalisedString(std::string_view id, const Texts& substitutions) const
{
    return FormatString(Localisation ? Localisation->GetValue(id) : "LOC_ERROR", substitutions);
}

bool Locator::UpdateLocalisedComponent(engine::Text& text, std::string_view id, const Texts& substitutions) const
{
    if (const std::shared_ptr<engine::Font> font = GetFont())
        text.style.font = font;
    std::string value(id);
    // Looked up without substitutions, which leaves "{0}" in place for the FormatString below;
    // that way an id shown as it is gets them too. An empty id skips the lookup and its warning.
    const bool found = !id.empty() && TryGetLocalisedString(id, value);
    text.SetText(FormatString(value, substitutions));
    return found;
}

std::shared_ptr<engine::Font> Locator::GetFont() const
{
    // The cast gives null both for no localisation and for one of another class, and the font is
    // then null as well.
    const auto* manager = dynamic_cast<const Tamsel::LocalisationManager*>(Localisation);
    return manager ? manager->currentFont : nullptr;
}

std::shared_ptr<engine::Font> Locator::GetFallbackFont() const
{
    const auto* manager = dynamic_cast<const Tamsel::LocalisationManager*>(Localisation);
    return manager ? manager->fallbackFont : nullptr;
}

std::shared_ptr<engine::Font> Locator::GetFallbackFontThin() const
{
    const auto* manager = dynamic_cast<const Tamsel::LocalisationManager*>(Localisation);
    return manager ? manager->fallbackFontThin : nullptr;
}

void Locator::LogLine(const engine::Tracked* who, const std::string& text) const
{
    std::string line;
    if (IsActive()) {
        // Player() is used unchecked, so IsActive() may be true only while there is a player.
        line = fmt::format("Round: {} / Cards Played: {}  ::  ", Player()->HandsPlayed(), Player()->TotalCardsPlayed());
        if (who)
            line += engine::TypeName(*who) + ": ";
    }
    engine::Log::Info(line + text, who ? who->Id() : 0);
}

}  // namespace Scrumble
