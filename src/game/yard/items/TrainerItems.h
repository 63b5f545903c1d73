#pragma once

#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Switch.h"
#include "game/yard/items/Trainer.h"

// The trainer items: most work on the dog they fall on. Each is a card and a body. A new one is a class here, a place
// in the list of `TrainerItemFamily`, an outline in the table of shapes, and its texts, pictures and sound by its id.
namespace Scrumble {

/// All of them.
ComponentFamily TrainerItemFamily();

/// Takes the dog back as a card, for one more time.
class Leish final : public Trainer {
public:
    // Written by Dog Tags.
    static inline Switch ShortLeashActive;  ///< the card has no bad traits
    static inline Switch LongLeashActive;   ///< the card goes into the deck instead of the hand

    std::string ID() const override { return "leash"; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

/// Lets a dog bark, also one that has barked already.
class Doorbell final : public Trainer {
public:
    std::string ID() const override { return "doorbell"; }
    std::vector<std::string> Keywords() const override { return {"Barky", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;

protected:
    std::string ArtName() const override { return "bell"; }
};

/// Washes off all bad traits.
class Shampoo final : public Trainer {
public:
    std::string ID() const override { return "shampoo"; }
    std::vector<std::string> Keywords() const override { return {"badtraits"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

/// Makes a dog friendly, and tells it.
class Cheese final : public Trainer {
public:
    std::string ID() const override { return "cheese"; }
    std::vector<std::string> Keywords() const override { return {"Friendly", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

/// Lets the player choose a card of the deck, in its first frame in the yard. Dogs don't mind it.
class DeckTool : public Trainer {
public:
    Color TooltipBackgroundColour() const override;
    Color TooltipBorderColour() const override;
    SpritePtr TooltipOuter() const override { return NonDogEntity::TooltipOuter(); }
    void OnDogCollisionEnter(YardEntity& dog) final {}

protected:
    /// Ends when the player has chosen, or doesn't want to.
    virtual Task<> Choose() = 0;
    virtual const char* BackgroundKey() const = 0;
    virtual const char* BorderKey() const = 0;
    void OnStart() final;

private:
    Task<> Work();
};

/// A dog of one size more.
class Ribbon final : public DeckTool {
public:
    std::string ID() const override { return "ribbon"; }

protected:
    std::string ArtName() const override { return "style"; }
    const char* BackgroundKey() const override { return "global/d_purple"; }
    const char* BorderKey() const override { return "global/d_yellow"; }
    Task<> Choose() override;
};

/// Cuts a card out of the run.
class Scissors final : public DeckTool {
public:
    std::string ID() const override { return "scissors"; }

protected:
    std::string ArtName() const override { return "trim"; }
    const char* BackgroundKey() const override { return "global/d_green"; }
    const char* BorderKey() const override { return "global/l_lime"; }
    Task<> Choose() override;
};

/// Gives a trait.
class Bone final : public Trainer {
public:
    std::string ID() const override { return "bone"; }
    std::vector<std::string> Keywords() const override { return {"Digs", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

class Stick final : public Trainer {
public:
    std::string ID() const override { return "stick"; }
    std::vector<std::string> Keywords() const override { return {"Zoomy", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

class Treat final : public Trainer {
public:
    std::string ID() const override { return "treat"; }
    std::vector<std::string> Keywords() const override { return {"ExtraGood", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

class Trimmer final : public Trainer {
public:
    std::string ID() const override { return "trimmer"; }
    std::vector<std::string> Keywords() const override { return {"Miniature", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

class Trophy final : public Trainer {
public:
    std::string ID() const override { return "trophy"; }
    std::vector<std::string> Keywords() const override { return {"Showdog", "keyword.trainer"}; }
    void OnDogCollisionEnter(YardEntity& dog) override;
};

}  // namespace Scrumble
