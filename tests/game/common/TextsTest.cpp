/*
 * Runs format strings through the game instance and compares the finished texts.
 */
#include <gtest/gtest.h>

#include "game/common/Locator.h"

using Scrumble::Locator;

TEST(Texts, AreFilledIn)
{
    struct Case {
        const char* format;
        Locator::Texts substitutions;
        const char* text;
    };
    // Text put in isn't searched again, so a substitution of "{0}" stays as it is. Placeholders
    // without a value are left standing, and words joined by &nbsp; are wrapped together.
    const Case cases[] = {
        {"", {"a"}, ""},
        {"{0} of {1}", {"2", "5"}, "2 of 5"},
        {"{1}{0}{1}", {"a", "{0}"}, "{0}a{0}"},
        {"{0} of {1}", {}, "{0} of {1}"},
        {"{9} {x} {", {"a"}, "{9} {x} {"},
        {"dogs/{Player.ActiveGroup}", {}, "dogs/group1"},
        {"Extra Good", {}, "Extra Good"},
        {"an Extra&nbsp;Good dog", {}, "an <nobr>Extra Good</nobr> dog"},
        {"a&nbsp;b&nbsp;c\nd", {}, "<nobr>a b c</nobr>\nd"},
    };
    for (const Case& c : cases)
        EXPECT_EQ(Scrumble::Instance().FormatString(c.format, c.substitutions), c.text) << c.format;
}
