#pragma once

#include <string>
#include <typeindex>

#include "engine/objects/Tracked.h"
#include "foundation/modifiers/ModContainer.h"

namespace Tamsel {

using ObjectRef = engine::Ref<engine::Tracked>;

/// Modifiers of objects, and an asset that holds some for several owners.
class ObjectMods final : public ModContainer<ObjectRef> {
public:
    void Describe(engine::Fields&) override {}

    /// Whether it is exactly of this class; everything fits while none is chosen.
    struct CompareObjectType final : ValueModType<ObjectRef>::IVerify {
        std::type_index targetAssetType = typeid(void);

        bool Verify(const ObjectRef& current) const override;
    };
};

/// The same for texts.
class StringValueMods final : public ModContainer<std::string> {
public:
    void Describe(engine::Fields&) override {}

    /// Takes a text, or the name of an object. Capitals count.
    struct CompareToString final : ValueModType<std::string>::IVerify, ValueModType<ObjectRef>::IVerify {
        enum class ComparisonType { CurrentContainsTarget, TargetContainsCurrent, Matches };

        CompareToString(std::string target, ComparisonType comparison)
            : comparison(comparison), target(std::move(target))
        {
        }
        ComparisonType comparison;
        std::string target;

        bool Verify(const std::string& current) const override;
        bool Verify(const ObjectRef& current) const override;
        void Describe(engine::Fields& f) override { f("comparison", comparison)("target", target); }
    };

    struct StringValue final : ValueModType<std::string>::ICalculator {
        std::string value;

        std::string CalculateValue(std::string) override { return value; }
        void Describe(engine::Fields& f) override { f("value", value); }
    };
};

}  // namespace Tamsel
