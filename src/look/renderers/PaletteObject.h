#pragma once

#include <string>
#include <vector>

#include "engine/draw/ShaderValues.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "look/renderers/IPaletteItem.h"

namespace engine {
class Visual;
}

namespace Tamsel {

/// The part of `PaletteObject` that doesn't depend on what is coloured.
class PaletteObjectBase : public engine::Component {
public:
    float varianceRange = 0;  ///< width of the random variance drawn at the start
    bool ignorePaletteColor = false;
    bool ignoreUpdate = false;  ///< keeps the light that it started with
    std::vector<std::string> swatches;
    int styleOffset = 0;
    std::vector<FloatMod> ValueMods;  ///< make the light value, from 0 on

    float ValueActive = 0;  ///< the light that is shown, on its way to the target
    float ValueTarget = 0;
    float Variance = 1;

protected:
    void OnStart() override;
    void OnFrame(float seconds) override;
    virtual void SetFloat(engine::PropertyId id, float value);
    virtual void SetInt(engine::PropertyId id, int value);
    virtual void UpdateValueTarget();

    /// Null when there is none, or when it keeps its material to itself as things of the interface do.
    virtual engine::Visual* TargetRenderer() const = 0;
};

/// Keeps the light value of a picture up to date: the row of the palette that it is coloured from.
template <class T>
class PaletteObject : public PaletteObjectBase {
public:
    engine::Ref<T> target;  ///< unset: the one on the same object

protected:
    void OnCreate() override
    {
        if (!target)
            target = Object().template Get<T>();
    }
    engine::Visual* TargetRenderer() const override { return target.Get(); }
};

}  // namespace Tamsel
