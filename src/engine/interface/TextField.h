#pragma once

#include <string>

#include "engine/interface/Selectable.h"

namespace engine {

/// Takes what the player types, on several lines. While it is selected a phone shows its keyboard.
class TextField : public Selectable, public IPointerClick {
public:
    Ref<Text> text;              ///< shows what was typed and fills a window; it must not understand tags
    Ref<Graphic> caret;          ///< stands at the pen, and blinks
    Ref<SceneObject> hint;       ///< there while nothing is typed
    std::size_t longest = 2000;  ///< bytes
    Event<> onChanged;

    const std::string& Value() const { return value_; }
    void SetValue(std::string value);

    /// Puts the caret where it was touched.
    void OnPointerClick(PointerEvent& event) override;
    void OnSelect(PointerEvent* event) override;
    void OnDeselect(PointerEvent* event) override;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame(float seconds) override;

private:
    void Take(const std::string& typed);
    void Press(Key key);
    void Show();

    std::string value_;
    std::size_t place_ = 0;  ///< of the caret, in bytes
    bool writing_ = false;
};

}  // namespace engine
