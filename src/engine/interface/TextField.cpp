/*
 * Edits a UTF-8 string at a caret that is counted in bytes. While the field is selected, OnFrame
 * passes typed texts to Take and keys to Press, which change value_ and place_ without showing
 * anything; Show then brings the text, hint, caret and scrolling up to date. Each change of place_
 * has to land on the start of a letter or the end of the text.
 */
#include "engine/interface/TextField.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Runtime.h"
#include "engine/base/Time.h"
#include "engine/interface/EventSystem.h"
#include "engine/interface/Graphic.h"
#include "engine/objects/RectTransform.h"
#include "engine/text/Font.h"
#include "engine/view/Camera.h"

namespace engine {

namespace {

/// The bytes of a letter after its first one.
bool IsInsideLetter(const std::string& text, std::size_t place)
{
    // Such bytes have the form 10xxxxxx in UTF-8: "é" is C3 A9, and A9 & C0 is 80. The end of the
    // text is not inside a letter.
    return place < text.size() && (static_cast<unsigned char>(text[place]) & 0xC0) == 0x80;
}

std::size_t Before(const std::string& text, std::size_t place)
{
    if (place > 0)
        --place;
    // In "aé", 3 bytes long, a step back from 3 first reaches 2, which is inside the é, and ends
    // at 1.
    while (place > 0 && IsInsideLetter(text, place))
        --place;
    return place;
}

std::size_t After(const std::string& text, std::size_t place)
{
    if (place < text.size())
        ++place;
    while (IsInsideLetter(text, place))
        ++place;
    return place;
}

}  // namespace

void TextField::SetValue(std::string value)
{
    value_ = std::move(value);
    place_ = value_.size();
    Show();
    onChanged();
}

void TextField::OnEnable()
{
    Selectable::OnEnable();
    Show();
}

void TextField::OnDisable()
{
    // The base class clears just its own flags; without this, writing_ would outlast the field's
    // being disabled.
    OnDeselect(nullptr);
    Selectable::OnDisable();
}

void TextField::OnSelect(PointerEvent* event)
{
    Selectable::OnSelect(event);
    writing_ = true;
    Runtime::Current().devices.SetTextInput(true);
}

void TextField::OnDeselect(PointerEvent* event)
{
    Selectable::OnDeselect(event);
    // OnDisable comes here for any field, so one that wasn't writing must not switch off the input
    // of another that is.
    if (writing_ && Runtime::Exists())
        Runtime::Current().devices.SetTextInput(false);
    writing_ = false;
    if (caret)
        caret->SetEnabled(false);
}

void TextField::OnPointerClick(PointerEvent& event)
{
    const Camera* camera = Camera::Main();
    if (!camera || !IsInteractable())
        return;
    const Vector2 point = text->Object().ToLocal(camera->ScreenToWorld(event.position)).XY();
    place_ = value_.empty() ? 0 : std::size_t(std::clamp(text->Layout().ByteAt(point), 0, int(value_.size())));
    Show();
}

void TextField::Take(const std::string& typed)
{
    // What doesn't fit is dropped whole, so no letter is cut: at 1999 of 2000 bytes, a two-byte é
    // is refused.
    if (value_.size() + typed.size() > longest)
        return;
    value_.insert(place_, typed);
    place_ += typed.size();
}

void TextField::Press(Key key)
{
    switch (key) {
        case Key::Enter:
            return Take("\n");
        case Key::Backspace: {
            const std::size_t from = Before(value_, place_);
            value_.erase(from, place_ - from);
            place_ = from;
            return;
        }
        case Key::Delete:
            value_.erase(place_, After(value_, place_) - place_);
            return;
        case Key::Left:
            place_ = Before(value_, place_);
            return;
        case Key::Right:
            place_ = After(value_, place_);
            return;
        case Key::Home:
            place_ = 0;
            return;
        case Key::End:
            place_ = value_.size();
            return;
        default:
            return;
    }
}

void TextField::OnFrame(float seconds)
{
    Selectable::OnFrame(seconds);
    if (!writing_)
        return;
    const std::string before = value_;
    const std::size_t placeBefore = place_;
    for (const Typed& typed : Runtime::Current().devices.TypedText())
        typed.text.empty() ? Press(typed.key) : Take(typed.text);
    // Compared once after all keys of the frame, so several letters give one onChanged, and a
    // letter erased in the same frame gives none.
    if (value_ != before || place_ != placeBefore)
        Show();
    if (value_ != before)
        onChanged();
    if (caret)
        caret->SetEnabled(std::fmod(Time::Real(), 1.0) < 0.6);
}

void TextField::Show()
{
    if (!text)
        return;
    // Must come before PenAt below, which looks up place_ in the layout of the new text.
    text->SetText(value_);
    if (hint)
        hint->SetActive(value_.empty());
    if (!caret)
        return;
    const Rect box = text->GetRect().LocalRect();
    const float size = text->style.size;
    const Vector2 middle = value_.empty() ? Vector2{box.x, box.YMax() - size * 0.6f}
                                          : text->Layout().PenAt(int(place_)) + Vector2{0, size * 0.65f};
    caret->Object().SetLocalPosition(Vector3(middle));
    // Words that have no room go up, by whole lines, until that of the caret can be seen.
    const float line = text->style.font->LineHeight() * text->style.lineSpacing * size;
    // How far the caret's lower end lies below the box. With 30 hidden and lines of 24, the text
    // goes up by 2 lines, 48; with nothing hidden it returns to 0.
    const float hidden = std::max(0.0f, box.y - (middle.y - size * 0.65f));
    text->Object().MakeRect().SetAnchoredPosition({0, std::ceil(hidden / line) * line});
}

}  // namespace engine
