/*
 * Gathers values from odds, cards, components, settings and fonts in one table of strings and
 * compares them in a loop at the end. The initialisers run from top to bottom before the first
 * comparison, and lambdas that are called on the spot supply the entries that need several steps.
 * A mismatch names its entry and does not keep the rest from being compared.
 */
#include <fmt/format.h>

#include "engine/assets/Assets.h"
#include "engine/text/Font.h"
#include "game/TestMatch.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsShopOdds.h"
#include "game/yard/traits/Trait.h"

using namespace Scrumble;

/// Small things that nobody would notice for a long time.
TEST(Values, AreWhatTheyWere)
{
    // The library and the settings used below belong to this match, which is set up but not
    // started.
    TestMatch match({.starts = false});
    const CardDataPtr uncommon = CardData::ForTag(*Constants::GetComponent("Big Paw"));
    const struct {
        const char* what;
        std::string value, expected;
    } cases[] = {
        {"odds of the sixth tier",
         [] {
             std::string odds;
             // The shortest form of each weight with a blank after it, hence the blank at the end
             // of the expected text. Index 5 is the sixth tier.
             for (const Tamsel::Rarity& odd : Constants::ShopOdds::CardChancePerTier[5])
                 odds += fmt::format("{:g} ", odd.value);
             return odds;
         }(),
         "0.15 0.1 0.2 0.2 0.2 0.15 0 0 0 0 0 0 0 0 "},
        {"key of a tag's picture, which saves carry", uncommon->Image(), "Big Paw"},
        {"weight of an uncommon tag", fmt::format("{:g}", uncommon->Rarity().value), "24"},
        {"what it sells for", std::to_string(Constants::ShopOdds::Costs::GetSellValue(*uncommon)), "10"},
        {"order of traits with the same priority",
         [&] {
             SceneObject& card = match.runtime.world.Create("card");
             // The three have equal priorities, so sorting must leave them in the given order. An
             // unstable or alphabetical sort would put Barky first or mix them.
             Constants::AddComponents(card, {"Timid", "Barky", "Cool"}, false);
             std::string traits;
             for (const Trait* trait : card.GetAll<Trait>())
                 traits += trait->Keyword() + " ";
             return traits;
         }(),
         "Timid Barky Cool "},
        {"what a won deck unlocks",
         [&] {
             DeckAsset deck;
             deck.unlockOnWin = "dogtag.present";
             // Winning writes the unlock to the settings of the match's manager, where the next
             // line looks for it.
             deck.OnWin(IDeck::Difficulty::Easy);
             return std::string(match.manager().settings->HasUnlock("dogtag.present") ? "unlocked" : "locked");
         }(),
         "unlocked"},
        {"the font after a change of language",
         [] {
             const auto usual = engine::Assets::LoadNow<engine::Font>("fonts/text");
             const auto special = engine::Assets::LoadNow<engine::Font>("fonts/title");
             // English has no font of its own and relies on the fallback, while Dutch brings one.
             Tamsel::LocalisationLanguage english("english"), dutch("dutch");
             dutch.fontAsset = special;
             Tamsel::LocalisationManager manager;
             manager.fallbackFont = usual;
             manager.languages = {&english, &dutch};
             manager.Initialise("english", "english");
             std::string fonts = manager.currentFont == usual ? "usual " : "other ";
             manager.SetLanguage("dutch");
             fonts += manager.currentFont == special ? "special " : "other ";
             // Going back matters as much as going there: the special font must not stay when the
             // language has none.
             manager.SetLanguage("english");
             return fonts + (manager.currentFont == usual ? "usual" : "other");
         }(),
         "usual special usual"},
    };
    for (const auto& [what, value, expected] : cases)
        EXPECT_EQ(value, expected) << what;
}
