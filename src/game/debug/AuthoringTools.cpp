/*
 * Makes content from existing data or from chance: decks that show trait combinations, and layouts
 * for maps, with a helper that sets collider materials. The export reads a deck, takes the longest
 * trait list in it, forms its subsets and writes each card once per subset as JSON. For maps,
 * points are scattered first and can then be joined into upward paths. The functions share no
 * state of their own.
 */
#include "game/debug/AuthoringTools.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/json/Json.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/Collider.h"
#include "foundation/Game.h"
#include "foundation/files/Platform.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/DeckData.h"

namespace Scrumble::AuthoringTools {

// --- Traits

std::vector<std::vector<std::string>> GetBehaviourCombinations(const std::vector<std::string>& behaviours)
{
    std::vector<std::vector<std::string>> all;
    // The loop below counts to 1 << size in 32 bits, so the size has to stay under 32; the list
    // also doubles with each trait.
    if (behaviours.size() > 30)
        return all;
    // Each bit of `chosen` stands for one trait. For {A, B} the numbers 0 to 3 give {}, {A}, {B}
    // and {A, B}, so an empty input still yields one empty combination.
    for (std::uint32_t chosen = 0; chosen < 1u << behaviours.size(); ++chosen) {
        all.emplace_back();
        for (std::size_t i = 0; i < behaviours.size(); ++i)
            if (chosen >> i & 1)
                all.back().push_back(behaviours[i]);
    }
    return all;
}

/// In the form of the decks that are written by hand.
static engine::JsonValue Describe(const CardData& card, const std::vector<std::string>& behaviours)
{
    using engine::JsonValue;
    JsonValue entry = JsonValue::Object();
    entry.Add("_idName", card.IDName());
    entry.Add("_image", card.Image());
    entry.Add("_baseDogPrefab", card.BaseDogPrefab());
    JsonValue& keywords = entry.Add("_behaviours", JsonValue::List());
    for (const std::string& one : behaviours)
        keywords.Add(one);
    JsonValue& place = entry.Add("_worldPosition", JsonValue::Object());
    place.Add("x", double(card.WorldPosition().x));
    place.Add("y", double(card.WorldPosition().y));
    place.Add("z", double(card.WorldPosition().z));
    return entry;
}

std::string ExportAllCombos(std::string_view deck)
{
    DeckData source;
    if (!engine::ReadJson(deck, source, "deck"))
        throw std::runtime_error("this is no deck");
    // Only a strictly longer list replaces the one held, so the first card wins a tie. Three
    // traits make 8 combinations, and a deck of 5 cards then becomes 40 entries.
    std::vector<std::string> behaviours;
    for (const CardDataPtr& card : source.cards)
        if (card && card->Behaviours().size() > behaviours.size())
            behaviours = card->Behaviours();

    engine::JsonValue result = engine::JsonValue::Object();
    result.Add("deckName", source.deckName + " - All Combos");
    engine::JsonValue& cards = result.Add("cards", engine::JsonValue::List());
    const auto combinations = GetBehaviourCombinations(behaviours);
    for (const CardDataPtr& card : source.cards)
        for (const std::vector<std::string>& combination : combinations)
            if (card)
                cards.Add(Describe(*card, combination));

    const std::string path = Tamsel::Game::Platform().FilePath("AllDogCombos.json", Tamsel::PathType::Persistent);
    // The file name is fixed, so an earlier export is removed before the new one is written.
    engine::Files::Delete(path);
    engine::Files::WriteNew(path, engine::WriteJson(result));
    Log::Info("Exported all combinations to: " + path);
    return path;
}

// --- Maps

std::vector<Vector2> GeneratePoints(float radius, Vector2 region, int numSamplesBeforeRejection)
{
    // `around` holds the places from which new points are tried. The centre is just the first of
    // these and isn't itself one of the points.
    std::vector<Vector2> points, around{region * 0.5f};
    const auto isFree = [&](Vector2 place) {
        return place.x >= 0 && place.x < region.x && place.y >= 0 && place.y < region.y &&
               std::none_of(points.begin(), points.end(),
                            [&](Vector2 point) { return (point - place).LengthSquared() < radius * radius; });
    };
    // With a radius of 0 each try would land on its own start and count as free, and the loop
    // would never end. Above 0 the region can hold a limited number of points, so the starts run
    // out.
    while (radius > 0 && !around.empty()) {
        const std::size_t from = std::size_t(engine::Sparkle::RandomInt(0, int(around.size())));
        bool found = false;
        for (int i = 0; i < numSamplesBeforeRejection && !found; ++i) {
            const float angle = engine::Sparkle::RandomValue() * 2 * std::numbers::pi_v<float>;
            // Nearer than `radius` would be refused in any case.
            const float distance = engine::Sparkle::RandomFloat(radius, 2 * radius);
            const Vector2 place = around[from] + Vector2{std::sin(angle), std::cos(angle)} * distance;
            found = isFree(place);
            if (found) {
                points.push_back(place);
                around.push_back(place);
            }
        }
        // A start whose tries have all failed is given up. Without tries, the centre goes at once
        // and the result is empty.
        if (!found)
            around.erase(around.begin() + long(from));
    }
    return points;
}

std::vector<std::pair<Vector2, Vector2>> ConnectPoints(const std::vector<Vector2>& points, float radius,
                                                       float maxLength)
{
    std::vector<std::pair<Vector2, Vector2>> paths;
    // Comparing addresses keeps a point from joining itself, which works because both loops refer
    // into the same vector. `maxLength` limits the height alone: with a radius of 2 and a length
    // of 5, (0, 0) reaches (2, 5) but not (3, 1). Two points at the same height are joined both
    // ways.
    for (const Vector2& from : points)
        for (const Vector2& to : points)
            if (&from != &to && std::abs(to.x - from.x) <= radius && to.y >= from.y && to.y <= from.y + maxLength)
                paths.emplace_back(from, to);
    return paths;
}

// --- Bodies

void SetAllColliderMaterial(SceneObject& root, engine::PhysicsMaterial material)
{
    for (engine::Collider* collider : root.GetAllInChildren<engine::Collider>(true))
        collider->SetMaterial(material);
}

}  // namespace Scrumble::AuthoringTools
