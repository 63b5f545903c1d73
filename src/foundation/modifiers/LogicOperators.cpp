/*
 * Changes a number step by step until a named comparison with another one holds. `Compare` decides
 * when to stop, and the operator decides the direction or the jump.
 */
#include "foundation/modifiers/LogicOperators.h"

namespace Tamsel {

float LogicOperatorExtensions::OperateOnFloat(LogicalOperatorType operation, float a, float b, float rate)
{
    const auto step = [&] {
        switch (operation) {
            case LogicalOperatorType::Equals:
                return b;
            case LogicalOperatorType::NotEqual:
            case LogicalOperatorType::GreaterThan:
                return a + rate;
            case LogicalOperatorType::SmallerThan:
                return a - rate;
            case LogicalOperatorType::SmallerOrEqual:
                return b - rate;
            case LogicalOperatorType::GreaterOrEqual:
                return b + rate;
            case LogicalOperatorType::None:
                break;
        }
        return a;
    };
    // For `GreaterThan` with a = 0, b = 1 and a rate of 0.4, a becomes 0.4, 0.8 and then 1.2.
    while (std::isfinite(a) && std::isfinite(b) && !Compare(operation, a, b)) {
        const float next = step();
        // Ends the loop for `None`, which never holds, for a rate of 0, and for steps lost in
        // rounding.
        if (next == a)
            break;
        a = next;
    }
    return a;
}

}  // namespace Tamsel
