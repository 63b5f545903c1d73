#pragma once

#include <string>
#include <vector>

#include "foundation/Events.h"
#include "game/cards/ICardPlayedTrigger.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Switch.h"
#include "game/yard/items/NonDogEntity.h"

namespace Scrumble {

/// Bends a rule of the game until some cards were played, or waits for that and then does one thing. `ChallengeManager`
/// brings one after the other.
///
/// It works on the card that shows it, which lies beside the yard; it counts as one of the yard's entities but has no
/// body there. Switched off, it also sits on every other card of its kind and does nothing: only `StartChallenge` may
/// listen or switch anything.
///
/// Each stands in a file of its own in `challenges`. Texts and pictures are found by its id.
class Challenge : public NonDogEntity,
                  public IMiniCardImageResource,
                  public ICardPlayedTrigger,
                  public Tamsel::IEventOrigin {
public:
    struct Events {
        /// The player sees what comes now.
        struct ChallengeRevealed : Tamsel::IEvent {
            Ref<Card> card;
            Ref<Challenge> challenge;
            bool isContinued = false;  ///< from a saved run, which has counted it already
        };
    };

    int CardCounter = 0;  ///< cards played since it began
    int place = 0;        ///< among those that run side by side

    virtual int CardTarget() const { return 5; }
    int CardsLeft() const { return CardTarget() - CardCounter; }

    void StartChallenge();
    bool HasStarted() const { return bool(thisCard); }

    /// It came from a hand: it begins beside the yard.
    void PlayCard() override;

    /// The name of its class in small letters, for most.
    std::string ID() const override;
    std::vector<std::string> CardKeywords() const override { return {ID()}; }
    std::string Description() const override;
    std::string OuterFill() const override { return "cards/challenge/" + ID() + "/large"; }
    std::string Yard() const override { return OuterFill(); }
    std::string Mini() const override { return "cards/challenge/" + ID() + "/mini"; }
    std::string Corner() const override { return "CardArt/Cards/card_corner_challenge_" + ID(); }
    std::string InnerImage() const override { return {}; }
    std::string InnerBorder() const override { return {}; }
    std::string OuterBorder() const override { return {}; }
    bool InnerVisualsEnabled() const override { return false; }

    float TooltipWidth() const override { return 290; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override { return TooltipTextColour(); }
    SpritePtr TooltipInner() const override;
    SpritePtr TooltipOuter() const override;
    int TooltipAddedOuterPadding() const override { return -4; }

protected:
    Ref<Card> thisCard;  ///< set once it has started

    virtual void OnChallengeStart() {}
    /// Comes once for each start. What it holds is given back by itself.
    virtual void OnChallengeDestroy() {}
    /// A card is being played. Usually the challenge ends with the last one that counts.
    virtual void OnCardPlayed(Card& card);
    /// What it has waited for.
    virtual void OnTargetReached(Card& lastCard) {}

    void Hold(Switch& other) { held_.Hold(other); }
    /// At the end of the frame: the card that is being played still comes under it.
    void End() { DestroyYardEntity(this); }
    /// The smallest dog of the deck becomes another card.
    static void TurnSmallestDog(Card& lastCard, const CardDataPtr& look);

    void OnCreate() override;
    void OnDestroy() override;

private:
    void CountCard(Ref<Card> card);

    Holdings held_;
};

/// All of them, for the registry.
ComponentFamily ChallengeFamily();

}  // namespace Scrumble
