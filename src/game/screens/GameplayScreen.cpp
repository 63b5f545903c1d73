/*
 * Builds the match screen from code: each helper adds one part to a shared frame, gives its
 * component the objects and sprites it works on, and returns what other parts need.
 * BuildGameplayScreen calls them in order, because the goal manager needs the finished goal bar,
 * the purchase zone and the gamepad shortcuts need the card table, and siblings added later lie
 * over earlier ones. Places are given as x, y, width and height from the parent's top left corner,
 * so a point on the screen has to be converted before it is used inside a nested box.
 */
#include "game/screens/GameplayScreen.h"

#include <string>

#include "audio/AudioPlayHelper.h"
#include "engine/assets/Assets.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "engine/physics/CircleCollider.h"
#include "game/cards/CardDropZone.h"
#include "game/cards/CardTable.h"
#include "game/cards/DeckVisuals.h"
#include "game/cards/KennelVisual.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Settings.h"
#include "game/debug/DebugMenu.h"
#include "game/effects/ParticleEndPoint.h"
#include "game/effects/ParticleLooks.h"
#include "game/interface/Build.h"
#include "game/interface/UITooltipCanvas.h"
#include "game/interface/gamepad/ControllerListener.h"
#include "game/rules/ChallengeManager.h"
#include "game/run/GameManager.h"
#include "game/run/GoalManager.h"
#include "game/screens/GameplayPanel.h"
#include "game/screens/ParticleVortexKiller.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/widgets/BoardPeekButton.h"
#include "game/screens/widgets/FillBarGoalPoints.h"
#include "game/screens/widgets/HandsRemainingCounterUI.h"
#include "game/screens/widgets/LastSavedDisplay.h"
#include "game/screens/widgets/OverlayMask.h"
#include "game/screens/widgets/PlayerMoney.h"
#include "game/screens/widgets/PointsPopupManager.h"
#include "game/screens/widgets/SpriteImageSetter.h"
#include "game/shops/FailToBuyFeedback.h"
#include "game/yard/overflow/OverflowFlag.h"

