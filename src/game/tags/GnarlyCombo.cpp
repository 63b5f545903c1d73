/*
 * Adds other tags as components to its own card object, one for each name in combos_. Remember
 * passes that list to the memory and takes it back filtered, OnTagStart adds the components for
 * it, and ActivateComboPiece appends a name when a merge has a Cool parent. Names read from a save
 * must be in combos_ before OnTagStart runs, or their components aren't added there.
 */
#include "game/catalogue/ComponentRegistry.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Merging a Cool dog adds the power of another tag, up to 3 times: that tag itself, on the same card.
class GnarlyCombo final : public DogTag {
    std::vector<std::string> Keywords() const override
    {
        std::vector<std::string> keywords;
        // A name without a registered component is skipped; Cool comes last in any case.
        for (const std::string& combo : combos_)
            if (const CardComponentData* tag = TagOf(combo))
                keywords.push_back(tag->id);
        keywords.emplace_back(Constants::Traits::Cool);
        return keywords;
    }
    void Remember(Memory& memory) override
    {
        std::vector<std::string> saved = combos_;
        memory("gnarly_combos", saved);
        // A file can name anything.
        combos_.clear();
        // Keeps known names in their order, without repeats and at most 3: CEO, CEO, Nope, Slick
        // becomes CEO, Slick.
        for (const std::string& combo : saved)
            if (combos_.size() < 3 && std::ranges::count(All(), combo) && !std::ranges::count(combos_, combo))
                combos_.push_back(combo);
    }

    void OnTagStart() override
    {
        for (const std::string& combo : combos_)
            StartCombo(combo);
        // The powers added above load from this card's record. This tag is a DogTag on the same
        // object, so it has to be left out.
        for (DogTag* power : Object().GetAll<DogTag>())
            if (power != this)
                power->LoadFrom(*Object().Get<Card>()->Data());
        Listen(GameEvents::OnMerge, &GnarlyCombo::ActivateComboPiece);
    }

    void ActivateComboPiece(const MergeEventPtr& merge)
    {
        if (combos_.size() == 3 || merge->Parents().With(Constants::Traits::Cool).empty())
            return;
        const std::string combo = Instance().RandomItem(AvailableCombos());
        // An empty pick ends it here, before combos_ or the card is changed.
        if (combo.empty())
            return;
        combos_.push_back(combo);
        StartCombo(combo);
        Jangle();
    }
    void StartCombo(const std::string& combo)
    {
        if (const CardComponentData* tag = TagOf(combo))
            Constants::AddComponent(Object(), tag->id);
    }
    std::vector<std::string> AvailableCombos() const
    {
        std::vector<std::string> combos = All();
        std::erase_if(combos, [&](const std::string& combo) {
            const CardComponentData* tag = TagOf(combo);
            // Dereferences tag, so the return below has to test !tag first.
            const auto isSame = [&](const Card& card) { return tag->Equals(*card.Data()); };
            return !tag || std::ranges::count(combos_, combo) || !Collar().Where(isSame).empty();
        });
        return combos;
    }

    /// By the names that saved runs know.
    static std::vector<std::string> All()
    {
        return {"AirBud", "ChaseTail", "CEO", "Slick", "SevenDidWhat", "OverK9000", "Swindler", "BigPaw"};
    }
    static const CardComponentData* TagOf(const std::string& combo)
    {
        // Swindler is the one name that differs from its registry key. combos_ and saves keep the
        // short form, and only the lookup changes it.
        return Constants::GetComponent(combo == "Swindler" ? std::string("TheSwindler") : combo);
    }

    std::vector<std::string> combos_;
};

DEFINE_TAG(GnarlyCombo)

}  // namespace Scrumble::DogTags
