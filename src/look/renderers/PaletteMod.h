#pragma once

#include <map>
#include <string>

#include "engine/view/SpriteRenderer.h"
#include "foundation/modifiers/ClassicMods.h"
#include "look/renderers/PaletteObject.h"

namespace Tamsel {

/// Drives any shader value of a picture through modifiers, besides its light.
class PaletteMod final : public PaletteObject<engine::SpriteRenderer>, public IPaletteItem, public ILevelRenderer {
public:
    void UpdatePaletteItem() override;
    void AddVariance(float variance) override;
    void AddShaderValueModifier(const std::string& valueID, FloatMod modifier) override;

    /// A value with the name of an object.
    struct NameComparer final : Float::IValueModData {
        NameComparer(std::string id, float value) : id(std::move(id)), value(value) {}
        std::string ID() const override { return id; }
        float Value() const override { return value; }
        std::string id;
        float value;
    };
    /// Tells whoever collects such values, on this object or above it, that this picture is a little lighter.
    void AddLevelOffsetter();

    IBatcher* Batcher() const override { return batcher_; }
    void SetBatcher(IBatcher* batcher) override { batcher_ = batcher; }

    void SetActive(std::optional<bool> active) override {}
    void SetLevelLayer(int layer) override;

private:
    void OnStart() override;
    void OnFrame(float seconds) override;
    void SetFloat(engine::PropertyId id, float value) override;
    void SetInt(engine::PropertyId id, int value) override;

    std::map<engine::PropertyId, FloatMod> otherModifiers_;
    IBatcher* batcher_ = nullptr;
};

}  // namespace Tamsel
