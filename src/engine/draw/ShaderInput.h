#pragma once

// Only for the sources in this folder.

#include <utility>

#include "engine/draw/Material.h"

namespace engine {

struct ShaderValues::Data {
    std::vector<std::pair<PropertyId, Vector4>> vectors;
    std::vector<std::pair<PropertyId, std::vector<Vector4>>> lists;
    std::vector<std::pair<PropertyId, std::shared_ptr<const Texture>>> textures;
    std::vector<PropertyId> keywords;
    mutable std::uint64_t hash = 0;  ///< of the contents; 0 while unknown

    std::uint64_t Hash() const;
};

/// What a shader needs to be drawn with, and the way to it for the renderer.
struct ShaderInput {
    using Common = ShaderValues::Common;
    using Data = ShaderValues::Data;

    static const Common& CommonOf(const ShaderValues& values) { return values.common_; }
    static const std::shared_ptr<Data>& DataOf(const ShaderValues& values) { return values.data_; }
    /// The values of `block` where it has them, and else those of `material`; either may be null.
    static Common Merge(const ShaderValues* material, const ShaderValues* block);

    /// Makes the shader current and hands it the values. False when it can't be built; the log has said why.
    static bool Use(const Shader& shader, bool cutHalf, const Matrix4& view, const Texture* texture,
                    const Data* material, const Data* block);
};

}  // namespace engine
