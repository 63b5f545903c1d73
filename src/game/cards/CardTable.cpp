/*
 * Builds the card table in code: the templates for card pictures and slots, then the play zone,
 * the kennel with its deck, the tag column, the hand and the mover for cards outside the hand.
 * Templates hold a build function that runs on a root object, and the slot templates hand their
 * card the template of its picture. The holders and cards get plain pointers to templates, so
 * something has to own these; here that is mostly function statics. AddCardTable makes the parts
 * first and connects them afterwards, since the hand refers to the play zone and to an anchor of
 * the mover.
 */
#include "game/cards/CardTable.h"

#include <algorithm>
#include <map>
#include <string>

#include "audio/AudioPlayHelper.h"
#include "audio/scene/AudioClickableCanvasElement.h"
#include "audio/scene/AudioPlayer.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Layout.h"
#include "engine/interface/Selectable.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "game/cards/Card.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardVisual.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/HandPlace.h"
#include "game/cards/KennelVisual.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/RandomJangleShine.h"
#include "game/cards/SellTagVisual.h"
#include "game/cards/TagHand.h"
#include "game/cards/TagIconVisuals.h"
#include "game/cards/UISortedCardVisual.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/Constants.h"
#include "game/effects/ScrumbleHaptics.h"
#include "game/interface/Build.h"
#include "game/interface/DisplayIntVariableString.h"
#include "game/interface/UIHighlight.h"
#include "game/rules/ChallengeCount.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/yard/traits/TraitVisualGroup.h"

