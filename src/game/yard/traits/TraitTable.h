#pragma once

#include <string_view>
#include <typeindex>
#include <vector>

#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/ConstantsTraits.h"

namespace Scrumble {

/// All that the game knows of a trait, except what it does: that is in its class.
struct TraitRow {
    const char* keyword;
    ComponentClass componentClass;
    Constants::Traits::BehaviourTags kind;
    const char* colour;              ///< of its tooltip, by its name in the style
    const char* description;         ///< on cards; tooltips have it in the player's language
    const char* look;                ///< the child of the body that shows it
    bool hasPictures = true;         ///< that child looks different on each dog and size
    bool silencesOthers = false;     ///< beside it, no other trait works
    bool withstandsSilence = false;  ///< but for these

    static const TraitRow* Find(std::string_view keyword);
    static const TraitRow* Find(std::type_index type);
};

/// In the order in which players see them.
const std::vector<TraitRow>& TraitTable();

}  // namespace Scrumble
