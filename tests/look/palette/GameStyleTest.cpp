/*
 * Loads the settings and the style by name through a running engine that doesn't draw, starts the
 * settings and checks three colours by swatch id. The data classes are registered before the first
 * load, and the start has to finish before the colours are asked for. Whatever is logged from the
 * first line on is gathered and has to be nothing.
 */
#include <gtest/gtest.h>

#include "engine/app/Runtime.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "foundation/references/Library.h"
#include "look/palette/PaletteLibrary.h"
#include "look/palette/StyleLibrary.h"
#include "look/palette/StyleSettings.h"

using namespace Tamsel;
using engine::Color;
using engine::DataClass;

// The data that the asset build makes, the classes that read it and the start-up have to fit together.
TEST(GameStyle, HasAllColoursRightAfterLoading)
{
    static constexpr DataClass kClasses[] = {
        DataClass::Of<IndexLibrary>("IndexLibrary"),
        DataClass::Of<PaletteLibrary>("PaletteLibrary"),
        DataClass::Of<StyleLibrary>("StyleLibrary"),
        DataClass::Of<StyleSettings>("StyleSettings"),
    };
    std::string complaints;
    // Set before the runtime is made, so that lines logged while it starts count too.
    const int hook = engine::Log::AddHook([&](const engine::LogLine& line) { complaints += line.text + "\n"; });
    engine::Runtime runtime{{.draws = false}};
    engine::Assets::SetDataClasses(kClasses);

    const auto settings = engine::Assets::LoadNow<StyleSettings>("StyleSettings");
    const auto style = engine::Assets::LoadNow<StyleLibrary>("Palette/Style");
    ASSERT_TRUE(settings && style);
    const engine::Task<void> start = settings->InitInstance();
    // One step of a tenth of a second has to be enough for the start to finish.
    runtime.Advance(0.1);
    ASSERT_TRUE(start.HasSucceeded());

    EXPECT_EQ(style->GetColor("global/cream"), Color::Hex(0xFFF0D2));
    EXPECT_EQ(style->GetColor("rarity/legendary"), Color::Hex(0xFFC93C));
    EXPECT_EQ(style->GetColor("global/trait/stinky", 1), Color::Hex(0xA3A93B));
    EXPECT_EQ(complaints, "");

    engine::Log::RemoveHook(hook);
    engine::Assets::SetDataClasses({});
}
