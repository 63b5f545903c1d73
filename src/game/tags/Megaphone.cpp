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
        std::vector<Ref<YardEntity>> rocks = barker.ObjectsBarkedAt;
        std::erase_if(rocks, [](const Ref<YardEntity>& entity) { return !IsType<Rock>(entity.Get()); });
        AnswerLater(ToTake, [rocks] {
            for (const Ref<YardEntity>& rock : rocks)
                YardEntity::DestroyYardEntity(rock.Get());
        });
    }
};

DEFINE_TAG(Megaphone)

}  // namespace Scrumble::DogTags
