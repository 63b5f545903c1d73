#pragma once

#include <algorithm>
#include <memory>
#include <vector>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/objects/SceneObject.h"
#include "engine/view/SpriteRenderer.h"

namespace Tamsel {

/// Chooses one of several variants, by chance or one after another.
template <class T>
class PrefabAlternator : public engine::Component {
public:
    enum class AlternateAction { Random = 0, Cycle = 1 };

    std::vector<T> Variants;
    AlternateAction Action = AlternateAction::Random;

    T GetVariant()
    {
        if (Variants.empty()) {
            engine::Log::Error("PrefabAlternator - No variants to choose from!");
            return {};
        }
        const int count = int(Variants.size());
        if (Action == AlternateAction::Cycle)
            cycleCount_ = cycleCount_ + 1 < count ? cycleCount_ + 1 : 0;
        return Variants[std::size_t(Action == AlternateAction::Cycle ? cycleCount_
                                                                     : engine::Sparkle::RandomInt(0, count))];
    }

private:
    int cycleCount_ = -1;
};

/// Shows one of several objects each time it is switched on, now and then mirrored.
class PrefabAlternatorChild final : public PrefabAlternator<engine::Ref<engine::SceneObject>> {
public:
    bool RandomFlip = true;

private:
    void OnEnable() override
    {
        const engine::Ref<engine::SceneObject> chosen = GetVariant();
        if (!chosen)
            return;
        for (const auto& variant : Variants)
            if (variant)
                variant->SetActive(variant == chosen);
        if (RandomFlip && engine::Sparkle::RandomValue() > 0.5f) {
            const engine::Vector3 scale = chosen->LocalScale();
            chosen->SetLocalScale({-scale.x, scale.y, scale.z});
        }
    }
};

/// Gives a renderer one of several pictures each time it is switched on.
class PrefabAlternatorSVG final : public PrefabAlternator<std::shared_ptr<const engine::Sprite>> {
public:
    engine::Ref<engine::SpriteRenderer> renderer;

private:
    void OnEnable() override
    {
        if (renderer)
            renderer->sprite = GetVariant();
    }
};

}  // namespace Tamsel
