#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/view/View.h"

namespace Tamsel {

/// When a pass runs, and which things it is about.
class CustomRenderPassSettings {
public:
    /// Kinds of shaders that a pass can ask for. They can be added up.
    enum LightModeTags : int {
        None = 0,
        Unlit = 1,
        Forward = 2,
        ForwardOnly = 4,
        LegacyForward = 8,
        DepthNormals = 16,
        DepthOnly = 32,
        Standard = Unlit | Forward | ForwardOnly | LegacyForward
    };
    enum class Sorting { Opaque, Transparent };
    struct Filter {
        bool isTransparent = false;
        unsigned layerMask = ~0u;  ///< one bit for each layer of scene objects
        std::vector<std::string> passNames;
    };
    struct GlobalKeyword {
        enum class Mode { None = 0, Enable = 1, Disable = 2 };
        std::string Name;
        bool Disabled = false;
        Mode BeforeRenderMode = Mode::None, AfterRenderMode = Mode::None;
    };

    engine::ViewPass::Moment RenderPassEvent = engine::ViewPass::Moment::BeforeFirst;
    int LightMode = Standard;
    int RenderQueueLowerBound = 0, RenderQueueUpperBound = 2499;
    Filter filterSettings;
    std::vector<GlobalKeyword> GlobalShaderKeywords;

    unsigned LayerMask() const { return filterSettings.layerMask; }
    std::pair<int, int> RenderQueueRange() const { return {RenderQueueLowerBound, RenderQueueUpperBound}; }
    /// Names of the tags in `LightMode`. They are put together once: later changes of it don't count.
    const std::vector<std::string>& LightModeShaderTags();
    Sorting GetSortingCriteria(Sorting usual) const
    {
        return filterSettings.isTransparent ? Sorting::Transparent : usual;
    }

private:
    std::vector<std::string> tags_;
};

/// Draws with each camera once its feature is on. This one draws nothing: derived ones do.
template <class Settings>
class CustomRenderPass : public engine::ViewPass {
public:
    struct Filtering {
        std::pair<int, int> queueRange;
        unsigned layerMask = ~0u;
    };

    virtual void Init(std::string name, Settings& settings)
    {
        settings_ = &settings;
        filteringSettings_ = {settings.RenderQueueRange(), settings.LayerMask()};
        profileName = std::move(name);
    }
    Moment When() const override { return settings_ ? settings_->RenderPassEvent : Moment::BeforeFirst; }
    void Execute(engine::Renderer&, const engine::Camera&) override {}

    std::string profileName;

protected:
    Settings* settings_ = nullptr;
    Filtering filteringSettings_;
};

/// A pass with its settings, that can be switched on and off.
///
///     class Vignette final : public CustomRenderPass<VignetteSettings> { void Execute(...) override; };
///     CustomRenderFeature<Vignette, VignetteSettings> vignette("vignette");
///     vignette.Create(*engine::View::Current());
template <class Pass, class Settings_>
class CustomRenderFeature : public engine::Asset {
public:
    explicit CustomRenderFeature(std::string name = {}) { SetName(std::move(name)); }
    ~CustomRenderFeature() override { Remove(); }

    Settings_ Settings;

    void Create(engine::View& view)
    {
        Remove();
        renderPass_.Init(Name(), Settings);
        view.AddPass(renderPass_);
        isOn_ = true;
    }
    void Remove()
    {
        if (engine::View* view = engine::View::Current(); view && std::exchange(isOn_, false))
            view->RemovePass(renderPass_);
    }

private:
    Pass renderPass_;
    bool isOn_ = false;
};

}  // namespace Tamsel
