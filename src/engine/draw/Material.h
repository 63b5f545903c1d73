#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/draw/ShaderValues.h"

namespace engine {

/// How pixels get their colour. A fragment shader in GLSL ES 3.00 without the lines that all have in common:
///   in vec2 uv;  in vec4 color (premultiplied);  in vec4 dimming (colour and amount);  in vec2 extra (see `Vertex`);
///   uniform sampler2D _MainTex;  out vec4 result (premultiplied);  vec4 Dim(vec4 premultiplied)
/// Every other uniform is filled from the value of its name; a keyword is an int that is 1 while it is enabled.
class Shader {
public:
    /// Replaces one of the same name: shaders live as long as the program. `defaults` count where nobody set a value.
    static const Shader& Define(const std::string& name, const std::string& fragment, ShaderValues defaults = {});
    /// Null when there is none of this name.
    static const Shader* Find(const std::string& name);

    static const Shader& Sprite();      ///< picture times colour
    static const Shader& Palette();     ///< colours from the texture array "_paletteTexArray"
    static const Shader& Overlay();     ///< the picture's outline filled with one colour
    static const Shader& Text();        ///< letters from a distance field
    static const Shader& Shape();       ///< lines and areas with smooth edges
    static const Shader& Monochrome();  ///< for the whole picture: greys, tinted by "_Tint"

    const std::string& Name() const { return name_; }
    /// The values that it reads.
    const std::vector<PropertyId>& Properties() const { return properties_; }
    bool Reads(PropertyId id) const;

private:
    friend struct ShaderInput;
    struct Program;
    Shader();
    ~Shader();

    std::string name_, fragment_;
    std::vector<PropertyId> properties_;
    ShaderValues defaults_;
    std::unique_ptr<Program> programs_[2];  ///< the second one leaves out what is less opaque than half
};

/// A shader with its values.
class Material : public ShaderValues {
public:
    Material() : Material(engine::Shader::Sprite()) {}
    explicit Material(const engine::Shader& shader) : shader_(&shader) {}

    const engine::Shader& Shader() const { return *shader_; }
    void SetShader(const engine::Shader& shader) { shader_ = &shader; }
    /// Takes over the values that this material's shader reads too.
    void CopyMatchingPropertiesFrom(const Material& other) { CopyIfKnown(other, shader_->Properties()); }

private:
    const engine::Shader* shader_;
};

/// Values of a single renderer, which win over those of its material.
class PropertyBlock : public ShaderValues {};

}  // namespace engine
