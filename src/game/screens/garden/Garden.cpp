/*
 * Builds the garden from the pieces in a table and sorts them into layers behind and before the
 * dogs. The Build functions make the backdrops out of the pieces that all scenes share, while
 * AddYardGarden and AddMenuGarden add walls, bowl and ball where their scene needs them. These two
 * also return the manager that spawns the chosen backdrop below its object, so a scene's group and
 * its manager have to be lowered by the same amount.
 */
#include "game/screens/garden/Garden.h"

#include <string>

#include "engine/assets/Assets.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/SortingLayers.h"
#include "game/catalogue/Table.h"
#include "game/interface/Build.h"
#include "game/screens/garden/EnvironmentManager.h"
#include "game/screens/garden/EnvironmentPrefab.h"
#include "game/screens/garden/GardenLife.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/screens/widgets/PaletteImage.h"
#include "look/effects/SimpleSway.h"

namespace Scrumble {

namespace {

using engine::JsonValue;

/// The drawings that stand at other places in other scenes.
enum class Part { Garden, Walls, Bowl, Ball };

// Told by the start of the address. Whatever is not a wall, bowl or ball counts as Garden and so
// lands in the backdrop.
Part PartOf(std::string_view picture)
{
    return picture.starts_with("garden/wall_")   ? Part::Walls
           : picture.starts_with("garden/bowl_") ? Part::Bowl
           : picture.starts_with("garden/ball_") ? Part::Ball
                                                 : Part::Garden;
}

/// A part of the world that is measured like the screen, from its middle.
SceneObject& AddLayer(SceneObject& parent, const char* name, int order)
{
    SceneObject& object = parent.AddChild(name);
    // From here on children are placed in screen units, which this scale turns into units of the
    // world.
    object.SetLocalScale(engine::kCanvasUnit);
    object.MakeRect();
    auto& canvas = object.Add<engine::Canvas>();
    canvas.sortingLayer = engine::SortingLayers::Find("Default");
    canvas.sortingOrder = order;
    canvas.hitTesting = false;
    return object;
}

engine::Image& AddPicture(SceneObject& layer, std::string name, std::string_view address, Vector2 center, Vector2 size)
{
    SceneObject& object = layer.AddChild(std::move(name));
    object.MakeRect().SetSizeDelta(size);
    object.Rect()->SetAnchoredPosition(center);
    auto& image = object.Add<engine::Image>(Build::FindSprite(address));
    image.catchesTouches = false;
    return image;
}

Vector2 ReadPair(const JsonValue& json)
{
    return {float(json[0].AsNumber()), float(json[1].AsNumber())};
}

engine::Image& AddPiece(SceneObject& parent, const JsonValue& piece, Vector2 center)
{
    const std::string& picture = piece["picture"].AsText();
    const std::string& colour = piece["colour"].AsText();
    // The colour is handed on in the object's name alone: a piece with the colour Leaf is named
    // Leaf. A wall without a colour is named Bucket, and any other piece after its picture.
    const std::string name = !colour.empty() ? colour : PartOf(picture) == Part::Walls ? "Bucket" : picture;
    engine::Image& image = AddPicture(parent, name, picture, center, ReadPair(piece["size"]));
    image.Object().SetLocalAngle(float(piece["turn"].AsNumber()));
    // A piece without a colour gets a mask, to which EnvironmentManager gives the dimmed colour;
    // one with a colour follows the theme.
    if (colour.empty())
        image.Object().Add<OverlayMask>();
    else
        image.Object().Add<PaletteImage>().compareToHighlightEvents = true;
    return image;
}

/// Trees are four pictures each, trunk and crown, which the wind turns around the foot of the trunk.
class Trees {
public:
    explicit Trees(SceneObject& layer) : layer_(layer) {}

