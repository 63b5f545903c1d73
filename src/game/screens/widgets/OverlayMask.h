#pragma once

#include <memory>
#include <string>

#include "engine/interface/Selectable.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"
#include "game/interface/UIHighlight.h"

namespace engine {
class Material;
class Visual;
}  // namespace engine

namespace Scrumble {

/// Dims what is on its object while a highlight leaves it out.
///
/// It can be named by its overlay id, by its second name, or by its object.
class OverlayMask final : public Component {
public:
    OverlayMask() = default;
    explicit OverlayMask(std::string overlayID, bool applyToChildComponents = false)
        : overlayID(std::move(overlayID)), applyToChildComponents(applyToChildComponents)
    {
    }

    std::string overlayID;  ///< empty: the name of the object
    std::string name;
    Ref<engine::Selectable> selectable;  ///< can only be used while lit
    std::shared_ptr<engine::Material> overlayMaterial, activeMaterial;
    bool applyToChildComponents = false;

    void SetColor(Color dimColor);
    void SetDimmed(bool dimmed);
    void SetOverlayId(std::string id);
    /// Takes a material of its own, unless it has one.
    void CloneMaterial();

private:
    void OnCreate() override;
    void OnStart() override;
    void OnHighlight(UIHighlight::HighlightData& data) { Follow(data); }
    void Follow(const UIHighlight::HighlightData& data);
    engine::Visual* Target() const;
};

}  // namespace Scrumble
