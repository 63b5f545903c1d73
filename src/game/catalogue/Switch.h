#pragma once

#include <functional>
#include <memory>
#include <vector>

namespace Scrumble {

/// Something that others may switch on, each for as long as they hold it:
///
///     static inline Switch ShepherdActive;                            // whoever reads it owns it
///     held_ = Pack::ShepherdActive.Hold();                            // on, until `held_` is gone
///
/// On while anybody does.
class Switch {
public:
    using Holder = std::shared_ptr<const void>;

    [[nodiscard]] Holder Hold()
    {
        Holder holder = holder_.lock();
        if (!holder)
            holder_ = holder = std::make_shared<char>();
        return holder;
    }
    operator bool() const { return !holder_.expired(); }

private:
    std::weak_ptr<const void> holder_;
};

/// All that somebody has switched on or changed, to be taken back at once when he ends.
class Holdings {
public:
    void Hold(Switch& other) { held_.push_back(other.Hold()); }
    /// For what is no switch: how to take it back.
    void AtEnd(std::function<void()> undo);
    void Release() { held_.clear(); }

private:
    std::vector<Switch::Holder> held_;
};

}  // namespace Scrumble
