#pragma once

#include <array>

#include "game/rules/Discipline.h"

namespace engine {
class Collider;
}

namespace Scrumble {

/// Lies in the yard and is in the way. It looks in one of three ways, the same as on its card.
class Rock final : public Discipline {
public:
    static constexpr int kLooks = 3;

    struct Look {
        Ref<SceneObject> picture;
        Ref<engine::Collider> outline;
    };

    // -- set by the template
    std::array<Look, kLooks> looks;
    Ref<Sonwick::AudioAsset> rockBreakSFX;

    std::string UnlockID() const override { return "entity.rock"; }
    std::vector<std::string> Keywords() const override { return {"Rock", "Yard"}; }
    std::string OuterFill() const override;
    std::string Yard() const override;
    std::string Mini() const override;

    /// Where a rule makes it a dog, it merges like one.
    CardDataPtr GetMergeResult() const override;

protected:
    void Remember(Memory& memory) override;
    void OnStart() override;
    void OnDestroy() override;

private:
    /// Chosen when somebody first asks for it.
    int LookIndex() const;
    void ShowLook();

    mutable int rockIndex_ = -1;
};

}  // namespace Scrumble
