#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Scrumble {

/// Whatever is known by a keyword: cards and everything that they can carry.
class IComponentID {
public:
    virtual ~IComponentID() = default;

    virtual std::string ID() const = 0;
    virtual std::string EditorID() const { return ID(); }
};

/// In lower case and without blanks, as texts and pictures are named: "Extra Good" gives "extragood".
std::string CompactID(std::string_view id);
std::string CompactID(const IComponentID& component);

/// Puts the id in the place of each "{ID}", then the other texts in the places of "{0}", "{1}" …
std::string FormatString(const IComponentID& component, std::string_view format,
                         const std::vector<std::string>& extraSubstitutes = {});

}  // namespace Scrumble
