/*
 * Answers which backdrop and colours a garden theme has. GetColor looks an ID up in a table of
 * member pointers and asks the player's run whether the endless mode colours apply, so the same
 * call may give another colour later. The random theme forwards these questions to one theme drawn
 * from its list and keeps it until SetAsTarget draws again, so that backdrop and colours belong
 * together.
 */
#include "game/screens/garden/EnvironmentData.h"

#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/json/Fields.h"
#include "engine/objects/World.h"
#include "foundation/helpers/LowerCase.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

namespace {

// Ties an ID to the member that holds its colour. Where endless mode changes nothing both pointers
// name the same member; only Sky, Cloud and CloudStroke differ.
struct NamedColor {
    const char* id;  ///< as it is named with a capital
    Color EnvironmentData::*color;
    Color EnvironmentData::*inEndlessMode;
};
constexpr NamedColor kColors[] = {
    {"Bucket", &EnvironmentData::bucket, &EnvironmentData::bucket},
    {"BucketStroke", &EnvironmentData::bucketStroke, &EnvironmentData::bucketStroke},
    {"FenceStroke", &EnvironmentData::fenceStroke, &EnvironmentData::fenceStroke},
    {"Path", &EnvironmentData::path, &EnvironmentData::path},
    {"PathStroke", &EnvironmentData::pathStroke, &EnvironmentData::pathStroke},
    {"Leaf", &EnvironmentData::leaf, &EnvironmentData::leaf},
    {"LeafStroke", &EnvironmentData::leafStroke, &EnvironmentData::leafStroke},
    {"Trunk", &EnvironmentData::trunk, &EnvironmentData::trunk},
    {"TrunkStroke", &EnvironmentData::trunkStroke, &EnvironmentData::trunkStroke},
    {"Sky", &EnvironmentData::sky, &EnvironmentData::skyEndlessMode},
    {"Mountain", &EnvironmentData::mountain, &EnvironmentData::mountain},
    {"MountainStroke", &EnvironmentData::mountainStroke, &EnvironmentData::mountainStroke},
    {"Cloud", &EnvironmentData::cloud, &EnvironmentData::cloudEndlessMode},
    {"CloudStroke", &EnvironmentData::cloudStroke, &EnvironmentData::cloudStrokeEndlessMode},
    {"Bowl", &EnvironmentData::bowl, &EnvironmentData::bowl},
    {"BowlStroke", &EnvironmentData::bowlStroke, &EnvironmentData::bowlStroke},
    {"Ball", &EnvironmentData::ball, &EnvironmentData::ball},
    {"BallStroke", &EnvironmentData::ballStroke, &EnvironmentData::ballStroke},
};

/// The run that was left stays the player's, so its sky is that of the menu too, until the next run begins.
bool InEndlessMode()
{
    const Player* player = Instance().Player();
    return player && player->EndlessMode;
}

}  // namespace

Color EnvironmentData::GetModeStroke()
{
    return isDarkMode ? Color::White() : Color::Black();
}

Color EnvironmentData::GetDimmedColor(std::string_view id)
{
    // Case does not matter here: LeafStroke and leafstroke both get dimStroke, while Leaf gets
    // dimFill. An unknown ID is not reported.
    return Tamsel::LowerCase(id).find("stroke") != std::string::npos ? dimStroke : dimFill;
}

Color EnvironmentData::GetColor(std::string_view id)
{
    // No single member stands behind this ID, so it is answered before the table is searched.
    if (id == "modestroke")
        return GetModeStroke();
    // An ID matches as it is spelled in the table or entirely in lower case. Both Sky and sky find
    // the same row, which yields skyEndlessMode in endless mode and sky otherwise.
    for (const NamedColor& named : kColors)
        if (id == named.id || id == Tamsel::LowerCase(named.id))
            return this->*(InEndlessMode() ? named.inEndlessMode : named.color);
    Log::Error("Environment.GetColour: could not find colour with ID " + std::string(id));
    return Color::White();
}

void EnvironmentData::Describe(Fields& f)
{
    // The name is not among the fields; it is set through SetName.
    f("prefab", prefab)("icon", icon)("bucket", bucket)("bucketStroke", bucketStroke)("fenceStroke", fenceStroke)(
        "path", path)("pathStroke", pathStroke)("leaf", leaf)("leafStroke", leafStroke)("trunk", trunk)(
        "trunkStroke", trunkStroke)("sky", sky)("mountain", mountain)("mountainStroke", mountainStroke)("cloud", cloud)(
        "cloudStroke", cloudStroke)("bowl", bowl)("bowlStroke", bowlStroke)("ball", ball)("ballStroke", ballStroke)(
        "dimFill", dimFill)("dimStroke", dimStroke)("skyEndlessMode", skyEndlessMode)(
        "cloudEndlessMode", cloudEndlessMode)("cloudStrokeEndlessMode", cloudStrokeEndlessMode)("isDarkMode",
                                                                                                isDarkMode);
}

// Draws a theme on the first question and keeps it afterwards. The result is null if the list is
// empty, and it is owned by targetRandomData_, so it should not be held beyond the next
// SetAsTarget.
EnvironmentData* RandomEnvironmentData::Target()
{
    if (!targetRandomData_)
        SetAsTarget();
    return targetRandomData_.get();
}

void RandomEnvironmentData::SetAsTarget()
{
    // Nothing rules out the theme drawn before, so it may come again. The list must not hold this
    // random theme itself, or the forwarded calls would never end.
    targetRandomData_ = environments.empty()
                            ? nullptr
                            : environments[std::size_t(engine::Sparkle::RandomInt(0, int(environments.size())))];
}

// Without any theme to choose from it is an ordinary one.

std::shared_ptr<Template> RandomEnvironmentData::Prefab()
{
    EnvironmentData* target = Target();
    return target ? target->Prefab() : EnvironmentData::Prefab();
}

bool RandomEnvironmentData::IsDarkMode()
{
    EnvironmentData* target = Target();
    return target ? target->IsDarkMode() : EnvironmentData::IsDarkMode();
}

Color RandomEnvironmentData::GetModeStroke()
{
    EnvironmentData* target = Target();
    return target ? target->GetModeStroke() : EnvironmentData::GetModeStroke();
}

Color RandomEnvironmentData::GetDimmedColor(std::string_view id)
{
    EnvironmentData* target = Target();
    return target ? target->GetDimmedColor(id) : EnvironmentData::GetDimmedColor(id);
}

Color RandomEnvironmentData::GetColor(std::string_view id)
{
    EnvironmentData* target = Target();
    return target ? target->GetColor(id) : EnvironmentData::GetColor(id);
}

void RandomEnvironmentData::Describe(Fields& f)
{
    // The fields of the base are described too, because they are the fallback when the list is
    // empty.
    EnvironmentData::Describe(f);
    f("environments", environments, Fields::Replace);
}

}  // namespace Scrumble
