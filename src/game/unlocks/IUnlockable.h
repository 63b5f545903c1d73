#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/catalogue/IComponentID.h"

namespace Scrumble {

/// What the player discovers once and for all: cards, dogs, traits, tags, challenges, decks.
class IUnlockable : public virtual IComponentID {
public:
    struct OnUnlock;

    virtual std::string UnlockID() const = 0;
    /// Whatever an unlock group lists follows the group alone.
    virtual bool IsUnlocked() const;
    virtual bool IsSeen() const;

    /// The first one in the component library with this unlock id, or null.
    static IUnlockable* TryGetUnlock(std::string_view id);
};

}  // namespace Scrumble
