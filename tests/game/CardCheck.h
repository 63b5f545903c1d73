#pragma once

#include <map>
#include <string>

#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"
#include "game/run/SceneUtility.h"

/// Each card of the run lies in one place: a pile, the hand, or nowhere for as long as it flies to one of them.
class CardCheck {
public:
    /// What is wrong, once for each fault; look after every frame. What lasts only for an instant is none.
    std::string Look(const Scrumble::Player& player)
    {
        // While a run is left or begins anew, the deck is that of the next one already.
        if (Scrumble::Instance().IsPaused() || Scrumble::SceneUtility::IsChanging())
            return {};
        std::map<std::string, int> faults;
        std::string news;
        for (const std::string& fault : Faults(player)) {
            const int frames = faults_[fault] + 1;
            faults[fault] = frames;
            if (frames == (fault.ends_with(kNowhere) ? 60 * 12 : 3))
                news += (news.empty() ? "" : ", ") + fault;
        }
        faults_ = std::move(faults);
        return news;
    }

private:
    static constexpr std::string_view kNowhere = "lies nowhere";

    static std::vector<std::string> Faults(const Scrumble::Player& player)
    {
        using namespace Scrumble;
        std::vector<std::string> faults;
        const NonPlayerCardManager* mover = NonPlayerCardManager::Instance();
        if (!player.IsActive() || !player.cardHolder || !mover)
            return faults;
        const auto tell = [&](const CardData& card, const std::string& what) {
            faults.push_back(std::to_string(card.IDName()) + " " + card.BaseDogPrefab() + " " + what);
        };
        std::map<CardDataPtr, std::string> places;
        for (const CardDataPtr& card : player.Draw())
            places[card] += " draw";
        for (const CardDataPtr& card : player.Discard())
            places[card] += " discard";
        for (const Ref<Card>& card : player.Hand())
            if (card)
                places[card->Data()] += " hand";
        std::map<int, int> ids;
        for (const CardDataPtr& card : player.Deck()) {
            if (++ids[card->IDName()] == 2)
                tell(*card, "is in the deck twice");
            const std::string place = places.contains(card) ? places.extract(card).mapped() : "";
            Card* shown = nullptr;
            if (place.empty() &&
                !mover->TryFindTemporaryCard([&](const Card& other) { return other.Data() == card; }, shown))
                tell(*card, std::string(kNowhere));
            if (place.find(' ', 1) != std::string::npos)
                tell(*card, "lies in" + place);
        }
        for (const auto& [card, place] : places)
            tell(*card, "lies in" + place + ", but the deck doesn't know it");
        return faults;
    }

    std::map<std::string, int> faults_;  ///< for how many frames
};
