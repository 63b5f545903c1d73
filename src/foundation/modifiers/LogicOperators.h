#pragma once

#include <cmath>
#include <type_traits>

namespace Tamsel {

enum class LogicalOperatorType {
    None = -1,
    Equals,
    NotEqual,
    GreaterThan,
    SmallerThan,
    SmallerOrEqual,
    GreaterOrEqual,
};

/// Comparisons that data can name.
struct LogicOperatorExtensions {
    template <class T>
    static bool Compare(LogicalOperatorType operation, const T& a, const T& b)
    {
        const int order = Order(a, b);
        switch (operation) {
            case LogicalOperatorType::Equals:
                return order == 0;
            case LogicalOperatorType::NotEqual:
                return order != 0;
            case LogicalOperatorType::GreaterThan:
                return order > 0;
            case LogicalOperatorType::SmallerThan:
                return order < 0;
            case LogicalOperatorType::SmallerOrEqual:
                return order <= 0;
            case LogicalOperatorType::GreaterOrEqual:
                return order >= 0;
            case LogicalOperatorType::None:
                break;
        }
        return false;
    }

    /// Moves a until the comparison with b holds, by steps of this size. Gives up where a step changes nothing any
    /// more.
    static float OperateOnFloat(LogicalOperatorType operation, float a, float b, float rate);

private:
    template <class T>
    static int Order(const T& a, const T& b)
    {
        // What is no number comes before all others.
        if constexpr (std::is_floating_point_v<T>)
            if (std::isnan(a) || std::isnan(b))
                return int(std::isnan(b)) - int(std::isnan(a));
        return a < b ? -1 : b < a ? 1 : 0;
    }
};

}  // namespace Tamsel
