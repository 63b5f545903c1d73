/*
 * Wraps an undo action in a holder, so that letting go of the holder runs it.
 */
#include "game/catalogue/Switch.h"

#include "engine/base/Log.h"

namespace Scrumble {

void Holdings::AtEnd(std::function<void()> undo)
{
    // A shared_ptr built with a deleter calls it even for a null pointer. The deleter must not
    // throw, hence the catch.
    held_.emplace_back(nullptr, [undo = std::move(undo)](const void*) {
        try {
            undo();
        } catch (...) {
            engine::Log::CurrentException("What is taken back at the end");
        }
    });
}

}  // namespace Scrumble
