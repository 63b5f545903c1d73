#pragma once

#include <optional>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/interface/ScrollView.h"
#include "foundation/Contracts.h"
#include "game/interface/UIContainer.h"

namespace Scrumble {

class DogTag;
class UITagObject;

/// All Dog Tags in one long list, sorted by rarity. It is built once, a row in each frame.
class UITagCollectionScrollView final : public UIContainer, public Tamsel::IAssetPreloader {
public:
    Ref<engine::ScrollView> scrollRect;
    Ref<SceneObject> tagParent;
    std::vector<Ref<UITagObject>> tagInstances;
    float offscreenTagScrollSpeed = 10;  ///< of the list towards the tag that a controller is at

    Task<void> PreloadAssets() override;
    void DelayedEnable() override;

protected:
    void OnEnable() override;
    void OnFrame(float seconds) override;

private:
    using Tags = std::vector<Ref<DogTag>>;
    /// A title with its rarity, or a row.
    struct Line {
        Tags tags;
        float top = 0;
        std::optional<int> rarity;
        bool isShort = false;
    };
    struct Count {
        Ref<engine::Text> text;
        Tags tags;
    };

    void SortTags();
    Task<void> UpdateVisuals();
    void AddTitle(const Line& line);
    void AddRow(const Line& line);
    void ShowCount(const Count& count) const;
    void ScrollTo(const UITagObject& tile);

    std::vector<Line> lines_;
    std::vector<Count> counts_;
    std::size_t built_ = 0;  ///< lines that stand already
    Task<void> building_;
};

}  // namespace Scrumble
