/*
 * Checks how a key turns into a text: it is looked for in the current language, then in the
 * fallback, and ends as an error text if both lack it. The fixture reads a German and an English
 * language from JSON and lists them in a manager, and the tests choose among them with Initialise
 * or SetLanguage. The last two tests cover languages that borrow texts from another manager and
 * data that names its assets by path.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/json/Json.h"
#include "engine/objects/World.h"
#include "engine/text/Font.h"
#include "foundation/localisation/Localisation.h"

namespace {

using namespace Tamsel;

class Localisation : public testing::Test {
protected:
    Localisation()
    {
        // The first two keys differ only in case, which makes them duplicates, and one key is
        // missing from the German data.
        const char* english = R"({"title": "English", "isoKey": "en", "LocalKeys": [
            {"type": "LocalisationKVP", "key": "card.title", "value": "Card"},
            {"type": "LocalisationKVP", "key": "CARD.Title", "value": "Second"},
            {"type": "LocalisationKVP", "key": "only.english", "value": "Here"},
            {"type": "LocalisationKVP", "key": "empty", "value": "Not empty"}]})";
        const char* german = R"({"title": "Deutsch", "isoKey": "de", "LocalKeys": [
            {"type": "LocalisationKVP", "key": "card.title", "value": "Karte"},
            {"type": "LocalisationKVP", "key": "empty", "value": ""}]})";
        EXPECT_TRUE(engine::ReadJson(german, de, "german"));
        EXPECT_TRUE(engine::ReadJson(english, en, "english"));
        // The order matters: German comes first and is what an unknown language ends up with.
        manager.languages = {&de, &en};
    }

    // The languages are declared before the manager that points to them, so they are destroyed
    // after it.
    LocalisationLanguage de{"german"}, en{"english"};
    LocalisationManager manager;
};

TEST_F(Localisation, FindsTextsInTheLanguageAndItsFallback)
{
    manager.Initialise("de", "en");
    EXPECT_EQ(manager.GetValue("Card.TITLE"), "Karte");
    EXPECT_EQ(manager.GetValue("only.english"), "Here");
    // An empty text counts as found, so the English one isn't used in its place.
    EXPECT_EQ(manager.GetValue("empty"), "");
    EXPECT_EQ(manager.GetValue("nowhere"), "LOC_ERROR");
    std::string value = "old";
    EXPECT_FALSE(manager.TryGetValue("nowhere", value));
    // A failed search clears the old value instead of leaving it.
    EXPECT_EQ(value, "");

    EXPECT_TRUE(manager.SetLanguage("English"));
    EXPECT_EQ(manager.GetValue("card.title"), "Card") << "the first of two with the same key";
    // A name that fits no language is refused and the current one stays. Title and asset name both
    // work, as "English" and "german" show.
    EXPECT_FALSE(manager.SetLanguage("DE"));
    EXPECT_EQ(manager.Current(), &en);
    EXPECT_TRUE(manager.SetLanguage("german"));
    EXPECT_EQ(manager.Current(), &de);
    EXPECT_EQ(manager.ValidLanguages().size(), 2u);
}

TEST_F(Localisation, TakesTheFirstLanguageForAnUnknownOne)
{
    manager.Initialise("fr", "en");
    // These checks depend on their order. The fallback is still English here; the first lookup
    // finds no language for "fr", takes German, and makes it the fallback as well.
    EXPECT_EQ(manager.Fallback(), &en);
    EXPECT_EQ(manager.GetValue("card.title"), "Karte");
    EXPECT_EQ(manager.Fallback(), &de);
    LocalisationManager empty;
    empty.Initialise("en", "en");
    EXPECT_EQ(empty.GetValue("card.title"), "LOC_ERROR");
}

TEST_F(Localisation, BorrowsTextsOfAnotherService)
{
    manager.Initialise("en", "en");
    LocalisationLanguage borrower("borrower");
    LocalisationKeyReference known, unknown;
    // An empty owner combined with a plain address gives a shared pointer that never deletes,
    // which is needed because the fixture owns the manager.
    known.manager = unknown.manager = std::shared_ptr<LocalisationManager>(std::shared_ptr<void>(), &manager);
    known.id = "card.title";
    unknown.id = "nowhere";
    // Empty entries have to be passed over in a search.
    borrower.localKeys = {nullptr, &known, &unknown};
    std::string value;
    EXPECT_TRUE(borrower.TryGetValue("card.title", value));
    EXPECT_EQ(value, "Card");
    // The borrowed key exists here, so the search succeeds, even though the other manager has no
    // text for it.
    EXPECT_TRUE(borrower.TryGetValue("nowhere", value));
    EXPECT_EQ(value, "MISSING");

    // A key added after the first lookups must be found too, so a lookup table made earlier can't
    // be relied on unchanged.
    borrower.localKeys.Add(std::make_shared<LocalisationKVP>("late", "Later"));
    EXPECT_TRUE(borrower.TryGetValue("late", value));
    EXPECT_EQ(value, "Later");
}

TEST_F(Localisation, IsReadFromTheAssets)
{
    engine::World world;
    engine::Assets::AddTo(world);
    const auto english = std::make_shared<LocalisationLanguage>("english");
    english->localKeys.Add(std::make_shared<LocalisationKVP>("key", "Text"));
    // The asset has to be registered before the JSON is read, as the data only names its path.
    engine::Assets::Add("Languages/english", {}, english);
    LocalisationManager read;
    EXPECT_TRUE(engine::ReadJson(R"({"Languages": ["Languages/english"], "fallbackFont": null})", read, "test"));
    // No call to Initialise came before, and the text is still found.
    EXPECT_EQ(read.GetValue("key"), "Text");

    const std::shared_ptr<engine::Font> font = engine::Font::Load("assets/fonts/Nunito-ExtraBold.ttf");
    engine::Assets::Add("fonts/own", {}, font);
    LocalisationLanguage own;
    EXPECT_TRUE(engine::ReadJson(R"({"title": "Own", "fontAsset": "fonts/own"})", own, "test"));
    // The language shares the loaded font and doesn't get a copy.
    EXPECT_EQ(own.fontAsset, font);
}

}  // namespace
