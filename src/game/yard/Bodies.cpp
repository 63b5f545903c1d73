/*
 * Registers the templates from which the bodies of dogs, trainer items and disciplines are built.
 * RegisterBodies loads the table of shapes and gives engine::Assets one builder for each body,
 * which carries the data it needs. A builder adds components, pictures and sounds to the body it
 * is handed. The order matters: what is looked up by name or type has to be added first, and later
 * children cover earlier ones.
 */
#include "game/yard/Bodies.h"

#include <array>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/PhysicsAudioPlayer.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "engine/physics/PolygonCollider.h"
#include "engine/physics/Rigidbody.h"
#include "engine/view/SpriteRenderer.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Table.h"
#include "game/rules/Discipline.h"
#include "game/rules/disciplines/Rock.h"
#include "game/yard/Dog.h"
#include "game/yard/DogClips.h"
#include "game/yard/KingInstance.h"
#include "game/yard/YardDogAnimator.h"
#include "game/yard/items/Trainer.h"
#include "game/yard/traits/TraitTable.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

// Outlines and pictures both carry this factor. If one of them lost it, the shape that is touched
// would no longer match the one that is seen.
constexpr float kTemplateScale = 2;  // bodies are spawned at half the size of their template

// Each name serves as that of the child object and as the last part of the address of its picture.
// The order is that of the children, from the tail at the back to the front ears.
constexpr std::array kParts{"tail",      "ears_back", "body",       "paws",      "eyes",
                            "eyes_shut", "mouth",     "mouth_open", "ears_front"};

/// One row of the table of shapes.
struct Breed {
    // Left empty for items and the looks of a Rock, which need only the diameter and the outline.
    std::string group;
    int size = 0;
    float diameter = 1;
    std::vector<engine::PolygonCollider::Points> outline;  ///< in template units
    Vector2 head, neck, tail;                              ///< as shares of the diameter

    std::string Folder() const { return "entities/dogs/" + group; }
    std::string Rank() const { return LowerCase(Constants::SizeToLabel(size)); }
};

Vector2 ReadPoint(const engine::JsonValue& point)
{
    return {float(point[0].AsNumber()), float(point[1].AsNumber())};
}

Breed ReadBreed(const engine::JsonValue& row, std::string group, int size)
{
    Breed breed{.group = std::move(group), .size = size, .diameter = float(row["diameter"].AsNumber(1))};
    for (const engine::JsonValue& polygon : row["polygons"]) {
        auto& points = breed.outline.emplace_back();
        // The table gives points as shares of the diameter. With a diameter of 1.5, a share of 0.5
        // becomes 0.5 * 1.5 * 2 = 1.5 template units.
        for (const engine::JsonValue& point : polygon)
            points.push_back(ReadPoint(point) * (breed.diameter * kTemplateScale));
    }
    const engine::JsonValue& anchors = row["anchors"];
    breed.head = ReadPoint(anchors["head"]);
    breed.neck = ReadPoint(anchors["neck"]);
    breed.tail = ReadPoint(anchors["tail"]);
    return breed;
}

/// Pictures are drawn in their native size, whatever unit the dog moves its parts in.
SceneObject& AddPicture(SceneObject& parent, const char* name, const std::string& address, float diameter)
{
    SceneObject& object = parent.AddChild(name);
    // Undoes the diameter in the scale of a parent such as Pop. With 1.5, Pop has 1.5 * 2 = 3, and
    // 3 / 1.5 leaves the template scale of 2. The diameter must not be zero.
    object.SetLocalScale(1 / diameter);
    auto& renderer = object.Add<engine::SpriteRenderer>();
    if (!address.empty())
        renderer.sprite = engine::Assets::LoadNow<Sprite>(address);
    return object;
}

/// What traits put on a body. Where it differs from dog to dog, the picture is chosen when it is switched on.
void AddOverlays(SceneObject& looks, const Breed& breed, bool isDog)
{
    const std::string overlays = breed.Folder() + "/overlay/" + breed.Rank() + "_";
    // The child keeps the name as it is written, which FindChild and FindDescendant rely on; only
    // the address has it in lower case. Each overlay starts switched off.
    const auto add = [&](const char* name, bool hasPicture) {
        const std::string address = hasPicture ? overlays + LowerCase(name) + "_standard" : std::string();
        AddPicture(looks, name, address, breed.diameter).SetActive(false);
    };
    // A Rock gets the standard picture of each trait. A dog gets it only where hasPictures is
    // false; its other overlays start with an empty address.
    for (const TraitRow& trait : TraitTable())
        add(trait.look, !isDog || !trait.hasPictures);
    add("miniature_royal", true);
}

