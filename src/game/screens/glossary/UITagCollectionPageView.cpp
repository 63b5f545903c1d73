/*
 * Shows tags in pages sorted by rarity, with a scrollbar that has one step for each page. SortTags
 * makes the pages, either during preloading or at the latest in OnEnable. Scrolling changes the
 * scrollbar's value, OnScrollbarUpdate turns that into a page index, and UpdateVisuals fills the
 * fixed set of tiles.
 */
#include "game/screens/glossary/UITagCollectionPageView.h"

#include <algorithm>
#include <cmath>

#include "engine/objects/SceneObject.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

void UITagCollectionPageView::SortTags()
{
    constexpr int kRarities = 4;
    pages_.clear();
    const std::vector<DogTag*> all = Constants::GetAllOfType<DogTag>();
    for (int rarity = 0; rarity < kRarities; ++rarity) {
        bool isNew = true;
        for (DogTag* tag : all) {
            if (!(tag->Rarity() == Tamsel::Rarity::ByIndex(rarity)))
                continue;
            // A rarity starts a page of its own and goes on to another when that is full. One
            // without tags gets none, so no page is empty, and UpdateVisuals can rely on front().
            // Testing isNew first also avoids back() on an empty list.
            if (isNew || pages_.back().size() == MaximumTagsPerPage)
                pages_.emplace_back();
            pages_.back().push_back(tag);
            isNew = false;
        }
    }
}

Task<void> UITagCollectionPageView::PreloadAssets()
{
    SortTags();
    for (const auto& page : pages_)
        for (const Ref<DogTag>& tag : page)
            AssetManager::LoadAssetAsync<Sprite>(tag->SpriteAddress());
    co_return;
}

void UITagCollectionPageView::OnCreate()
{
    if (scrollbar)
        Listen(scrollbar->onValueChanged, &UITagCollectionPageView::OnScrollbarUpdate);
}

void UITagCollectionPageView::OnEnable()
{
    if (pages_.empty())
        SortTags();
    if (scrollbar) {
        scrollbar->steps = PageCount();
        scrollbar->SetValue(0, false);
    }
    page_ = 0;
    UpdateVisuals();
}

void UITagCollectionPageView::OnScrollbarUpdate(float value)
{
    // With five pages, 0.5 * 4 gives page 2.
    SetGroupIndex(int(std::nearbyint(value * float(PageCount() - 1))));
}

void UITagCollectionPageView::IncrementScroll(int direction)
{
    // A positive direction lowers the value, by 0.25 with five pages. The check for more than one
    // page prevents a division by zero.
    if (scrollbar && PageCount() > 1)
        scrollbar->SetValue(std::clamp(scrollbar->Value() - float(direction) / float(PageCount() - 1), 0.0f, 1.0f));
}

void UITagCollectionPageView::SetGroupIndex(int index)
{
    if (index == page_)
        return;
    page_ = index;
    UpdateVisuals();
}

void UITagCollectionPageView::UpdateVisuals()
{
    if (page_ < 0 || page_ >= PageCount())
        return;
    const auto& tags = pages_[std::size_t(page_)];
    if (title)
        title->SetText(tags.front()->Rarity().ToString());
    // Tiles beyond the end of a short page are switched off.
    for (std::size_t i = 0; i < std::min(tagVisuals.size(), MaximumTagsPerPage); ++i) {
        tagVisuals[i]->Object().SetActive(i < tags.size());
        if (i < tags.size())
            tagVisuals[i]->SetTag(tags[i]);
    }
}

}  // namespace Scrumble
