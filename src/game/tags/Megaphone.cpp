/*
 * Collects the rocks that a bark hits and destroys them at once or, if the game is paused, on the
 * first step after the pause.
 */
#include "game/rules/disciplines/Rock.h"
#include "game/tags/DogTag.h"
#include "game/yard/traits/Barky.h"

namespace Scrumble::DogTags {

/// Barks destroy Rocks.
class Megaphone final : public DogTag {
    void OnTagStart() override { Listen(Barky::OnBark, &Megaphone::OnBark); }

    void OnBark(Barky& barker)
    {
        Jangle();
        for (const Ref<YardEntity>& entity : barker.ObjectsBarkedAt)
            if (IsType<Rock>(entity.Get()))
                rocks_.push_back(entity);
        DestroyRocks();
    }
    void OnStep(float) override { DestroyRocks(); }
    void DestroyRocks()
    {
        if (Instance().IsPaused())
            return;
        // The list is emptied before the loop, so a rock added meanwhile cannot upset the walk
        // through it.
        for (const Ref<YardEntity>& rock : std::exchange(rocks_, {}))
            YardEntity::DestroyYardEntity(rock.Get());
    }

    std::vector<Ref<YardEntity>> rocks_;  // hit, and there until the game goes on
};

DEFINE_TAG(Megaphone)

}  // namespace Scrumble::DogTags
