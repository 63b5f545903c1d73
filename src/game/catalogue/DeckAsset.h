#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/events/Event.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/catalogue/ScriptableListCardData.h"
#include "game/unlocks/IDeck.h"

namespace Scrumble {

struct ComponentClass;

/// A deck: one of those to choose from, or that of the run, which is a copy of the chosen one.
class DeckAsset : public engine::Asset, public IDeck, public ITooltipItem, public ITooltipColours {
public:
    DeckAsset() = default;
    explicit DeckAsset(std::string name) { SetName(std::move(name)); }

    std::string unlockID;  ///< "{0}" stands for the name
    std::string title, description;
    std::string lockedDescriptionKey = "deck.description.locked";
    int order = 100;
    bool difficultiesEnabled = true;
    std::string unlockOnWin;  ///< unlocked by winning with this deck, at any difficulty
    ScriptableListCardData cards;
    int startingMoney = 0;
    std::vector<CardDataPtr> tags;
    std::string deckBehaviour;  ///< class of the deck's rule
    SpritePtr cardBack, cardIcon, cardParticle;
    mutable Color primaryColor = Color::Clear(), textColor = Color::Clear();  ///< clear: not chosen yet
    engine::Event<> OnDeckUpdate;                                             ///< a card came or went

    std::string ID() const override { return Name(); }
    std::string UnlockID() const override;
    std::string Title() const override;
    std::string Description() const override;
    SpritePtr Backing() const override { return cardBack; }
    SpritePtr Icon() const override { return cardIcon; }
    SpritePtr Particle() const { return cardParticle; }
    Color PrimaryColor() const override;
    Color TextColor() const;
    ScriptableListCardData& Cards() override { return cards; }
    const ScriptableListCardData& Cards() const override { return cards; }
    int Order() const override { return order; }
    bool DifficultiesEnabled() const override { return difficultiesEnabled; }
    int StartingMoney() const { return startingMoney; }
    const std::vector<CardDataPtr>& Tags() const { return tags; }

    float TooltipWidth() const override { return 310; }
    Color TooltipBackgroundColour() const override { return PrimaryColor(); }
    Color TooltipTextColour() const override { return TextColor(); }
    Color TooltipBorderColour() const override { return Color::Clear(); }

    /// Takes over cards and looks of another deck.
    void CopyFrom(const IDeck& other);
    /// Copies of its cards, which then lead a life of their own.
    void CopyCards(const IDeck& other);
    void CopyData(const IDeck& other);

    void AddData(CardDataPtr card);
    void RemoveData(const CardData* card);
    bool ContainsID(const CardData& card) const;
    bool ContainsID(int id) const;
    bool ContainsExactly(const CardData& card) const;
    /// Gives new ids to cards that share one.
    void CleanUp();
    /// From the text form of `DeckData`. False, and nothing changed, if it can't be read.
    bool LoadFrom(std::string_view text);
    /// Notes what the win unlocks.
    void OnWin(Difficulty difficulty);
    virtual void Initialise() {}
    /// The class of its rule, or null.
    const ComponentClass* DeckBehaviourType() const;

    void Describe(Fields& f) override;
};

}  // namespace Scrumble
