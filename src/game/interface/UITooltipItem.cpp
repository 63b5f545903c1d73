/*
 * Builds and fills one row of a tooltip. BuildTooltipRow lays out the parts once, back to front,
 * and leaves them empty. SetTooltip then puts in words and pictures, lets Fit measure them and set
 * the box, and only afterwards places what depends on the finished size: the second icon and the
 * tab. Positions are counted from the box's upper left corner with y downwards, and Place turns
 * them into the engine's.
 */
#include "game/interface/UITooltipItem.h"

#include <algorithm>

#include "engine/objects/RectTransform.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"

namespace Scrumble {

namespace {

constexpr float kUnit = 1.8f;  ///< canvas units in one unit of a tooltip's width
constexpr float kTitleRow = 86, kLine = 39, kTextSize = 30, kLineSpacing = 0.95f;
constexpr float kMargin = 30;  ///< of the words
constexpr float kWidest = 700;
constexpr float kTabDepth = 40;

// Areas count y downwards, anchored positions upwards, hence the minus: {30, 70, 640, 78} has its
// middle at (350, 109) and goes to (350, -109).
void Place(SceneObject& object, Build::Area area)
{
    object.Rect()->SetSizeDelta({area.width, area.height});
    object.Rect()->SetAnchoredPosition({area.Center().x, -area.Center().y});
}

/// Shows a picture around a point, or nothing.
void Show(const Ref<engine::Image>& image, SpritePtr sprite, Vector2 center, float height = 62)
{
    if (!image)
        return;
    // The sprite stays null when there is nothing to show, and Fit relies on that to see whether
    // the title has to make room. The height is given and the width follows: 128 by 64 becomes 124
    // by 62.
    image->sprite = std::move(sprite);
    image->SetEnabled(image->sprite != nullptr);
    if (image->sprite)
        Place(image->Object(),
              Build::Area::Around(center, image->sprite->NativeSize() * (height / image->sprite->NativeSize().y)));
}

/// A narrower one that needs no further line, so that no single word is left for the last one.
float BalancedWidth(const engine::Text& text, float width)
{
    // Halves the range between two thirds of the width and all of it. The upper end always keeps
    // the original height, so it is the one to return. From 646 the gap of about 220 is below 4
    // after six steps.
    const float height = text.PreferredSize(width).y;
    float tooNarrow = width * 0.66f;
    while (width - tooNarrow > 4) {
        const float middle = (width + tooNarrow) / 2;
        (text.PreferredSize(middle).y > height ? tooNarrow : width) = middle;
    }
    return width;
}

}  // namespace

// Later parts cover earlier ones. The tab therefore comes before the box that hides its inner end,
// and the darkening plate comes last.
void BuildTooltipRow(SceneObject& root)
{
    // Both anchors are one point, so the size delta that Fit sets is the whole size that Size()
    // gives back.
    root.MakeRect().SetAnchors({0, 1});
    auto& row = root.Add<UITooltipItem>();
    const auto picture = [](SceneObject& parent, const char* name) {
        auto& image = Build::Box(parent, name, {}).Add<engine::Image>();
        image.catchesTouches = false;
        return &image;
    };
    const auto box = [](SceneObject& parent, const char* shape, float inset) {
        engine::Image& image = Build::Plate(parent, shape, {}, Build::kInk);
        image.catchesTouches = false;
        image.GetRect().Stretch(inset);
        return &image;
    };

    SceneObject& tab = Build::Box(root, "Tab", {});
    // Sticks out 4 units around the coloured plate and stays dark, as a border. Both plates and
    // the text hang under "Tab", which SetTab moves and turns as one.
    box(tab, "shapes/box_16", -4);
    row.tab = box(tab, "shapes/box_16", 0);
    row.tabText = &Build::Text(tab, {}, "", Build::Sentence(26).Centered());

    box(root, "shapes/box_28", 0);
    row.line = box(root, "shapes/box_16", 9);
    box(root, "shapes/box_16", 13);
    row.icon = picture(root, "Icon");
    row.icon2 = picture(root, "SecondIcon");
    row.tabNumber = picture(root, "Size");
    row.title = &Build::Text(root, {}, "", Build::Title(38).Left().In(Build::kYellow));
    row.description = &Build::Text(root, {}, "", Build::Sentence(kTextSize).In(Build::kCream));
    row.description->style.lineSpacing = kLineSpacing;
    row.iconDisabled = box(root, "shapes/box_28", 0);
    row.iconDisabled->color = Build::kInk.WithAlpha(0.5f);
    row.iconDisabled->SetEnabled(false);
}

// The order matters: Fit reads the texts, the sprites of icon and tabNumber, and width_, so these
// come first. The second icon and the tab are placed by Size(), so they come after it.
void UITooltipItem::SetTooltip(const ITooltipItem& item)
{
    id = item.ID();
    SetTexts(item.TitleEnabled() ? item.Title() : "", item.DescriptionEnabled() ? item.Description() : "");
    const auto* pictured = dynamic_cast<const ITooltipSprite*>(&item);
    Show(icon, pictured ? pictured->Sprite() : nullptr, {50, 46});
    const auto* sized = dynamic_cast<const ITooltipTabSprite*>(&item);
    Show(tabNumber, sized ? sized->TabAppendedSprite() : nullptr, {50, 46}, 50);
    if (const auto* ordered = dynamic_cast<const ITooltipPriority*>(&item))
        Priority = ordered->Priority();
    // A width of 250 becomes 450 canvas units; -1 leaves the width to the words.
    width_ = item.TooltipWidth() > -1 ? item.TooltipWidth() * kUnit : -1;
    Fit();
    const auto* second = dynamic_cast<const ITooltipSecondarySprite*>(&item);
    Show(icon2, second ? second->SecondarySprite() : nullptr, {Size().x - 50, 46});
    SetColours(dynamic_cast<const ITooltipColours*>(&item));
    SetTab(item);
}

void UITooltipItem::SetTooltip(const std::string& titleText, const std::string& descriptionText, SpritePtr picture)
{
    id = titleText;
    SetTexts(titleText, descriptionText);
    Show(icon, std::move(picture), {50, 46});
    Show(icon2, nullptr, {});
    Show(tabNumber, nullptr, {});
    Fit();
    SetColours(nullptr);
    tab->Object().Parent()->SetActive(false);
}

void UITooltipItem::SetTexts(const std::string& titleText, const std::string& descriptionText)
{
    const Locator& game = Instance();
    const auto show = [&game](engine::Text& text, const std::string& words) {
        // Without words the whole object is switched off. Otherwise a blank decides: "Gains 2
        // coins" is shown as it stands, with the key emptied first, while a word without blanks is
        // looked up as a key.
        text.Object().SetActive(!words.empty());
        // Some compose their text themselves; keys have no blanks.
        const bool isText = words.find(' ') != std::string::npos;
        game.UpdateLocalisedComponent(text, isText ? "" : words);
        if (isText)
            text.SetText(words);
    };
    show(*title, titleText);
    show(*description, descriptionText);
    if (const auto font = game.GetFallbackFontThin())
        description->style.font = font;
}

Vector2 UITooltipItem::Size() const
{
    return Object().Rect()->Size();
}

void UITooltipItem::Fit()
{
    const float before = icon->sprite || tabNumber->sprite ? 88 : kMargin;
    const float titleEnd = before + title->PreferredSize().x;
    // A title has one line, however narrow the box was to be.
    float width = std::max(width_, std::min(kWidest, titleEnd + 20));
    // The 34 added here and the 30 before the text leave it a little air: words 400 wide give a
    // box of 464 and a room of 410, so they stay on one line. Beyond 700 they wrap.
    if (width_ < 0)
        width = std::min(kWidest, std::max(titleEnd, kMargin + description->PreferredSize().x) + kMargin + 4);
    const float room = width - 2 * kMargin + 6;
    const bool hasTitle = !title->GetText().empty(), hasText = !description->GetText().empty();
    // The 0.2 forgives a text slightly higher than its lines: 82 / 39 is 2.1 and still counts as
    // 2, where plain rounding up would give 3.
    const float lines = hasText ? std::ceil(description->PreferredSize(room).y / kLine - 0.2f) : 0;
    const float top = hasTitle ? 70 : 20;
    // Two lines under a title make 86 + 78 = 164, without a title 39 + 78 = 117.
    Object().Rect()->SetSizeDelta({width, (hasTitle ? kTitleRow : kLine) + lines * kLine});
    Place(title->Object(), {before, 18, width - before - 16, 56});
    Place(description->Object(), {kMargin, top, lines > 1 ? BalancedWidth(*description, room) : room, lines * kLine});
}

/// The box stays dark whatever it explains, so that texts can be read. An item's colour goes into the inner line.
void UITooltipItem::SetColours(const ITooltipColours* colours)
{
    Color colour = Build::kCream;
    if (colours) {
        const Color border = colours->TooltipBorderColour();
        // A border that is wholly transparent counts as none, and the background's colour is used.
        colour = border.a > 0 ? border : colours->TooltipBackgroundColour();
    }
    // A dark line would vanish in the dark box, so (0.3, 0.2, 0.1) turns to cream. A strong blue
    // such as (0.1, 0.1, 0.5) is kept although its sum is low too.
    const bool isDark = colour.r + colour.g + colour.b < 0.8f && colour.b < 0.4f;
    line->color = isDark ? Build::kCream : colour;
}

void UITooltipItem::SetTab(const ITooltipItem& item)
{
    TabSide = item.TabSide();
    SceneObject& object = *tab->Object().Parent();
    object.SetActive(TabSide != Scrumble::TabSide::None);
    if (TabSide == Scrumble::TabSide::None)
        return;
    constexpr float kHidden = 24;  ///< lies behind the box
    const Vector2 size{item.TabSize().x * kUnit, kTabDepth + kHidden};
    const Vector2 box = Size();
    // The tab is 64 deep, so its middle lies 8 outside the edge: 40 units show and 24 are behind
    // the box.
    const float out = (size.y - 2 * kHidden) / 2;
    const Vector2 center = TabSide == Scrumble::TabSide::Left    ? Vector2{-out, box.y / 2}
                           : TabSide == Scrumble::TabSide::Right ? Vector2{box.x + out, box.y / 2}
                                                                 : Vector2{box.x / 2, -out};
    Place(object, Build::Area::Around(center, size));
    // Turned so that its upper edge points away from the box; the text below takes just the upper
    // 40 units, the part that shows.
    object.SetLocalAngle(TabSide == Scrumble::TabSide::Left ? 90 : TabSide == Scrumble::TabSide::Right ? -90 : 0);
    tab->color = item.TabColor();
    Place(tabText->Object(), {0, 0, size.x, kTabDepth});
    tabText->SetText(item.TabText());
    tabText->color = item.TabTextColor();
}

void UITooltipItem::SetEnabled(bool enabled)
{
    iconDisabled->SetEnabled(!enabled);
}

void UITooltipItem::UseSubstitutions(const std::vector<std::string>& substitutions)
{
    // Works on the words already shown, so it has to follow SetTooltip, which would replace them.
    for (const Ref<engine::Text>& text : {title, description})
        text->SetText(Instance().FormatString(text->GetText(), substitutions));
}

}  // namespace Scrumble
