#pragma once

#include <memory>
#include <string>

#include "engine/draw/Pictures.h"
#include "engine/draw/Sprite.h"
#include "engine/text/TextLayout.h"
#include "engine/view/Visual.h"

namespace engine {

class RectTransform;

/// Something drawn into the rectangle of its object.
class Graphic : public Visual {
public:
    Color color;
    bool catchesTouches = true;
    /// Touches this much outside count too, in canvas units.
    float touchMargin = 0;

    RectTransform& GetRect() const;
    virtual bool Catches(Vector2 localPoint) const;
    /// Eases towards a colour on the player's clock.
    void CrossFade(Color target, float seconds);

protected:
    Color ShownColor(const ViewContext& context) const { return color.WithAlpha(color.a * context.alpha) * fade_; }
    void OnCreate() override;

private:
    Task<void> Fade(Color target, float seconds);
    Color fade_;
    int fades_ = 0;
};

/// A picture.
class Image : public Graphic {
public:
    enum class Kind { Simple, Sliced, Tiled, Filled };

    std::shared_ptr<const Sprite> sprite;  ///< null: a plain rectangle
    Kind kind = Kind::Simple;
    Fill fill;
    float borderScale = 1;
    bool preserveAspect = false;
    bool flipX = false;
    float cornerRadius = 0;  ///< of a plain rectangle

    Image() = default;
    explicit Image(std::shared_ptr<const Sprite> picture) : sprite(std::move(picture)) {}

    void SetNativeSize();
    void Draw(const ViewContext& context) override;

private:
    Rect Area() const;
};

/// Any texture, or a part of it that may move.
class TextureImage : public Graphic {
public:
    std::shared_ptr<const Texture> texture;
    Rect uv{0, 0, 1, 1};
    void Draw(const ViewContext& context) override;
};

/// A text in the rectangle of its object.
class Text : public Graphic {
public:
    TextStyle style;
    float outline = 0;
    Color outlineColor = Color::Black();
    int visibleLetters = -1;  ///< -1: all

    Text() { catchesTouches = false; }
    explicit Text(std::string text) : Text() { text_ = std::move(text); }

    const std::string& GetText() const { return text_; }
    void SetText(std::string text) { text_ = std::move(text); }
    /// The room it needs: on one line, or at this width.
    Vector2 PreferredSize(float width = 0) const;
    const TextLayout& Layout() const;
    void Draw(const ViewContext& context) override;

private:
    std::string text_;
    mutable TextLayout layout_;
};

/// Cuts everything below its object by the picture on it, or by its rectangle if there is none.
class Mask : public Visual {
public:
    bool showPicture = false;
    void Enter(ViewContext& context) override;
};

}  // namespace engine
