/*
 * Builds the picture of a tag from layers that hang from a ring, and fills them when a card is to
 * be shown. TagSlotTemplate sets up the root with canvas, visual and sorting, and calls
 * BuildTagIcon for the layers. VisualiseCard later reads rarity and addresses from the card's
 * DogTag and starts Draw, which loads the sprites one after the other. Jangle triggers the clip
 * that moves a band of light across the shape.
 */
#include "game/cards/TagIconVisuals.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/view/SortingLayers.h"
#include "game/cards/Card.h"
#include "game/cards/CardTable.h"
#include "game/cards/CardVisual.h"
#include "game/cards/UISortedCardVisual.h"
#include "game/catalogue/AssetManager.h"
#include "game/interface/Build.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/tags/DogTag.h"

namespace Scrumble {

using engine::Image;

namespace {

constexpr Vector2 kRing{65, 17};  ///< where the ring is in the picture of a tag
constexpr float kShine = 0.5f;    ///< seconds

std::shared_ptr<const engine::AnimationSet> ShineClips()
{
    using Property = engine::AnimationTrack::Property;
    // Built on the first call and shared by all icons. The part names have to match the objects
    // that BuildTagIcon makes, "Light" and its child "Band".
    static const auto clips = [] {
        auto set = std::make_shared<engine::AnimationSet>();
        set->states = {
            {.name = "rest", .tracks = {{.part = "Light", .property = Property::Visible, .keys = {{0, 0}}}}},
            {.name = "shine",
             .length = kShine,
             .next = "rest",
             .tracks = {{.part = "Light", .property = Property::Visible, .keys = {{0, 1}}},
                        {.part = "Light/Band", .property = Property::X, .keys = {{0, -100}, {kShine, 100}}}}},
        };
        set->rules = {{.to = "shine", .parameter = "shine"}};
        set->start = "rest";
        return set;
    }();
    return clips;
}

}  // namespace

TagIconVisuals& BuildTagIcon(SceneObject& ring)
{
    // Shifted back by kRing, so the ring in the picture lies on the origin of the ring object.
    // TagSlotTemplate makes that object the swing pivot, and the tag turns about its ring.
    SceneObject& look = Build::Box(ring, "Tag", {-kRing.x, -kRing.y, kTagSize.x, kTagSize.y});
    const auto layer = [&](const char* name, Vector2 shift = {}) -> Image& {
        auto& image = Build::Box(look, name, {shift.x, shift.y, kTagSize.x, kTagSize.y}).Add<Image>();
        image.catchesTouches = false;
        // Layers stay off until Draw has a sprite for them.
        image.SetEnabled(false);
        return image;
    };
    auto& visuals = look.AddDisabled<TagIconVisuals>();
    visuals.shadow = &layer("Shadow", {3, 6});
    visuals.shadow->color = Color{0, 0, 0, 0.25f};
    visuals.shapeBacking = &layer("Shape");
    visuals.icon = &layer("Icon");
    visuals.light = &layer("Light");
    visuals.light->Object().Rect()->SetSizeDelta(kTagSize * 0.9f);  // within the outline
    // The light shows the band only within its own sprite, which Draw sets to the shape of the
    // tag.
    visuals.light->Object().Add<engine::Mask>();
    // 0.45 is half of the 0.9 above, which puts the band in the middle of the light.
    SceneObject& band = Build::Box(visuals.light->Object(), "Band", Build::Area::Around(kTagSize * 0.45f, {26, 190}));
    band.SetLocalAngle(-20);
    auto& white = band.Add<Image>();
    white.color = Color{1, 1, 1, 0.75f};
    white.catchesTouches = false;
    visuals.animator = &look.Add<engine::Animator>(ShineClips());
    visuals.SetEnabled(true);
    return visuals;
}

std::shared_ptr<Template> TagSlotTemplate(std::string name, Vector2 size, void (*decorate)(SceneObject& picture))
{
    // The function pointer is captured by value, as the template may build its object after this
    // call has returned. It gets the root when the icon is in place.
    const auto picture = std::make_shared<Template>("TagVisual", [decorate](SceneObject& root) {
        root.MakeRect().SetSizeDelta(kTagSize);
        auto& canvas = root.Add<engine::Canvas>();
        canvas.hitTesting = false;  // touches are for the card itself
        auto& visual = root.Add<CardVisual>();
        visual.FlipOnStart = false;
        visual.rotationAmount = 0;  // it hangs
        auto& sorted = root.Add<UISortedCardVisual>();
        sorted.sortedComponent = &canvas;
        sorted.onHoverSorting = {true, UISortedCardVisual::kLayerBelow, 50};
        sorted.onDragSorting = {true, engine::SortingLayers::Find("Shop"), 51};  // also over an open shop

        SceneObject& ring = Build::Box(root, "Ring", Build::Area::Around(kRing, {}));
        visual.swingPivot = &ring;
        BuildTagIcon(ring);
        if (decorate)
            decorate(root);
        ring.Add<OverlayMask>("", true);
    });
    return CardSlotTemplate(std::move(name), picture, size);
}

void TagIconVisuals::OnCreate()
{
    if (shadow)
        shadow->SetEnabled(false);
}

void TagIconVisuals::VisualiseCard(Card& card)
{
    // The tag must be on the card's object already; without it the picture is left as it was.
    const auto* tag = card.Object().Get<DogTag>();
    if (!tag) {
        Log::Error(
            card.Object().Name() + " - generated DogTag visual can't find associated DogTag component on Card object!",
            Id());
        return;
    }
    if (animator)
        animator->SetParameter(RarityKey, float(tag->Rarity().ToIndex()));
    // Not awaited: the call returns and the sprites appear as they load.
    Draw(tag->RarityShapeAddress(), tag->IconAddress());
}

Task<void> TagIconVisuals::Draw(std::string shape, std::string picture)
{
    // Numbers the calls, so that a slow load cannot overwrite a newer picture: if call 1 is still
    // loading when call 2 starts, drawing_ is 2, and call 1 gives up after its load. Each wait
    // needs its own check, since a new call may come during either.
    const int drawing = ++drawing_;
    const auto show = [](const Ref<Image>& image, const SpritePtr& sprite) {
        if (!image)
            return;
        image->sprite = sprite;
        image->SetEnabled(sprite != nullptr);
    };
    // The old layers go off at once, or the former icon would sit on the new shape while it loads.
    for (const Ref<Image>& image : {icon, shapeBacking, shadow})
        if (image)
            image->SetEnabled(false);
    const SpritePtr form = co_await AssetManager::LoadAssetAsync<Sprite>(std::move(shape), {}, "tag_shape_common");
    if (drawing != drawing_)
        co_return;
    show(shapeBacking, form);
    if (light)
        light->sprite = form;  // only cuts the band
    const SpritePtr drawn = co_await AssetManager::LoadAssetAsync<Sprite>(std::move(picture), {}, "tag_icon_backup");
    if (drawing != drawing_)
        co_return;
    show(icon, drawn);
    // The shadow has the sprite of the shape but waits for the icon, so it appears with the
    // finished tag. A null sprite keeps a layer off.
    show(shadow, form);
}

void TagIconVisuals::SetVisualState(EntityVisualState state)
{
    Object().SetActive(state == EntityVisualState::Card);
}

void TagIconVisuals::Jangle(Card&)
{
    if (animator)
        animator->SetTrigger("shine");
}

void TagIconVisuals::PushSorting(const std::string& layer, int order)
{
    auto* canvas = Object().Get<engine::Canvas>();
    if (!canvas)
        return;
    // There is room for one saved pair only, so each push needs its PopSorting before the next; a
    // second push would save the raised values over the original ones.
    previousSortingLayer_ = std::exchange(canvas->sortingLayer, engine::SortingLayers::Find(layer));
    previousSortingOrder_ = std::exchange(canvas->sortingOrder, order);
}

void TagIconVisuals::PopSorting()
{
    auto* canvas = Object().Get<engine::Canvas>();
    if (!canvas)
        return;
    canvas->sortingLayer = previousSortingLayer_;
    canvas->sortingOrder = previousSortingOrder_;
}

}  // namespace Scrumble
