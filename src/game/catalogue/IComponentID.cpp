/*
 * Builds the names and texts that derive from a component's id.
 */
#include "game/catalogue/IComponentID.h"

#include "foundation/helpers/LowerCase.h"
#include "game/common/Locator.h"

namespace Scrumble {

std::string CompactID(std::string_view id)
{
    std::string compact = Tamsel::LowerCase(id);
    // Only the blank itself goes; tabs and other white space stay.
    std::erase(compact, ' ');
    return compact;
}

std::string CompactID(const IComponentID& component)
{
    return CompactID(component.ID());
}

std::string FormatString(const IComponentID& component, std::string_view format,
                         const std::vector<std::string>& extraSubstitutes)
{
    static constexpr std::string_view placeholder = "{ID}";
    const std::string id = component.ID();
    std::string text;
    // The search goes on in the format, not in the result, so an id that itself contained "{ID}"
    // would not be replaced again. "{ID}.title" with the id "dog" becomes "dog.title".
    for (std::size_t from = 0;;) {
        const std::size_t at = format.find(placeholder, from);
        text += format.substr(from, at == std::string_view::npos ? at : at - from);
        if (at == std::string_view::npos)
            return Instance().FormatString(text, extraSubstitutes);
        text += id;
        from = at + placeholder.size();
    }
}

}  // namespace Scrumble
