#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Math.h"

namespace engine {
class Texture;
}

namespace Tamsel {

class IStyleSettings;

/// The colours of one style as shaders read them: a column for each swatch, a row for each step of its gradient.
class PaletteTexture {
public:
    using Gradient = std::function<engine::Color(float time)>;

    /// `find` gives nothing for a swatch that the style lacks; its column stays clear. `owner` is for the log.
    void Build(const std::vector<std::string>& swatches, int rows,
               const std::function<Gradient(const std::string&)>& find, const std::string& owner);
    const std::shared_ptr<engine::Texture>& Get() const { return texture_; }

    /// White before it was built.
    engine::Color Read(int column, float lightValue) const;
    /// White, and an error in the log, for a swatch that the settings don't know.
    engine::Color Read(const IStyleSettings* settings, std::string_view swatch, float lightValue) const;

private:
    std::shared_ptr<engine::Texture> texture_;
};

}  // namespace Tamsel
