/*
 * Registers one rule for sizes and one for types with ICardEntity, so that other code asking an
 * entity gets the changed answer. Both rules rest on the same test for a Rock and keep no state.
 */
#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Rocks are 2s, and 2s are Rocks.
class Squint final : public DogTag {
    void OnTagStart() override
    {
        const int sizes = ICardEntity::SizeRules::RegisterRule(SizeOf);
        const int types = ICardEntity::TypeRules::RegisterRule(CountsAs);
        // The rules are static, so the ids are kept to take them out again when the tag ends.
        AtEnd([sizes, types] {
            ICardEntity::SizeRules::UnregisterRule(sizes);
            ICardEntity::TypeRules::UnregisterRule(types);
        });
        Listen(&Squint::OnSpawn);
    }
    void OnSpawn(Spawning::SpawnEvent& spawn)
    {
        // Size follows the rule above, so an arriving Rock jangles as well.
        if (spawn.Entity->Size() == 2)
            Jangle();
    }

    // Asked for every entity. `Size` and `IsType` would ask them again.
    static std::optional<int> SizeOf(const ICardEntity& entity)
    {
        // No value means that this rule has no say in the size.
        return IsRock(entity) ? std::optional(2) : std::nullopt;
    }
    static bool CountsAs(const ICardEntity& entity, std::type_index type)
    {
        return IsRock(entity) ? type == typeid(Dog) : entity.SizeInternal() == 2 && type == typeid(Rock);
    }
    static bool IsRock(const ICardEntity& entity)
    {
        const CardDataPtr record = entity.EntityData();
        // Either sign is enough, and the record may be null.
        return entity.HasTrait("Rock") || (record && record->BaseDogPrefab() == "Rock");
    }
};

DEFINE_TAG(Squint)

}  // namespace Scrumble::DogTags
