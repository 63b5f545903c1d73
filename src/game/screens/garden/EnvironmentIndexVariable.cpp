/*
 * Keeps the list of themes and turns the chosen index into one of them. The index lives in a
 * shared variable, the list in the one static object that Palette returns, and CurrentTheme needs
 * both.
 */
#include "game/screens/garden/EnvironmentIndexVariable.h"

#include "engine/json/Fields.h"
#include "game/common/SharedVariables.h"
#include "game/screens/garden/EnvironmentData.h"

namespace Scrumble {

EnvironmentIndexVariable& EnvironmentIndexVariable::Palette()
{
    static EnvironmentIndexVariable palette(SharedVariables::Int("palette"));
    return palette;
}

std::shared_ptr<EnvironmentData> EnvironmentIndexVariable::CurrentTheme()
{
    return Palette().Target();
}

void EnvironmentIndexVariable::ResetStatics()
{
    // Only the list is emptied. The index stays, and CurrentTheme gives null until there are
    // themes again.
    Palette().environments.clear();
}

void EnvironmentIndexVariable::SetValue(int value)
{
    // This has to come before the new value is stored, because Target finds the theme that is left
    // by the old one. A random theme draws its next one here.
    if (const std::shared_ptr<EnvironmentData> left = Target())
        left->SetAsTarget();
    IndexVariable::SetValue(value);
}

std::shared_ptr<EnvironmentData> EnvironmentIndexVariable::Target() const
{
    const int index = Value();
    return index >= 0 && index < ItemCount() ? environments[std::size_t(index)] : nullptr;
}

bool EnvironmentIndexVariable::TryGetTargetItem(std::string_view id, SpritePtr& picture) const
{
    const std::shared_ptr<EnvironmentData> theme = Target();
    if (!theme || id != "icon" || !theme->Icon())
        return false;
    picture = theme->Icon();
    return true;
}

void EnvironmentIndexVariable::Describe(Fields& f)
{
    f("environments", environments, Fields::Replace);
}

}  // namespace Scrumble
