#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"
#include "foundation/StyleSettings.h"
#include "foundation/files/AssetPath.h"
#include "foundation/references/Library.h"
#include "look/palette/GradientField.h"

namespace Tamsel {

/// A piece of a tree of colours: a swatch, or a palette of such pieces.
class ColorAsset : public engine::Asset, public IGeneratedNestedAsset {
public:
    std::string ID;

    /// Null when there is none of this id here.
    virtual ColorAsset* GetSwatch(std::string_view id) { return nullptr; }
    /// The swatches in this part of the tree.
    virtual std::vector<ColorAsset*> GetPaletteObjects() { return {this}; }

    void AddGeneratedChild(engine::Tracked& child) override {}
    void SetID(const std::string& name) override
    {
        SetName(name);
        ID = name;
    }
};

class SwatchAsset : public ColorAsset, public IGradient {
public:
    ColorAsset* GetSwatch(std::string_view id) override { return id == ID ? this : nullptr; }
};

class PaletteSwatch final : public SwatchAsset {
public:
    GradientField gradient;

    engine::Color CalculateColor(float ratio, float variance = 1) const override { return gradient.Evaluate(ratio); }
    void Describe(engine::Fields& f) override;
};

/// Borrows the colours of another swatch of the style that is being made.
class SwatchOverrideAsset final : public SwatchAsset {
public:
    /// Where the others are looked up.
    static inline engine::Ref<ColorAsset> OverrideParent;

    std::string TargetSwatchID;

    /// White when there is no such swatch, or when they borrow from each other in a ring.
    engine::Color CalculateColor(float ratio, float variance = 1) const override;
    void Describe(engine::Fields& f) override;

private:
    mutable bool isAsked_ = false;
};

class PaletteAsset : public ColorAsset, public IAssetRef {
public:
    std::vector<std::shared_ptr<ColorAsset>> SubAssets;

    /// The last one that answers.
    ColorAsset* GetSwatch(std::string_view id) override;
    /// The first one that answers.
    ColorAsset* GetAnySwatch(std::string_view id);
    std::vector<ColorAsset*> GetPaletteObjects() override;

    /// The nearest id among the direct parts, as "palette/part". Small letters only.
    virtual bool Search(std::string_view input, std::string& closest, int maxDistance) const;

    engine::Tracked* Asset() const override { return const_cast<PaletteAsset*>(this); }
    void SetAsset(engine::Tracked*) override {}
    AssetPath Path() const override { return path_; }
    void SetPath(AssetPath path) override { path_ = std::move(path); }
    const std::type_info& Type() const override { return typeid(PaletteAsset); }

private:
    AssetPath path_;
};

}  // namespace Tamsel
