// The panel of the pet shop, piece by piece.

#include "engine/assets/Assets.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/World.h"
#include "game/cards/CardTable.h"
#include "game/cards/TagIconVisuals.h"
#include "game/cards/VisualCardsHandler.h"
#include "game/catalogue/DeckAsset.h"
#include "game/interface/Build.h"
#include "game/screens/ShopPanel.h"
#include "game/shops/CardShop.h"
#include "game/shops/CloseShop.h"
#include "game/shops/PriceVisuals.h"
#include "game/shops/TagShop.h"
#include "game/shops/UISpinner.h"

namespace Scrumble {

namespace {

using Build::Area;

constexpr Vector2 kCard{196, 276};
// Also used inverted in BuildOffer, to keep the price at its normal size.
constexpr float kScale = 1.08f;  ///< of the cards on the shelf
constexpr Color kSand = Color::Hex(0xF6D7A6);

/// A price is lower than a fingertip. The room around it counts as well, but nothing of what it belongs to: who touches
/// that wants to read it.
void AddRoomForFinger(SceneObject& price, const Area& area)
{
    SceneObject& room = Build::Box(price, "Touch", area);
    room.Add<engine::Image>().color = Color::Clear();
}

void BuildOffer(SceneObject& root)
{
    BuildCardVisual(root, true);
    SceneObject& object = Build::Box(root, "Price", Area::Around({kCard.x / 2, 298}, {116, 64}));
    // Cancels the scale of the pictures around it, so that the label stays 116 x 64 on the screen.
    object.SetLocalScale(1 / kScale);
    BuildPriceLabel(object, object.Add<CardPriceVisuals>(), true);
    // Relative to the label: 8 more on the left and right and 34 below, but nothing above, where
    // the card itself is.
    AddRoomForFinger(object, {-8, 0, 132, 98});
}

void BuildSold(SceneObject& root)
{
    root.MakeRect().SetSizeDelta(kCard);
    Build::Picture(root, "hud/slot", kCard / 2);
    SceneObject& sign = Build::Box(root, "Sign", Area::Around(kCard / 2, {180, 80}));
    sign.SetLocalAngle(8);
    Build::Label(sign, {0, 0, 180, 80}, "ui.petshop.sold", Build::Title(48));
}

void AddTagPrice(SceneObject& picture)
{
    // The label's centre is 111 to the right of the tag's, so its left edge starts 53 from the
    // middle of the tag.
    SceneObject& object = Build::Box(picture, "Price", Area::Around(kTagSize / 2 + Vector2{111, 6}, {116, 64}));
    BuildPriceLabel(object, object.Add<TagPriceVisuals>(), true);
    // Grows to the right by 16, and by 16 above and below. The left side stays as it is, because
    // the tag lies there.
    AddRoomForFinger(object, {0, -16, 132, 96});
}

void BuildTagSold(SceneObject& root)
{
    root.MakeRect().SetSizeDelta(kTagSize);
    // The shift of 52 brings the sign to the middle of the board: the column stands at 1353, the
    // board's centre is 1280 + 125 = 1405.
    SceneObject& sign = Build::Box(root, "Sign", Area::Around(kTagSize / 2 + Vector2{52, 0}, {180, 80}));
    sign.SetLocalAngle(8);
    Build::Label(sign, {0, 0, 180, 80}, "ui.petshop.sold", Build::Title(44).In(Build::kCream));
}

CardShop& AddShelf(SceneObject& frame)
{
    // These templates are made on the first call and kept for later ones. The picture has to
    // precede the slot that is made from it.
    static const auto picture = std::make_shared<Template>("Offer", BuildOffer);
    static const auto slot = CardSlotTemplate("CardSlot", picture);
    static const auto sold = std::make_shared<Template>("Sold", BuildSold);

    Build::Plate(frame, "shapes/box_28", {538, 220, 722, 436}, kSand);
    // 3 * 196 + 32 leaves two gaps of 16. Enlarged by 1.08, the 620 become about 670, which still
    // fits on the plate of 722 behind them.
    engine::LinearLayout& row = Build::Row(frame, "Offers", Area::Around({899, 409}, {3 * kCard.x + 32, kCard.y}), 16);
    row.Object().SetLocalScale(kScale);
    auto& shop = row.Object().Add<CardShop>();
    shop.slotTemplate = slot.get();
    shop.soldPrefab = sold.get();
    // Both fields refer to the same deck.
    shop.shopTrainerDeck = shop.TrainerCardsReference = engine::Assets::LoadNow<DeckAsset>("Decks/Trainers");
    return shop;
}

TagShop& AddPegboard(SceneObject& frame)
{
    constexpr Area kBoard{1280, 220, 250, 436};
    Color wood = Color::Hex(0x3C8F8B), hole = Color::Hex(0x1F5E66);
    engine::Image& board = Build::Plate(frame, "shapes/box_28", kBoard, wood);
    for (int row = 0; row < 10; ++row)
        for (int column = 0; column < 6; ++column) {
            // The holes keep an even margin of 20: the last column is at 20 + 42 * 5 = 230 of 250,
            // the last row at 20 + 44 * 9 = 416 of 436. A board of another size needs other steps.
            const Vector2 center{20 + 42 * float(column), 20 + 44 * float(row)};
            Build::Picture(board.Object(), "shapes/disc", Area::Around(center, {12, 12})).color = hole;
        }
    constexpr Vector2 kSlot{130, 140};
    static const auto slot = TagSlotTemplate("TagShopSlot", kSlot, AddTagPrice);
    static const auto sold = std::make_shared<Template>("Sold", BuildTagSold);
    // Room for three slots of 140 without gaps. The column stands left of the board's middle to
    // leave space for the prices on the right.
    engine::LinearLayout& column = Build::Column(frame, "Tags", Area::Around({1353, 438}, {kSlot.x, 3 * kSlot.y}), 0);
    column.alignment = {0.5f, 1};
    auto& shop = column.Object().Add<TagShop>();
    shop.slotTemplate = slot.get();
    shop.soldPrefab = sold.get();
    return shop;
}

void AddButtons(SceneObject& root, SceneObject& frame, CardShop& shop)
{
    UIButton& restock = Build::Button(frame, "NewStock", {538, 678, 560, 108}, "blue", "ui.petshop.restock", 48);
    SceneObject& face = Build::FaceOf(restock);
    // Has to be looked up before the price is built into the same face, since that brings texts of
    // its own. The button is expected to have a text; there is no check.
    auto& text = *face.GetInChildren<engine::Text>(true);
    text.style.align = engine::TextAlign::Left;
    text.GetRect().SetSizeDelta({300, 92});
    // The position is that of the centre: a left edge at 104 plus half the width of 300. The text
    // thus ends at 404, just before the price at 416 and clear of the icon around 54.
    text.GetRect().SetAnchoredPosition({104 + 150, -46});
    shop.spinner = &Build::Picture(face, "icons/again", Vector2{54, 46}).Object().Add<UISpinner>();
    SceneObject& price = Build::Box(face, "Price", {416, 12, 116, 64});
    shop.rerollPriceVisuals = &price.Add<TagPriceVisuals>();
    // Without a button of its own, so that a press on the price counts for the restock button. It
    // belongs to no card either, and shows the number that it is given by SetPrice.
    BuildPriceLabel(price, *shop.rerollPriceVisuals, false);
    // Holds the shop by reference. That works because button and shop both live below the same
    // frame.
    restock.onClick.Add([&shop] { shop.ReRollShop(); });

    UIButton& done = Build::Button(frame, "Done", {1122, 678, 408, 108}, "green", "ui.petshop.done", 56);
    auto& close = done.Object().Add<CloseShop>();
    // The frame that fades is the one that BuildPetShop gives a CanvasGroup.
    close.fadingOut = &frame;
    close.Listen(done.onClick, &CloseShop::_CloseShop);
}

}  // namespace

void BuildPetShop(SceneObject& root)
{
    SceneObject& frame = AddShopPanel(root, "petshop");
    frame.Add<engine::CanvasGroup>();
    Build::Plate(frame, "panel_cream", {501.5f, 79.5f, 1065, 741});
    CardShop& shop = AddShelf(frame);
    TagShop& tags = AddPegboard(frame);
    // The panel is told about the card shop alone, which reaches the tags through this reference.
    shop.tagShop = &tags;
    Build::Picture(frame, "petshop/awning", Vector2{1034, 122});
    Build::Sign(frame, "sign_yellow", {830, 16, 408, 128}, "ui.petshop.title");
    AddButtons(root, frame, shop);

    // The basket, as long as nothing is dragged there.
    SceneObject& hint = Build::Picture(frame, "petshop/buy", Vector2{960, 956}).Object();
    Build::Label(hint, {260, 60, 366, 90}, "ui.petshop.buy", Build::Title(42).In(Build::kCream).Left().ShrinkTo(30));
    shop.buyHint = &hint;

    SceneObject& pictures = Build::Box(frame, "Pictures", {0, 0, 1920, 1080});
    // Matches the scale of the shelf. The tags are not enlarged, which is why they get a separate
    // layer for their pictures below.
    pictures.SetLocalScale(kScale);
    shop.visualCardsHandler = &pictures.Add<VisualCardsHandler>();
    shop.visualCardsHandler->overlayID = "ShopCards";
    tags.visualCardsHandler = &Build::Box(frame, "TagPictures", {0, 0, 1920, 1080}).Add<VisualCardsHandler>();
    tags.visualCardsHandler->overlayID = "ShopCards";
    // Comes last, when the shop is fully connected. AddShopPanel must have run before, as the
    // ShopPanel is used unchecked.
    root.Get<ShopPanel>()->shopComponent = &shop;
}

}  // namespace Scrumble
