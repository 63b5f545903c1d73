#pragma once

#include <cstddef>
#include <cstdint>
#include <typeinfo>

#include "engine/objects/Component.h"

namespace engine {

/// What dynamic_cast gives for a component, to a class or an interface, at a fraction of its cost: look-ups ask it
/// thousands of times in a frame. The answer depends on the exact class alone, and the last ones are remembered.
/// Main thread only; not for a component whose constructor or destructor is running.
template <class T>
T* Cast(Component* component)
{
    struct Answer {
        const std::type_info* type = nullptr;
        std::ptrdiff_t offset = 0;
        bool fits = false;
    };
    constexpr std::size_t kAnswers = 64;
    static constinit Answer answers[kAnswers];

    const std::type_info& type = typeid(*component);
    Answer& answer = answers[(reinterpret_cast<std::uintptr_t>(&type) >> 4) % kAnswers];
    if (answer.type != &type) {
        T* found = dynamic_cast<T*>(component);
        answer = {&type, found ? reinterpret_cast<const char*>(found) - reinterpret_cast<const char*>(component) : 0,
                  found != nullptr};
    }
    return answer.fits ? reinterpret_cast<T*>(reinterpret_cast<char*>(component) + answer.offset) : nullptr;
}

}  // namespace engine
