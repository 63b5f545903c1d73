/*
 * Set operations on enumerations used as bit masks, done on the underlying integer and usable at
 * compile time. The two list queries both rest on the test for a single value.
 */
#pragma once

#include <initializer_list>
#include <type_traits>

namespace Tamsel {

/// Enumerations whose values are bits.
class EnumerateExtensions {
public:
    template <class E>
    static constexpr bool Contains(E value, E flag)
    {
        // All bits of `flag` must be there: 0b101 contains 0b100 but not 0b110. A flag of 0 is
        // contained in everything.
        return (Bits(value) & Bits(flag)) == Bits(flag);
    }
    template <class E>
    static constexpr bool InAny(E flag, std::initializer_list<E> values)
    {
        for (const E value : values)
            if (Contains(value, flag))
                return true;
        return false;
    }
    template <class E>
    static constexpr bool InAll(E flag, std::initializer_list<E> values)
    {
        for (const E value : values)
            if (!Contains(value, flag))
                return false;
        // An empty list ends here with true, but gives false in InAny.
        return true;
    }
    template <class E>
    static constexpr E Combine(std::initializer_list<E> values)
    {
        std::underlying_type_t<E> bits{};
        for (const E value : values)
            bits |= Bits(value);
        return E(bits);
    }
    template <class E>
    static constexpr E Not(E value)
    {
        return E(~Bits(value));
    }

private:
    template <class E>
    static constexpr auto Bits(E value)
    {
        return static_cast<std::underlying_type_t<E>>(value);
    }
};

}  // namespace Tamsel
