/*
 * Checks what the settings and unlocks keep between sessions, and what players are told of it. The
 * settings live in two files, a global and a local one; tests change values, save or write a file
 * by hand, disturb the values in memory and load again. The unlock tests also play whole runs,
 * since finished runs raise the counters that open groups of decks, and listen for the events that
 * announce them. Screen and resolutions are static, so a test that changes them has to put them
 * back.
 */
#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "engine/view/Screen.h"
#include "game/TestMatch.h"
#include "game/unlocks/Unlocks.h"

using namespace Scrumble;
using engine::Files;

namespace {

std::string SettingsFile(const char* name)
{
    return Files::Join(Files::PersistentFolder(), std::string("data/") + name);
}

// The old file is deleted first, so that the text given is all the file holds.
void Write(const std::string& path, std::string_view text)
{
    Files::Delete(path);
    Files::WriteNew(path, text);
}

}  // namespace

TEST(Settings, AreSavedAndOldOnesStartAnew)
{
    TestMatch match({.starts = false, .effects = true});
    SettingsAsset& settings = *match.manager().settings;
    EXPECT_TRUE(Files::Exists(SettingsFile("settings.global")));
    EXPECT_FALSE(Files::Exists(SettingsFile("settings.local"))) << "nothing of it was changed yet";

    settings.musicVolume = 0.25f;
    settings.local.SelectedDifficultyIndex = 2;
    settings.local.SelectedDogGroup = true;
    settings.AddGuideEvent("intro.1");
    settings.SaveAll();
    match.Frame();
    // Without these changes the checks below would pass even if TryLoad did nothing.
    settings.musicVolume = 1;
    settings.local.SelectedDifficultyIndex = 0;
    settings.TryLoad();
    EXPECT_EQ(settings.musicVolume, 0.25f);
    EXPECT_EQ(settings.local.SelectedDifficultyIndex, 2);
    EXPECT_TRUE(settings.HasSeenGuideEvent("intro.1"));

    // A file of version 1.00 is not taken over: the volume returns to 1 instead of 0.5. The local
    // choices and the guide events are dropped as well, although only the global file was
    // replaced.
    Write(SettingsFile("settings.global"), R"({"Version": "1.00", "MusicVolume": 0.5})");
    settings.TryLoad();
    EXPECT_EQ(settings.musicVolume, 1);
    EXPECT_FALSE(settings.local.SelectedDogGroup);
    EXPECT_FALSE(settings.HasSeenGuideEvent("intro.1"));
}

TEST(Settings, ChoicesFromAFileStayWithinTheirLists)
{
    TestMatch match({.starts = false});
    match.expectsErrors = true;
    SettingsAsset& settings = *match.manager().settings;
    // With a single language in the list, the index 7 written below can only end at 0.
    EXPECT_EQ(settings.languages.values, std::vector<std::string>{"English"});
    Write(SettingsFile("settings.global"),
          R"({"Version": "1.01", "CollarIndex": 99, "LanguageIndex": 7, "PaletteIndex": -4})");
    Write(SettingsFile("settings.local"),
          R"({"SelectedDeckIndex": 40, "SelectedDifficultyIndex": 5, "ScreenMode": 8})");
    settings.TryLoad();
    // Numbers beyond a list end at its nearest edge: collar 99 and deck 40 at the last entry,
    // palette -4 at 0, difficulty 5 at 2. Screen mode 8 is no known mode and becomes
    // FullScreenWindow.
    EXPECT_EQ(settings.collar, settings.collars.ItemCount() - 1);
    EXPECT_EQ(settings.language, 0);
    EXPECT_EQ(settings.palette, 0);
    EXPECT_EQ(settings.local.SelectedDeckIndex, int(Decks::All().size()) - 1);
    EXPECT_EQ(settings.local.SelectedDifficultyIndex, 2);
    EXPECT_EQ(settings.local.ScreenMode(), SettingsAsset::LocalSettings::FullScreenMode::FullScreenWindow);
}

