#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "foundation/chance/Rarity.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ICardEntity.h"
#include "game/unlocks/IUnlockable.h"

namespace Scrumble {

class Card;
class ITooltipItem;

/// One card: which one it is, how it looks, what it becomes in the yard and what it can do.
///
/// There is one record for each card, and everybody who has to do with the card holds the same one: the deck, the
/// piles, the card on the screen and the body in the yard. Make it with `std::make_shared`. Changes that others have to
/// notice are told through `GameEvents::OnCardModified`.
class CardData final : public engine::Tracked,
                       public std::enable_shared_from_this<CardData>,
                       public ICardEntity,
                       public virtual IUnlockable,
                       public Tamsel::IRarityItem {
public:
    using Values = std::map<std::string, std::string>;

    /// An empty card with a random id.
    CardData();
    CardData(int id, std::string image, std::string baseDogPrefab, std::vector<std::string> behaviours = {});
    /// Another card that is like this one, with an id of its own. Both share the saved values of their components.
    CardData(const CardData& other);
    CardData& operator=(const CardData&) = delete;
    ~CardData() override;
    CardDataPtr Copy() const;
    /// The card of a dog.
    static CardDataPtr ForDog(int size, std::vector<std::string> traits = {});
    /// The card of a Dog Tag.
    static CardDataPtr ForTag(const IComponentID& tag);

    // Each of these setters tells a change.
    int IDName() const { return idName_; }
    void SetIDName(int id);
    /// The art of the card. Without one, that of its size.
    const std::string& Image() const;
    void SetImage(std::string image);
    /// The body that it becomes: "Dog-x1" to "Dog-xK" for dogs, which gives their size too.
    const std::string& BaseDogPrefab() const { return baseDogPrefab_; }
    void SetBaseDogPrefab(std::string key);
    /// Turns it into a dog of this size, also if it was petrified.
    void SetSize(int size);
    /// A dog gets one size larger, unless it is as large as `largest` by now.
    void Promote(int largest = Constants::KING_SIZE);

    // These don't.
    /// What components remember of the card, under keys of their own.
    Values& ComponentValues() { return *componentValues_; }
    const Values& ComponentValues() const { return *componentValues_; }
    void SetComponentValues(Values values);
    /// From now on what its components remember is kept apart from the cards that this one was copied from.
    void OwnComponentValues();
    Vector3 WorldPosition() const { return worldPosition_; }
    void SetWorldPosition(Vector3 position) { worldPosition_ = position; }
    /// While it is set, changes are not told.
    bool IgnoreModification() const { return ignoreModification_; }
    void SetIgnoreModification(bool ignore) { ignoreModification_ = ignore; }

    // -- keywords, in an order that matters

    const std::vector<std::string>& Behaviours() const { return behaviours_; }
    /// Adds those that it doesn't have yet; tells one change.
    void AddBehaviour(const std::vector<std::string>& keywords);
    void AddBehaviour(std::string keyword) { AddBehaviour(std::vector<std::string>{std::move(keyword)}); }
    /// Takes off the first of each, as written or else in lower case; tells one change.
    void RemoveBehaviour(const std::vector<std::string>& keywords);
    void RemoveBehaviour(std::string keyword) { RemoveBehaviour(std::vector<std::string>{std::move(keyword)}); }
    /// Without telling: for those who react to a change.
    void SetBehaviours(const std::vector<std::string>& keywords);
    void ClearBehaviours();
    static bool BehavioursMatch(const std::vector<std::string>& a, const std::vector<std::string>& b) { return a == b; }

    // -- what follows from these

    bool IsRealDog() const;
    bool IsRealTrainer() const;
    /// The keyword of the card's main component: the first one, or the one after "Trainer".
    std::string BaseComponent() const;
    std::string ID() const override { return BaseComponent(); }
    std::string UnlockID() const override;
    /// That of its main component; 0 for an unknown one.
    Tamsel::Rarity Rarity() const override;

    int EntityID() const override { return idName_; }
    CardDataPtr EntityData() const override;
    int Size() const override;
    int SizeInternal() const override;
    IEntityHolder* Holder() const override { return nullptr; }
    bool HasTrait(std::string_view keyword) const override;
    using ICardEntity::HasTrait;
    bool IsType(std::type_index type) const override;
    void AddTrait(std::type_index trait) override;
    using ICardEntity::AddTrait;

    bool IDMatches(const CardData& other) const { return idName_ == other.idName_; }
    bool ExactlyEquals(const CardData& other) const;

    /// Tells everybody that this card has changed.
    void AlterCard();
    /// Takes over looks, body and keywords; the id stays. Always tells the change.
    void CopyFrom(const CardData& other);

    /// Takes the id and the state of a card on the screen into this record.
    void SaveFrom(const Card* card);
    /// Gives them back.
    void LoadTo(Card& card);

    std::string GetDebugString() const;
    void DebugLogCard(std::string_view label, std::string_view hexColor) const;
    /// The traits to draw over the card. With `validateFleas`, fleas hide all others.
    void ValidOverlayTraits(std::vector<const ITooltipItem*>& output, bool validateFleas) const;

    void Describe(Fields& f);

private:
    int idName_;
    mutable std::string image_;
    std::string baseDogPrefab_;
    std::vector<std::string> behaviours_;
    std::shared_ptr<Values> componentValues_;
    Vector3 worldPosition_;
    bool ignoreModification_ = false;
};

}  // namespace Scrumble
