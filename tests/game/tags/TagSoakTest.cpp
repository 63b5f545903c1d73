#include <cstdlib>

#include "engine/base/Random.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/tags/DogTag.h"
#include "game/yard/YardTest.h"

using namespace Scrumble;
using engine::Sparkle;

/// Random rows of five tags, while every card of the hand is thrown into the yard with one more trait. TAG_ROWS=200
/// plays as many rows; the first lines of a failure name the tags.
TEST(TagSoak, NoRowOfTagsBreaksTheGame)
{
    const char* wanted = std::getenv("TAG_ROWS");
    for (int row = 0; row < (wanted ? std::atoi(wanted) : 2); ++row) {
        TestMatch match({.difficulty = IDeck::Difficulty::Hard,
                         .seed = 100 + row,
                         .effects = row % 2 == 1,
                         .frame = row % 3 == 1 ? 1.0 / 15 : 1.0 / 60});
        const std::vector<CardComponentData>& tags = Constants::GetComponentsOfType<DogTag>();
        TagHand& collar = *match.player().tagHolder;
        std::string names;
        while (collar.HandCount() < 5) {
            const CardComponentData& tag = tags[std::size_t(Sparkle::RandomInt(0, int(tags.size())))];
            if (names.find(tag.id) != std::string::npos)
                continue;
            names += tag.id + ", ";
            collar.AddCardToHand(CardData::ForTag(tag));
        }
        SCOPED_TRACE("row " + std::to_string(row) + ": " + names);
        for (int i = 0; i < 60 && !Instance().GameOver(); ++i) {
            if (!match.player().Hand().empty() && !Instance().IsPaused()) {
                Card& card = *match.player().Hand()[0];
                const auto& traits = Constants::Traits::AllBehaviourKeys();
                if (card.Data()->Behaviours().size() < 4)
                    card.Data()->AddBehaviour(traits[std::size_t(Sparkle::RandomInt(0, int(traits.size())))]);
                NonPlayerCardManager::Instance()->AutoPlayFromHand(&card, nullptr, 0.2f);
            }
            match.Advance(0.7);
        }
        while (row % 2 == 0 && collar.HandCount() > 0) {
            collar.SellCard(*collar.cardsInHand[0]);
            match.Frame();
        }
        match.Leave();
        EXPECT_EQ(Locks(), 0);
    }
}
