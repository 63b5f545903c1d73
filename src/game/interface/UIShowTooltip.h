#pragma once

#include <memory>
#include <string>

#include "foundation/input/IInputTarget.h"
#include "game/catalogue/ITooltipItem.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UISelectable.h"

namespace Scrumble {

/// Explains a card component while the pointer is over its object: a dog, a trait, a tag, a deck.
class UIShowTooltip final : public UISelectable,
                            public IUIComponentRenderer,
                            public virtual Tamsel::IInputTargetVerification {
public:
    std::string tooltipID;  ///< {0} is the name of its object, {1} that of the parent
    bool removeUnderscores = false;
    bool ignoreLockedItems = true;         ///< what the player hasn't met yet isn't explained
    Ref<SceneObject> uiTransformOverride;  ///< the tooltip stands beside this instead

    /// What nothing matches leaves the tooltip as it was; an empty id takes it away.
    void SetTooltipID(std::string id);
    /// Explained also while it is locked.
    void SetComponentID(const IComponentID* componentID) override;

    const ITooltipItem* TooltipItem() const override { return item_; }
    bool TooltipRemainsOnSelect() const override { return true; }
    engine::RectTransform* UITransform() const override;
    bool VerifyMove() override { return true; }

    void OnPointerEnter(engine::PointerEvent& event) override;
    void OnPointerExit(engine::PointerEvent& event) override;

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    const ITooltipItem* item_ = nullptr;  ///< part of the catalogue, or the one below
    std::shared_ptr<const ITooltipItem> ownItem_;
};

}  // namespace Scrumble
