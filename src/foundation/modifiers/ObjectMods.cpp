/*
 * Decides whether an object or a text fits a condition, by exact class or by string comparison.
 */
#include "foundation/modifiers/ObjectMods.h"

namespace Tamsel {

bool ObjectMods::CompareObjectType::Verify(const ObjectRef& current) const
{
    const engine::Tracked* object = current.Get();
    // `typeid` of the dereferenced pointer gives the dynamic type, so a derived class doesn't fit
    // its base. While the target is `void`, even null fits.
    return targetAssetType == typeid(void) || (object && std::type_index(typeid(*object)) == targetAssetType);
}

bool StringValueMods::CompareToString::Verify(const std::string& current) const
{
    switch (comparison) {
        case ComparisonType::CurrentContainsTarget:
            return current.find(target) != std::string::npos;
        case ComparisonType::TargetContainsCurrent:
            return target.find(current) != std::string::npos;
        case ComparisonType::Matches:
            break;
    }
    return current == target;
}

bool StringValueMods::CompareToString::Verify(const ObjectRef& current) const
{
    // Null never fits, whatever the target is.
    return current && Verify(current->Name());
}

}  // namespace Tamsel
