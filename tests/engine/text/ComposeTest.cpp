/*
 * Checks that differently encoded forms of one text compose to the same bytes, whatever the order
 * of their accents, and that a broken byte turns into U+FFFD.
 */
#include "engine/text/Compose.h"

#include <gtest/gtest.h>

TEST(Compose, EqualTextsAreEqualBytes)
{
    const struct {
        const char *text, *composed;
    } cases[] = {
        {"", ""},
        {"Big Paw", "Big Paw"},
        {"Cafe\u0301", "Caf\u00E9"},
        {"a\u0323\u0302", "\u1EAD"},  // one accent below, one above
        {"a\u0302\u0323", "\u1EAD"},
        {"\u1112\u1161\u11AB", "\uD55C"},
        {"x\u0301\u0301", "x\u0301\u0301"},
        {"\U0001F436", "\U0001F436"},
        {"\xFF!", "\uFFFD!"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(engine::Compose(c.text), c.composed) << c.text;
}
