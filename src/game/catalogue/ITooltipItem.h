#pragma once

#include <span>
#include <string>

#include "game/Engine.h"
#include "game/catalogue/IComponentID.h"

namespace Scrumble {

/// The side on which a tooltip row carries its tab.
enum class TabSide { None = 0, Left = 1, Right = 2, Top = 3 };

/// Everything that explains itself when it is pointed at. Titles and descriptions are language keys or plain texts.
class ITooltipItem : public virtual IComponentID {
public:
    virtual bool TooltipEnabled() const { return true; }  ///< false: it gets no row
    virtual std::string Title() const = 0;
    virtual std::string Description() const = 0;
    virtual Scrumble::TabSide TabSide() const { return Scrumble::TabSide::None; }
    virtual std::string TabText() const { return {}; }
    virtual Vector2 TabSize() const { return {}; }
    virtual Color TabColor() const { return Color::White(); }
    virtual Color TabTextColor() const { return Color::Black(); }
    /// In canvas units; -1 or less: as wide as the content needs.
    virtual float TooltipWidth() const { return 238; }
    virtual SceneObject* Transform() const { return nullptr; }
    virtual bool TitleEnabled() const { return true; }
    virtual bool DescriptionEnabled() const { return true; }
};

// What an item may also be, to change how its row looks.

class ITooltipSprite {
public:
    virtual ~ITooltipSprite() = default;
    virtual SpritePtr Sprite() const = 0;
};

class ITooltipSpriteAddress {
public:
    virtual ~ITooltipSpriteAddress() = default;
    virtual std::string SpriteAddress() const = 0;
};

class ITooltipSecondarySprite {
public:
    virtual ~ITooltipSecondarySprite() = default;
    virtual SpritePtr SecondarySprite() const = 0;
};

class ITooltipTabSprite {
public:
    virtual ~ITooltipTabSprite() = default;
    virtual SpritePtr TabAppendedSprite() const = 0;  ///< on the row
    virtual SpritePtr TabSoloSprite() const = 0;      ///< alone, where the object has no rows
};

class ITooltipBackgroundSprite {
public:
    virtual ~ITooltipBackgroundSprite() = default;
    virtual SpritePtr TooltipInner() const = 0;
    virtual SpritePtr TooltipOuter() const = 0;
    /// How much larger than the row the inner frame is, in each direction.
    virtual int TooltipAddedOuterPadding() const { return -8; }
};

class ITooltipPriority {
public:
    virtual ~ITooltipPriority() = default;
    /// Rows: the higher, the further up. Components of a card are made in the opposite order.
    virtual int Priority() const = 0;
};

class ITooltipColours {
public:
    virtual ~ITooltipColours() = default;
    virtual Color TooltipBackgroundColour() const = 0;
    virtual Color TooltipTextColour() const = 0;
    virtual Color TooltipBorderColour() const = 0;  ///< transparent black for no border
};

class ITooltipValidator {
public:
    enum class ValidationState { Enabled = 0, Disabled = 1 };

    virtual ~ITooltipValidator() = default;
    /// Given all rows shown together; a disabled one is grey.
    virtual ValidationState Validate(std::span<const ITooltipItem* const> items) const = 0;
};

}  // namespace Scrumble
