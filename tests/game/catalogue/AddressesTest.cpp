/*
 * Checks that names which the game builds at run time lead to real assets, texts, colours and
 * sounds. The fixture reads patterns and word sets from a JSON file, adds sets taken from the
 * game's own tables, and multiplies them out into full names. The first test looks up those names,
 * the second asks the yard's items directly for theirs, and the third walks the deck files and
 * looks for a body for their cards. Lookups whose result is dropped count on the log to fail the
 * match.
 */
#include <gmock/gmock.h>

#include "audio/SoundBank.h"
#include "engine/draw/Sprite.h"
#include "engine/json/Json.h"
#include "foundation/helpers/LowerCase.h"
#include "game/TestMatch.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/rules/Discipline.h"
#include "game/yard/items/TrainerCard.h"
#include "game/yard/traits/TraitTable.h"

using namespace Scrumble;
using engine::Assets;
using Tamsel::LowerCase;

namespace {

/// assets/addresses.json: the names that the game puts together from parts, such as "cards/{group}/{image}".
class Addresses : public testing::Test {
protected:
    // Runs before a test body makes its TestMatch, so the trait table and the deck label have to
    // be readable without a match.
    Addresses()
    {
        EXPECT_TRUE(engine::ParseJsonOrLog(engine::Files::Read(kFile), wanted, kFile));
        // An object of set name to word list. Words are appended, so a set in the file that shares
        // a name with one filled below would end up holding both lists.
        const engine::JsonValue& sets = wanted["sets"];
        for (std::size_t i = 0; i < sets.Size(); ++i)
            for (const engine::JsonValue& word : sets[i])
                words_[sets.NameAt(i)].push_back(word.AsText());
        // What the game has a list of stands in no second one.
        for (const TraitRow& trait : TraitTable()) {
            // One keyword is spelled three ways because each kind of address writes it
            // differently; "worn" comes from the look instead.
            words_["trait"].push_back(CompactID(trait.keyword));
            words_["traitKeyword"].push_back(LowerCase(trait.keyword));
            words_["traitIcon"].push_back("behaviour_" + Constants::Traits::ParseID(trait.keyword));
            words_["worn"].push_back(LowerCase(trait.look));
        }
        // The whole address becomes the word, not just its last part.
        for (const engine::AssetLocation& deck : Assets::Find({"deck"}))
            words_["deck"].push_back(LowerCase(deck.address));
    }

    /// Each pattern with every word of its sets in its place.
    std::vector<std::string> All(const engine::JsonValue& patterns) const
    {
        std::vector<std::string> names;
        for (const engine::JsonValue& pattern : patterns)
            SpellOut(pattern.AsText(), names);
        // Without this, a missing or misspelled list in the file would give the callers an empty
        // loop and a test that passes having checked nothing.
        EXPECT_FALSE(names.empty());
        return names;
    }

    engine::JsonValue wanted;

private:
    static constexpr char kFile[] = "assets/addresses.json";

    // Fills in the first set of the pattern, then calls itself for the rest, so names come out as
    // the product of the sets. With group = a, b and image = x, y, "cards/{group}/{image}" becomes
    // "cards/a/{image}" and then cards/a/x and cards/a/y, before the same for b.
    void SpellOut(const std::string& pattern, std::vector<std::string>& names) const
    {
        const std::size_t from = pattern.find('{'), to = pattern.find('}');
        // No brace is left, so the name is finished; this ends the recursion.
        if (from == std::string::npos) {
            names.push_back(pattern);
            return;
        }
        // Keeps the braces, since the whole "{group}" is what gets replaced; the lookup strips
        // them again.
        const std::string set = pattern.substr(from, to + 1 - from);
        const auto words = words_.find(set.substr(1, set.size() - 2));
        // A fatal assertion returns from this function alone, and needs it to return void. The
        // other patterns are still spelled out.
        ASSERT_NE(words, words_.end()) << "addresses.json has no set " << set;
        for (const std::string& word : words->second) {
            std::string name = pattern;
            // A set that occurs twice gets the same word in both places: "{group}/{group}" gives
            // a/a, never a/b. The search resumes where the word was put, so a word must not
            // contain its own set in braces, or this would not end.
            for (std::size_t at = from; at != std::string::npos; at = name.find(set, at))
                name.replace(at, set.size(), word);
            SpellOut(name, names);
        }
    }

    std::map<std::string, std::vector<std::string>> words_;
};

}  // namespace

