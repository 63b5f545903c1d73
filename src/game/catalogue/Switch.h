#pragma once

#include <memory>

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

}  // namespace Scrumble
