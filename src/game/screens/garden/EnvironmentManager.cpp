/*
 * Puts the chosen theme on the screen: Apply swaps the backdrop if needed, then hands the theme to
 * the environment prefabs and its dimmed colour to the overlay masks in the world. It runs on
 * creation and when the palette changes, and is forced when a game or endless mode starts.
 */
#include "game/screens/garden/EnvironmentManager.h"

#include "engine/objects/World.h"
#include "game/common/GameEvents.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/garden/EnvironmentPrefab.h"
#include "game/screens/widgets/OverlayMask.h"

namespace Scrumble {

void EnvironmentManager::OnCreate()
{
    if (!activeEnvPrefab_)
        activeEnvPrefab_ = Object().GetInChildren<EnvironmentPrefab>(true);
    Listen(EnvironmentIndexVariable::Palette().Cell(), &EnvironmentManager::OnPaletteChanged);
    Apply(false);
}

void EnvironmentManager::OnStart()
{
    // The first scene is made before there are any events.
    GameEvents::AddListener(this, &EnvironmentManager::OnGameStarted);
    GameEvents::AddListener(this, &EnvironmentManager::OnEndlessModeStarted);
}

void EnvironmentManager::Apply(bool forced)
{
    const std::shared_ptr<EnvironmentData> theme = EnvironmentIndexVariable::CurrentTheme();
    // Force is for a theme that is the same object but answers differently, such as a random one
    // that has drawn anew.
    if (!theme || (theme == activeEnvData_ && !forced))
        return;
    activeEnvData_ = theme;

    World& world = World::Current();
    const std::shared_ptr<Template> backdrop = theme->Prefab();
    // Backdrops are compared by name, so themes that share one only recolour it. A theme without a
    // backdrop leaves the present one standing.
    if (backdrop && (!activeEnvPrefab_ || activeEnvPrefab_->Name() != backdrop->Name())) {
        if (activeEnvPrefab_)
            activeEnvPrefab_->Object().Destroy();
        SceneObject& object = world.Spawn(*backdrop, &Object());
        // The comparison above relies on this name the next time.
        object.SetName(backdrop->Name());
        activeEnvPrefab_ = object.Get<EnvironmentPrefab>();
    }
    // The whole world is searched, since groups outside the backdrop have such prefabs too.
    for (EnvironmentPrefab* prefab : world.FindAll<EnvironmentPrefab>())
        prefab->UpdateAssets(theme);
    const Color dimmed = theme->GetDimmedColor("");
    for (OverlayMask* mask : world.FindAll<OverlayMask>())
        mask->SetColor(dimmed);
}

}  // namespace Scrumble
