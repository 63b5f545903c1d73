/*
 * Sets up a match for tests of the yard, with shortcuts to put dogs in and to read back what is
 * there. Put makes a record and spawns a dog from it; Lay goes through Put and then moves the dog
 * down. Sizes and Total read state held by the game's own classes, so they also see what merges
 * have done since.
 */
#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "engine/physics/Collider.h"
#include "engine/physics/Rigidbody.h"
#include "game/TestMatch.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/yard/Dog.h"
#include "game/yard/MergeManager.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"

/// A running match on Hard, where a King ends nothing, with dogs wherever a test wants them.
class YardTest : public testing::Test {
protected:
    using Traits = std::vector<std::string>;

    static Scrumble::CardDataPtr Record(int size, const Traits& traits = {})
    {
        return std::make_shared<Scrumble::CardData>(size, Scrumble::Constants::SizeToImage(size),
                                                    Scrumble::Constants::SizeToPrefab(size), traits);
    }
    static Scrumble::Dog& Put(int size, float x, float y, const Traits& traits = {})
    {
        // The cast is to a reference, so it throws std::bad_cast if the spawned entity is no Dog.
        return dynamic_cast<Scrumble::Dog&>(
            *Scrumble::Spawning::SpawnEntity(Record(size, traits), Scrumble::Vector3{x, y}));
    }
    /// Lying on the ground, up to a hair.
    static Scrumble::Dog& Lay(int size, float x, const Traits& traits = {})
    {
        Scrumble::Dog& dog = Put(size, x, 0, traits);
        // Offset of the collider's edge from the dog's origin. At -0.5 the dog is moved to -2.39,
        // and its edge lands on -2.89.
        const float feet = dog.Body()->Colliders().front()->Bounds().y - dog.Object().Position().y;
        dog.Object().SetPosition({x, -2.89f - feet});
        return dog;
    }
    /// Sizes of all in the yard, smallest first.
    static std::vector<int> Sizes()
    {
        std::vector<int> sizes;
        for (const auto& entity : Scrumble::YardEntity::ActiveEntities())
            if (entity)
                sizes.push_back(entity->Size());
        std::sort(sizes.begin(), sizes.end());
        return sizes;
    }
    int Total() const { return Scrumble::MergeManager::Instance()->totalPlayerScore; }

    TestMatch match{{.difficulty = Scrumble::IDeck::Difficulty::Hard}};
};
