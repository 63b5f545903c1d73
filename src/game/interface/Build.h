#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/interface/Graphic.h"
#include "engine/interface/Layout.h"
#include "game/Engine.h"
#include "game/interface/UIButton.h"

namespace engine {
class Scrollbar;
class TextField;
}  // namespace engine

/// The words in which screens are written. All places are canvas units from the upper left
/// corner of the parent, which for `Screen` is a frame of 1920 x 1080 in the middle of the player's screen.
///
///     void BuildDeckChoice(SceneObject& root)
///     {
///         SceneObject& screen = Build::Screen(root, {.lock = "ui"});
///         Build::Shade(screen);
///         SceneObject& panel = Build::Plate(screen, "panel_cream", {506, 44, 1056, 772}).Object();
///         Build::Sign(panel, "sign_yellow", {290, -36, 476, 120}, "ui.deckchoice.title");
///         Build::Label(panel, {60, 140, 500, 200}, "ui.deckchoice.about", Build::Sentence(36));
///         UIButton& play = Build::Button(panel, "Play", {700, 560, 300, 170}, "green", "ui.play", 92);
///         Build::IconButton(panel, "Close", {1000, 50}, "cream", "close");
///     }
namespace Scrumble::Build {

struct Area {
    float x = 0, y = 0, width = 0, height = 0;

    static Area Around(Vector2 center, Vector2 size)
    {
        return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
    }
    Vector2 Center() const { return {x + width / 2, y + height / 2}; }
};

// Those that screens are made of; the style asset has them all.
constexpr Color kInk = Color::Hex(0x2B1D33);
constexpr Color kCream = Color::Hex(0xFFF0D2);
constexpr Color kYellow = Color::Hex(0xFFD558);

/// How a text looks. Titles, buttons and numbers are set in the heavy typeface, sentences in the plain one.
struct Letters {
    float size = 40;
    bool sentence = false;
    Color color = kInk;
    engine::TextAlign align = engine::TextAlign::Center;
    engine::TextAnchor anchor = engine::TextAnchor::Middle;
    float edge = 0;  ///< width of the outline
    Color edgeColor = kInk;
    float smallest = 0;  ///< above 0 it shrinks down to this when there is too little room

    Letters In(Color value) const;
    Letters Left() const;
    Letters Top() const;
    Letters Centered() const;
    Letters Edged(float width, Color value = kInk) const;
    Letters ShrinkTo(float value) const;
};
constexpr Letters Title(float size = 76)
{
    return {.size = size};
}
inline Letters Sentence(float size = 34)
{
    return {.size = size, .sentence = true, .align = engine::TextAlign::Left, .anchor = engine::TextAnchor::Top};
}

// -- canvases

struct ScreenOptions {
    std::string lock = "gameplay";  ///< that closes it to touches
    std::string layer = "Default";  ///< to be drawn in
    int order = 0;
    bool overlay = false;  ///< above everything else
};
/// Makes the object a canvas that fills the view, and gives the frame in the middle of it.
SceneObject& Screen(SceneObject& root, const ScreenOptions& options = {});
/// A part of a canvas with a lock or a place in the drawing order of its own.
engine::Canvas& Layer(SceneObject& object, const ScreenOptions& options);

// -- pieces

/// An empty rectangle.
SceneObject& Box(SceneObject& parent, std::string name, Area area);
/// A picture in its native size (times `scale`) around a point. It lets touches through.
engine::Image& Picture(SceneObject& parent, std::string_view address, Vector2 center, float scale = 1);
/// A picture stretched over an area.
engine::Image& Picture(SceneObject& parent, std::string_view address, Area area);
/// One of "plates/…" or "shapes/…" whose corners keep their size. It catches touches.
engine::Image& Plate(SceneObject& parent, std::string_view address, Area area, Color color = Color::White());
/// Dims everything below, and keeps touches from it.
engine::Image& Shade(SceneObject& parent, Color color = Color::Hex(0x3F2170, 0.62f));

/// A label in the player's language.
engine::Text& Label(SceneObject& parent, Area area, std::string key, const Letters& letters = {});
/// A text that the game fills.
engine::Text& Text(SceneObject& parent, Area area, std::string text, const Letters& letters = {});
void Style(engine::Text& text, const Letters& letters);
/// A plate with a title on it.
engine::Image& Sign(SceneObject& parent, std::string_view plate, Area area, std::string key, float size = 76);
/// Letters that stand on a thick red edge, like the logo.
SceneObject& Headline(SceneObject& parent, Area area, std::string key);
/// Of a label, a sign or a headline.
void ChangeWords(SceneObject& object, const std::string& key);
/// Lets the player write on an object; `hint` is there while nothing is written.
engine::TextField& TextField(SceneObject& object, Area words, const Letters& letters, SceneObject* hint = nullptr);
/// Groups what belongs together on a cream panel.
engine::Image& Field(SceneObject& parent, Area area);

// -- buttons. Colours: green, yellow, blue, pink, red, orange, cream, grey, purple.

/// Gives a button that is still switched off its plate and its text, and switches it on.
void Furnish(UIButton& button, Area area, std::string_view color, std::string key, float size);
/// A plate with a text that moves down when it is pressed. `T` may be a button that can do more.
template <class T = UIButton>
T& Button(SceneObject& parent, std::string name, Area area, std::string_view color, std::string key, float size = 56)
{
    T& button = Box(parent, std::move(name), area).template AddDisabled<T>();
    Furnish(button, area, color, std::move(key), size);
    return button;
}
/// A small one with a picture from "icons/…", or from any other address.
UIButton& IconButton(SceneObject& parent, std::string name, Vector2 center, std::string_view color,
                     std::string_view icon, Vector2 size = {96, 100});
/// The five looks of a button on such a plate.
void Dress(UIButton& button, std::string_view color, bool small = false);
/// Where its text or picture stands, to add something of one's own.
SceneObject& FaceOf(UIButton& button);

/// Of a list that is longer than its window; `seen` is the share that fits in.
engine::Scrollbar& Scrollbar(SceneObject& parent, Area area, float seen);

// -- arranging

/// Fills the parent, less a margin.
SceneObject& Stretch(SceneObject& object, float margin = 0);
/// Its children stand side by side, or one below the other, in the middle of the area.
engine::LinearLayout& Row(SceneObject& parent, std::string name, Area area, float spacing);
engine::LinearLayout& Column(SceneObject& parent, std::string name, Area area, float spacing);

/// The picture of an address as it is now; empty, with a line in the log, if there is none.
SpritePtr FindSprite(std::string_view address);

}  // namespace Scrumble::Build
