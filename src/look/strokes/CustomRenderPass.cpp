/*
 * Turns the bits of the light mode into a list of shader tag names, in table order, and keeps it.
 * Standard gives Unlit, Forward, ForwardOnly and LegacyForward.
 */
#include "look/strokes/CustomRenderPass.h"

namespace Tamsel {

const std::vector<std::string>& CustomRenderPassSettings::LightModeShaderTags()
{
    static constexpr std::pair<LightModeTags, const char*> kNames[] = {
        {Unlit, "Unlit"},
        {Forward, "Forward"},
        {ForwardOnly, "ForwardOnly"},
        {LegacyForward, "LegacyForward"},
        {DepthNormals, "DepthNormals"},
        {DepthOnly, "DepthOnly"},
    };
    if (tags_.empty())
        for (const auto& [tag, name] : kNames)
            if (LightMode & tag)
                tags_.emplace_back(name);
    return tags_;
}

}  // namespace Tamsel
