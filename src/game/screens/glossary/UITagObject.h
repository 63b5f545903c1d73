#pragma once

#include <memory>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"
#include "game/interface/IUIComponentRenderer.h"
#include "game/interface/UIObject.h"

namespace Scrumble {

class CardComponentData;
class DogTag;

/// A Dog Tag as it hangs in the glossary: its shape alone while the player hasn't unlocked it, and with a red dot until
/// he has looked at it.
class UITagObject final : public UIObject, public IUIComponentRenderer, public engine::IPointerEnter {
public:
    Ref<engine::Image> shape, icon, color, newOverlay;
    bool hideLockedItems = true;
    std::shared_ptr<IUIComponentLoader> loadOnEnable;

    Task<void> SetTag(Ref<DogTag> tag);
    Task<void> SetTag(const CardComponentData* data);
    void SetComponentID(const IComponentID* componentID) override;
    /// The player may have unlocked it since.
    void Refresh();
    bool IsUnlocked() const;

    void OnPointerEnter(engine::PointerEvent& event) override;

    /// The tag that hangs at this place of the player's collar.
    class LoadGameInstanceDogTag final : public IUIComponentLoader {
    public:
        int dogTagIndex = 0;
        void LoadTo(IUIComponentRenderer& renderer) override;
    };

protected:
    void OnEnable() override;

private:
    Task<void> Load(Ref<engine::Image> image, std::string address, std::string backup);

    Ref<DogTag> tag_;
    bool shownUnlocked_ = false;
};

/// One tag in the middle of its place; 1 is the size on the collar.
UITagObject& AddTagTile(SceneObject& parent, std::string name, Vector2 center, float size);

}  // namespace Scrumble
