#pragma once

#include <array>

#include "engine/interface/Graphic.h"
#include "engine/interface/PointerEvent.h"

namespace engine {

/// An element that can be pressed or selected, and shows it.
class Selectable : public Component,
                   public IPointerEnter,
                   public IPointerExit,
                   public IPointerDown,
                   public IPointerUp,
                   public ISelect,
                   public IDeselect {
public:
    enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
    enum class Navigation { None, Automatic, Explicit };

    Ref<Graphic> target;  ///< what the colours below tint
    bool tintsTarget = true;
    std::array<Color, 5> colors{Color::White(), Color::White(), Color{0.85f, 0.85f, 0.85f}, Color::White(),
                                Color{1, 1, 1, 0.5f}};
    float fadeSeconds = 0.1f;

    Navigation navigation = Navigation::Automatic;
    std::array<Ref<Selectable>, 4> neighbours;  ///< by `MoveDirection`; explicit navigation asks them first

    bool IsInteractable() const;
    /// Whatever the groups around it say.
    bool IsInteractableItself() const { return interactable_; }
    void SetInteractable(bool interactable);
    State CurrentState() const;

    /// Where a step leads from here: to the next one in the same row or column, else to the nearest. Null when there is
    /// none.
    Selectable* FindNeighbour(MoveDirection direction) const;
    /// Whether a press at its place would find it, or what lies beside it, but nothing that covers both. In a list that
    /// is scrolled, the list counts.
    bool CanBeReached() const;
    static const std::vector<Selectable*>& All();  ///< enabled ones

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnSelect(PointerEvent* event) override;
    void OnDeselect(PointerEvent* event) override;

protected:
    /// Shows a state; called whenever it changes, and once when the element is enabled (then at once, without easing).
    virtual void DoStateTransition(State state, bool instant);
    void Refresh(bool instant);

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFocus(bool focused) override;
    void OnFrame(float seconds) override;

private:
    bool interactable_ = true;
    bool hovered_ = false, pressed_ = false, selected_ = false;
    State shown_ = State::Normal;
};

class Button : public Selectable, public IPointerClick, public ISubmit {
public:
    Event<> onClick;

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;

private:
    void Press();
};

class Slider : public Selectable, public IPrepareDrag, public IDrag, public IMove {
public:
    float minimum = 0, maximum = 1;
    bool wholeNumbers = false;
    bool vertical = false;
    Ref<SceneObject> fillPart;    ///< stretched from the start to the value
    Ref<SceneObject> handlePart;  ///< stands at the value
    Event<float> onValueChanged;

    float Value() const { return value_; }
    void SetValue(float value, bool tell = true);
    float NormalizedValue() const { return maximum != minimum ? (value_ - minimum) / (maximum - minimum) : 0; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPrepareDrag(PointerEvent& event) override { event.useDragThreshold = false; }
    void OnDrag(PointerEvent& event) override;
    SceneObject* OnMove(MoveDirection direction) override;

private:
    void OnEnable() override;
    void Follow(const PointerEvent& event);
    void Place();
    float value_ = 0;
};

}  // namespace engine