TEST(Settings, KnowTheScreenAndTheLanguageInUse)
{
    TestMatch match({.starts = false});
    SettingsAsset& settings = *match.manager().settings;
    // Kept for the end of the test, where the screen gets its old size back.
    const engine::Vector2 size = engine::Screen::Size();
    engine::Screen::SetResolutions({{1920, 1080, 60}, {1280, 720, 60}, {1280, 720, 50}, {640, 480, 60}});
    engine::Screen::SetSize(1280, 720);

    Tamsel::LocalisationManager& texts = *match.manager().localisationManager;
    const auto german = std::make_shared<Tamsel::LocalisationLanguage>("german");
    german->title = "Deutsch";
    german->isoKey = "de";
    texts.languages.items.push_back(std::shared_ptr<Tamsel::ILocalisationLanguage>(german));
    texts.SetLanguage("de");
    // Without the global file there is no stored choice, so loading takes up the language in use.
    // German was added after English and thus has index 1.
    Files::Delete(SettingsFile("settings.global"));
    settings.TryLoad();
    EXPECT_EQ(settings.language, 1) << "the player has chosen nothing, so the device has";
    std::string shown;
    EXPECT_TRUE(settings.languages.TryGetTargetItem("", shown));
    EXPECT_EQ(shown, "Deutsch");

    // Four resolutions were given, but 1280 by 720 counts once despite its two refresh rates. The
    // smallest comes first, although it was given last. The assertion stops the test before the
    // list is indexed.
    ASSERT_EQ(settings.local.resIndex.ItemCount(), 3);
    EXPECT_EQ(settings.local.resIndex.resolutions[0].width, 640);
    using Mode = SettingsAsset::LocalSettings::FullScreenMode;
    settings.local.resIndex.SetValue(1);
    settings.local.SetScreenMode(Mode::Windowed);
    settings.SaveAll();
    match.Frame();
    // Windowed is stored as the number 3. The search includes the space after the colon, so it
    // also depends on how the file is laid out.
    EXPECT_NE(Files::Read(SettingsFile("settings.local")).find("\"ScreenMode\": 3"), std::string::npos);
    // Switching to English first means that the German found after loading must come from the
    // saved choice.
    texts.SetLanguage("en");
    settings.TryLoad();
    EXPECT_EQ(settings.local.resIndex.Value(), 1);
    EXPECT_EQ(settings.local.ScreenMode(), Mode::Windowed);
    EXPECT_EQ(texts.Current()->IsoKey(), "de") << "the choice holds from the start";

    texts.languages.items.pop_back();
    texts.SetLanguage("en");
    engine::Screen::SetResolutions({});
    engine::Screen::SetSize(int(size.x), int(size.y));
}

TEST(Settings, VolumesReachTheirGroups)
{
    TestMatch match({.starts = false});
    match.manager().settings->sfxVolume = 0.5f;
    match.manager().settings->musicVolume = 0.25f;
    using Sonwick::AudioManager;
    // The UI group follows the volume for effects, and Music has its own. The mixer group itself
    // has to stay at 1.
    EXPECT_EQ(AudioManager::GetAudioSettingsVolume(Sonwick::AudioSettingsGroupType::UI)->Value(), 0.5f);
    EXPECT_EQ(AudioManager::GetAudioSettingsVolume(Sonwick::AudioSettingsGroupType::Music)->Value(), 0.25f);
    EXPECT_EQ(match.runtime.mixer.FindGroup("Music").Volume(), 1) << "or it would count twice";
}

TEST(Settings, PricesHaveTheirColours)
{
    SettingsAsset settings;
    // Each colour carries its own index in the red channel, so the colour returned tells which
    // range was chosen.
    for (int i = 0; i < 12; ++i)
        settings.priceColorRanges.push_back({float(i), 0, 0, 1});
    // Pairs of price and expected range, set on both sides of some borders: 4 is still in range 2
    // and 5 in range 3, 499 in 10 and 500 in 11. Negative prices share the first range, and
    // anything above 500 stays in the last.
    const std::pair<int, int> cases[] = {{-3, 0}, {0, 0}, {1, 1}, {4, 2}, {5, 3}, {499, 10}, {500, 11}, {9999, 11}};
    for (const auto& [price, index] : cases)
        EXPECT_EQ(settings.GetPriceColor(price).r, float(index)) << price;
}

