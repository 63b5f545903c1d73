/*
 * Gathers the palette images below its object and passes colours and dimming on to them. The list
 * is filled on start, or by UpdateAssets if that comes first and finds it empty.
 */
#include "game/screens/garden/EnvironmentPrefab.h"

#include "engine/base/Log.h"
#include "engine/objects/SceneObject.h"
#include "game/common/GameEvents.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/widgets/PaletteImage.h"

namespace Scrumble {

void EnvironmentPrefab::OnStart()
{
    Collect();
    GameEvents::AddListener(this, &EnvironmentPrefab::OnHighlight);
    UpdateFromCurrentPalette();
}

// Replaces the list. Images added below the object afterwards are not reached until it is gathered
// again.
void EnvironmentPrefab::Collect()
{
    const std::vector<PaletteImage*> images = Object().GetAllInChildren<PaletteImage>(true);
    assets_.assign(images.begin(), images.end());
}

void EnvironmentPrefab::UpdateFromCurrentPalette()
{
    if (const std::shared_ptr<EnvironmentData> theme = EnvironmentIndexVariable::CurrentTheme())
        UpdateAssets(theme);
}

// The theme must not be null, for it is dereferenced for the images.
void EnvironmentPrefab::UpdateAssets(std::shared_ptr<EnvironmentData> data)
{
    data_ = std::move(data);
    if (assets_.empty())
        Collect();
    for (const Ref<PaletteImage>& image : assets_) {
        // One image that throws must not keep the others from getting their colours, so the error
        // is caught and logged inside the loop.
        try {
            if (image)
                image->UpdateFromData(*data_);
        } catch (const std::exception& error) {
            Log::Exception(error, "EnvironmentPrefab");
        }
    }
}

void EnvironmentPrefab::OnHighlight(UIHighlight::HighlightData& data)
{
    SetDimmed(data.Enabled());
}

void EnvironmentPrefab::SetDimmed(bool dimmed)
{
    dimmed_ = dimmed;
    for (const Ref<PaletteImage>& image : assets_)
        if (image)
            image->SetDimmed(dimmed);
}

}  // namespace Scrumble