namespace Scrumble {

namespace {

using Build::Area;
using engine::Image;

Sonwick::AudioAsset* Sound(std::string_view name)
{
    return Sonwick::AudioPlayHelper::Find(name);
}

/// Where particles fly to.
engine::Collider& AddEndPoint(SceneObject& frame, const char* id, Vector2 place, float radius)
{
    // The box has no size of its own; the collider's radius alone says how near a particle has to
    // come.
    SceneObject& object = Build::Box(frame, id, Area::Around(place, {}));
    auto& collider = object.Add<engine::CircleCollider>(radius);
    collider.SetTrigger(true);
    object.Add<ParticleEndPoint>(id);
    return collider;
}

/// Covers the bar for a moment when the goal is met: the whole bone, with a light that crosses it.
void AddFullBar(SceneObject& pivot, Vector2 middle, FillBarGoalPoints& bar)
{
    // As large as the pivot it is put in, so that the same middle fits both the bar and its cover.
    SceneObject& full = Build::Box(pivot, "Full", {0, 0, 432, 144});
    Image& bone = Build::Picture(full, "hud/goal_fill", middle);
    // The mask keeps the light inside the outline of the bone, and showPicture keeps the bone
    // itself visible although it serves as a mask.
    bone.Object().Add<engine::Mask>().showPicture = true;
    // Before it is tilted the light spans x -80 to -24, so it waits left of the bone. It is 264
    // high against the bone's 144, which leaves no gap above or below once it leans.
    Image& shine = Build::Picture(bone.Object(), "shapes/plain", Area{-80, -60, 56, 264});
    shine.color = Color::White().WithAlpha(0.8f);
    shine.Object().SetLocalAngle(-20);
    Build::Picture(full, "hud/goal_frame", middle);
    full.SetActive(false);
    bar.fullBar = &full;
    bar.shine = &shine.Object();
}

/// A bone that fills from the left, and the paw with the hands.
SceneObject& AddGoalBar(SceneObject& frame)
{
    // In coordinates of the frame, while everything below is placed inside the pivot. The centre
    // is (270, 100) on the frame; less the object's corner (30, 28) that makes (240, 72) for
    // middle. Moving the object means changing kLeft and kTop with it.
    constexpr Area kBone{78, 28, 384, 144};
    constexpr float kOverhang = 14;  // of the picture, beyond the ends that the filling counts from

    SceneObject& object = Build::Box(frame, "GoalBar", {30, 28, 432, 144});
    object.tag = kEconomyTag;
    auto& touch = object.Add<Image>();
    touch.color = Color::Clear();
    SceneObject& pivot = Build::Box(object, "Pivot", {0, 0, 432, 144});
    constexpr float kLeft = 30, kTop = 28;
    const Vector2 middle = Vector2{kBone.Center().x - kLeft, kBone.Center().y - kTop};

    // The bone cuts everything in it.
    Image& back = Build::Picture(pivot, "hud/goal_back", middle);
    // Track, fill and sparks are children of this mask, so whatever sticks out of the bone is cut
    // off. The frame and the number are children of the pivot and stay whole.
    back.Object().Add<engine::Mask>().showPicture = true;
    // The filling counts over 384 - 2 * 14 = 356 units, from 14 to 370 of the picture.
    SceneObject& track = Build::Box(back.Object(), "Track", {kOverhang, 0, kBone.width - 2 * kOverhang, kBone.height});
    SceneObject& fill = track.AddChild("Fill");
    // Without any size beyond its anchors, the fill is exactly as wide as the slider makes it.
    fill.MakeRect().SetSizeDelta({});
    SceneObject& cut = fill.AddChild("Cut");
    // Stretches over the fill and then moves left by the overhang, so that its left edge meets
    // that of the picture. The bone is thus uncovered from the left and never squeezed. Half full,
    // the fill is 178 wide: the cut shows the picture from 0 to 178, and the front stands at 14 +
    // 178 = 192.
    cut.MakeRect().SetAnchors({0, 0}, {1, 1});
    cut.Rect()->SetOffsets({-kOverhang, 0}, {-kOverhang, 0});
    cut.Add<engine::Mask>();
    Build::Picture(cut, "hud/goal_fill", Vector2{kBone.width / 2, kBone.height / 2});
    Image& front = Build::Picture(fill, "hud/goal_front", Vector2{});
    // Tied to the right edge of the fill, so it travels along as the slider moves and hides the
    // straight edge of the cut. The sparks below are tied in the same way.
    front.GetRect().SetAnchors({1, 0.5f});
    front.GetRect().SetAnchoredPosition({});
    SceneObject& sparks = fill.AddChild("Progress");
    sparks.MakeRect().SetAnchors({1, 0.5f});
    sparks.Rect()->SetAnchoredPosition({});

    Build::Picture(pivot, "hud/goal_frame", middle);
    Build::Picture(pivot, "particles/points10", middle + Vector2{5, 0});
    engine::Text& points =
        Build::Text(pivot, {middle.x + 40, middle.y - 40, 108, 80}, "", Build::Title(50).Left().ShrinkTo(34));

    // Serves for display only: it takes no focus and no input, and changes no colours. The bar
    // sets its value, and the slider turns that into the width of the fill.
    auto& slider = track.Add<engine::Slider>();
    slider.tintsTarget = false;
    slider.navigation = engine::Selectable::Navigation::None;
    slider.fillPart = &fill;
    slider.SetInteractable(false);

    auto& bar = object.Add<FillBarGoalPoints>();
    // Comes after the number and before the paw, so the full bone covers the number while the paw
    // stays in front.
    AddFullBar(pivot, middle, bar);
    Image& hands = Build::Picture(pivot, "hud/hands_0", Vector2{70, 72});
    bar.slider = &slider;
    bar.minFillValue = 0.24f;  // as far as the paw hides it
    // The place in the list equals the number in the sprite's name, from 0 to 5 hands. The order
    // must stay that way.
    for (int i = 0; i <= 5; ++i)
        bar.HandSprites.push_back(Build::FindSprite("hud/hands_" + std::to_string(i)));
    bar.HandImage = &hands;
    bar.goalText = &points;
    bar.tooltipPos = &object;
    bar.jangle = &object.Add<Jangle>();
    bar.jangle->pivot = &pivot;
    bar.jangle->audio = Sound("sfx_goal_points_loop");
    bar.progressParticles = &AddProgressParticles(sparks);
    // Bones jump out from behind the bar, which stays readable.
    SceneObject& win = Build::Box(object, "Win", Area::Around(middle, {}));
    win.SetSiblingIndex(0);
    bar.winParticles = &AddWinParticles(win);
    bar.pointsIncreaseSFX = Sound("sfx_goal_points_random");
    object.Add<OverlayMask>("GoalBar", true);
    return object;
}

// The manager sits on an object of its own beside the bar and only gets a reference to it, so the
// bar has to be built first.
void AddGoals(SceneObject& frame, SceneObject& handsIndicator)
{
    auto& goals = frame.AddChild("Goals").Add<GoalManager>();
    goals.Object().tag = kEconomyTag;
    goals.HandsIndicator = &handsIndicator;
    // The centre of the bone as it lies on the frame: the (270, 100) that AddGoalBar works out
    // from kBone. If the bar moves, this has to follow.
    goals.collider = &AddEndPoint(frame, "points", {270, 100}, 60);
    goals.pointsGoalSuccessSFX = Sound("sfx_goal_success_cue");
    goals.pointsGoalFailSFX = Sound("sfx_goal_fail_cue");
}

/// Slides out below the money after every hand.
void AddHandsCounter(SceneObject& frame)
{
    constexpr Vector2 kSize{206, 68};  // as wide as the money: the first tag shows its price beside it
    // The window cuts off the tab while it is up. At y -40 the tab, 68 high, spans -74 to -6, and
    // its rim reaches -2, so nothing shows. At 44 it spans 10 to 78, which fits with its rim into
    // the 84 of the window.
    SceneObject& window = Build::Box(frame, "HandsCounter", {30, 268, 250, 84});
    window.tag = kEconomyTag;
    window.Add<engine::Mask>();
    // Places of equal size: "In" and "Out" stay empty and only mark where the tab rests, while
    // "Tab" is what moves. The x of 109 puts the left edge at 30 + 109 - 103 = 36, flush with the
    // money.
    const auto place = [&](const char* name, float y) -> SceneObject& {
        return Build::Box(window, name, Area::Around({109, y}, kSize));
    };
    auto& counter = window.Add<HandsRemainingCounterUI>();
    counter.defaultPosition = &place("In", -40);
    counter.expandedPosition = &place("Out", 44);
    SceneObject& tab = place("Tab", -40);
    auto& plate = tab.Add<Image>(Build::FindSprite("shapes/box_28"));
    plate.kind = Image::Kind::Sliced;
    plate.catchesTouches = false;
    Image& rim = Build::Plate(tab, "shapes/frame_28", {-4, -4, kSize.x + 8, kSize.y + 8}, Build::kInk);
    rim.catchesTouches = false;
    counter.longImage = &plate;
    engine::LinearLayout& words = Build::Row(tab, "Words", {10, 2, kSize.x - 20, 64}, 8);
    words.controlWidth = true;
    words.alignment = {0.5f, 0.5f};
    counter.text = &Build::Text(words.Object(), {0, 0, 34, 64}, "", Build::Title(42));
    counter.blurbText = &Build::Text(words.Object(), {0, 0, 160, 64}, "", Build::Title(30).ShrinkTo(24));
    counter.SetUITransform(&tab);
    // Six colours from red to green, as many as the goal bar has pictures of hands.
    counter.UIColors = {Color::Hex(0xC22F45), Color::Hex(0xFF6B62), Color::Hex(0xFF9A47),
                        Color::Hex(0xFFD558), Color::Hex(0xBFDD4A), Color::Hex(0x79CF8C)};
    // The same id as the goal bar's mask, not one of its own, so the two belong together for
    // whoever goes by the id.
    window.Add<OverlayMask>("GoalBar", true);
}

PlayerMoney& AddMoney(SceneObject& frame)
{
    SceneObject& object = Build::Box(frame, "Money", {36, 186, 206, 88});
    object.tag = kEconomyTag;
    // The jangle gets this inner box, while the tooltip hangs on the outer object, which stays
    // where it is.
    SceneObject& pivot = Build::Box(object, "Pivot", {0, 0, 206, 88});
    Build::Plate(pivot, "money", {-3.5f, -3.5f, 213, 95});
    auto& money = object.Add<PlayerMoney>();
    money.jangle = &object.Add<Jangle>();
    money.jangle->pivot = &pivot;
    money.jangle->jangleDuration = 0.5f;
    money.tooltipPos = &object;
    // As with the hands, the place in the list equals the number in the name, here 0 to 3.
    for (int i = 0; i <= 3; ++i)
        money.MoneySprite.push_back(Build::FindSprite("hud/money_" + std::to_string(i)));
    SceneObject& purse = Build::Box(pivot, "Purse", {0, 0, 92, 80});
    purse.tag = "MoneySpriteContainer";
    money.WalletImage = &Build::Picture(purse, "hud/money_1", Vector2{46, 40});
    money.moneyUI = &Build::Text(pivot, {86, 4, 108, 72}, "", Build::Title(50).Left().ShrinkTo(30));
    object.Add<OverlayMask>("Money", true);

    // The middle of the purse on the frame: (36, 186) of the money plus (46, 40) inside it. The
    // sink below and the sign in AddFailToBuy use the same point, so all of them have to move
    // together.
    AddEndPoint(frame, "coin", {82, 226}, 50);
    Build::Box(frame, "CoinSink", Area::Around({82, 226}, {})).Add<ParticleVortexKiller>();
    return money;
}

SceneObject& AddCollar(SceneObject& frame)
{
    SceneObject& collar = Build::Box(frame, "Collar", {360, 172, 112, 660});
    collar.tag = kEconomyTag;
    // Needs a GameManager whose settings are already there, since the address of one of their
    // members is taken below.
    const std::shared_ptr<SettingsAsset> settings = GameManager::Instance()->settings;
    const auto show = [&](Image& image, const char* part) {
        // Added switched off, because the setter must not start before it knows its image, its
        // variable and its part. Enabling it comes last.
        auto& setter = image.Object().AddDisabled<SpriteImageSetter>();
        setter.image = &image;
        // Both pictures read the same index, so collar and buckles change together.
        setter.spriteIndexVariable = {settings, &settings->collars};
        setter.spriteID = part;
        setter.ignoreScroll = true;
        setter.playsSound = false;  // the options do
        setter.SetEnabled(true);
    };
    show(Build::Picture(collar, "Collars/Red_collar", Vector2{56, 321}), "collar");
    show(Build::Picture(collar, "Collars/Red_buckles", Vector2{56, 48}), "buckles");
    collar.Add<OverlayMask>("Collar", true);
    return collar;
}

/// Rises from behind the right wall.
void AddFlag(SceneObject& frame)
{
    constexpr Vector2 kShown{128, 158}, kHidden{128, 390};
    // The window is 172 high. Hidden, the flag is centred at 390 and 216 high, so its top is at
    // 282, below the window. Shown, it spans 50 to 266, and the mask cuts it at 172, as if it
    // stood behind the wall.
    SceneObject& window = Build::Box(frame, "OverflowFlag", {1428, 0, 260, 172});
    window.Add<engine::Mask>();
    const auto place = [&](const char* name, Vector2 center) -> SceneObject& {
        return Build::Box(window, name, Area::Around(center, {200, 216}));
    };
    SceneObject& flag = place("Flag", kHidden);
    Build::Picture(flag, "hud/flag", Vector2{100, 108});
    auto& overflow = window.Add<OverflowFlag>();
    overflow.flagTransform = &flag;
    // Empty boxes of the flag's size that only mark the two ends of its way.
    overflow.hiddenPosition = &place("Hidden", kHidden);
    overflow.showPosition = &place("Shown", kShown);
    overflow.text = &Build::Text(flag, {22, 22, 150, 84}, "", Build::Title(52).In(Build::kCream));
    window.Add<OverlayMask>("OverflowFlag", true);
}

/// Lies over the hand while something can be bought or sold.
CardDropZone& AddPurchaseZone(SceneObject& frame)
{
    constexpr Area kPicture{640, 853, 640, 206};
    // A hand may carry a card as far down as it can, out of a squarish picture too.
    SceneObject& place = Build::Box(frame, "PurchaseZone", {kPicture.x, kPicture.y, kPicture.width, 600});
    // Invisible, but it gives the whole place of 640 by 600 an area to hit. It reaches down to 853
    // + 600 = 1453, well past the bottom edge of the screen, while the visible picture is only 206
    // high.
    place.Add<Image>().color = Color::Clear();
    Image& image = Build::Picture(place, "petshop/sell", Area{0, 0, kPicture.width, kPicture.height});
    auto& zone = place.Add<CardDropZone>();
    zone.image = &image;
    zone.playArea = &image.Object();
    zone.buyUnpressed = Build::FindSprite("petshop/buy");
    zone.buyPressed = Build::FindSprite("petshop/buy_pressed");
    zone.sellUnpressed = Build::FindSprite("petshop/sell");
    zone.sellPressed = Build::FindSprite("petshop/sell_pressed");
    // Both labels lie on the same spot of the picture, so only one of them should be showing at a
    // time. As children of the picture they move along with it.
    const auto words = [&](const char* key) {
        constexpr Area kPlace{260, 60, 366, 90};
        const Build::Letters letters = Build::Title(42).In(Build::kCream).Left().ShrinkTo(30);
        return Ref<SceneObject>(&Build::Label(image.Object(), kPlace, key, letters).Object());
    };
    zone.buyLabel = words("ui.petshop.buy");
    zone.sellLabel = words("ui.petshop.sell");
    place.SetActive(false);
    return zone;
}

/// Crosses out the money that is too little.
void AddFailToBuy(SceneObject& frame)
{
    SceneObject& object = Build::Box(frame, "FailToBuy", Area::Around({82, 226}, {90, 90}));
    // Only the picture is switched off. The object that carries the component stays active.
    Build::Picture(object, "hud/no_card", Vector2{45, 45}).Object().SetActive(false);
    object.Add<FailToBuyFeedback>();
}

/// Opens a panel.
void AddButton(SceneObject& frame, const char* name, Vector2 center, const char* colour, const char* icon,
               const char* panel)
{
    UIButton& button = Build::IconButton(frame, name, center, colour, icon);
    Build::Layer(button.Object(), {.lock = "ui", .order = kOrderOfScreens});  // a shop locks the rest
    // The panel's name is kept as a bare pointer until the click, so pass a string literal or
    // something else that outlives the button.
    button.onClick.Add([self = Ref<UIButton>(&button), panel] { self->ShowPanel(panel); });
    button.Object().Add<OverlayMask>(name, true).selectable = &button;
}

/// Above the shops that it looks through.
void AddEye(SceneObject& frame)
{
    UIButton& button = Build::IconButton(frame, "Eye", {1832, 218}, "cream", "eye");
    Build::Layer(button.Object(), {.lock = "ui", .layer = "Highlight"});
    // A box without size in the middle of the button, from which the droplets come.
    SceneObject& drops = Build::Box(button.Object(), "Droplets", Area::Around(button.Object().Rect()->Size() / 2, {}));
    drops.SetSiblingIndex(0);  // from behind it
    button.Object().Add<BoardPeekButton>().dropletParticles = &AddDroplets(drops);
}

/// A gamepad's ways around the screen. Those to deck and collar also work in shops, which find them by name.
void AddShortcuts(SceneObject& frame, GameplayPanel& panel, const CardTable& table)
{
    // Every listener gets a child of its own, whose name is what shops search for, so renaming one
    // breaks that search. Each is also entered among the panel's elements.
    const auto add = [&](const char* name, const char* button) -> ControllerListenerEvent& {
        auto& listener = frame.AddChild(name).Add<ControllerListener>();
        panel.panelElements.push_back(&listener);
        return listener.Bind(button);
    };
    table.tags->Listen(add("inputglyph_collar", "button_left").onActionStarted, &TagHand::TriggerAsInputTarget);
    table.deck->Listen(add("inputglyph_deck", "button_right").onActionStarted, &DeckVisuals::ToggleDeckPeek);
    // This one sits on the frame itself and isn't among the panel's elements, unlike the two
    // above.
    panel.Listen(frame.Add<ControllerListener>().Bind("button_select").onActionStarted,
                 &GameplayPanel::CycleInputTargets);
}

/// The bones that are won.
void AddPointsPopups(SceneObject& frame)
{
    auto& popups = frame.AddChild("Points").Add<PointsPopupManager>();
    popups.popupPrefab = ParticleTemplate("points10");
    popups.popupPrefab100 = ParticleTemplate("points100");
    popups.popupPrefab1K = ParticleTemplate("points1000");
    popups.popupPrefab10K = ParticleTemplate("points10000");
}

void AddChallenges(SceneObject& frame)
{
    // Loaded at once and not in the background, so the manager has its deck as soon as this
    // returns.
    frame.AddChild("Challenges").Add<ChallengeManager>().ChallengeDeckAsset =
        engine::Assets::LoadNow<DeckAsset>("Challenges/All");
}

}  // namespace

void BuildGameplayScreen(SceneObject& root)
{
    SceneObject& frame = Build::Screen(root, {.order = kOrderOfScreens});
    auto& panel = root.Add<GameplayPanel>();

    SceneObject& collar = AddCollar(frame);
    AddFlag(frame);
    AddHandsCounter(frame);  // behind what the tags sell for
    const CardTable table = AddCardTable(frame);
    table.kennel->kennel->Add<OverlayMask>("Deck", true);
    panel.purchaseDropZone = &AddPurchaseZone(frame);
    table.tags->cardDropZone = panel.purchaseDropZone;
    // The collar with a margin of 20 on each side: 112 + 40 = 152 wide and 660 + 40 = 700 high. As
    // a child of the collar it keeps to it.
    table.tags->collar = &Build::Box(collar, "Reach", {-20, -20, 152, 700});
    table.tags->Object().tag = kEconomyTag;
    // A shop locks the rest of this screen, but these are needed there.
    Build::Layer(table.kennel->Object(), {.lock = "deck", .order = kOrderOfScreens});
    Build::Layer(table.tags->Object(), {.lock = "deck", .order = kOrderOfScreens});
    // Unlike kennel and tags, the zone also changes its layer, so that it is drawn with the shop
    // and not beneath it.
    Build::Layer(panel.purchaseDropZone->Object(), {.lock = "deck", .layer = "Shop", .order = 1});
    AddEndPoint(frame, "discard", {1752, 740}, 60);

    // Built before the manager, which shows the remaining hands on it.
    SceneObject& goalBar = AddGoalBar(frame);
    AddGoals(frame, goalBar);
    AddMoney(frame);
    AddFailToBuy(frame);
    AddButton(frame, "GlossaryButton", {1716, 94}, "green", "glossary", "glossarypanel");
    AddButton(frame, "SettingsButton", {1832, 94}, "blue", "settings", "settingspanel");
    AddEye(frame);
    AddPointsPopups(frame);
    AddShortcuts(frame, panel, table);
    AddChallenges(frame);
    frame.Add<LastSavedDisplay>();
    if (Tamsel::Game::HasCommandLineArg("debug"))
        AddDebugMenu(frame);
    AddTooltips(frame);
}

}  // namespace Scrumble
