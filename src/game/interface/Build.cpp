/*
 * Turns short calls into the objects of a screen. Screen and Layer make the canvases; Box places
 * an object by its upper left corner, and pictures, plates, texts and buttons are built on it.
 * Letters carries the look of a text, which Style copies onto it. Buttons and text fields are
 * added switched off, get their parts, and are switched on last.
 */
#include "game/interface/Build.h"

#include "engine/assets/Assets.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/ScrollView.h"
#include "engine/interface/TextField.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/view/SortingLayers.h"
#include "game/interface/FindUICamera.h"
#include "game/interface/LocalisedText.h"

namespace Scrumble::Build {

namespace {

constexpr Vector2 kScreenSize{1920, 1080};
constexpr Color kRed = Color::Hex(0xC22F45);
constexpr Color kSand = Color::Hex(0xF6D7A6);  // fields on cream panels

// Half of the outline lies outside of the place that a plate is given.
constexpr float kRim = 4.5f, kSmallRim = 3.5f;
// With a rim of 4.5 an area of {0, 0, 300, 170} becomes {-4.5, -4.5, 309, 179}: the position moves
// out by one rim, and the size grows by two.
constexpr Area Wider(Area area, float rim)
{
    return {area.x - rim, area.y - rim, area.width + 2 * rim, area.height + 2 * rim};
}

// How far the face of a button goes down, and how high the side below it is.
constexpr float kPressed = 10, kSmallPressed = 8;
constexpr float kSide = 16, kSmallSide = 12;

std::string Address(std::string_view folder, std::string_view name)
{
    // A name with a slash counts as a full address. With the folder "icons/", "close" becomes
    // "icons/close", while "shapes/box_28" stays as it is.
    return name.find('/') == std::string_view::npos ? std::string(folder) + std::string(name) : std::string(name);
}

void Place(SceneObject& object, Area area)
{
    engine::RectTransform& rect = object.MakeRect();
    rect.SetAnchors({0, 1});
    rect.SetSizeDelta({area.width, area.height});
    // Areas count downwards from the upper left corner, but the y of a rect goes up, hence the
    // minus. The point given is the centre, which suits a pivot in the middle: {60, 140, 500, 200}
    // is put at (310, -240).
    rect.SetAnchoredPosition({area.Center().x, -area.Center().y});
}

/// The last part of an address names the object that shows it.
std::string NameOf(std::string_view address)
{
    // Without a slash rfind gives npos, and adding 1 wraps round to 0, so the whole address is the
    // name.
    return std::string(address.substr(address.rfind('/') + 1));
}

}  // namespace

// -- letters

Letters Letters::In(Color value) const
{
    // Works on a copy, as the other methods of Letters do, so calls can be chained and the
    // original keeps its look.
    Letters letters = *this;
    letters.color = value;
    return letters;
}

Letters Letters::Left() const
{
    Letters letters = *this;
    letters.align = engine::TextAlign::Left;
    return letters;
}

Letters Letters::Top() const
{
    Letters letters = *this;
    letters.anchor = engine::TextAnchor::Top;
    return letters;
}

Letters Letters::Centered() const
{
    Letters letters = *this;
    letters.align = engine::TextAlign::Center;
    letters.anchor = engine::TextAnchor::Middle;
    return letters;
}

Letters Letters::Edged(float width, Color value) const
{
    Letters letters = *this;
    letters.edge = width;
    letters.edgeColor = value;
    return letters;
}

Letters Letters::ShrinkTo(float value) const
{
    Letters letters = *this;
    letters.smallest = value;
    return letters;
}

// -- canvases

engine::Canvas& Layer(SceneObject& object, const ScreenOptions& options)
{
    object.MakeRect();
    auto& canvas = object.GetOrAdd<engine::Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingLayer = engine::SortingLayers::Find(options.layer);
    canvas.sortingOrder = options.order;
    // A raycaster that is on the object already is kept, and options.lock is then not used. An
    // empty lock adds none either.
    if (!options.lock.empty() && !object.Get<IRaycaster>())
        object.Add<FindUICamera>(options.lock);
    return canvas;
}

SceneObject& Screen(SceneObject& root, const ScreenOptions& options)
{
    engine::Canvas& canvas = Layer(root, options);
    canvas.space = options.overlay ? engine::Canvas::Space::Overlay : engine::Canvas::Space::Camera;
    SceneObject& frame = root.AddChild("Frame");
    frame.MakeRect().SetSizeDelta(kScreenSize);
    return frame;
}

// -- pieces

SpritePtr FindSprite(std::string_view address)
{
    return engine::Assets::LoadNow<Sprite>(address);
}

SceneObject& Box(SceneObject& parent, std::string name, Area area)
{
    SceneObject& object = parent.AddChild(std::move(name));
    Place(object, area);
    return object;
}

engine::Image& Picture(SceneObject& parent, std::string_view address, Vector2 center, float scale)
{
    const SpritePtr sprite = FindSprite(address);
    // If the sprite is missing the size is zero. The object is made all the same, so callers get a
    // valid reference.
    const Vector2 size = sprite ? sprite->NativeSize() * scale : Vector2();
    return Picture(parent, address, Area::Around(center, size));
}

engine::Image& Picture(SceneObject& parent, std::string_view address, Area area)
{
    auto& image = Box(parent, NameOf(address), area).Add<engine::Image>(FindSprite(address));
    image.catchesTouches = false;
    return image;
}

engine::Image& Plate(SceneObject& parent, std::string_view address, Area area, Color color)
{
    engine::Image& image = Picture(parent, Address("plates/", address), area);
    image.kind = engine::Image::Kind::Sliced;
    image.color = color;
    // Picture has switched this off; a plate has to stop touches from reaching what lies below.
    image.catchesTouches = true;
    return image;
}

engine::Image& Shade(SceneObject& parent, Color color)
{
    SceneObject& object = parent.AddChild("Shade");
    // Screens may be wider or higher than the frame.
    object.MakeRect().SetSizeDelta(kScreenSize * 4);
    auto& image = object.Add<engine::Image>();
    image.color = color;
    return image;
}

void Style(engine::Text& text, const Letters& letters)
{
    // Overwrites all that Letters describes, but leaves the words and settings such as richText
    // alone, so a text can be styled again later.
    text.style.font = engine::Assets::LoadNow<engine::Font>(letters.sentence ? "fonts/text" : "fonts/title");
    text.style.size = letters.size;
    text.style.smallestSize = letters.smallest;
    text.style.align = letters.align;
    text.style.anchor = letters.anchor;
    text.color = letters.color;
    text.outline = letters.edge;
    text.outlineColor = letters.edgeColor;
}

engine::Text& Text(SceneObject& parent, Area area, std::string text, const Letters& letters)
{
    auto& result = Box(parent, "Text", area).Add<engine::Text>(std::move(text));
    Style(result, letters);
    return result;
}

engine::Text& Label(SceneObject& parent, Area area, std::string key, const Letters& letters)
{
    engine::Text& text = Text(parent, area, "", letters);
    // The name has to be set first, because the next line moves the key away.
    text.Object().SetName(key);
    text.Object().Add<LocalisedText>(std::move(key)).useThinFont = letters.sentence;
    return text;
}

engine::Image& Sign(SceneObject& parent, std::string_view plate, Area area, std::string key, float size)
{
    // The label counts from the corner of the widened plate, so the rim is added back to its
    // place. For {290, -36, 476, 120} the plate starts at x 285.5 and the label 24.5 further on,
    // at 310, which is 20 inside the area asked for. Its height of 108 leaves out the side at the
    // bottom.
    engine::Image& sign = Plate(parent, plate, Wider(area, kRim));
    Label(sign.Object(), {20 + kRim, kRim, area.width - 40, area.height - kSmallSide}, std::move(key),
          Title(size).ShrinkTo(size / 2));
    return sign;
}

SceneObject& Headline(SceneObject& parent, Area area, std::string key)
{
    SceneObject& headline = Box(parent, "Headline", area);
    // Makes one layer of the letters; they are stacked from back to front. Each label gets its own
    // copy of the key, and moving it here would leave the later layers without words.
    const auto layer = [&](float down, Color color, float edge, Color edgeColor) {
        Label(headline, {0, down, area.width, area.height}, key, Title(92).In(color).Edged(edge, edgeColor));
    };
    layer(8, kInk, 17, kInk);
    layer(6, kRed, 5, kRed);
    layer(0, kYellow, 0, kInk);
    return headline;
}

void ChangeWords(SceneObject& object, const std::string& key)
{
    // A headline has three such texts, and all must change together. Every localised text below
    // the object gets the same key, so this must not be called on a panel with several labels.
    for (LocalisedText* text : object.GetAllInChildren<LocalisedText>(true)) {
        text->localisationKey = key;
        text->UpdateText();
    }
}

engine::TextField& TextField(SceneObject& object, Area words, const Letters& letters, SceneObject* hint)
{
    // The mask cuts off what is written beyond the window.
    SceneObject& window = Box(object, "Words", words);
    window.Add<engine::Mask>();
    engine::Text& text = Text(window, {0, 0, words.width, words.height}, "", letters);
    text.Object().MakeRect().Stretch();
    // Tags that the player types are to appear as plain characters.
    text.style.richText = false;
    auto& caret = text.Object().AddChild("Caret").AddDisabled<engine::Image>();
    // The height goes with the letters: a size of 40 gives a caret of 52.
    caret.Object().MakeRect().SetSizeDelta({6, letters.size * 1.3f});
    caret.color = Color::Hex(0xC22F45);
    caret.catchesTouches = false;
    // Stays switched off until its text, caret and hint are set, so that it does not start without
    // them. The hint may be null.
    auto& field = object.AddDisabled<engine::TextField>();
    field.tintsTarget = false;
    field.text = &text;
    field.caret = &caret;
    field.hint = hint;
    field.SetEnabled(true);
    return field;
}

engine::Image& Field(SceneObject& parent, Area area)
{
    engine::Image& field = Plate(parent, "shapes/box_28", area, kSand);
    // A field only groups things, so it undoes what Plate has set.
    field.catchesTouches = false;
    return field;
}

// -- buttons

void Dress(UIButton& button, std::string_view color, bool small)
{
    // The colour becomes part of the address: a small green button uses "plates/round_green" and,
    // while pressed, "plates/round_green_pressed". A new colour needs both pictures. The disabled
    // look is grey whatever the colour.
    const std::string plate = std::string(small ? "plates/round_" : "plates/button_") + std::string(color);
    const Vector3 down(0, small ? -kSmallPressed : -kPressed);
    // Only the states change here. What is on the screen follows with the next transition, which
    // AddPlate makes itself.
    button.normalState.plate = button.highlightedState.plate = button.selectedState.plate = FindSprite(plate);
    button.pressedState.plate = FindSprite(plate + "_pressed");
    button.pressedState.position = down;
    button.disabledState.plate = FindSprite(small ? "plates/round_grey" : "plates/button_grey");
}

SceneObject& FaceOf(UIButton& button)
{
    // Works only once AddPlate has set the foreground image, so not on a button that has not been
    // furnished.
    return button.foregroundImage->Object();
}

static void AddPlate(UIButton& button, Area area, std::string_view color, bool small)
{
    // The plate is drawn with its rim around it and catches the touches; the face has the exact
    // area and is a clear image that carries the text or icon. Only width and height are used,
    // since the button's own object is already at x and y.
    SceneObject& object = button.Object();
    const float rim = small ? kSmallRim : kRim;
    engine::Image& plate =
        Plate(object, small ? "round_cream" : "button_cream", Wider({0, 0, area.width, area.height}, rim));
    plate.Object().SetName("Plate");
    SceneObject& front = Box(object, "Face", {0, 0, area.width, area.height});
    auto& face = front.Add<engine::Image>();
    face.color = Color::Clear();
    face.catchesTouches = false;

    button.backgroundImage = &plate;
    button.foregroundImage = &face;
    Dress(button, color, small);
    // Dress has just filled the states, so this replaces the cream plate with the right one before
    // the button is switched on.
    button.TransitionTo(button.normalState);
    button.SetEnabled(true);
}

void Furnish(UIButton& button, Area area, std::string_view color, std::string key, float size)
{
    AddPlate(button, area, color, false);
    // Keeps the text off the side below the face: a button of 300 x 170 has a label of 272 x 154.
    // A size of 92 may shrink to 46.
    Label(FaceOf(button), {14, 0, area.width - 28, area.height - kSide}, std::move(key),
          Title(size).ShrinkTo(size / 2));
}

UIButton& IconButton(SceneObject& parent, std::string name, Vector2 center, std::string_view color,
                     std::string_view icon, Vector2 size)
{
    const Area area = Area::Around(center, size);
    auto& button = Box(parent, std::move(name), area).AddDisabled<UIButton>();
    AddPlate(button, area, color, true);
    // The icon is centred on the face without its side. For the default size of 96 x 100 that is
    // (48, 44), not (48, 50).
    Picture(FaceOf(button), Address("icons/", icon), Vector2{size.x / 2, (size.y - kSmallSide) / 2});
    return button;
}

engine::Scrollbar& Scrollbar(SceneObject& parent, Area area, float seen)
{
    SceneObject& object = Box(parent, "Scrollbar", area);
    // The pictures have an edge of 4, and the knob is wider than its track.
    Stretch(Plate(object, "scroll_track", {}).Object(), -4);
    SceneObject& handle = object.AddChild("Handle");
    // The empty area is replaced by the anchors and offsets that follow. They tie the knob to the
    // handle, and make it 20 wider and 8 higher.
    SceneObject& knob = Plate(handle, "scroll_knob", {}).Object();
    knob.MakeRect().SetAnchors({0, 0}, {1, 1});
    knob.Rect()->SetOffsets({-10, -4}, {10, 4});
    auto& bar = object.Add<engine::Scrollbar>();
    bar.handle = &handle;
    bar.SetSize(seen);
    return bar;
}

// -- arranging

SceneObject& Stretch(SceneObject& object, float margin)
{
    object.MakeRect().Stretch(margin);
    return object;
}

static engine::LinearLayout& Line(SceneObject& parent, std::string name, Area area, float spacing, bool vertical)
{
    // Row and Column differ only in the flag that is passed on here.
    auto& line = Box(parent, std::move(name), area).Add<engine::LinearLayout>(vertical);
    line.spacing = spacing;
    line.alignment = {0.5f, 0.5f};
    return line;
}

engine::LinearLayout& Row(SceneObject& parent, std::string name, Area area, float spacing)
{
    return Line(parent, std::move(name), area, spacing, false);
}

engine::LinearLayout& Column(SceneObject& parent, std::string name, Area area, float spacing)
{
    return Line(parent, std::move(name), area, spacing, true);
}

}  // namespace Scrumble::Build
