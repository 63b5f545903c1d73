#pragma once

#include "engine/base/Math.h"
#include "foundation/helpers/Vector2Int.h"
#include "foundation/modifiers/ClassicMods.h"
#include "foundation/modifiers/ModContainer.h"
#include "foundation/modifiers/ValueMods.h"

namespace Tamsel {

using FloatMod = std::shared_ptr<ValueModType<float>::IMod>;
using IntMod = std::shared_ptr<ValueModType<int>::IMod>;

/// Modifiers of floats, and an asset that holds some of them for several owners. In ranges, x is the low end and y the
/// high one. Time is that of the game.
class FloatMods final : public ModContainer<float> {
public:
    struct Mods : ValueModType<float> {
        /// The same amount at every evaluation, until the time is over. It begins with the first one.
        struct AddOverTime final : ICalculator {
            float duration = 0;
            float totalValueAdded = 0;

            float CalculateValue(float current) override;
            void Describe(engine::Fields& f) override;

        private:
            double start_ = -1;
        };

        struct AddPerSecond final : ICalculator {
            float ratePerSecond = 0;  ///< a second has so many of its own
            float valueAdded = 0;

            float CalculateValue(float current) override;
            void Describe(engine::Fields& f) override;
        };

        struct InvertValue final : ICalculator {
            float CalculateValue(float current) override { return -current; }
        };

        struct MapValueToRange final : IClamp {
            engine::Vector2 initialRange{0, 1}, outputRange{-1, 1};

            float ClampValue(float current) override;
            void Describe(engine::Fields& f) override;
        };

        /// Staggers a value along the owner's list.
        struct OffsetPerIndex final : IComparison {
            float initialOffset = 0;
            float offsetPerIndex = 0;

            bool Accepts(const ValueArgs::IArgs& comparer) const override;
            float CompareValue(float current, const ValueArgs::IArgs& comparer) override;
            void Describe(engine::Fields& f) override;
        };

        struct OffsetValue final : ICalculator {
            explicit OffsetValue(float offset = 0) : offset(offset) {}
            float offset;

            float CalculateValue(float current) override { return offset + current; }
            void Describe(engine::Fields& f) override { f("offset", offset); }
        };

        struct OneMinusValue final : ICalculator {
            float CalculateValue(float current) override { return 1 - current; }
        };

        /// Swings within the range. Whoever evaluates it can tell it where in the swing to begin.
        struct PingPong final : ICalculator, IModUpdaterWith<float> {
            engine::Vector2 range;
            float value = 0;   ///< the last swing
            float speed = 0;   ///< radians per second
            float offset = 0;  ///< radians

            float CalculateValue(float current) override;
            void Update(const float& value) override { offset = value; }
            void Describe(engine::Fields& f) override;
        };

        /// Draws anew at each `Init`, by free chance. The older family can use it too.
        struct RandomisedValue final : ICalculator, IInit, IValueCalculator<float> {
            engine::Vector2 range;

            float CalculateValue(float) override { return randomValue_; }
            float Init(float value) override;
            void Describe(engine::Fields& f) override { f("range", range); }

        private:
            float randomValue_ = 0;
        };

        /// Moves on with each evaluation, up to the end of its range.
        struct UpdatingOffset final : ICalculator, IModUpdater {
            float offset = 0;
            engine::Vector2 range;
            float velocity = 0;

            void Setup(float offset, float velocity, engine::Vector2 range);
            float CalculateValue(float current) override { return offset + current; }
            void Update() override;
            void Describe(engine::Fields& f) override;
        };
    };
};

using ValueModScriptable = FloatMods;

struct IntMods {
    struct Mods : ValueModType<int> {
        struct RandomInt final : ICalculator {
            Vector2Int range;  ///< never the high end

            int CalculateValue(int current) override;
            void Describe(engine::Fields& f) override;
        };
    };
};

}  // namespace Tamsel
