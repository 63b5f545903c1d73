#include <algorithm>

#include "game/cards/Card.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"
#include "game/rules/Challenge.h"
#include "game/run/Player.h"

namespace Scrumble {

/// One of the tags is away, and comes back if there is still room for it.
class SkipSchool final : public Challenge, public ICardComponentKeywords {
public:
    std::string ID() const override { return "purgatory"; }
    int CardTarget() const override { return 10; }
    std::vector<std::string> CardKeywords() const override { return {"Trainer", "SkipSchool"}; }
    std::vector<std::string> Keywords() const override { return {"Tag"}; }

protected:
    void OnChallengeStart() override
    {
        Player& player = *Instance().Player();
        CardData& record = *EntityData();
        int id = 0;
        Memory::ReadFrom(record)("away", id);
        const auto stillAway = std::ranges::find(player.absentTags, id, &CardData::IDName);
        if (stillAway != player.absentTags.end()) {
            removedTag = *stillAway;
            return;
        }
        const std::vector<Ref<Card>> tags = player.tagHolder->Staying();  // one that is used up stays away for good
        if (tags.empty())
            return;
        const auto wasAway = std::ranges::find(tags, id, [](const Ref<Card>& tag) { return tag->Data()->IDName(); });
        // The last of several is never taken, unless it was away when the run was left.
        const Ref<Card>& tag =
            wasAway != tags.end() ? *wasAway : tags[std::size_t(Instance().RandomInt(0, int(tags.size()) - 1))];
        removedTag = tag->Data();
        removedTag->SaveFrom(tag.Get());  // what it knows, for when it is back
        record.OwnComponentValues();
        Memory::WriteTo(record)("away", id = removedTag->IDName());
        player.absentTags.push_back(removedTag);
        player.tagHolder->RemoveTagFromDeck(removedTag);
    }
    void OnCardPlayed(Card&) override
    {
        if (removedTag && CardsLeft() > 0)
            return;
        GiveBack();
        End();
    }

private:
    void GiveBack()
    {
        if (!removedTag)
            return;
        Player& player = *Instance().Player();
        std::erase(player.absentTags, removedTag);
        if (player.tagHolder->HasRoom())
            if (Card* card = player.tagHolder->AddCardToHand(removedTag))
                removedTag->LoadTo(*card);
        removedTag = nullptr;
    }

    CardDataPtr removedTag;
};

DEFINE_CLASS(SkipSchool)

}  // namespace Scrumble
