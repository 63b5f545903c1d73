/*
 * Ties a full-screen panel to its object and to the highlight. Activating pushes the panel on the
 * highlight and deactivating pops it, and both switch the object when setObjectActiveState is on;
 * when it is off, the object's own enabling and disabling drive the panel. Waking and sleeping do
 * the same unless lists of calls replace them.
 */
#include "game/interface/HighlightedPanel.h"

#include "engine/base/Time.h"
#include "engine/interface/Canvas.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/ObjectExtensions.h"

namespace Scrumble {

namespace {

void CallAll(const HighlightedPanel::Calls& list)
{
    const HighlightedPanel::Calls calls = list;  // one of them may change the list
    for (const auto& call : calls)
        call();
}

}  // namespace

void HighlightedPanel::OnCreate()
{
    if (id.empty())
        id = Object().Name();
}

void HighlightedPanel::OnlyHideAsleep()
{
    const auto show = [this](bool shown) {
        return Calls{[this, shown] {
            // The group is looked up at each call and added if there is none yet.
            Tamsel::ObjectExtensions::EnableGroup(Object().GetOrAdd<engine::CanvasGroup>(), shown);
        }};
    };
    onSleep = show(false);
    onWake = show(true);
}

void HighlightedPanel::OnEnable()
{
    SetActive(true);
    UIPanel::OnEnable();
}

void HighlightedPanel::OnDisable()
{
    // When the panel switches its object itself, hiding the object must not be taken for closing.
    if (!setObjectActiveState)
        SetActive(false);
}

void HighlightedPanel::EnterHighlight(UIHighlight::HighlightData& data)
{
    data.highlightedComponents.insert(highlightedComponents.begin(), highlightedComponents.end());
}

void HighlightedPanel::OnActivated()
{
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PushHighlight(*this);
    // Put off by twice the time of the current frame, so about two frames.
    CallAfter(2 * engine::Time::Delta(), [this] { DelayedEnable(); });
    if (setObjectActiveState)
        Object().SetActive(true);
}

void HighlightedPanel::OnDeactivated()
{
    if (UIHighlight* highlight = UIHighlight::Instance())
        highlight->PopHighlight(*this);
    if (setObjectActiveState)
        Object().SetActive(false);
}

void HighlightedPanel::OnWake()
{
    if (!onWake) {
        OnActivated();
        return;
    }
    // With calls of its own OnActivated is left out, so nothing is pushed on the highlight and the
    // elements are told here.
    CallAll(*onWake);
    TellElements(true);
}

void HighlightedPanel::OnSleep()
{
    if (onSleep)
        CallAll(*onSleep);
    else
        OnDeactivated();
}

}  // namespace Scrumble
