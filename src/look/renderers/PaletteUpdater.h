#pragma once

#include <map>
#include <vector>

#include "engine/draw/ShaderValues.h"
#include "engine/objects/Component.h"
#include "look/renderers/IPaletteItem.h"

namespace engine {
class Visual;
}

namespace Tamsel {

/// Gives several pictures their light and their swatch. The modifiers are told which of the pictures they work for.
class PaletteUpdater final : public engine::Component,
                             public IPaletteItem,
                             public ILevelRenderer,
                             public ValueArgs::IIndexArgs {
public:
    std::vector<engine::Ref<engine::Visual>> Targets;  ///< none: the one on the same object
    std::vector<FloatMod> LightValueModifiers;
    std::vector<IntMod> SwatchIndexModifiers;

    void UpdatePaletteItem() override;
    void AddVariance(float variance) override;
    void AddShaderValueModifier(const std::string& valueID, FloatMod modifier) override;

    /// A batcher updates it too, but doesn't stop it from updating itself.
    IBatcher* Batcher() const override { return batcher_; }
    void SetBatcher(IBatcher* batcher) override { batcher_ = batcher; }
    int Index() const override { return index_; }

    void SetActive(std::optional<bool> active) override {}
    void SetLevelLayer(int layer) override;

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void SetFloat(engine::PropertyId id, float value, engine::Visual& target);
    void SetInt(engine::PropertyId id, int value, engine::Visual& target);

    std::map<engine::PropertyId, FloatMod> otherModifiers_;
    int index_ = 0;
    IBatcher* batcher_ = nullptr;
};

}  // namespace Tamsel