void AddLooks(SceneObject& body, const Breed& breed, Dog& dog)
{
    // Each does one thing: swell out of a merge, be squashed in any direction, and move by itself. One unit in there is
    // the diameter of the dog.
    SceneObject& pop = body.AddChild("Pop");
    pop.SetLocalScale(breed.diameter * kTemplateScale);
    SceneObject& looks = pop.AddChild("Squash").AddChild("Lean").AddChild("Look");

    const std::string parts = breed.Folder() + "/yard/" + Constants::SizeToImage(breed.size) + "/parts/";
    for (const char* part : kParts) {
        SceneObject& object = AddPicture(looks, part, parts + part, breed.diameter);
        const std::string_view name = part;
        // The dog starts with its eyes open and its mouth closed.
        if (name == "eyes_shut" || name == "mouth_open")
            object.SetActive(false);
    }
    AddOverlays(looks, breed, true);
    // The result is used unchecked, so AddOverlays has to come first and the table of traits needs
    // a look of this name.
    looks.FindChild("Timid")->SetSiblingIndex(looks.ChildCount());  // or a headband hides the drops
    SceneObject& patting = looks.AddChild("Patting");
    // The share can be used as it is, because one unit in here is the diameter.
    patting.SetLocalPosition(Vector3(breed.head));
    dog.pattingPosition = &patting;
}

void AddKingsRays(SceneObject& body, KingInstance& king)
{
    SceneObject& rays = body.AddChild("KingMerge");
    // The looks are there already, so the rays have to be moved to the front of the list to lie
    // behind them.
    rays.SetSiblingIndex(0);
    // The rays hang on the body and not on Pop, so they neither swell nor are squashed with the
    // dog, and their size doesn't depend on its diameter.
    rays.SetLocalScale(3 * kTemplateScale);
    rays.Add<engine::SpriteRenderer>().sprite = engine::Assets::LoadNow<Sprite>("particles/merge");
    king.kingMergeAnimator = &rays.Add<engine::Animator>(KingClips());
    rays.SetActive(false);
}

/// Small bodies are up to 40 % faster.
void AddThumps(SceneObject& body, float diameter)
{
    // Gives null if the asset found is no AudioPicker.
    const auto thump = [&](const std::string& name) {
        return dynamic_cast<Sonwick::AudioPicker*>(Sonwick::AudioPlayHelper::Find("foley_impact_" + name + "_picker"));
    };
    auto& player = body.Add<Sonwick::PhysicsAudioPlayer>();
    player.audioPickerDefault = thump("default");
    player.audioPickerYard = thump("yard");
    player.audioPickerYardReduced = thump("yardReduced");
    player.audioPickerSleepy = thump("sleepy");
    player.audioPickerCrated = thump("crated");
    // Both are overlays, so for dogs and Rocks this has to run after AddOverlays.
    player.sleepyObject = body.FindDescendant("Sleepy");
    player.cratedObject = body.FindDescendant("Crated");
    // A diameter of 2 or more gives 1, one of 1.3 gives 1 + 0.4 * 0.5 = 1.2, and 0.6 or less gives
    // 1.4. Without the clamp, bodies larger than 2 would drop below 1.
    player.pitch = 1 + 0.4f * engine::Clamp01((2 - diameter) / 1.4f);
}

void BuildDog(SceneObject& body, const Breed& breed)
{
    body.tag = "Dog";
    auto& rigidbody = body.Add<engine::Rigidbody>();
    rigidbody.SetLinearDamping(0.1f);
    rigidbody.SetAngularDamping(0.05f);
    body.Add<engine::PolygonCollider>(breed.outline);
    // Added before AddLooks, which stores the patting position in it.
    auto& dog = body.Add<Dog>();
    body.Add<engine::Animator>(DogClips());
    body.Add<YardDogAnimator>().DefaultAC = DogClips();
    AddLooks(body, breed, dog);
    AddThumps(body, breed.diameter);
    if (breed.size == Constants::KING_SIZE)
        AddKingsRays(body, body.Add<KingInstance>());

    // The name holds the rank but not the group, so dogs of the same rank sound alike in both
    // groups.
    dog.dogBarkSFX = Sonwick::AudioPlayHelper::Find("sfx_dog_" + breed.Rank() + "_bark_random");
    dog.dogWhineSFX = Sonwick::AudioPlayHelper::Find("sfx_dog_" + breed.Rank() + "_whine_random");
}

/// What is no trainer card acts without being seen or touched.
void BuildItem(SceneObject& body, const ComponentClass& kind, const engine::JsonValue& shapes)
{
    // The component has to be attached first: the cast shows whether it needs a body at all, and
    // its ID() names the row of shapes and the sound.
    auto* item = dynamic_cast<TrainerCard*>(&kind.attach(body, true));
    if (!item)
        return;
    const Breed shape = ReadBreed(shapes[item->ID()], {}, 0);
    body.Add<engine::Rigidbody>().SetLinearDamping(0.1f);
    body.Add<engine::PolygonCollider>(shape.outline);
    AddThumps(body, shape.diameter);
    SceneObject& look = body.AddChild("Look");
    look.SetLocalScale(kTemplateScale);
    look.Add<engine::SpriteRenderer>().sprite = engine::Assets::LoadNow<Sprite>(item->Yard());
    if (auto* trainer = dynamic_cast<Trainer*>(item))
        trainer->trainerSFX = Sonwick::AudioPlayHelper::Find("sfx_item_" + item->ID() + "_cue");
}

