// The panel of the dog wash, piece by piece.

#include "engine/interface/Canvas.h"
#include "engine/interface/Layout.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/particles/ParticleSystem.h"
#include "game/cards/CardTable.h"
#include "game/cards/HandPlace.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/interface/Build.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/DogWash.h"
#include "game/shops/DogWashVisual.h"

namespace Scrumble {

namespace {

using Build::Area;

// Width and height of an unscaled card slot, from which both rows of this panel are measured.
constexpr Vector2 kCard{196, 276};
constexpr float kScale = 1.16f;  ///< of the cards in the tub

// BuildCardVisual has to come before the icon, which hangs below visual.visualRoot; that reference
// is followed here without a check.
void BuildTool(SceneObject& root)
{
    root.MakeRect();
    auto& visual = root.Add<DogWashVisual>();
    BuildCardVisual(root, visual);
    visual.pamperIcon = &Build::Picture(*visual.visualRoot, "behaviour_barky", Area::Around({28, 83}, {47, 47}));
}

VisualCardsHandler& AddPictures(SceneObject& parent, const char* name)
{
    auto& pictures = Build::Box(parent, name, {0, 0, 1920, 1080}).Add<VisualCardsHandler>();
    pictures.overlayID = "ShopCards";
    return pictures;
}

DogWashSelection& AddTub(SceneObject& frame)
{
    // Made once and shared by later panels. The static keeps ownership, since the component below
    // is handed just the bare pointer.
    static const auto slot = CardSlotTemplate("CardSlot");
    // The spacing is divided by the scale because the row is enlarged afterwards: 292 / 1.16 - 196
    // is about 55.7, so neighbouring cards stand 292 apart on the screen. Three cards and two such
    // gaps need about 699.4, which fits the width of 3 * 196 + 112 = 700.
    engine::LinearLayout& row =
        Build::Row(frame, "Tub", Area::Around({1030, 448}, {3 * kCard.x + 112, kCard.y}), 292 / kScale - kCard.x);
    row.Object().SetLocalScale(kScale);
    // An invisible surface over the whole row, so that the gaps between the cards can be touched
    // as well.
    auto& touch = row.Object().Add<engine::Image>();
    touch.color = Color::Clear();
    auto& dogs = row.Object().Add<DogWashSelection>();
    dogs.slotTemplate = slot.get();
    VisualCardsHandler& pictures = AddPictures(frame, "Dogs");
    // The pictures live outside the row and don't inherit its scale, so they need the same one to
    // match their slots.
    pictures.Object().SetLocalScale(kScale);
    dogs.visualCardsHandler = &pictures;
    return dogs;
}

engine::ParticleSystem& AddBubbles(SceneObject& frame)
{
    auto& bubbles = Build::Box(frame, "Bubbles", Area::Around({1034, 560}, {})).Add<engine::ParticleSystem>();
    // The bubbles wait until they are started through the reference that BuildDogWash hands to the
    // wash.
    bubbles.playsOnEnable = false;
    // Six cycles of 16 make 96 bubbles. At 0.1 s apart they are out after about half a second,
    // within the duration of 0.7 s.
    bubbles.bursts = {{.count = 16, .cycles = 6, .interval = 0.1f}};
    bubbles.duration = 0.7f;
    bubbles.radius = 240;
    bubbles.sprites = {Build::FindSprite("particles/bubble")};
    bubbles.size = {22, 64};
    bubbles.life = {0.7f, 1.4f};
    bubbles.speed = {120, 620};
    bubbles.direction = {20, 160};
    bubbles.drag = 1;
    bubbles.sizeOverLife = engine::Curve::EaseInOut(0, 0.4f, 1, 1);
    return bubbles;
}

DogWash& AddTools(SceneObject& frame)
{
    static const auto picture = std::make_shared<Template>("Tool", BuildTool);
    static const auto slot = CardSlotTemplate("ToolSlot", picture);
    // The width of 612 is exactly three cards of 196 and two gaps of 12.
    engine::LinearLayout& row = Build::Row(HandPlace::AddToShop(frame), "Tools", {640, 838, 612, kCard.y}, 12);
    auto& wash = row.Object().Add<DogWash>();
    wash.slotTemplate = slot.get();
    wash.visualCardsHandler = &AddPictures(frame, "ToolPictures");
    return wash;
}

}  // namespace

void BuildDogWash(SceneObject& root)
{
    SceneObject& frame = AddShopPanel(root, "dogwash");
    Build::Plate(frame, "panel_blue", {501.5f, 79.5f, 1065, 741});
    Build::Picture(frame, "dogwash/tiles", Area{538, 128, 992, 560});
    Build::Picture(frame, "dogwash/pipe", Area{546, 100, 976, 84});
    Build::Picture(frame, "dogwash/showers", Area{666, 168, 736, 134});

    SceneObject& place = Build::Box(frame, "DropZone", {506, 84, 1056, 732});
    // Covers nearly the whole plate, and is added before the cards and the button so that it lies
    // behind them.
    place.Add<engine::Image>().color = Color::Clear();
    auto& zone = place.Add<CardDropZone>();

    DogWashSelection& dogs = AddTub(frame);
    // Added between the dogs and the bubbles on purpose: the enlarged cards reach down to about
    // 448 + 138 * 1.16 = 608, and the tub begins at 544, so it overlaps their lower edge.
    Build::Picture(frame, "dogwash/tub", Area{526, 544, 1016, 246});
    engine::ParticleSystem& bubbles = AddBubbles(frame);
    engine::Text& hint =
        Build::Label(frame, {606, 686, 680, 84}, "ui.dogwash.hint", Build::Sentence(34).Centered().ShrinkTo(28));
    Build::Sign(frame, "sign_yellow", {815, 16, 438, 128}, "ui.dogwash.title");
    UIButton& skip = Build::Button(frame, "Skip", {1300, 692, 160, 86}, "yellow", "ui.dogwash.skip", 40);
    skip.onClick.Add([] { Shop::CloseShop(); });

    DogWash& wash = AddTools(frame);
    // The wash finds its partners through these references alone, so a new part of the panel has
    // to be connected here too.
    wash.playerCardSelection = &dogs;
    wash.cardDropZone = &zone;
    wash.BubblesParticles = &bubbles;
    wash.exitButton = &skip;
    wash.hint = &hint.Object();
    wash.panelGroup = &frame.Add<engine::CanvasGroup>();
    // Relies on root having a ShopPanel by now, as the result is dereferenced unchecked.
    auto& panel = *root.Get<ShopPanel>();
    panel.shopComponent = &wash;
}

}  // namespace Scrumble
