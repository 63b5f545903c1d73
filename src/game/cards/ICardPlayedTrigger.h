#pragma once

namespace Scrumble {

/// A component of a card that takes over what playing the card does. Nothing is put into the yard then.
class ICardPlayedTrigger {
public:
    virtual ~ICardPlayedTrigger() = default;
    virtual void PlayCard() = 0;
};

}  // namespace Scrumble
