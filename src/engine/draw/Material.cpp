/*
 * Turns shader sources and named values into the state that the driver needs for a draw. `Define`
 * keeps sources in a table by name, and fragments are wrapped in a common start and end.
 * `ShaderInput::Use` compiles a program when it is first needed on the current device, then looks
 * up each uniform by name and binds the textures. Values come from the renderer's block, the
 * material, the global values and the shader's defaults, in this order. Everything handed out by
 * reference here lives until the program ends.
 */
#include "engine/draw/Material.h"

#include <algorithm>
#include <map>

#include "engine/base/Log.h"
#include "engine/draw/Gl.h"
#include "engine/draw/ShaderInput.h"
#include "engine/draw/Texture.h"

namespace engine {
namespace {

// The text has to begin with the version line, as GLSL allows no other line before it. The `out`
// names must match the `in` names of the fragment start.
constexpr const char* kVertexSource = R"(#version 300 es
layout(location = 0) in vec2 cornerPosition;
layout(location = 1) in vec2 cornerUv;
layout(location = 2) in vec4 cornerColor;
layout(location = 3) in vec4 cornerDimming;
layout(location = 4) in vec2 cornerExtra;
uniform mat4 viewMatrix;
out vec2 uv;
out vec4 color;
out vec4 dimming;
out vec2 extra;
void main()
{
    uv = cornerUv;
    color = cornerColor;
    dimming = cornerDimming;
    extra = cornerExtra;
    vec4 place = viewMatrix * vec4(cornerPosition, 0.0, 1.0);
    // Our pictures begin with the upper row. Depth plays no part, or things far up front would be cut off.
    gl_Position = vec4(place.x, -place.y, 0.0, 1.0);
}
)";

// The shader's own `main` is renamed to `Shade`, so that the ending can add a `main` that calls it
// and then works on `result`. `Dim` mixes towards the dimming colour times alpha, because colours
// are premultiplied; alpha itself stays as it is. An amount of 0 changes nothing and 1 leaves only
// the dimming colour.
constexpr const char* kFragmentStart = R"(#version 300 es
precision highp float;
precision highp int;
precision highp sampler2DArray;
uniform sampler2D _MainTex;
in vec2 uv;
in vec4 color;
in vec4 dimming;
in vec2 extra;
out vec4 result;
vec4 Dim(vec4 c) { return vec4(mix(c.rgb, dimming.rgb * c.a, dimming.a), c.a); }
#define main Shade
)";

constexpr const char* kFragmentEnd = R"(
#undef main
void main() { Shade(); }
)";

// Works on the finished `result`, so it fits any fragment. An alpha of exactly 0.5 is kept.
constexpr const char* kFragmentEndCut = R"(
#undef main
void main()
{
    Shade();
    if (result.a < 0.5)
        discard;
}
)";

// The bias keeps pictures crisp down to two thirds of their size, where the smaller copies would already blur them.
constexpr const char* kSprite = "void main() { result = Dim(texture(_MainTex, uv, -0.6) * color); }";

constexpr const char* kOverlay = "void main() { result = Dim(texture(_MainTex, uv).a * color); }";

// The column of the palette is "_forceIndex" unless that is below 0; else it comes from the red of the corners or the
// picture. With a forced column the picture still shades its colour.
constexpr const char* kPalette = R"(
uniform sampler2DArray _paletteTexArray;
uniform float _lightValue;
uniform float _lightOffset;
uniform float _globalLightValue;
uniform int _forceIndex;
uniform int _ignoreIndex;
uniform int _useVertexColor;
uniform int _offsetStyleIndex;
void main()
{
    vec4 picture = texture(_MainTex, uv);
    if (_ignoreIndex == 1 || picture.a <= 0.0) {
        result = Dim(picture * color);
        return;
    }
    ivec3 size = textureSize(_paletteTexArray, 0);
    float red = _useVertexColor == 1 ? color.r / max(color.a, 0.001) : picture.r / picture.a;
    int column = _forceIndex >= 0 ? _forceIndex : int(red * 255.0 + 0.5);
    int row = int((_lightValue + _lightOffset) * _globalLightValue * float(size.y));
    vec4 swatch = texelFetch(_paletteTexArray, ivec3(clamp(column, 0, size.x - 1), clamp(row, 0, size.y - 1),
                                                     clamp(_offsetStyleIndex, 0, size.z - 1)), 0);
    vec3 shade = _forceIndex >= 0 || _useVertexColor == 1 ? picture.rgb : vec3(picture.a);
    result = Dim(vec4(swatch.rgb * shade, picture.a) * swatch.a * color.a);
}
)";