/// Most disciplines land beside the yard: nobody sees or touches them.
void BuildDiscipline(SceneObject& body, const ComponentClass& kind)
{
    // The cast is to a reference, so a class that is no Discipline throws std::bad_cast here.
    auto& discipline = dynamic_cast<Discipline&>(kind.attach(body, true));
    const std::string sound = "sfx_discipline_" + discipline.ID() + "_cue";
    discipline.disciplineSFX = Sonwick::AudioPlayHelper::Find(sound);
}

// One body holds all looks of a Rock. Each has a picture and a collider of its own, and only the
// first pair starts switched on. They are stored together in rock.looks, since both have to change
// at once for the outline to fit the picture.
void BuildRock(SceneObject& body, const ComponentClass& kind, const std::array<Breed, Rock::kLooks>& shapes)
{
    body.tag = "Rock";
    body.Add<engine::Rigidbody>().SetLinearDamping(0.1f);
    BuildDiscipline(body, kind);
    // BuildDiscipline has just attached it, so Get finds it.
    auto& rock = *body.Get<Rock>();
    rock.rockBreakSFX = Sonwick::AudioPlayHelper::Find("sfx_rock_break_random");
    for (std::size_t i = 0; i < shapes.size(); ++i) {
        // Pictures and rows of the table count from 1, the array from 0: looks[0] is "rock1".
        const std::string number = std::to_string(i + 1);
        SceneObject& picture = body.AddChild("rock" + number);
        picture.SetLocalScale(kTemplateScale);
        picture.Add<engine::SpriteRenderer>().sprite = engine::Assets::LoadNow<Sprite>("CardArt/Dogs/rock_" + number);
        picture.SetActive(i == 0);
        auto& outline = body.Add<engine::PolygonCollider>(shapes[i].outline);
        outline.SetEnabled(i == 0);
        rock.looks[i] = {&picture, &outline};
    }
    SceneObject& worn = body.AddChild("Worn");
    worn.SetLocalScale(kTemplateScale);
    // The diameter stays at its default of 1, so AddPicture leaves the scale to Worn. Group and
    // size only choose the addresses.
    AddOverlays(worn, {.group = "group1", .size = 2}, false);  // to who squints, a Rock is a 2
    // The pitch follows the first look, whichever is shown later.
    AddThumps(body, shapes[0].diameter);
}

void RegisterDisciplines(const engine::JsonValue& shapes)
{
    std::array<Breed, Rock::kLooks> rocks;
    for (std::size_t i = 0; i < rocks.size(); ++i)
        rocks[i] = ReadBreed(shapes["rock" + std::to_string(i + 1)], {}, 0);
    // The builder can run after this function has returned, so it takes copies of kind and rocks.
    for (const ComponentClass& kind : DisciplineFamily().classes)
        engine::Assets::AddTemplate("entities/prefabs/" + BodyOf(kind), {"preloadMatch"},
                                    [kind, rocks](SceneObject& body) {
                                        if (kind.type == typeid(Rock))
                                            BuildRock(body, kind, rocks);
                                        else
                                            BuildDiscipline(body, kind);
                                    });
}

}  // namespace

std::string BodyOf(const ComponentClass& kind)
{
    constexpr std::string_view kDoor = "Open";
    // Two classes whose names differ only by this prefix would share one address.
    return kind.name.starts_with(kDoor) ? kind.name.substr(kDoor.size()) : kind.name;
}

void RegisterBodies()
{
    const auto shapes = engine::Assets::LoadNow<Table>("tables/shapes");
    // Without the table nothing is registered, not even the disciplines that need no outline.
    if (!shapes) {
        Log::Error("There are no outlines for the dogs");
        return;
    }
    for (const char* group : {"group1", "group2"}) {
        // Thirteen sizes in two groups make 26 templates, each with its own copy of its Breed.
        for (int size = Constants::ACE_SIZE; size <= Constants::KING_SIZE; ++size) {
            const std::string image = Constants::SizeToImage(size);
            const Breed breed = ReadBreed(shapes->values[group][image], group, size);
            engine::Assets::AddTemplate(breed.Folder() + "/prefabs/" + image, {group},
                                        [breed](SceneObject& body) { BuildDog(body, breed); });
        }
    }
    // The row of an item can't be read yet, as its id is known only once the component is
    // attached. The builder therefore keeps shapes.
    for (const ComponentClass& kind : TrainerItemFamily().classes)
        engine::Assets::AddTemplate(
            "entities/prefabs/" + BodyOf(kind), {"preloadMatch"},
            [kind, shapes](SceneObject& body) { BuildItem(body, kind, shapes->values["things"]); });
    RegisterDisciplines(shapes->values["things"]);
}

}  // namespace Scrumble
