/*
 * Slides a tab out when the number of hands changes, shows count and words for two seconds, and
 * slides it back. The shared number calls ShowHandCountChange, which builds the whole run as one
 * sequence; sequence_ keeps it so that the next change or OnDestroy can stop it. The colours are
 * apart from this and follow the number in OnFrame.
 */
#include "game/screens/widgets/HandsRemainingCounterUI.h"

#include <algorithm>

#include "engine/objects/RectTransform.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/interface/Build.h"

namespace Scrumble {

using engine::Tween;

namespace {

const char* BlurbFor(int count)
{
    return count == 0   ? "ui.handscounter.lasthand"
           : count == 1 ? "ui.handscounter.handsleft.one"
                        : "ui.handscounter.handsleft.many";
}

}  // namespace

void HandsRemainingCounterUI::OnStart()
{
    sequence_.Stop();
    Listen(SharedVariables::Int("handsRemaining"), &HandsRemainingCounterUI::ShowHandCountChange);
    if (longImage && defaultPosition)
        longImage->Object().SetPosition(defaultPosition->Position());
    if (blurbText)
        blurbText->SetText("");
}

void HandsRemainingCounterUI::ShowHandCountChange(int count)
{
    constexpr float kSlideSeconds = 0.2f, kShownSeconds = 2;
    // Two runs would pull the tab both ways, so the old one ends before a new one is built.
    sequence_.Stop();
    if (!longImage || !defaultPosition || !expandedPosition)
        return;
    SceneObject& tab = longImage->Object();

    engine::Sequence sequence(*this);
    // These are local positions, so the markers must share the tab's parent, or one that is placed
    // alike.
    sequence.Append(Tween::LocalMove(tab, expandedPosition->LocalPosition(), kSlideSeconds));
    sequence.AppendCall([this, count] {
        ShowCount(count);
        if (!blurbText)
            return;
        Instance().UpdateLocalisedComponent(*blurbText, BlurbFor(count));
        if (!twoLineBlurb)
            return;
        // Works on the text as already translated, so it splits at the spaces of the language in
        // use.
        std::string blurb = blurbText->GetText();
        std::replace(blurb.begin(), blurb.end(), ' ', '\n');
        blurbText->SetText(blurb);
    });
    sequence.AppendPause(kShownSeconds);
    sequence.AppendCall([this, count] {
        ShowCount(count);
        if (blurbText)
            blurbText->SetText("");
    });
    sequence.Append(Tween::LocalMove(tab, defaultPosition->LocalPosition(), kSlideSeconds));
    sequence_ = sequence;
}

void HandsRemainingCounterUI::ShowCount(int count)
{
    if (text)
        text->SetText(std::to_string(count));
}

void HandsRemainingCounterUI::OnFrame(float)
{
    const int count = SharedVariables::Int("handsRemaining");
    // A count without a colour of its own leaves the last colours standing.
    if (!longImage || count < 0 || count >= int(UIColors.size()))
        return;
    const Color colour = UIColors[std::size_t(count)];
    longImage->color = colour;
    // Ink can't be read on dark red.
    const bool dark = colour.r * 0.3f + colour.g * 0.6f + colour.b * 0.1f < 0.45f;
    // A red of 0.5, 0.1, 0.1 weighs 0.15 + 0.06 + 0.01 = 0.22, below 0.45, and so gets cream
    // words.
    for (const Ref<engine::Text>& words : {text, blurbText})
        if (words)
            words->color = dark ? Build::kCream : Build::kInk;
}

}  // namespace Scrumble
