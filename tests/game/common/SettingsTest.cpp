#include <gtest/gtest.h>

#include "audio/AudioManager.h"
#include "game/TestMatch.h"

using namespace Scrumble;
using engine::Files;

namespace {

std::string SettingsFile(const char* name)
{
    return Files::Join(Files::PersistentFolder(), std::string("data/") + name);
}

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
    settings.musicVolume = 1;
    settings.local.SelectedDifficultyIndex = 0;
    settings.TryLoad();
    EXPECT_EQ(settings.musicVolume, 0.25f);
    EXPECT_EQ(settings.local.SelectedDifficultyIndex, 2);
    EXPECT_TRUE(settings.HasSeenGuideEvent("intro.1"));

    Write(SettingsFile("settings.global"), R"({"Version": "1.00", "MusicVolume": 0.5})");
    settings.TryLoad();
    EXPECT_EQ(settings.musicVolume, 1);
    EXPECT_FALSE(settings.local.SelectedDogGroup);
    EXPECT_FALSE(settings.HasSeenGuideEvent("intro.1"));
}

TEST(Settings, VolumesReachTheirGroups)
{
    TestMatch match({.starts = false});
    match.manager().settings->sfxVolume = 0.5f;
    match.manager().settings->musicVolume = 0.25f;
    using Sonwick::AudioManager;
    EXPECT_EQ(AudioManager::GetAudioSettingsVolume(Sonwick::AudioSettingsGroupType::UI)->Value(), 0.5f);
    EXPECT_EQ(AudioManager::GetAudioSettingsVolume(Sonwick::AudioSettingsGroupType::Music)->Value(), 0.25f);
    EXPECT_EQ(match.runtime.mixer.FindGroup("Music").Volume(), 1) << "or it would count twice";
}

TEST(Settings, PricesHaveTheirColours)
{
    SettingsAsset settings;
    for (int i = 0; i < 12; ++i)
        settings.priceColorRanges.push_back({float(i), 0, 0, 1});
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
    settings.unlocks.MarkAsSeen("trait.odd");
    EXPECT_FALSE(settings.AddUnlock("trait.odd"));
    settings.unlocks.UpdatePlayCounter(true);
    settings.unlocks.UpdatePlayCounter(false);
    match.Frame();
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
