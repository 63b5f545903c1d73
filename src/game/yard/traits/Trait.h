#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/ICardComponent.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/run/ISnapshotTarget.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

class CardData;
class Memory;
class YardEntity;
struct TraitRow;

/// All traits, by name.
ComponentFamily TraitFamily();

/// A quality of a dog, named by a keyword on its record. It works on the object of a body in the yard; switched off, it
/// also sits on cards, where it only explains itself.
///
/// A new trait says what it does, and stands in the table of traits:
///
///     class Cuddly final : public Trait {
///         void FixedUpdateTrait() override;  // every physics step, unless it is `triggered`
///     };
class Trait : public Component,
              public virtual ITooltipItem,
              public ITooltipSprite,
              public ITooltipSpriteAddress,
              public ITooltipValidator,
              public ITooltipColours,
              public ICardComponentKeywords,
              public virtual IUnlockable,
              public ISnapshotTarget {
public:
    bool triggered = false;  ///< has done its one act; saved with the card

    std::string Keyword() const;
    virtual bool IsGoodBehaviour() const;

    /// The body that it works on; null on a card.
    YardEntity* ThisEntity() const;
    bool ThisEntityHasFleas() const;
    bool QueuedForDestruction() const { return queuedForDestruction_; }

    // -- what happens to it

    virtual void UpdateTrait() {}       ///< every frame
    virtual void FixedUpdateTrait() {}  ///< every physics step
    virtual void TriggerTrait() { triggered = true; }
    virtual void OnTraitAdded();
    virtual void OnTraitRemoved();
    virtual void OnEntitySpawned() { SetVFX(true); }
    /// What only the dog itself has in a saved yard. One that is made of it, by a merge or a card, begins anew.
    virtual void RememberInYard(Memory& memory) {}

    // -- how the dog shows it

    virtual std::string MiniatureSuffix() const { return "_miniature"; }
    virtual std::string RoyalSuffix() const { return "_royal"; }
    virtual std::string StandardSuffix() const { return "_standard"; }
    virtual SceneObject* FindVFXObject(std::string_view key) const;
    /// False if there is nothing to show.
    virtual bool SetVFX(bool active);

    // -- how it explains itself

    std::string ID() const override { return Keyword(); }
    std::string UnlockID() const override;
    std::string Title() const override;
    std::string Description() const override;
    SpritePtr Sprite() const override;
    virtual SpritePtr LargeIcon() const;
    std::string SpriteAddress() const override;
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override { return Color::Clear(); }
    float TooltipWidth() const override { return 236; }
    Scrumble::TabSide TabSide() const override { return Scrumble::TabSide::Left; }
    std::string TabText() const override;
    Vector2 TabSize() const override;
    Color TabColor() const override;
    Color TabTextColor() const override;
    std::vector<std::string> Keywords() const override { return {Keyword()}; }
    /// Grey beside fleas, as they disable it.
    ValidationState Validate(std::span<const ITooltipItem* const> items) const override;

    // -- giving traits to an object

    /// Null if there is no such trait.
    static Trait* AddTraitFromKeyword(SceneObject& object, std::string_view keyword, bool beginEnabled);
    /// Without telling the dog, which therefore doesn't react. `AddBehaviourLate` is for those that have to come after
    /// all others, which is fleas.
    static void AddBehaviour(SceneObject& object, std::string_view keyword, bool beginEnabled);
    static void AddBehaviourLate(SceneObject& object, std::string_view keyword, bool beginEnabled);
    /// Empty for a class that is none.
    static std::string_view KeywordOf(std::type_index trait);
    /// Those among the keywords that are traits, fleas last.
    static void AddTraitsFromKeywords(SceneObject& object, const std::vector<std::string>& keywords, bool beginEnabled);
    /// On the dogs of the yard, then on the cards of the player's hand.
    template <class T>
    static std::vector<T*> FindTraitsAnywhere()
    {
        std::vector<T*> found;
        for (SceneObject* object : ObjectsWithTraits())
            for (T* trait : object->GetAll<T>())
                found.push_back(trait);
        return found;
    }

protected:
    SceneObject* VFX() const { return vfx_.Get(); }
    void Remember(Memory& memory) override;

    // The usual ways of showing it while it is switched on.
    void OnEnable() override { SetVFX(true); }
    void OnDisable() override { SetVFX(false); }

private:
    static std::vector<SceneObject*> ObjectsWithTraits();
    const TraitRow& Row() const;

    mutable const TraitRow* row_ = nullptr;
    mutable Ref<YardEntity> entity_;
    Ref<SceneObject> vfx_;
    bool queuedForDestruction_ = false;
};

}  // namespace Scrumble
