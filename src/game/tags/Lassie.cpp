#include "game/tags/DogTag.h"
#include "game/yard/overflow/DogOverflowingZone.h"

namespace Scrumble::DogTags {

/// Saves you from one overflow: empties the yard and promotes all your cards.
class Lassie final : public DogTag {
    void OnTagStart() override { Listen(&Lassie::OnBeforeOverflow); }

    /// The run is lost after all if the tag is sold on the way.
    Task<ListenerResponse> OnBeforeOverflow(std::shared_ptr<DogOverflowingZone::BeforeOverflow> overflow)
    {
        Jangle();
        co_await engine::Tween::Move(Object(), Hand().Object().Position() - Vector3{0, 4, 0}, 0.4f).Finished();
        co_await DestroyYardEntities();
        overflow->overflowIsValid = false;
        PromoteDeckDogsWithDelay();
        FinishDestroyTag();
        co_return ListenerResponse::Continue;
    }

    /// Three in a frame, the last ones first.
    static Task<> DestroyYardEntities()
    {
        const std::vector<Ref<engine::Rigidbody>> bodies = YardEntity::ActiveEntityBodies();
        for (std::size_t i = bodies.size(); i-- > 0;) {
            if (bodies[i])
                bodies[i]->Object().Destroy();
            if (i % 3 == 0)
                co_await GameEvents::GameplayYield();
        }
    }
};

DEFINE_TAG(Lassie)

}  // namespace Scrumble::DogTags
