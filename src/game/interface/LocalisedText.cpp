/*
 * Fills a label with the string for its key and sets the font, first at the start, then on each
 * language change and each later enabling.
 */
#include "game/interface/LocalisedText.h"

#include "engine/objects/SceneObject.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"

namespace Scrumble {

void LocalisedText::OnCreate()
{
    if (!text)
        text = Object().Get<engine::Text>();
    if (localisationKey.empty())
        localisationKey = Object().Name();
}

void LocalisedText::OnStart()
{
    if (!text)
        return;
    GameEvents::AddListener(this, &LocalisedText::OnLanguageChanged);
    UpdateText();
}

void LocalisedText::OnEnable()
{
    // Before the start nothing happens here, since OnStart makes the first update.
    if (HasStarted())
        UpdateText();  // the language may have changed meanwhile
}

void LocalisedText::UpdateText()
{
    if (!text)
        return;
    const Locator& game = Instance();
    if (!localisationKey.empty())
        text->SetText(game.GetLocalisedString(localisationKey));
    // The thin font wins if both flags are set.
    const auto font = useThinFont       ? game.GetFallbackFontThin()
                      : useFallbackFont ? game.GetFallbackFont()
                                        : game.GetFont();
    // Without a font the label keeps its own.
    if (font)
        text->style.font = font;
}

}  // namespace Scrumble
