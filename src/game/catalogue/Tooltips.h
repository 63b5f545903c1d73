#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/catalogue/ITooltipItem.h"

namespace engine {
class SpriteAtlas;
}

namespace Scrumble {

/// The pictures that all tooltips share.
class Tooltips {
public:
    static constexpr char TooltipAtlasID[] = "atlas_global_tooltips";

    /// A tooltip made on the spot from texts.
    class BasicTooltip final : public ITooltipItem {
    public:
        BasicTooltip(std::string id, std::string title, std::string description, float tooltipWidth);

        std::string ID() const override { return id_; }
        std::string Title() const override { return title_; }
        std::string Description() const override { return description_; }
        float TooltipWidth() const override { return tooltipWidth_; }
        bool TitleEnabled() const override { return !title_.empty(); }
        bool DescriptionEnabled() const override { return !description_.empty(); }

    private:
        std::string id_, title_, description_;
        float tooltipWidth_;
    };

    /// Forgets the atlas.
    static void Initialize();
    /// Takes the atlas from the cache of loaded assets, if it is there.
    static void PreloadTooltipAtlas();
    /// Empty while there is no atlas, or for a name that it doesn't have.
    static SpritePtr GetSprite(std::string_view id);
    static const std::shared_ptr<engine::SpriteAtlas>& TooltipAtlas();
};

}  // namespace Scrumble
