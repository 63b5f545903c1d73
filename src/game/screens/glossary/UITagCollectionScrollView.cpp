/*
 * Plans the whole list first and builds it afterwards. SortTags works out which lines there are
 * and how high each stands; UpdateVisuals then turns them into titles and rows, at most one per
 * frame, preparing pictures before each. lines_ is the plan and built_ the place reached in it, so
 * a run started by a later OnEnable takes up the work there. What already stands is only brought
 * up to date. OnFrame keeps the tag that a controller is at inside the window.
 */
#include "game/screens/glossary/UITagCollectionScrollView.h"

#include <algorithm>

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTags.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

namespace {

constexpr int kRarities = 4;
// The tags of a short row stand in the gaps of the long one above it.
constexpr std::size_t kLongRow = 13, kShortRow = 12;
// Centres of the tags: a full long row runs from 106 to 106 + 12 * 118 = 1522, a full short one
// from 165 to 1463.
constexpr float kStep = 118, kFirst = 106;
constexpr float kRowHeight = 132, kTitleHeight = 80, kMargin = 12;
constexpr float kTagSize = 0.56f / 0.6f;

}  // namespace

void UITagCollectionScrollView::SortTags()
{
    lines_.clear();
    float top = kMargin;
    const std::vector<DogTag*> all = Constants::GetAllOfType<DogTag>();
    for (int rarity = 0; rarity < kRarities; ++rarity) {
        Tags tags;
        for (DogTag* tag : all)
            if (tag->Rarity() == Tamsel::Rarity::ByIndex(rarity))
                tags.push_back(tag);
        // A title carries all tags of its rarity for the count. It gets its line even with none,
        // so lines_ is never empty after sorting.
        lines_.push_back({tags, top, rarity});
        top += kTitleHeight;
        bool isShort = false;
        // 30 tags give rows of 13, 12 and 5. A rarity without tags gives no row at all.
        for (std::size_t from = 0; from < tags.size(); isShort = !isShort) {
            const std::size_t to = std::min(from + (isShort ? kShortRow : kLongRow), tags.size());
            lines_.push_back({{tags.begin() + long(from), tags.begin() + long(to)}, top, {}, isShort});
            top += kRowHeight;
            from = to;
        }
    }
    // The full height is set before the first tile stands, so the list doesn't grow under the
    // player's hand. The margin and four titles make it at least 332, which keeps the division
    // below from zero.
    tagParent->MakeRect().SetHeight(top);
    scrollRect->ToTop();
    if (scrollRect->scrollbar)
        scrollRect->scrollbar->SetSize(scrollRect->Object().MakeRect().Height() / top);
}

/// The pictures come with each row. All of them at once would be felt.
Task<void> UITagCollectionScrollView::PreloadAssets()
{
    if (lines_.empty())
        SortTags();
    co_return;
}

void UITagCollectionScrollView::OnEnable()
{
    UIContainer::OnEnable();
    for (const Ref<UITagObject>& tile : tagInstances)
        tile->Refresh();
    for (const Count& count : counts_)
        ShowCount(count);
    building_ = UpdateVisuals();
}

/// Goes on where it stopped if the page was left meanwhile.
Task<void> UITagCollectionScrollView::UpdateVisuals()
{
    PreloadAssets();
    while (true) {
        co_await engine::NextFrame();  // the page itself takes one
        if (built_ >= lines_.size())
            co_return;
        const std::size_t next = built_;
        std::vector<std::string> pictures;
        for (const Ref<DogTag>& tag : lines_[next].tags) {
            const bool isOpen = tag->IsUnlocked();
            pictures.push_back(isOpen ? tag->RarityShapeAddress()
                                      : Constants::Tags::RarityShapeAddressLocked(tag->Rarity()));
            if (isOpen)
                pictures.push_back(tag->IconAddress());
        }
        co_await AssetManager::PreparePictures(std::move(pictures));
        if (built_ != next)
            continue;  // the page was left and opened again meanwhile
        // No wait lies between the check above and this step, so two runs can't take the same
        // line.
        const Line& line = lines_[built_++];
        if (line.rarity)
            AddTitle(line);
        else
            AddRow(line);
    }
}

void UITagCollectionScrollView::AddTitle(const Line& line)
{
    const Tamsel::Rarity rarity = Tamsel::Rarity::ByIndex(*line.rarity);
    const Build::Area area{40, line.top + 4, 320, 68};
    SceneObject& plate = Build::Plate(*tagParent, "price", area, Constants::RarityToColour(rarity)).Object();
    Build::Label(plate, {10, 0, 300, 60}, rarity.LocalisedKey(), Build::Title(40));
    const Build::Letters letters = Build::Sentence(34).Centered().Left();
    counts_.push_back({&Build::Text(*tagParent, {388, line.top + 4, 300, 60}, "", letters), line.tags});
    ShowCount(counts_.back());
}

void UITagCollectionScrollView::AddRow(const Line& line)
{
    float x = kFirst + (line.isShort ? kStep / 2 : 0);
    for (const Ref<DogTag>& tag : line.tags) {
        UITagObject& tile = AddTagTile(*tagParent, tag->ID(), {x, line.top + 66}, kTagSize);
        tile.SetTag(tag);
        tagInstances.push_back(&tile);
        x += kStep;
    }
    // Equal only while tagInstances holds nothing but this row: 13 and 13 after a full first row,
    // 25 and 12 after the second.
    if (tagInstances.size() == line.tags.size())
        DelayedEnable();  // the first row: nothing was there before
}

void UITagCollectionScrollView::ShowCount(const Count& count) const
{
    const auto known =
        std::count_if(count.tags.begin(), count.tags.end(), [](const Ref<DogTag>& tag) { return tag->IsUnlocked(); });
    Instance().UpdateLocalisedComponent(*count.text, "ui.glossary.count",
                                        {std::to_string(known), std::to_string(count.tags.size())});
    count.text->style.font = Instance().GetFallbackFontThin();
}

// --- With a controller

void UITagCollectionScrollView::DelayedEnable()
{
    // When the page first opens no tile stands yet, so AddRow calls this again.
    InputManager* input = InputManager::Instance();
    if (input && !tagInstances.empty())
        input->MovePointerTo(&tagInstances.front()->Object());
}

void UITagCollectionScrollView::OnFrame(float)
{
    const InputManager* input = InputManager::Instance();
    if (!input || !input->IsControllerScheme())
        return;
    const auto focused = std::find_if(tagInstances.begin(), tagInstances.end(),
                                      [&](const Ref<UITagObject>& tile) { return input->IsInputTarget(tile.Get()); });
    // What lies under the cursor was scrolled there by hand.
    if (focused != tagInstances.end() && input->HoveredObject() != &(*focused)->Object())
        ScrollTo(**focused);
}

// Everything is measured in the window's own space. With a window from -400 to 400 and a tile 126
// high, a centre at -350 reaches down to -412, so the list gets a speed of 350 * 10. OnFrame asks
// again in each frame: the speed falls as the tile nears the middle, and none is set once the tile
// is wholly inside.
void UITagCollectionScrollView::ScrollTo(const UITagObject& tile)
{
    const SceneObject& window = scrollRect->Object();
    const Rect seen = window.Rect()->LocalRect();
    const Vector2 place = window.ToLocal(tile.Object().Position()).XY();
    const float half = tile.Object().Rect()->Height() / 2 - 1;  // at the very edge it is seen whole
    if (place.y - half < seen.y || place.y + half > seen.YMax())
        scrollRect->SetVelocity({0, (seen.Center().y - place.y) * offscreenTagScrollSpeed});
}

}  // namespace Scrumble
