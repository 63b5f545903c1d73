/*
 * Builds the text keys of a trait from its compact id: "abc" would give "trait.abc.title" and
 * "trait.abc.description".
 */
#include "game/catalogue/ConstantsKeys.h"

#include "game/catalogue/IComponentID.h"

namespace Scrumble::Constants::Keys::Traits {

std::string Title(const IComponentID& trait)
{
    return "trait." + CompactID(trait) + ".title";
}

std::string Description(const IComponentID& trait)
{
    return "trait." + CompactID(trait) + ".description";
}

}  // namespace Scrumble::Constants::Keys::Traits
