#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace Scrumble {

/// Holds named interaction locks and gives them back on every way out.
///
///     locks_ = InteractionLocks({"gameplay", "deck", "physics"});   // a panel that opens
///     locks_.Release();                                             // and closes
class InteractionLocks {
public:
    InteractionLocks() = default;
    explicit InteractionLocks(std::initializer_list<std::string_view> ids);
    InteractionLocks(InteractionLocks&& other) noexcept;
    InteractionLocks& operator=(InteractionLocks&& other) noexcept;
    ~InteractionLocks() { Release(); }

    void Release();
    bool IsHeld() const { return !ids_.empty(); }

private:
    std::vector<std::string> ids_;
    int table_ = 0;  ///< locks of a table that was cleared since are gone already
};

}  // namespace Scrumble
