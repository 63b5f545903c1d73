#pragma once

#include <string>
#include <string_view>

#include "engine/base/Math.h"

namespace engine {
class Material;
class SceneObject;
}  // namespace engine

namespace Tamsel {

/// The colours of the game by name, such as "global/cream".
class IStyle {
public:
    virtual ~IStyle() = default;
    virtual std::string StyleName() const = 0;
    virtual engine::Color GetColor(std::string_view id) const = 0;
};

class IGradient {
public:
    virtual ~IGradient() = default;
    virtual engine::Color CalculateColor(float ratio, float variance) const = 0;
};

/// What the drawing of the scene takes its colours from.
class IStyleSettings {
public:
    virtual ~IStyleSettings() = default;
    virtual engine::Material* FillMaterial() const = 0;
    virtual int DefaultRenderingLayerMask() const = 0;
    virtual bool TryGetSwatchIndex(std::string_view id, int& index) const = 0;
    virtual bool TryGetStyle(std::string_view id, IStyle*& style) const = 0;
    virtual int GetSwatchIndex(std::string_view key, std::string_view backup) const = 0;
    virtual bool GetLibraryAsset(std::string_view key, engine::SceneObject*& asset) const = 0;
    virtual void OnReload() = 0;
    virtual void OnValueChanged() = 0;

    // Finds the name that is nearest to what was typed.
    virtual bool Search(std::string_view input, int& index, int maxDistance) const = 0;
    virtual bool Search(std::string_view input, std::string& id, int maxDistance) const = 0;
};

class IStrokeSettings;

/// Settings that the whole library reads.
class Data {
public:
    /// Null until the start-up has set it.
    static inline IStyleSettings* styleSettings = nullptr;
    /// How thick lines are where nothing else says so; may be null.
    static inline IStrokeSettings* StrokeData = nullptr;
};

}  // namespace Tamsel
