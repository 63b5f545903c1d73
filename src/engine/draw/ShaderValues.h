#pragma once

#include <compare>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

class Texture;

/// The number that stands for the name of a shader value. Keep one in a static where it is used every frame.
class PropertyId {
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

    const std::string& Name() const;
    int Index() const { return index_; }
    auto operator<=>(const PropertyId&) const = default;

private:
    int index_;
};

/// Named values for shaders: the part that materials, the block of one renderer and the global values have in common.
/// Copies are cheap and independent. What was never set reads as 0, clear or null.
///
/// "_Dimmed" (0 to 1), "_DimmedFill" and "_Rotation" travel with the corners that are drawn, so things that differ only
/// in them are still drawn together. "_Stencil", "_StencilComp" and "_StencilOp" set the stencil test:
///   test       0 none, 1 never, 2 less, 3 equal, 4 less or equal, 5 greater, 6 not equal, 7 greater or equal, 8 always
///   operation  0 keep, 1 zero, 2 replace, 3 and 4 up and down to the end, 5 invert, 6 and 7 up and down around the end
/// Values from 0 to 15 are free to use. What writes there only does so where it is more opaque than half.
class ShaderValues {
public:
    void SetFloat(PropertyId id, float value) { SetVector(id, {value, 0, 0, 0}); }
    void SetInt(PropertyId id, int value) { SetVector(id, {float(value), 0, 0, 0}); }
    void SetVector(PropertyId id, Vector4 value);
    void SetColor(PropertyId id, Color value) { SetVector(id, {value.r, value.g, value.b, value.a}); }
    void SetColors(PropertyId id, std::span<const Color> values);
    void SetTexture(PropertyId id, std::shared_ptr<const Texture> texture);

    bool Has(PropertyId id) const;
    float GetFloat(PropertyId id) const { return GetVector(id).x; }
    int GetInt(PropertyId id) const { return int(GetVector(id).x); }
    Vector4 GetVector(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    std::vector<Color> GetColors(PropertyId id) const;
    std::shared_ptr<const Texture> GetTexture(PropertyId id) const;

    void EnableKeyword(PropertyId id) { SetKeyword(id, true); }
    void DisableKeyword(PropertyId id) { SetKeyword(id, false); }
    void SetKeyword(PropertyId id, bool on);
    bool IsKeywordEnabled(PropertyId id) const;
    std::vector<std::string> EnabledKeywords() const;

    void Clear() { *this = {}; }
    bool IsEmpty() const { return !data_ && !common_.set; }

protected:
    friend class Renderer;
    friend class Shader;
    friend struct ShaderInput;

    /// Held in place, so that writing them every frame is free.
    struct Common {
        float dimmed = 0;
        Color dimmedFill = Color::Clear();
        Vector2 rotation;
        std::uint8_t stencil = 0, stencilComp = 0, stencilOp = 0;
        std::uint8_t set = 0;  ///< a bit for each of the six that was set
    };
    struct Data;

    Data& Edit();
    void CopyIfKnown(const ShaderValues& from, const std::vector<PropertyId>& known);

    Common common_;
    std::shared_ptr<Data> data_;  ///< shared by copies until one of them is written to
};

/// Values for every shader that asks for them and gets no value from its material.
ShaderValues& GlobalShaderValues();

}  // namespace engine
