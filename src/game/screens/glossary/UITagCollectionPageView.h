#pragma once

#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/ScrollView.h"
#include "foundation/Contracts.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

class DogTag;
class UITagObject;

/// All Dog Tags on pages that are turned: a book instead of the glossary's long list. A page has one rarity.
class UITagCollectionPageView final : public UIObject, public Tamsel::IAssetPreloader {
public:
    static constexpr std::size_t MaximumTagsPerPage = 52;

    Ref<engine::Text> title;
    Ref<engine::Scrollbar> scrollbar;  ///< a step for each page
    std::vector<Ref<UITagObject>> tagVisuals;

    Task<void> PreloadAssets() override;
    void SetGroupIndex(int index);
    /// One page back; -1: one on.
    void IncrementScroll(int direction);
    int PageCount() const { return int(pages_.size()); }

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void SortTags();
    void OnScrollbarUpdate(float value);
    void UpdateVisuals();

    std::vector<std::vector<Ref<DogTag>>> pages_;
    int page_ = 0;
};

}  // namespace Scrumble