namespace Scrumble {

using Build::Area;
using engine::Image;

namespace {

constexpr Vector2 kCardSize{196, 276};
// The upper left corner of the hand. With 276 for the card's height the row ends at 1114, so the
// lowest 34 units of a card hang below the 1080 of the frame.
constexpr Vector2 kHandCorner{640, 838};
constexpr float kHandWidth = 640;
// The centres of kennel and deck on the frame. AddDeck depends on the difference between them, so
// moving the kennel alone shifts the deck inside it.
constexpr Vector2 kKennel{1752, 652};
constexpr Vector2 kDeck{1752, 740};

/// Above everything else on the canvas that the cards lie on.
constexpr int kHoverOrder = 50, kDragOrder = 51;

/// An area of the world on the frame.
constexpr Area WorldArea(Vector2 min, Vector2 max)
{
    // World heights grow upwards and frame heights downwards, so the upper left corner takes the
    // smallest x and the largest y. With the corners the other way round, the height would come
    // out negative.
    const Vector2 corner = OnFrame({min.x, max.y}), opposite = OnFrame({max.x, min.y});
    return {corner.x, corner.y, opposite.x - corner.x, opposite.y - corner.y};
}

/// A place that cards come from or go to.
SceneObject& Anchor(SceneObject& frame, std::string name, Vector2 world)
{
    // An area without size: what counts is the point it marks.
    return Build::Box(frame, std::move(name), Area::Around(OnFrame(world), {}));
}

Image& Layer(SceneObject& parent, const char* name)
{
    auto& image = Build::Box(parent, name, {0, 0, kCardSize.x, kCardSize.y}).Add<Image>();
    // The layers cover the whole card, and touches are meant for the transparent image on the card
    // itself.
    image.catchesTouches = false;
    return image;
}

// -- templates

/// Icons along the left edge, where they show in a full hand too. The first place, beside the corner, is for cards that
/// are no dogs.
void AddTraitIcons(SceneObject& face)
{
    constexpr int kIcons = 13, kInColumn = 3;
    constexpr float kLeft = 28, kTop = 83, kStep = 44;
    SceneObject& object = Build::Box(face, "Traits", {0, 0, kCardSize.x, kCardSize.y});
    auto& traits = object.Add<TraitVisualGroup>();
    for (int i = 0; i < kIcons; ++i) {
        // The twelve places after the first fill columns of three from top to bottom. Icon 5 has
        // place 4, which is column 1 and row 1, so its centre is {72, 127}; the last one lands at
        // {160, 171}, still inside the card's width of 196.
        const int place = i - 1;
        const Vector2 center =
            i == 0 ? Vector2{76, 39}
                   : Vector2{kLeft + kStep * float(place / kInColumn), kTop + kStep * float(place % kInColumn)};
        auto& icon = Build::Box(object, "Trait", Area::Around(center, {42, 42})).Add<Image>();
        icon.catchesTouches = false;
        icon.SetEnabled(false);
        Image& mark = Build::Picture(icon.Object(), "hud/no_trait", Vector2{21, 21}, 0.9f);
        mark.SetEnabled(false);
        // Both lists grow together, so an icon and the mark that strikes it out share an index.
        // Both pictures start disabled.
        traits.traitImages.emplace_back(&icon);
        traits.disabledImages.emplace_back(&mark);
    }
}

/// Stars that leave the card at one corner or along its upper edge.
void AddShine(SceneObject& face)
{
    SceneObject& object = Build::Box(face, "Shine", {0, 0, kCardSize.x, kCardSize.y});
    auto& shine = object.Add<RandomJangleShine>();
    for (const float x : {30.0f, kCardSize.x / 2, kCardSize.x - 30}) {
        auto& stars = Build::Box(object, "Stars", Area::Around({x, 24}, {})).Add<engine::ParticleSystem>();
        // The stars wait for RandomJangleShine, which gets the three emitters below, instead of
        // starting when the card is shown.
        stars.playsOnEnable = false;
        stars.bursts = {{.count = 3, .cycles = 3}};
        stars.duration = 0.3f;
        stars.sprites = {Build::FindSprite("particles/star")};
        stars.size = {18, 34};
        stars.life = {0.4f, 0.7f};
        stars.speed = {90, 240};
        stars.direction = {30, 150};
        stars.spin = {-180, 180};
        stars.drag = 2;
        stars.sizeOverLife = engine::Curve::EaseInOut(0, 1, 1, 0);
        shine.ShineParticles.emplace_back(&stars);
    }
}

/// The pictures of challenges leave room for it.
void AddChallengeCount(SceneObject& picture)
{
    SceneObject& object = Build::Box(picture, "ChallengeCount", {0, 0, kCardSize.x, kCardSize.y});
    auto& count = object.Add<ChallengeCount>();
    // There are two texts for the same number, one in the corner of the full card and a larger,
    // edged one right of and below the middle for the mini picture.
    count.onCard = &Build::Text(object, Area::Around({28, 30}, {44, 50}), "", Build::Title(33).ShrinkTo(26));
    count.onMini = &Build::Text(object, Area::Around(kCardSize / 2 + Vector2{42, 40}, {70, 56}), "",
                                Build::Title(46).In(Build::kYellow).Edged(12));
    object.Add<OverlayMask>("", true);
    object.SetActive(false);
}

}  // namespace

void BuildCardVisual(SceneObject& root, bool appearOnCard)
{
    // The other overload sizes the rectangle and expects the visual to be there already, so both
    // are added before it is called.
    root.MakeRect();
    auto& visual = root.Add<CardVisual>();
    visual.AppearOnCard = appearOnCard;
    BuildCardVisual(root, visual);
}

void BuildCardVisual(SceneObject& root, CardVisual& visual)
{
    root.Rect()->SetSizeDelta(kCardSize);
    // The picture has a canvas of its own so that its sorting can change by itself. The component
    // below gets it and lifts a dragged card, at 51, above a hovered one, at 50.
    auto& canvas = root.Add<engine::Canvas>();
    canvas.hitTesting = false;   // touches are for the card itself
    visual.rotationAmount = 12;  // when a gap closes, cards lean by a good quarter of a right angle

    auto& sorted = root.Add<UISortedCardVisual>();
    sorted.sortedComponent = &canvas;
    sorted.onHoverSorting = {true, UISortedCardVisual::kLayerBelow, kHoverOrder};
    sorted.onDragSorting = {true, UISortedCardVisual::kLayerBelow, kDragOrder};

    SceneObject& touchArea = root.AddChild("SelectionArea");
    // Stretched instead of sized, so that it covers the root even if the root gets another size.
    touchArea.MakeRect().Stretch();
    visual.selectionArea = &touchArea;

    // Turns and hops happen in here, while the root keeps up with the card.
    SceneObject& shake = Build::Box(root, "Shake", {0, 0, kCardSize.x, kCardSize.y});
    visual.shakeParent = &shake;
    // The dog, the mini picture and the face are siblings under the shaking object, so each can be
    // shown or moved without the others and still takes part in its turns.
    SceneObject& dog = Build::Box(shake, "DogPivot", {0, 0, kCardSize.x, kCardSize.y});
    visual.dogPivot = &dog;
    visual.yardImage = &Layer(dog, "Dog");
    visual.yardImage->Object().Add<engine::Animator>();
    visual.miniImage = &Layer(shake, "Mini");
    visual.miniImage->SetEnabled(false);
    visual.miniImage->Object().Add<OverlayMask>("");

    SceneObject& face = Build::Box(shake, "Face", {0, 0, kCardSize.x, kCardSize.y});
    visual.visualRoot = &face;
    // Moved 7 to the right and 14 down from the card's middle, so that the shadow shows at two
    // edges.
    Image& shadow = Build::Picture(face, "hud/card_shadow", Vector2{kCardSize.x / 2 + 7, kCardSize.y / 2 + 14});
    visual.visualShadow = &shadow.Object();
    visual.outerFill = &Layer(face, "OuterFill");
    visual.outerBorder = &Layer(face, "OuterBorder");
    visual.innerFill = &Layer(face, "InnerFill");
    visual.innerImage = &Layer(face, "InnerImage");
    visual.innerBorder = &Layer(face, "InnerBorder");
    visual.cornerImage = &Layer(face, "Corner");
    AddTraitIcons(face);

    // It hangs beside the face and not in it, because its second text belongs to the mini picture
    // and must not depend on the face.
    AddChallengeCount(shake);

    visual.failToDrawImage = &Build::Picture(face, "hud/no_card", kCardSize / 2);
    SceneObject& cursor = Build::Picture(face, "hud/card_cursor", kCardSize / 2).Object();
    cursor.SetActive(false);
    visual.cursorOverlay = &cursor;
    AddShine(face);
    face.Add<OverlayMask>("", true);
}

namespace {

void BuildCardSlot(SceneObject& root)
{
    root.tag = "Slot";
    root.MakeRect().SetSizeDelta(kCardSize);
    // The row lays out the slot and not the card, so the card can be dragged away while its slot
    // keeps the place open.
    root.Add<engine::LayoutElement>().preferred = kCardSize;
    root.Add<Sonwick::AudioClickableCanvasElement>();

    SceneObject& object = Build::Box(root, "Card", {0, 0, kCardSize.x, kCardSize.y});
    // Anchored to the middle, the card stays centred when the layout makes its slot narrower.
    object.Rect()->SetAnchors({0.5f, 0.5f});
    object.Rect()->SetAnchoredPosition({});
    // Invisible, but needed: the picture's canvas takes no touches, so this image is what gives
    // the card an area to be touched.
    object.Add<Image>().color = Color::Clear();
    object.Add<engine::Selectable>().tintsTarget = false;
    auto& card = object.Add<Card>();
    card.clickSelectable = true;
    card.canDragFromSelect = true;
    card.tooltipRemainsOnSelect = true;
    card.cardVisualPrefab = CardVisualTemplate(true).get();
}

void BuildHandSlot(SceneObject& root)
{
    BuildCardSlot(root);
    auto& card = *root.GetInChildren<Card>(true);
    // This replaces the template that BuildCardSlot has just set, so it has to come after it.
    // Pictures in the hand are built with AppearOnCard off.
    card.cardVisualPrefab = CardVisualTemplate(false).get();
}

std::shared_ptr<Template> HandSlotTemplate()
{
    // The hand gets the plain pointer, and this static keeps the template behind it alive.
    static const auto slot = std::make_shared<Template>("CardSlot", BuildHandSlot);
    return slot;
}

/// A dog that leaves its card pops out and dangles; large ones do so with more dignity.
void AddGrabClips()
{
    using engine::AnimationTrack;
    constexpr int kGroups = 2;
    for (int group = 1; group <= kGroups; ++group) {
        auto clips = std::make_shared<engine::AnimationSet>();
        for (int size = Constants::ACE_SIZE; size <= Constants::KING_SIZE; ++size) {
            // The weight runs up to 1 for the largest size, which swings by 5 degrees with 0.26
            // seconds a step and takes 1.3 seconds in all. At half that weight it is 9.5 degrees,
            // 0.21 and 1.05 seconds.
            const float weight = float(size) / Constants::KING_SIZE;
            const float swing = 14 - 9 * weight, second = 0.16f + 0.1f * weight;
            // The state is found by its name, which begins with the size, as in 3_ACTIVATE_Grab.
            // The angle changes sides at every step and shrinks to 0.7, 0.4 and 0.15 of the first
            // swing, so the dog comes to rest upright.
            clips->states.push_back({.name = std::to_string(size) + "_ACTIVATE_Grab",
                                     .length = 5 * second,
                                     .tracks = {{.property = AnimationTrack::Property::Scale,
                                                 .keys = {{0, 1}, {0.08f, 1.3f - 0.15f * weight}, {0.22f, 1}}},
                                                {.property = AnimationTrack::Property::Angle,
                                                 .keys = {{0, 0},
                                                          {second, -swing},
                                                          {2 * second, 0.7f * swing},
                                                          {3 * second, -0.4f * swing},
                                                          {4 * second, 0.15f * swing},
                                                          {5 * second, 0}}}}});
        }
        engine::Assets::Add("entities/dogs/group" + std::to_string(group) + "/grabAnimator", {}, std::move(clips));
    }
}

// -- pieces of the screen

CardDropZone& AddPlayZone(SceneObject& frame)
{
    // The return type is spelled out because a deduced one would drop the reference and ask for a
    // copy of the object.
    const auto box = [&](const char* name, Vector2 min, Vector2 max) -> SceneObject& {
        return Build::Box(frame, name, WorldArea(min, max));
    };
    // A hand may carry a card as far up as it can, in a squarish picture too.
    SceneObject& object = box("PlayZone", {-6.2f, -2.9f}, {5.6f, 10});
    object.Add<Image>().color = Color::Clear();
    auto& zone = object.Add<CardDropZone>();
    // While this strip, only 0.4 high, is in use, a card over the zone is held near its top; the
    // alternate area is 6.8 high and leaves it nearly free. As both have rectangles, the zone's
    // padding and offsets play no part.
    zone.playArea = &box("PlayArea", {-4.4f, 4.0f}, {4.4f, 4.4f});
    zone.alternatePlayArea = &box("AlternatePlayArea", {-4.4f, -2.4f}, {4.4f, 4.4f});
    return zone;
}

DeckVisuals& AddDeck(SceneObject& kennel)
{
    // Turns a place on the frame into one inside the kennel: the distance between the centres, {0,
    // 88}, plus half the kennel's size, {124, 186}, gives {124, 274}.
    const Vector2 middle = kDeck - kKennel + kennel.Rect()->Size() / 2;
    SceneObject& object = Build::Box(kennel, "Deck", Area::Around(middle, {124, 190}));
    object.Add<Image>().color = Color::Clear();
    const Vector2 door = object.Rect()->Size() / 2;

    auto& deck = object.Add<DeckVisuals>();
    SceneObject& empty = Build::Box(object, "Empty", Area::Around(door, object.Rect()->Size()));
    Build::Picture(empty, "hud/no_card", door).Object().SetActive(false);
    deck.EmptyDeckVisual = &empty;
    deck.deckShuffleSFX = Sonwick::AudioPlayHelper::Find("ui_deck_shuffle_random");
    empty.SetActive(false);
    constexpr int kBacks = 6;
    for (int i = 0; i < kBacks; ++i) {
        // Each back lies a little further left and up than the one before, from {65, 103} for the
        // first to {57.5, 80.5} for the sixth, which makes the pile look thick.
        const Vector2 place = door + Vector2{-1.5f, -4.5f} * float(i) + Vector2{3, 8};
        auto& back = Build::Box(object, "Back", Area::Around(place, {106, 150})).Add<Image>();
        back.catchesTouches = false;
        back.Object().SetActive(false);
        deck.deckImages.emplace_back(&back);
    }
    auto& sounds = object.Add<Sonwick::AudioClickableCanvasElement>();
    sounds.clickSFX = Sonwick::AudioPlayHelper::Find("ui_button_press_random");
    sounds.hoverSFX = Sonwick::AudioPlayHelper::Find("ui_button_hover_random");
    auto& button = object.Add<engine::Button>();
    button.tintsTarget = false;
    // The callback keeps a reference to the deck, which is a component of the same object as the
    // button. The deck must therefore not be removed while the button stays.
    button.onClick.Add([&deck] {
        ScrumbleHaptics::Select();
        deck.ToggleDeckPeek();
    });
    return deck;
}

KennelVisual& AddKennel(SceneObject& frame, DeckVisuals*& deck)
{
    // The tag that turns the yard upside down turns it around this object.
    SceneObject& object = Anchor(frame, "Kennel", {0, 0.25f});
    auto& visual = object.Add<KennelVisual>();
    // The parent has no size, so places in it count from its own point, and the kennel's place on
    // the frame has to be made relative to that.
    const Vector2 place = kKennel - OnFrame({0, 0.25f});
    SceneObject& kennel = Build::Box(object, "kennel", Area::Around(place, {248, 372}));
    const auto part = [&](SceneObject& parent, const char* picture) {
        Build::Picture(parent, picture, kennel.Rect()->Size() / 2);
    };
    const auto lit = [&](const char* name) -> SceneObject& {
        SceneObject& group = Build::Box(kennel, name, {0, 0, 248, 372});
        // Lit parts start fully transparent; KennelVisual gets the groups of door and lamp and can
        // fade them in.
        group.Add<engine::CanvasGroup>().alpha = 0;
        return group;
    };
    part(kennel, "hud/kennel_house");
    SceneObject& door = lit("Door");
    part(door, "hud/kennel_door_lit");
    part(kennel, "hud/kennel_empty");
    deck = &AddDeck(kennel);
    part(kennel, "hud/kennel_roof");
    SceneObject& lamp = lit("Lamp");
    part(lamp, "hud/kennel_lamp_lit");

    Image& plate = Build::Plate(kennel, "count", {77, 325, 94, 66});
    plate.catchesTouches = false;
    // The text area is 10 lower in height than the plate, which puts its middle 5 units above the
    // plate's. The 0 is just the text to start with, as the component below is tied to a variable
    // by name.
    auto& count = Build::Text(plate.Object(), {0, 0, 94, 56}, "0", Build::Title(38));
    count.Object().Add<DisplayIntVariableString>().intVariable = "cardsInDeck";

    kennel.Add<OverlayMask>("Deck", true);

    visual.kennel = &kennel;
    visual.canvasGroup = lamp.Get<engine::CanvasGroup>();
    visual.doorGroup = door.Get<engine::CanvasGroup>();
    const auto spot = [&](const char* name, Vector2 shift) -> SceneObject& {
        return Build::Box(object, name, Area::Around(place + shift, {}));
    };
    // The first spot is 60 units above the second, which is the kennel's own centre.
    visual.kennelPosA = &spot("PosA", {0, -60});
    visual.kennelPosB = &spot("PosB", {});
    return visual;
}

TagHand& AddTagHand(SceneObject& frame)
{
    // Static because the hand below gets a plain pointer to it. Five slots of 110 fill the
    // column's height of 550 exactly, so slot size, handSize and area have to change together.
    static const auto slot = TagSlotTemplate("TagSlot", {131, 110}, AddSellLabel);
    SceneObject& object = Build::Box(frame, "TagHand", {350, 254, 131, 550});
    auto& tags = object.Add<TagHand>();
    tags.orientation = Holder::OrientationType::Vertical;
    tags.handSize = 5;
    tags.slotTemplate = slot.get();
    auto& column = object.Add<engine::LinearLayout>(true);
    column.alignment = {0.5f, 1};
    return tags;
}

PlayerCardsHand& AddHand(SceneObject& frame)
{
    constexpr int kSlots = 3;
    constexpr float kGap = 12;
    SceneObject& place = Build::Box(frame, "HandPlace", {0, 0, 1920, 1080});
    place.Add<HandPlace>();
    // These marks must match the layout below: with a step of 208 they begin at 640, 848 and 1056.
    // Three cards and two gaps take 612 of the hand's 640 units.
    for (int i = 0; i < kSlots; ++i)
        Build::Picture(place, "hud/slot", kHandCorner + Vector2{float(i) * (kCardSize.x + kGap), 0} + kCardSize / 2);

    SceneObject& object = Build::Box(place, "Hand", {kHandCorner.x, kHandCorner.y, kHandWidth, kCardSize.y});
    auto& layout = object.Add<engine::LinearLayout>();
    layout.spacing = kGap;
    // A fourth card would bring the row to 820 units, more than the hand is wide, so the layout
    // has to be able to set the width of the slots.
    layout.controlWidth = true;
    SceneObject& gap = object.AddChild("Gap");
    // The gap starts with no width and switched off, and it is the hand that gets hold of it as
    // its right spacer.
    gap.MakeRect().SetSizeDelta({0, kCardSize.y});
    gap.Add<engine::LayoutElement>();
    gap.SetActive(false);

    auto& hand = object.Add<PlayerCardsHand>();
    hand.slotTemplate = HandSlotTemplate().get();
    hand.spacerRight = &gap;
    return hand;
}

VisualCardsHandler& AddPictures(SceneObject& frame, const char* name)
{
    // A parent for the pictures, apart from the slots: a picture follows its card and is not bound
    // to the layout of the row.
    return Build::Box(frame, name, {0, 0, 1920, 1080}).Add<VisualCardsHandler>();
}

NonPlayerCardManager& AddMover(SceneObject& frame)
{
    SceneObject& object = Build::Box(frame, "NPCCards", {0, 0, 1920, 1080});
    auto& mover = object.Add<NonPlayerCardManager>();
    mover.slotTemplate = CardSlotTemplate("CardSlot").get();
    // The anchors are given in world units. AddCardTable uses this one for the hand as well, so
    // moving it also changes where the hand's cards come from and go to.
    mover.Deck = &Anchor(object, "Deck", {8.1f, -1.1f});
    mover.DeckRevealNear = &Anchor(object, "DeckRevealNear", {7.1f, 1.0f});
    mover.DeckRevealFar = &Anchor(object, "DeckRevealFar", {3.0f, 1.1f});
    mover.SideCardPosition = &Anchor(object, "SideCardPosition", {-7.93f, -1.2f});
    mover.ChallengeCardPosition = &Anchor(object, "ChallengeCardPosition", {-7.93f, 1.2f});
    mover.CenterFocusTransform = &Anchor(object, "CenterFocus", {0, 1.2f});
    mover.DefaultCardStart = &Anchor(object, "DefaultCardStart", {-14.5f, 0.5f});  // outside the widest picture, too
    mover.DefaultCardEnd = &Anchor(object, "DefaultCardEnd", {0, 3.9f});
    return mover;
}

}  // namespace

std::shared_ptr<Template> CardVisualTemplate(bool appearOnCard)
{
    static const auto make = [](bool onCard) {
        // The flag is captured by value, as the builder runs later, whenever the template is used.
        return std::make_shared<Template>("CardVisual", [onCard](SceneObject& root) { BuildCardVisual(root, onCard); });
    };
    // Both variants are made on the first call and kept from then on, so plain pointers to them
    // stay good.
    static const auto onCard = make(true), onItsWay = make(false);
    return appearOnCard ? onCard : onItsWay;
}

std::shared_ptr<Template> CardSlotTemplate(std::string name)
{
    static std::map<std::string, std::shared_ptr<Template>> slots;
    // A new name gets an empty entry here, which is filled through the reference. Later calls with
    // that name return the same template, which the map keeps alive.
    std::shared_ptr<Template>& slot = slots[name];
    if (!slot)
        slot = std::make_shared<Template>(name, BuildCardSlot);
    return slot;
}

std::shared_ptr<Template> CardSlotTemplate(std::string name, std::shared_ptr<Template> visual)
{
    // Unlike the overload above, this makes a new template on every call, and the caller has to
    // keep it. The captured pointer keeps the picture's template alive for as long as the slot's
    // template exists.
    return std::make_shared<Template>(std::move(name), [visual = std::move(visual)](SceneObject& root) {
        BuildCardSlot(root);
        root.GetInChildren<Card>(true)->cardVisualPrefab = visual.get();
    });
}

CardTable AddCardTable(SceneObject& frame)
{
    AddGrabClips();
    CardTable table;
    table.playZone = &AddPlayZone(frame);
    // AddKennel returns the kennel and hands back the deck, which it builds inside it, through
    // this pointer.
    DeckVisuals* deck = nullptr;
    table.kennel = &AddKennel(frame, deck);
    table.deck = deck;
    table.tags = &AddTagHand(frame);
    table.hand = &AddHand(frame);
    table.tags->visualCardsHandler = &AddPictures(frame, "TagPictures");
    table.tags->visualCardsHandler->overlayID = UIHighlight::Tags;
    table.hand->visualCardsHandler = &AddPictures(frame, "CardPictures");
    table.hand->visualCardsHandler->overlayID = "CardHand";
    table.mover = &AddMover(frame);
    table.mover->visualCardsHandler = &AddPictures(frame, "NPCCardPictures");
    table.mover->visualCardsHandler->overlayID = UIHighlight::NPCCards;

    table.hand->cardDropZone = table.playZone;
    // Drawing and discarding share one point, the mover's deck anchor, so the mover has to be
    // built before these lines.
    table.hand->DrawTransform = table.mover->Deck;
    table.hand->discardPileTransform = table.mover->Deck;
    return table;
}

std::shared_ptr<Template> CardSlotTemplate(std::string name, std::shared_ptr<Template> visual, Vector2 size)
{
    return std::make_shared<Template>(std::move(name), [visual = std::move(visual), size](SceneObject& root) {
        BuildCardSlot(root);
        // BuildCardSlot has set the card's usual size in three places: the slot, its layout
        // element and the card. All three are changed here, or the row would reserve a different
        // space from the one that is touched.
        root.Rect()->SetSizeDelta(size);
        root.Get<engine::LayoutElement>()->preferred = size;
        auto& card = *root.GetInChildren<Card>(true);
        card.Object().Rect()->SetSizeDelta(size);
        card.cardVisualPrefab = visual.get();
        root.Add<Sonwick::AudioPlayer>().Asset = Sonwick::AudioPlayHelper::Find("sfx_tag_acquire_cue");
    });
}

}  // namespace Scrumble