// The picture holds the distance to the edge of the letter: 128 at the edge, 16 more for each of its pixels inwards.
constexpr const char* kText = R"(
void main()
{
    vec2 place = uv * vec2(textureSize(_MainTex, 0));
    float perPixel = max(length(vec2(dFdx(place.x), dFdy(place.x))), 0.0001);
    float inside = (texture(_MainTex, uv).r * 255.0 - 128.0) / 16.0 + extra.x;
    result = Dim(color * clamp(inside / perPixel + 0.5, 0.0, 1.0));
}
)";

// What uv and extra mean stands in Shapes.cpp.
constexpr const char* kShape = R"(
void main()
{
    float perPixel = max(length(vec2(dFdx(uv.x), dFdy(uv.x))), 0.0000001);
    float inside;
    if (extra.y < 0.0) {
        inside = -extra.y - 1.0 - length(max(uv, 0.0)) - min(max(uv.x, uv.y), 0.0);
    } else if (extra.x < 0.0) {
        inside = extra.y - abs(length(uv) + extra.x);
    } else {
        inside = extra.y - length(vec2(uv.x - clamp(uv.x, 0.0, extra.x), uv.y));
    }
    result = Dim(color * clamp(inside / perPixel + 0.5, 0.0, 1.0));
}
)";

// The three weights add up to 1, so white stays white. A tint with alpha 0 counts as not set and
// leaves plain grey.
constexpr const char* kMonochrome = R"(
uniform vec4 _Tint;
void main()
{
    vec4 c = texture(_MainTex, uv);
    float grey = dot(c.rgb, vec3(0.299, 0.587, 0.114));
    vec3 tint = _Tint.a > 0.0 ? _Tint.rgb : vec3(1.0);
    result = vec4(grey * tint, c.a);
}
)";

struct Uniform {
    PropertyId id;
    std::string type;
    // Above 1 only for arrays, which are filled from lists instead of single vectors.
    int length = 1;
};

/// The uniforms that a shader declares, each on a line of its own.
std::vector<Uniform> FindUniforms(const std::string& source)
{
    std::vector<Uniform> uniforms;
    std::size_t at = 0;
    while ((at = source.find("uniform ", at)) != std::string::npos) {
        const std::size_t end = source.find(';', at);
        if (end == std::string::npos)
            break;
        // Spaces, line breaks and the opening bracket part the words. "uniform highp vec4
        // _Points[8];" gives "highp", "vec4", "_Points" and "8", which ends as the id `_Points`,
        // the type `vec4` and the length 8.
        std::vector<std::string> words(1);
        for (const char c : source.substr(at + 8, end - at - 8)) {
            if (c == ' ' || c == '\n' || c == '[')
                words.emplace_back();
            else if (c != ']')
                words.back() += c;
        }
        // Without the words for precision, the type is always first and the name second. Two
        // separators in a row leave empty words, which go too.
        std::erase_if(words,
                      [](const std::string& w) { return w.empty() || w == "highp" || w == "mediump" || w == "lowp"; });
        // A length that isn't written as a number counts as 1, since `atoi` gives 0 for it.
        if (words.size() >= 2)
            uniforms.push_back({words[1], words[0], words.size() > 2 ? std::max(std::atoi(words[2].c_str()), 1) : 1});
        at = end;
    }
    return uniforms;
}

std::map<std::string, Shader*, std::less<>>& AllShaders()
{
    static auto* shaders = new std::map<std::string, Shader*, std::less<>>;  // materials may outlive everything
    return *shaders;
}

// Gives back the handle even after an error. Linking then fails as well, which is how `Use` learns
// of it.
unsigned Compile(GLenum kind, const std::string& source, const std::string& name)
{
    const unsigned shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint works = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &works);
    if (!works) {
        char message[2048] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error(fmt::format("Shader {}: {}", name, message));
    }
    return shader;
}

// Stands in for a picture that isn't set: multiplying by white leaves the colour of the corners as
// it is.
const Texture& White()
{
    static const auto* white = [] {
        auto* texture = new Texture(1, 1, {.keepPixels = true});
        texture->SetPixel(0, 0, Color::White());
        return texture;
    }();
    return *white;
}

// The same for array textures. The one layer makes it an array, and a sampler for arrays can't
// read a plain texture.
const Texture& WhiteLayers()
{
    static const auto* white = [] {
        auto* texture = new Texture(1, 1, {.layers = 1, .keepPixels = true});
        texture->SetPixel(0, 0, Color::White());
        return texture;
    }();
    return *white;
}

}  // namespace

