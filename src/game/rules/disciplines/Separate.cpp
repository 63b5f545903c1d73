/*
 * Replaces the largest dog in the yard with two copies made from its card data. Largest finds it,
 * and Split takes its place, data and width before destroying it, then spawns the two side by side
 * with a puff of particles. If there is no dog, the discipline only ends.
 */
#include "audio/AudioPlayHelper.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Selection.h"
#include "game/common/Locator.h"
#include "game/effects/ParticleManager.h"
#include "game/effects/ScrumbleParticle.h"
#include "game/rules/Discipline.h"
#include "game/yard/Dog.h"
#include "game/yard/Spawning.h"

namespace Scrumble {

/// The largest dog of the yard splits into two Crated, Timid ones of one size less. An Ace gives two Aces.
class Separate final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Crated", "Timid"}; }

    void OnStart() override
    {
        if (Dog* largest = Largest())
            Split(*largest);
        End();
    }

    static Dog* Largest()
    {
        Dog* largest = nullptr;
        // Entities that count as dogs but aren't of class Dog are passed over, and of equals the
        // first stays.
        for (const Ref<YardEntity>& entity : Dogs())
            if (auto* dog = dynamic_cast<Dog*>(entity.Get()); dog && (!largest || dog->Size() > largest->Size()))
                largest = dog;
        return largest;
    }

    static void Split(Dog& dog)
    {
        const Vector3 place = dog.Object().Position();
        const CardDataPtr puppies = dog.EntityData()->Copy();
        puppies->SetSize(std::max(dog.Size() - 1, Constants::ACE_SIZE));
        puppies->AddBehaviour(std::vector<std::string>{"Crated", "Timid"});
        // Timid ones in the very same place would shoot each other out of the yard.
        const float half = dog.Body() ? dog.Body()->Colliders().front()->Bounds().width / 2 : 0;
        const Rect area = Scrumble::Instance().PlayableArea();
        Sonwick::AudioPlayHelper::Play("sfx_dog_unmerge_random", place);
        DestroyYardEntity(&dog);
        for (const float side : {-half, half}) {
            // With x 3 and a collider width of 2 the places are 2 and 4; one outside the playable
            // area moves to its edge. Without a body half is 0 and both get the same place.
            const float x = std::clamp(place.x + side, area.x, area.XMax());
            YardEntity* puppy = Spawning::SpawnEntity(puppies, {x, place.y, place.z});
            ParticleManager* particles = Scrumble::Instance().Particles();
            // Without a puppy there is nothing for the puff to follow; the other side is still
            // tried.
            if (!puppy || !particles)
                continue;
            if (ScrumbleParticle* puff = particles->SpawnFollowingParticle("cloudpuff", *puppy))
                puff->Play();
        }
    }
};

DEFINE_CLASS(Separate)

}  // namespace Scrumble
