/*
 * Declares the terms of the rules that have a tooltip row of their own, each with its id, its
 * language keys and its colours. The row reads them through the tooltip interfaces, and the width
 * reaches it by way of Keyword, whose TooltipWidth returns Width. The difficulties share one base
 * and differ only in the four strings that they pass to it.
 */
#pragma once

#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/Keyword.h"

namespace Scrumble {

class GoodTraits final : public Keyword, public ITooltipColours {
public:
    // Needed because Keyword would otherwise give the title as the id, here
    // "keyword.goodtraits.title".
    std::string ID() const override { return "goodtraits"; }
    std::string Title() const override { return "keyword.goodtraits.title"; }
    std::string Description() const override { return "keyword.goodtraits.description"; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override;
};

// Reverses the colours of GoodTraits, cream on black, and adds a cream border.
class BadTraits final : public Keyword, public ITooltipColours {
public:
    std::string ID() const override { return "badtraits"; }
    std::string Title() const override { return "keyword.badtraits.title"; }
    std::string Description() const override { return "keyword.badtraits.description"; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override;
};

class TrainerKeyword final : public Keyword, public ITooltipColours {
public:
    // The id itself begins with "keyword.", which is why that word stands twice in the title and
    // description keys.
    std::string ID() const override { return "keyword.trainer"; }
    std::string Title() const override { return "keyword.keyword.trainer.title"; }
    std::string Description() const override { return "keyword.keyword.trainer.description"; }
    // Slightly wider than the 236 that Keyword gives by default.
    float Width() const override { return 238; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override;
};

/// Explains a difficulty of decks.
class DifficultyKeyword : public Keyword, public ITooltipColours {
public:
    std::string ID() const override { return id_; }
    std::string Title() const override { return title_; }
    std::string Description() const override { return description_; }
    float Width() const override { return 310; }
    Color TooltipBackgroundColour() const override;
    Color TooltipTextColour() const override;
    Color TooltipBorderColour() const override { return Color::Clear(); }

protected:
    // All four parameters have the same type, so the compiler will not notice if two are swapped:
    // id, title, description, colour.
    DifficultyKeyword(const char* id, const char* title, const char* description, const char* colour)
        : id_(id), title_(title), description_(description), colour_(colour)
    {
    }

private:
    // Only the pointers are kept, so the strings must outlive the keyword, as literals do.
    const char *id_, *title_, *description_, *colour_;
};

class EasyDifficulty final : public DifficultyKeyword {
public:
    EasyDifficulty();
};

class MediumDifficulty final : public DifficultyKeyword {
public:
    MediumDifficulty();
};

class HardDifficulty final : public DifficultyKeyword {
public:
    HardDifficulty();
};

ComponentFamily KeywordFamily();

}  // namespace Scrumble