    static bool Has(const std::string& picture)
    {
        return picture.starts_with("garden/trunk_") || picture.starts_with("garden/crown_");
    }
    // A trunk_fill piece opens a new tree, so it has to stand before the other pieces of its tree
    // in the table. Tree pieces before the first one are dropped.
    void Add(const JsonValue& piece)
    {
        const Vector2 center = ReadPair(piece["at"]);
        // Made with the first tree, so that a layer without trees gets no sway.
        if (!all_) {
            all_ = &layer_.AddChild("Trees");
            all_->MakeRect().SetSizeDelta({});
            auto& wind = all_->Add<Tamsel::SimpleSway>();
            wind.swayAmount = 1;
        }
        if (piece["picture"].AsText() == "garden/trunk_fill") {
            // The foot is the middle of the trunk's lower edge: a trunk at {100, 50} that is 80
            // high has it at {100, 10}. Within the tree that trunk then stands at {0, 40}.
            foot_ = center - Vector2{0, ReadPair(piece["size"]).y / 2};
            tree_ = &all_->AddChild("Tree");
            tree_->MakeRect().SetSizeDelta({});
            tree_->Rect()->SetAnchoredPosition(foot_);
        }
        if (tree_)
            AddPiece(*tree_, piece, center - foot_);
    }

private:
    SceneObject& layer_;
    SceneObject *all_ = nullptr, *tree_ = nullptr;
    Vector2 foot_;
};

// Places the pieces of one part and passes over the rest. The shift to the right is applied to
// single pieces but not to trees; the calls that use it ask for bowl and ball.
void AddPieces(SceneObject& layer, const JsonValue& pieces, Part part, float right = 0)
{
    Trees trees(layer);
    for (const JsonValue& piece : pieces) {
        const std::string& picture = piece["picture"].AsText();
        if (PartOf(picture) != part)
            continue;
        if (Trees::Has(picture))
            trees.Add(piece);
        else
            AddPiece(layer, piece, ReadPair(piece["at"]) + Vector2{right, 0});
    }
}

/// Sky and earth end at one place, but hedge, fence and grass go on. Nothing of them is seen on a screen that is wider.
void AddEnds(SceneObject& root)
{
    constexpr float kEnd = 1300;
    constexpr Vector2 kSize{4000, 8000};
    // Order 12 lies above the toys, which have 11.
    SceneObject& layer = AddLayer(root, "Ends", kOrderOfForeground + 2);
    for (const float side : {-1.0f, 1.0f}) {
        SceneObject& end = layer.AddChild("End");
        end.MakeRect().SetSizeDelta(kSize);
        // The middle of a bar is at 1300 + 4000 / 2 = 3300, so it covers 1300 to 5300 on its side.
        end.Rect()->SetAnchoredPosition({side * (kEnd + kSize.x / 2), 0});
        end.Add<engine::Image>().color = Color::Black();
    }
}

JsonValue ReadPieces()
{
    const auto table = engine::Assets::LoadNow<Table>("tables/garden");
    return table ? table->values : JsonValue();
}

/// What belongs to one scene alone, and takes the colours of the theme too.
SceneObject& AddGroup(Scene& scene, const char* name, float down)
{
    SceneObject& object = scene.Create(name);
    object.SetPosition({0, -down * engine::kCanvasUnit, 0});
    // Through this EnvironmentManager finds the group, which lies outside the backdrop that it
    // spawns.
    object.Add<EnvironmentPrefab>();
    return object;
}

EnvironmentManager& AddManager(Scene& scene, float down)
{
    SceneObject& object = scene.Create("Environment");
    // The backdrop becomes a child of this object and is lowered along with it.
    object.SetPosition({0, -down * engine::kCanvasUnit, 0});
    return object.Add<EnvironmentManager>();
}

}  // namespace

void BuildGarden(SceneObject& root)
{
    root.Add<EnvironmentPrefab>();
    const JsonValue pieces = ReadPieces();
    AddPieces(AddLayer(root, "Behind", kOrderOfBackdrop), pieces["behind"], Part::Garden);
    AddPieces(AddLayer(root, "Before", kOrderOfForeground), pieces["before"], Part::Garden);
    AddEnds(root);
}

void BuildSnowyGarden(SceneObject& root)
{
    BuildGarden(root);
    // The layer is found by the name that BuildGarden gives it, so the two names have to change
    // together.
    AddSnow(*root.FindChild("Behind"));
}

void BuildNightGarden(SceneObject& root)
{
    BuildGarden(root);
    AddFireflies(*root.FindChild("Behind"));
}

EnvironmentManager& AddYardGarden(Scene& scene)
{
    const JsonValue pieces = ReadPieces();
    SceneObject& yard = AddGroup(scene, "Walls", 0);
    // The grass hides their feet.
    AddPieces(AddLayer(yard, "Walls", kOrderOfForeground - 1), pieces["before"], Part::Walls);
    // Order 11 puts the toys before the grass at 10. The line further down gets -9, just before
    // the backdrop at -10.
    SceneObject& toys = AddLayer(yard, "Toys", kOrderOfForeground + 1);
    AddPieces(toys, pieces["before"], Part::Bowl);
    AddPieces(toys, pieces["before"], Part::Ball);
    SceneObject& behind = AddLayer(yard, "Line", kOrderOfBackdrop + 1);
    AddPicture(behind, "Line", "hud/line", {0, 332}, {960, 16}).Object().Add<OverlayMask>("Bucket");  // lit with the walls
    return AddManager(scene, 0);
}

EnvironmentManager& AddMenuGarden(Scene& scene)
{
    constexpr float kLower = 139;  // than in the yard: there is no hand to make room for
    struct Dog {
        const char* size;
        Vector2 place;
        float tilt;
    };
    constexpr Dog kDogs[] = {
        {"K", {216, 793}, 1},   {"J", {1053, 829}, -8}, {"Q", {764, 809}, 10}, {"9", {498, 858}, -8},
        {"7", {582, 679}, -25}, {"10", {941, 604}, 10}, {"8", {273, 544}, 10}, {"6", {424, 664}, -77},
        {"5", {85, 602}, -37},  {"3", {762, 617}, -10}, {"4", {271, 408}, -3}, {"2", {1322, 922}, 0},
        {"3", {1800, 912}, 0},  {"A", {1706, 926}, 0},
    };
    SceneObject& layer = AddLayer(scene.Create("Dogs"), "Dogs", 0);
    for (const Dog& dog : kDogs) {
        const std::string address = std::string("entities/dogs/group1/yard/") + dog.size + "/standard";
        // Looked up here as well, because the size of the picture comes from the sprite. Without a
        // sprite the dog is left out.
        const SpritePtr sprite = Build::FindSprite(address);
        if (!sprite)
            continue;
        // Places count from the top left of the screen and become offsets from its middle with y
        // pointing up: {216, 793} turns into {-744, -253}.
        engine::Image& image =
            AddPicture(layer, dog.size, address, {dog.place.x - 960, 540 - dog.place.y}, sprite->NativeSize() * 1.2f);
        image.Object().SetLocalAngle(-dog.tilt);
        image.Object().Add<OverlayMask>();
    }
    const JsonValue pieces = ReadPieces();
    SceneObject& toys = AddLayer(AddGroup(scene, "Toys", kLower), "Toys", kOrderOfForeground + 1);
    // Both toys come from the same table as in the yard, but here the bowl is moved 1170 to the
    // right and the ball 10.
    AddPieces(toys, pieces["before"], Part::Bowl, 1170);
    AddPieces(toys, pieces["before"], Part::Ball, 10);
    return AddManager(scene, kLower);
}

}  // namespace Scrumble
