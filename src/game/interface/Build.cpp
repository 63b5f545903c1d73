#include "game/interface/Build.h"

#include "engine/assets/Assets.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Font.h"
#include "engine/view/SortingLayers.h"
#include "game/interface/FindUICamera.h"
#include "game/interface/LocalisedText.h"

namespace Scrumble::Build {

namespace {

constexpr Vector2 kScreenSize{1920, 1080};

// How far the face of a button goes down, and how high the side below it is.
constexpr float kPressed = 10, kSmallPressed = 8;
constexpr float kSide = 16, kSmallSide = 12;

std::string Address(std::string_view folder, std::string_view name)
{
    return name.find('/') == std::string_view::npos ? std::string(folder) + std::string(name) : std::string(name);
}

void Place(SceneObject& object, Area area)
{
    engine::RectTransform& rect = object.MakeRect();
    rect.SetAnchors({0, 1});
    rect.SetSizeDelta({area.width, area.height});
    rect.SetAnchoredPosition({area.Center().x, -area.Center().y});
}

/// The last part of an address names the object that shows it.
std::string NameOf(std::string_view address)
{
    return std::string(address.substr(address.rfind('/') + 1));
}

}  // namespace

// -- letters

Letters Letters::In(Color value) const
{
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
    text.Object().SetName(key);
    text.Object().Add<LocalisedText>(std::move(key)).useThinFont = letters.sentence;
    return text;
}

engine::Image& Sign(SceneObject& parent, std::string_view plate, Area area, std::string key, float size)
{
    engine::Image& sign = Plate(parent, plate, area);
    Label(sign.Object(), {20, 0, area.width - 40, area.height - kSmallSide}, std::move(key),
          Title(size).ShrinkTo(size / 2));
    return sign;
}

// -- buttons

void Dress(UIButton& button, std::string_view color, bool small)
{
    const std::string plate = std::string(small ? "plates/round_" : "plates/button_") + std::string(color);
    const Vector3 down(0, small ? -kSmallPressed : -kPressed);
    button.normalState.plate = button.highlightedState.plate = button.selectedState.plate = FindSprite(plate);
    button.pressedState.plate = FindSprite(plate + "_pressed");
    button.pressedState.position = down;
    button.disabledState.plate = FindSprite(small ? "plates/round_grey" : "plates/button_grey");
}

SceneObject& FaceOf(UIButton& button)
{
    return button.foregroundImage->Object();
}

static UIButton& MakeButton(SceneObject& parent, std::string name, Area area, std::string_view color, bool small)
{
    SceneObject& object = Box(parent, std::move(name), area);
    engine::Image& plate = Plate(object, small ? "round_cream" : "button_cream", {0, 0, area.width, area.height});
    plate.Object().SetName("Plate");
    SceneObject& front = Box(object, "Face", {0, 0, area.width, area.height});
    auto& face = front.Add<engine::Image>();
    face.color = Color::Clear();
    face.catchesTouches = false;

    auto& button = object.AddDisabled<UIButton>();
    button.backgroundImage = &plate;
    button.foregroundImage = &face;
    Dress(button, color, small);
    button.TransitionTo(button.normalState);
    button.SetEnabled(true);
    return button;
}

UIButton& Button(SceneObject& parent, std::string name, Area area, std::string_view color, std::string key, float size)
{
    UIButton& button = MakeButton(parent, std::move(name), area, color, false);
    Label(FaceOf(button), {20, 0, area.width - 40, area.height - kSide}, std::move(key),
          Title(size).ShrinkTo(size / 2));
    return button;
}

UIButton& IconButton(SceneObject& parent, std::string name, Vector2 center, std::string_view color,
                     std::string_view icon, Vector2 size)
{
    UIButton& button = MakeButton(parent, std::move(name), Area::Around(center, size), color, true);
    Picture(FaceOf(button), Address("icons/", icon), Vector2{size.x / 2, (size.y - kSmallSide) / 2});
    return button;
}

// -- arranging

SceneObject& Stretch(SceneObject& object, float margin)
{
    object.MakeRect().Stretch(margin);
    return object;
}

static engine::LinearLayout& Line(SceneObject& parent, std::string name, Area area, float spacing, bool vertical)
{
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
