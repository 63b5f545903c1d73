#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/physics/PhysicsMaterial.h"
#include "game/Engine.h"

/// For whoever makes content, outside the game. The test driver runs the first one: `combos FILE`.
namespace Scrumble::AuthoringTools {

/// Writes a deck with every card of `deck`, a deck file, in every combination of the traits of the card that has most:
/// to see what they look like together. Answers the path of the new file; throws for a text that is no deck.
std::string ExportAllCombos(std::string_view deck);
/// From none of them to all; nothing for more than 30.
std::vector<std::vector<std::string>> GetBehaviourCombinations(const std::vector<std::string>& behaviours);

/// Points at random, none nearer to another than `radius`. More tries fill the region more densely.
std::vector<Vector2> GeneratePoints(float radius, Vector2 region, int numSamplesBeforeRejection = 30);
/// The ways of a map from each point to those above it, at most `radius` aside and `maxLength` up.
std::vector<std::pair<Vector2, Vector2>> ConnectPoints(const std::vector<Vector2>& points, float radius,
                                                       float maxLength);

/// Gives it to every collider of an object and below it.
void SetAllColliderMaterial(SceneObject& root, engine::PhysicsMaterial material);

/// How many pixels of a picture should make a unit of the world, for one that is seen `height` units high.
constexpr float DesiredPixelsPerUnit(float height, int targetResolution = 1080)
{
    return float(targetResolution) / height;
}

}  // namespace Scrumble::AuthoringTools
