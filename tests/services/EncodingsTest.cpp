/*
 * Checks two escapers: one writes a space as +, the other as a chosen mark.
 */
#include "util/text/Encodings.h"

#include <gtest/gtest.h>

TEST(EncodingsTest, SpacesMarksAndHighBytesAreEscaped)
{
    EXPECT_EQ(Util::URLEncode("a b&c\xC3"), "a+b%26c%c3");
    EXPECT_EQ(Util::Encode("a b&c\xC3", '=', "_", "c", true), "a_b&=63=C3");
}
