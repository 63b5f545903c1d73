#pragma once

#include <string>
#include <vector>

#include "game/catalogue/ComponentFamily.h"
#include "game/run/ISnapshotTarget.h"
#include "game/yard/items/NonDogEntity.h"

namespace Sonwick {
class AudioAsset;
}

namespace Scrumble {

class CardToBe;

/// A punishment for a missed goal. Its card is thrown beside the yard, where the discipline acts in `OnStart`. Most act
/// once and are gone then; the others leave a small card beside the yard for as long as they last.
///
/// Each stands in a file of its own in `disciplines`. Its id is the name of its class in small letters; texts, pictures
/// and sounds are found by that. docs/assets.md lists what belongs to a new one.
class Discipline : public NonDogEntity,
                   public IMiniCardImageResource,
                   public ICardComponentKeywords,
                   public ISnapshotTarget {
public:
    Ref<Sonwick::AudioAsset> disciplineSFX;  ///< set by the template

    std::string ID() const override;
    std::vector<std::string> CardKeywords() const override { return {ID()}; }

    std::string OuterFill() const override { return "CardArt/Cards/discipline_" + ArtName(); }
    std::string Yard() const override { return OuterFill(); }
    std::string Mini() const override { return "cards/discipline/" + ArtName() + "/mini"; }
    std::string Corner() const override { return "CardArt/Cards/card_corner_discipline_" + ArtName(); }
    std::string InnerImage() const override { return {}; }
    bool InnerVisualsEnabled() const override { return false; }

    float TooltipWidth() const override { return 290; }
    Color TooltipTextColour() const override;
    SpritePtr TooltipOuter() const override;

    /// Throws one into the yard, or beside it if it does its work there.
    static void ThrowIn(const CardDataPtr& discipline, Vector3 placeOfSound);

protected:
    /// The end of the names of its pictures: "big_dinner" for BigDinner.
    virtual std::string ArtName() const;

    void OnCreate() override;
    void OnDestroy() override;

    /// Its own one and the school bell.
    void PlaySounds();
    /// It has done what it is for.
    void End() { DestroyYardEntity(this); }

    // -- for those that last
    /// A small card beside the yard, until it ends.
    void ShowReminder();
    /// Ends it when so many hands were drawn. One that is being dealt already doesn't count: it is the first to suffer.
    void LastForHands(int hands);

    /// The dogs of the draw pile, then those of the discard pile.
    static std::vector<CardToBe> DogsInPiles();
    /// Several dogs of the piles fan out around a place, one after the other, and each gets a bad trait. Then the
    /// discipline ends.
    Task<> GiveBadTraitsInDeck(int limit, Vector3 center, bool soundForEach);

private:
    static int FreePlace();
    void CountHand();

    Ref<Card> thisCard_;
    int place_ = -1;  ///< of the reminder, beside those of others that last
    int handsLeft_ = 0;
};

/// All of them, for the registry.
ComponentFamily DisciplineFamily();

}  // namespace Scrumble