// What isn't there is written down by the loader and the language service, and then fails the match.
TEST_F(Addresses, LeadToWhatTheGameAsksFor)
{
    // Nothing below plays; the match is there for its services and for turning logged errors into
    // failures.
    TestMatch match({.starts = false});
    std::vector<SpritePtr> pictures;  // held, or each would read its page anew
    for (const std::string& address : All(wanted["pictures"]))
        EXPECT_TRUE(pictures.emplace_back(Assets::LoadNow<Sprite>(address))) << address;
    for (const std::string& address : All(wanted["data"]))
        EXPECT_TRUE(engine::FindLinkedAsset(address)) << address;

    // Keyed by the atlas's address, with the patterns of the sprites it must hold as the value.
    const engine::JsonValue& atlases = wanted["atlases"];
    for (std::size_t i = 0; i < atlases.Size(); ++i) {
        const auto atlas = Assets::LoadNow<engine::SpriteAtlas>(atlases.NameAt(i));
        // Fatal, because the loop below dereferences the atlas.
        ASSERT_TRUE(atlas);
        for (const std::string& name : All(atlases[i]))
            EXPECT_TRUE(atlas->Find(name)) << atlases.NameAt(i) << " has no " << name;
    }

    // Maps a label to the kind or type that at least one asset under it must have; other assets
    // may share the label.
    const engine::JsonValue& labels = wanted["labels"];
    for (std::size_t i = 0; i < labels.Size(); ++i) {
        const std::vector<engine::AssetLocation> found = Assets::Find({labels.NameAt(i)});
        const std::string& what = labels[i].AsText();
        EXPECT_TRUE(std::ranges::any_of(found, [&](const auto& l) { return l.kind == what || l.type == what; }))
            << "no " << what << " under " << labels.NameAt(i);
    }

    const auto bank = Assets::LoadNow<Sonwick::SoundBank>("SoundBank");
    ASSERT_TRUE(bank);
    for (const std::string& name : All(wanted["sounds"]))
        EXPECT_TRUE(bank->FindAsset(name)) << name;

    // The returned text is dropped on purpose: a missing key shows only through the log.
    for (const std::string& key : All(wanted["texts"]))
        Instance().GetLocalisedString(key);
    for (const std::string& key : All(wanted["colours"]))
        Constants::GetColour(key);  // an unknown one is an error in the log
}

TEST_F(Addresses, WhatFallsIntoTheYardHasItsPicturesWordsAndSound)
{
    const TestMatch match;
    const auto bank = Assets::LoadNow<Sonwick::SoundBank>("SoundBank");
    const auto expect = [](const NonDogEntity& item, const std::string& address) {
        // An empty address passes: an item may do without a given picture, but one that it names
        // must exist.
        EXPECT_TRUE(address.empty() || Assets::Exists(address)) << item.ID() << " has no picture " << address;
    };
    for (const NonDogEntity* item : Constants::GetAllOfType<NonDogEntity>()) {
        // The picture interfaces are optional and independent, so an item can be checked for one,
        // both or neither.
        if (const auto* card = dynamic_cast<const ICardImageResource*>(item))
            for (const std::string& address : {card->OuterFill(), card->InnerImage(), card->Yard(), card->Corner()})
                expect(*item, address);
        if (const auto* card = dynamic_cast<const IMiniCardImageResource*>(item))
            expect(*item, card->Mini());
        EXPECT_TRUE(item->TooltipOuter()) << item->ID() << " has no frame for its tooltip";
        std::string text;
        // Only keys starting with "entities." are looked up; other text passes as it is.
        for (const std::string& key : {item->Title(), item->Description()})
            EXPECT_TRUE(!key.starts_with("entities.") || Instance().TryGetLocalisedString(key, text)) << key;
        // Disciplines and trainer cards need a cue, and their kind is part of its name: an item
        // with ID x needs sfx_item_x_cue. For the rest the kind stays empty and no sound is asked
        // for.
        const std::string kind = dynamic_cast<const Discipline*>(item)    ? "discipline"
                                 : dynamic_cast<const TrainerCard*>(item) ? "item"
                                                                          : "";
        EXPECT_TRUE(kind.empty() || bank->FindAsset("sfx_" + kind + "_" + item->ID() + "_cue"))
            << item->ID() << " has no sound";
    }
}

TEST_F(Addresses, EachCardOfEachDeckBecomesABody)
{
    const TestMatch match;
    // Counts the decks found, so that a folder without one can't pass unnoticed.
    int decks = 0;
    for (const auto& file : std::filesystem::directory_iterator("assets/data")) {
        engine::JsonValue assets;
        ASSERT_TRUE(engine::ParseJsonOrLog(engine::Files::Read(file.path().string()), assets, file.path().string()));
        for (const engine::JsonValue& asset : assets) {
            const auto deck = std::dynamic_pointer_cast<DeckAsset>(
                engine::FindLinkedAsset(asset["address"].AsText()).As<DeckAsset>());
            decks += deck != nullptr;
            // An asset that isn't a deck gives an empty list here, which skips the body without a
            // null deck being touched.
            for (const CardDataPtr& card : deck ? deck->Cards().Items() : std::vector<CardDataPtr>()) {
                const CardComponentData* component = Constants::GetComponent(card->BaseComponent());
                // A card without a known component counts as not played this way, and so needs a
                // yard prefab.
                const bool isPlayedAsACard =
                    component && (component->family == "DogTag" ||
                                  Constants::FindOfType<Challenge>(component->id));  // on the collar, beside the yard
                if (!isPlayedAsACard)
                    EXPECT_TRUE(AssetManager::TryGetYardPrefab(*card))
                        << deck->ID() << " has a card that becomes " << card->BaseDogPrefab()
                        << ", and nothing is so called";
            }
        }
    }
    EXPECT_GT(decks, 0);
}