// What the driver made from one shader for one device. A shader has up to two of them, with and
// without the cut at half opacity.
struct Shader::Program {
    struct Slot {
        Uniform uniform;
        int location = -1;
        // Counts for samplers only. Unit 0 belongs to `_MainTex`, so these begin at 1.
        int unit = 0;
    };
    unsigned handle = 0;
    int generation = 0;
    // Stays false after an error, and the program is kept all the same, so that a faulty shader is
    // compiled and logged once per device and not at every draw.
    bool works = false;
    int view = -1;
    std::vector<Slot> slots;
};

Shader::Shader() = default;
Shader::~Shader() = default;

const Shader& Shader::Define(const std::string& name, const std::string& fragment, ShaderValues defaults)
{
    // A known name keeps its object and gets new contents. Materials hold plain pointers to
    // shaders, so they go on working and draw with the new source.
    Shader*& shader = AllShaders()[name];
    if (!shader)
        shader = new Shader;
    shader->name_ = name;
    shader->fragment_ = fragment;
    shader->defaults_ = std::move(defaults);
    // Makes the next `Use` compile the new source.
    for (auto& program : shader->programs_)
        program.reset();
    // These names needn't stand in the fragment itself; `_MainTex`, for one, is declared in the
    // common start. They are listed by hand so that `Reads` and the copying between materials know
    // them too.
    shader->properties_ = {"_Dimmed", "_DimmedFill", "_Rotation", "_Stencil", "_StencilComp", "_StencilOp", "_MainTex"};
    for (const Uniform& uniform : FindUniforms(fragment))
        shader->properties_.push_back(uniform.id);
    return *shader;
}

const Shader* Shader::Find(const std::string& name)
{
    // So that the built-in ones are found by name too.
    for (const auto builtIn : {&Sprite, &Palette, &Overlay, &Text, &Shape, &Monochrome})
        builtIn();
    const auto entry = AllShaders().find(name);
    return entry != AllShaders().end() ? entry->second : nullptr;
}

bool Shader::Reads(PropertyId id) const
{
    return std::find(properties_.begin(), properties_.end(), id) != properties_.end();
}

const Shader& Shader::Sprite()
{
    // Defined once, at the first call. The reference stays good if the name is defined anew later,
    // as the object remains the same.
    static const Shader& shader = Define("sprite", kSprite);
    return shader;
}

// The row follows the light: with a light of 0.5, an offset of 0.25, a global light of 1 and 16
// rows it is row 12. Red is divided by alpha first, because the picture is premultiplied and
// half-clear pixels would otherwise pick a column too far left.
const Shader& Shader::Palette()
{
    static const Shader& shader = []() -> const Shader& {
        ShaderValues defaults;
        // Any forced column from 0 up would win over the picture, so -1 is needed to let the
        // picture choose. The global light is a factor, and 1 leaves the light unchanged.
        defaults.SetInt("_forceIndex", -1);
        defaults.SetFloat("_globalLightValue", 1);
        return Define("palette", kPalette, defaults);
    }();
    return shader;
}

const Shader& Shader::Overlay()
{
    static const Shader& shader = Define("overlay", kOverlay);
    return shader;
}

// A value of 144 lies one pixel of the picture inside the letter, as (144 - 128) / 16 = 1, and
// `extra.x` is added to that, so it makes letters bolder. Division by the step between screen
// pixels keeps the soft edge about one screen pixel wide at any size.
const Shader& Shader::Text()
{
    static const Shader& shader = Define("text", kText);
    return shader;
}

// The signs of `extra` choose the form. A negative y gives an area with corners of radius -y - 1,
// so -3 means 2. Else a negative x gives a ring: x = -5 and y = 1 fill the distances from 4 to 6.
// Otherwise it's a line of length x with round ends and half the width y.
const Shader& Shader::Shape()
{
    static const Shader& shader = Define("shape", kShape);
    return shader;
}

const Shader& Shader::Monochrome()
{
    static const Shader& shader = Define("monochrome", kMonochrome);
    return shader;
}

