/*
 * Builds the parts of a popup for choosing a card: paper and sign, a row for the cards, a holder
 * for their pictures, and the words below a card. Row and pictures share one middle and one scale,
 * so that they coincide. As that scale enlarges what lies inside, lengths meant in canvas units
 * are divided by it first.
 */
#include "game/shops/ChoicePaper.h"

#include "engine/interface/Layout.h"
#include "engine/objects/World.h"
#include "game/cards/Card.h"
#include "game/cards/CardTable.h"
#include "game/cards/CardVisual.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/yard/Dog.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble::ChoicePaper {

namespace {

constexpr Build::Area kPaper{506, 84, 1056, 732};
constexpr float kMiddle = kPaper.x + kPaper.width / 2;
constexpr Vector2 kCard{196, 276};
constexpr float kCardScale = 1.36f;
constexpr float kCardY = 407;
constexpr char kWords[] = "Words";

struct Words {
    std::string title, text;
};

// A card without a dog is described by its tooltip item, or by nothing if it has none. A dog keeps
// its own title, and also its own description as long as it has no traits.
Words WordsOf(const Card& card)
{
    const Locator& game = Scrumble::Instance();
    const auto tell = [&](const ITooltipItem& item) {
        return Words{game.GetLocalisedString(item.Title()), game.GetLocalisedString(item.Description())};
    };
    const Dog* dog = card.Object().Get<Dog>();
    if (!dog) {
        const auto* item = card.Object().Get<ITooltipItem>();
        return item ? tell(*item) : Words();
    }
    // It is known by its traits: by what the only one does, or by their names.
    Words words = tell(*dog);
    const std::vector<Trait*> traits = card.Object().GetAll<Trait>();
    if (traits.size() == 1)
        words.text = tell(*traits[0]).text;
    for (std::size_t i = 0; traits.size() > 1 && i < traits.size(); ++i)
        words.text = (i == 0 ? "" : words.text + "\n") + tell(*traits[i]).title;
    return words;
}

}  // namespace

SceneObject& Add(SceneObject& frame, std::string_view sign, float signWidth, std::string title)
{
    Build::Plate(frame, "panel_cream", kPaper);
    Build::Plate(frame, "shapes/box_28", {kPaper.x + 32, kPaper.y + 110, kPaper.width - 64, 590}, Color::Hex(0xF6D7A6));
    return Build::Sign(frame, sign, {kMiddle - signWidth / 2, 20, signWidth, 120}, std::move(title)).Object();
}

SceneObject& AddRow(SceneObject& frame, float distance)
{
    SceneObject& row = Build::Box(frame, "Cards", Build::Area::Around({kMiddle, kCardY}, {kPaper.width, kCard.y}));
    row.SetLocalScale(kCardScale);
    auto& layout = row.Add<engine::LinearLayout>();
    layout.alignment = {0.5f, 0.5f};
    // The layout wants the gap between cards, in units before scaling. For a distance of 340 that
    // is 340 / 1.36 = 250, less the card's 196, so 54.
    layout.spacing = distance / kCardScale - kCard.x;
    return row;
}

SceneObject& AddPictures(SceneObject& frame, std::string overlay)
{
    SceneObject& pictures = Build::Box(frame, "CardPictures", Build::Area::Around({kMiddle, kCardY}, {}));
    pictures.SetLocalScale(kCardScale);
    pictures.Add<VisualCardsHandler>().overlayID = std::move(overlay);
    return pictures;
}

std::shared_ptr<Template> CardSlot()
{
    // Both templates are static, so they are made at the first call and shared by later ones.
    static const auto picture = std::make_shared<Template>("Choice", [](SceneObject& root) {
        BuildCardVisual(root, false);
        auto& visual = *root.Get<CardVisual>();
        visual.scaleOnHover = visual.scaleOnSelect = 1.04f;
    });
    static const auto slot = CardSlotTemplate("CardSlot", picture);
    return slot;
}

void Explain(const Card& card)
{
    constexpr float kWidth = 316 / kCardScale;
    const Words words = WordsOf(card);
    // The words hang on the card's parent, under a name by which HideWords finds them again. At
    // about 232 units they are wider than the card's 196, so the left edge lies at about -18 to
    // keep them centred.
    SceneObject& place =
        Build::Box(*card.Object().Parent(), kWords, {(kCard.x - kWidth) / 2, kCard.y + 6, kWidth, 130});
    Build::Text(place, {0, 0, kWidth, 40}, words.title, Build::Title(38 / kCardScale).ShrinkTo(24 / kCardScale));
    Build::Text(place, {0, 42, kWidth, 88}, words.text,
                Build::Sentence(32 / kCardScale).ShrinkTo(22 / kCardScale).Centered().Top());
}

void HideWords(const Card& card)
{
    if (SceneObject* words = card.Object().Parent()->FindChild(kWords))
        words->SetActive(false);
}

}  // namespace Scrumble::ChoicePaper