TEST(Unlocks, AreKeptAndAnnouncedOnce)
{
    TestMatch match({.starts = false});
    SettingsAsset& settings = *match.manager().settings;
    EXPECT_TRUE(settings.AddUnlock("trait.cool"));
    EXPECT_FALSE(settings.AddUnlock("trait.cool"));
    // Being marked as seen is enough: adding the same unlock later counts as nothing new.
    settings.unlocks.MarkAsSeen("trait.odd");
    EXPECT_FALSE(settings.AddUnlock("trait.odd"));
    // A win raises both counters, a loss only the play counter, which makes one win in two plays.
    settings.unlocks.UpdatePlayCounter(true);
    settings.unlocks.UpdatePlayCounter(false);
    match.Frame();
    // Clears the values in memory but not the saved ones, which TryLoad has to bring back. The
    // test never calls SaveAll itself; it only lets a frame pass.
    settings.unlocks.Reset(false);
    settings.TryLoad();
    EXPECT_TRUE(settings.HasUnlock("trait.cool"));
    EXPECT_EQ(settings.unlocks.winCounter, 1);
    EXPECT_EQ(settings.unlocks.playCounter, 2);

    // The first deck stands in the group that everybody has.
    EXPECT_TRUE(Decks::All().front()->IsUnlocked());
    std::vector<std::string> announced;
    const engine::Subscription listener = GameEvents::AddListener<IUnlockable::OnUnlock>([&](auto& event) {
        announced.push_back(event.unlock->UnlockID());
        return ListenerResponse::Continue;
    });
    // Emptied so that "base" is new again. The check then runs twice, yet the unlock may be
    // announced only once.
    settings.unlocks.unlocks.clear();
    settings.AddUnlock("base");
    settings.CheckNewUnlocks();
    settings.CheckNewUnlocks();
    // The player closes the panel, and the next one hears of it.
    ASSERT_TRUE(match.WaitFor([] { return FrontPanel() == "unlocks"; }));
    UIPanel::ExitActivePanel();
    match.Advance(0.1);
    EXPECT_EQ(announced, std::vector<std::string>{"base"});
}

TEST(Unlocks, ComeWithTheRunsPlayedAndWon)
{
    TestMatch match({.starts = false});
    SettingsAsset& settings = *match.manager().settings;
    std::vector<std::string> announced;
    const engine::Subscription listener = GameEvents::AddListener<IUnlockable::OnUnlock>([&](auto& event) {
        // Unlocks that aren't groups are passed over, so the lists compared below name groups
        // alone.
        if (dynamic_cast<IUnlockableGroup*>(event.unlock))
            announced.push_back(event.unlock->UnlockID());
        return ListenerResponse::Continue;
    });
    const auto open = [] {
        std::vector<std::string> decks;
        for (const DeckAssetPtr& deck : Decks::Unlocked())
            decks.push_back(deck->ID().substr(8));
        return decks;
    };
    // Several panels can follow one another, so this goes on until no further one comes to the
    // front in time.
    const auto closePanels = [&] {
        while (match.WaitFor([] { return FrontPanel() == "unlocks"; }, 2)) {
            UIPanel::ExitActivePanel();
            match.Advance(0.2);
        }
    };
    EXPECT_EQ(Decks::All().size(), engine::Assets::Find({"deck"}).size());
    EXPECT_EQ(open(), std::vector<std::string>{"FirstLitter"});

    match.Start();
    match.Leave();
    EXPECT_EQ(settings.unlocks.playCounter, 0) << "leaving counts for nothing";
    // A lost run counts as played and opens the first play group, which brings MallDogs.
    match.Start();
    Instance().TriggerGameOver(GameOverCause::Overflow);
    match.Leave();
    closePanels();
    EXPECT_EQ(open(), (std::vector<std::string>{"FirstLitter", "MallDogs"}));
    // The exchange also empties the list, so the second run starts with no announcements.
    EXPECT_EQ(std::exchange(announced, {}), std::vector<std::string>{"unlock.play1"});

    // After the reset a single victory earns both groups, for the win and for the play, and the
    // win is announced first.
    settings.unlocks.Reset(false);
    match.Start();
    Instance().TriggerGameOver(GameOverCause::Victory);
    match.Leave();
    closePanels();
    EXPECT_EQ(open(), (std::vector<std::string>{"FirstLitter", "MallDogs", "OverlyKeen"}));
    EXPECT_EQ(announced, (std::vector<std::string>{"unlock.win1", "unlock.play1"}));

    std::vector<IUnlockable*> brings;
    IUnlockableGroup::GetNestedUnlockables("unlock.win1", brings);
    ASSERT_FALSE(brings.empty());
    EXPECT_EQ(brings.front()->UnlockID(), "deck.overlykeen");

    // A counter from a file that somebody has touched.
    settings.unlocks.playCounter = 2000000000;
    // The counter is close to 2147483647, the largest 32-bit int, and must still open the play
    // groups. The single win isn't enough for the second win group.
    settings.unlocks.TestCounterUnlocks();
    EXPECT_TRUE(settings.HasUnlock("unlock.play10"));
    EXPECT_FALSE(settings.HasUnlock("unlock.win2"));
}