// Needs a current device. On false nothing may be drawn, since the program of an earlier call is
// still in use. On true the program, its values and its textures are set, and unit 0 is active.
bool ShaderInput::Use(const Shader& shader, bool cutHalf, const Matrix4& view, const Texture* texture,
                      const Data* material, const Data* block)
{
    // Compiled programs are only a cache, so a shader counts as unchanged when one is added.
    auto& program = const_cast<Shader&>(shader).programs_[cutHalf ? 1 : 0];
    if (!program || program->generation != DeviceGeneration()) {
        program = std::make_unique<Shader::Program>();
        program->generation = DeviceGeneration();
        program->handle = glCreateProgram();
        const unsigned vertex = Compile(GL_VERTEX_SHADER, kVertexSource, shader.name_);
        const unsigned fragment =
            Compile(GL_FRAGMENT_SHADER, kFragmentStart + shader.fragment_ + (cutHalf ? kFragmentEndCut : kFragmentEnd),
                    shader.name_);
        glAttachShader(program->handle, vertex);
        glAttachShader(program->handle, fragment);
        glLinkProgram(program->handle);
        // The driver keeps attached shaders until their program goes, so they can be given up
        // here.
        glDeleteShader(vertex);
        glDeleteShader(fragment);
        GLint works = 0;
        glGetProgramiv(program->handle, GL_LINK_STATUS, &works);
        program->works = works != 0;
        if (works) {
            program->view = glGetUniformLocation(program->handle, "viewMatrix");
            // Uniforms are set on the program in use, so this comes before them. The units of
            // samplers are stored in the program and needn't be set again at each draw.
            glUseProgram(program->handle);
            glUniform1i(glGetUniformLocation(program->handle, "_MainTex"), 0);
            int unit = 1;
            for (const Uniform& uniform : FindUniforms(shader.fragment_)) {
                const int location = glGetUniformLocation(program->handle, uniform.id.Name().c_str());
                // The driver drops uniforms that have no effect on the result. They get neither a
                // slot nor a unit.
                if (location < 0)
                    continue;
                program->slots.push_back({uniform, location, unit});
                if (uniform.type.starts_with("sampler"))
                    glUniform1i(location, unit++);
            }
        }
    }
    if (!program->works)
        return false;

    glUseProgram(program->handle);
    glUniformMatrix4fv(program->view, 1, GL_FALSE, view.m.data());

    const Data* sources[] = {block, material, GlobalShaderValues().data_.get(), shader.defaults_.data_.get()};
    // Takes the list to search as a pointer to a member, so one search serves textures, vectors
    // and lists. The first source that has the id wins, and null sources are passed over.
    const auto find = [&sources](auto list, PropertyId id) -> decltype(&((sources[0]->*list)[0].second)) {
        for (const Data* source : sources) {
            if (!source)
                continue;
            for (const auto& entry : source->*list)
                if (entry.first == id)
                    return &entry.second;
        }
        return nullptr;
    };
    for (const Shader::Program::Slot& slot : program->slots) {
        const PropertyId id = slot.uniform.id;
        if (slot.uniform.type.starts_with("sampler")) {
            const bool isArray = slot.uniform.type == "sampler2DArray";
            const auto* found = find(&Data::textures, id);
            const Texture* value = found ? found->get() : nullptr;
            // A texture of the wrong kind is treated like a missing one, because it can't be bound
            // to the target that the sampler reads.
            if (!value || (value->Layers() > 0) != isArray)
                value = isArray ? &WhiteLayers() : &White();
            const unsigned handle = value->Handle();
            glActiveTexture(GL_TEXTURE0 + GLenum(slot.unit));
            glBindTexture(isArray ? GL_TEXTURE_2D_ARRAY : GL_TEXTURE_2D, handle);
            continue;
        }
        if (slot.uniform.length > 1) {
            // The whole length is sent even if the list is shorter, as a program keeps its
            // uniforms from draw to draw and old entries would show up again. With 3 entries for a
            // length of 8, the last five keep their start value. More than 64 are never sent.
            Vector4 values[64] = {};
            const int length = std::min(slot.uniform.length, 64);
            if (const auto* found = find(&Data::lists, id))
                std::copy_n(found->begin(), std::min(found->size(), std::size_t(length)), values);
            glUniform4fv(slot.location, length, &values[0].x);
            continue;
        }
        Vector4 value;
        // A keyword counts only where no source has a vector of this name, and it's enough that
        // one source has it enabled. The keywords have to be sorted for this search.
        if (const auto* found = find(&Data::vectors, id))
            value = *found;
        else
            for (const Data* source : sources)
                if (source && std::binary_search(source->keywords.begin(), source->keywords.end(), id))
                    value.x = 1;
        // Numbers are all kept as vectors, so an int comes from x without its fraction. Types not
        // named here are sent as four floats.
        const std::string& type = slot.uniform.type;
        if (type == "int")
            glUniform1i(slot.location, int(value.x));
        else if (type == "float")
            glUniform1f(slot.location, value.x);
        else if (type == "vec2")
            glUniform2f(slot.location, value.x, value.y);
        else if (type == "vec3")
            glUniform3f(slot.location, value.x, value.y, value.z);
        else
            glUniform4f(slot.location, value.x, value.y, value.z, value.w);
    }
    // Last, since bringing another texture up to date may use this unit.
    const unsigned handle = (texture ? *texture : White()).Handle();
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, handle);
    return true;
}

}  // namespace engine
