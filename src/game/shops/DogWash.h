#pragma once

#include <vector>

#include "game/cards/CardDropZone.h"
#include "game/catalogue/Switch.h"
#include "game/interface/InputEvents.h"
#include "game/shops/Shop.h"

namespace engine {
class CanvasGroup;
class ParticleSystem;
class Selectable;
}  // namespace engine

namespace Scrumble {

/// A place on a card of the tub where a tool can be let go of.
class DogWashCardDropZone final : public CardDropZone {
public:
    Ref<Card> card;

private:
    void OnStart() override;
};

/// The dogs in the tub: dealt by the wash, and only there to be worked on.
class DogWashSelection final : public HorizontalCardHolder {
public:
    using HorizontalCardHolder::DrawCard;
    Card* DrawCard(CardDataPtr dog) override;

private:
    void OnStart() override {}
    void OnFrame(float seconds) override;
    void Swap(int) override {}
};

/// The reward of a goal: three dogs of the player's deck sit in the tub, and one of three tools works on all of them.
class DogWash final : public Shop {
public:
    static constexpr float THIRD_PAMPER_CHANCE = 0.3f;

    // -- switched by tags
    static inline Switch AllowAllChoices;       ///< all three tools may be used
    static inline Switch ForceMiniaturePamper;  ///< one tool makes dogs Miniature
    static inline Switch ForceSnip;             ///< the third tool always cuts
    static inline Switch StinkySoap;            ///< the traits on offer are bad ones

    // -- set by the panel
    Ref<HorizontalCardHolder> playerCardSelection;
    Ref<engine::ParticleSystem> BubblesParticles;
    Ref<engine::Selectable> exitButton;
    Ref<SceneObject> hint;
    Ref<engine::CanvasGroup> panelGroup;  ///< closes the panel to touches once a tool is used

    std::vector<Ref<DogWashCardDropZone>> dropZones;

    void BuildTargetedShop();
    void AddDropZonesToCards();
    void CloseDogWash();

    std::string ID() const override { return "dogwash"; }
    void DrawHand() override;

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;
    bool PutDown(Card& tool) override;
    void Swap(int) override {}

private:
    void OnUIElementHover(IUIElement* element, InputEvents::EventState state);
    bool IsRowOfDogs(const IUIElement* element) const;
    bool IsTub(const IUIElement* element) const;
    bool IsOverTub(const Card& card) const;
    void Splash(Card& card, bool isPutDown);
    static void DropIntoTub(Card& tool);
    void ApplyTool(Card& tool);
    void LetDeckAnswer(bool answers);
    Task<void> CloseWhenDone();

    DeckAssetPtr filteredPlayerCards_;
    bool hintTellsOfAll_ = false;
    bool dogsLookUp_ = false;  ///< a tool is over them
};

/// "uipanel/dogwash"
void BuildDogWash(SceneObject& root);

}  // namespace Scrumble
