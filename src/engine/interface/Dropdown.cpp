/*
 * Opens and closes a list of rows at each click, and reports the chosen row. Open builds the rows
 * anew from the options, so changes to these show at the next opening. A click on a row leads to
 * Choose, which closes the list before it tells the listeners.
 */
#include "engine/interface/Dropdown.h"

#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"

namespace engine {

void Dropdown::OnCreate()
{
    Button::OnCreate();
    Listen(onClick, &Dropdown::Toggle);
}

void Dropdown::OnEnable()
{
    Button::OnEnable();
    Close();
}

void Dropdown::OnDisable()
{
    Close();
    Button::OnDisable();
}

bool Dropdown::IsOpen() const
{
    return list && list->Object().IsActive();
}

void Dropdown::Open()
{
    if (!list || !makeRow)
        return;
    SceneObject& content = *list->content;
    for (int i = 0; i < content.ChildCount(); ++i)
        content.Child(i).Destroy();
    content.MakeRect().SetHeight(rowHeight * float(options.size()));
    float top = 0;
    for (const std::string& option : options) {
        Button& row = makeRow(content, option);
        RectTransform& place = row.Object().MakeRect();
        place.SetAnchors({0, 1}, {1, 1});
        place.SetPivot({0.5f, 1});
        place.SetSizeDelta({0, rowHeight});
        // With three options and a rowHeight of 60 the rows lie at 0, -60 and -120.
        place.SetAnchoredPosition({0, -top});
        row.onClick.Add([self = Ref<Dropdown>(this), option] {
            if (self)
                self->Choose(option);
        });
        top += rowHeight;
    }
    list->Object().SetActive(true);
    list->ToTop();
}

void Dropdown::Close()
{
    if (list)
        list->Object().SetActive(false);
}

// Takes a copy, because a listener may open the list again, which destroys the row that held the
// text.
void Dropdown::Choose(std::string option)
{
    Close();
    onChosen(option);
}

}  // namespace engine
