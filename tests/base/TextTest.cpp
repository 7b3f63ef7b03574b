/*
 * Tests the text helpers on UTF-8 strings, then the parsing and rounding of numbers. Input that
 * can't be read is the main concern: bad bytes turn into replacement characters, bad Base64 into
 * an empty result and bad numbers into no value. Each test stands alone and shares no state.
 */
#include "base/Text.h"
#include "base/Numbers.h"

#include <gtest/gtest.h>

namespace {

using Strings = std::vector<std::string>;

std::vector<uint8_t> Bytes(std::string_view text) { return { text.begin(), text.end() }; }

TEST(Text, SplitsJoinsAndReplaces)
{
    EXPECT_EQ(Text::Split("a;;b;", ";"), (Strings { "a", "", "b", "" }));
    EXPECT_EQ(Text::Split("a;;b;", ";", true), (Strings { "a", "b" }));
    // Even an empty text has one piece, and an empty separator leaves the text whole.
    EXPECT_EQ(Text::Split("", ";"), Strings { "" });
    EXPECT_EQ(Text::Split("a", ""), Strings { "a" });
    EXPECT_EQ(Text::SplitViews("1,,2", ',').size(), 3u);
    EXPECT_EQ(Text::Join(Strings { "", "b", "c" }, ", "), ", b, c");
    // The search goes from the left and doesn't overlap: the first two letters become "b", the
    // third is left over.
    EXPECT_EQ(Text::Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Text::Replace("aaa", "", "b"), "aaa");
    EXPECT_EQ(Text::Trim(" \t\u3000 a b\u00A0\r\n"), "a b");
    // Only ASCII letters change, so the accented one stays small.
    EXPECT_EQ(Text::ToUpper("aé-z"), "Aé-Z");
}

TEST(Text, ConvertsUnicodeAndMendsBrokenBytes)
{
    const std::string text = "a\u00E9\u4E2D\U0001F981";
    EXPECT_EQ(Text::ToUtf16(text), u"a\u00E9\u4E2D\U0001F981");
    EXPECT_EQ(Text::FromUtf16(u"a\u00E9\u4E2D\U0001F981"), text);
    EXPECT_EQ(Text::FromCodePoints(Text::ToCodePoints(text)), text);
    // Three characters of one unit each and one pair of surrogates: 3 + 2 = 5.
    EXPECT_EQ(Text::Utf16Length(text), 5u);
    EXPECT_TRUE(Text::IsValidUtf8(text));

    struct Case {
        const char* broken;
        const char32_t* points;
    };
    // A sequence that is merely cut off counts as one error, whatever its length; one that is
    // forbidden gives an error for each byte.
    const Case cases[] = {
        { "a\xE4\xB8", U"a\uFFFD" }, // cut off
        { "\xE4\xB8z", U"\uFFFDz" },
        { "\xC0\xAF", U"\uFFFD\uFFFD" }, // overlong
        { "\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD" }, // a surrogate
        { "\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD" }, // beyond the last code point
        { "\x80", U"\uFFFD" },
    };
    for (const Case& row : cases) {
        EXPECT_EQ(Text::ToCodePoints(row.broken), row.points);
        EXPECT_FALSE(Text::IsValidUtf8(row.broken));
    }
    // The first half of a pair without its second; the letter after it must survive.
    const char16_t lone[] = { 0xD83E, u'a' };
    EXPECT_EQ(Text::FromUtf16({ lone, 2 }), "\uFFFDa");
}

TEST(Text, CutsAtUtf16UnitsButNotInsideAPair)
{
    const std::string text = "a\U0001F981b\u4E2D";
    // The pair takes units 1 and 2, so a cut after two units would split it, and it is left out
    // whole.
    EXPECT_EQ(Text::Utf16Substring(text, 0, 2), "a");
    EXPECT_EQ(Text::Utf16Substring(text, 0, 3), "a\U0001F981");
    // Starting at the pair's second half skips that half; what remains of the two units is "b".
    EXPECT_EQ(Text::Utf16Substring(text, 2, 2), "b");
    EXPECT_EQ(Text::Utf16Substring(text, 3, std::string::npos), "b\u4E2D");
    EXPECT_EQ(Text::Utf16Substring(text, 9, 1), "");
}

TEST(Text, EncodesBytes)
{
    const std::pair<const char*, const char*> cases[]
        = { { "", "" }, { "f", "Zg==" }, { "fo", "Zm8=" }, { "foo", "Zm9v" }, { "\xFB\xFF\xFE!", "+//+IQ==" } };
    for (const auto& [plain, base64] : cases) {
        EXPECT_EQ(Text::ToBase64(Bytes(plain)), base64);
        EXPECT_EQ(Text::FromBase64(base64), Bytes(plain));
    }
    // Line breaks are skipped, but the list below shows that padding is required and must come
    // last.
    EXPECT_EQ(Text::FromBase64("Zm9v\r\nZg=="), Bytes("foof"));
    for (const char* broken : { "Zg", "Zg=", "Z===", "Zg==Zg==", "Zm9v-", "Z" }) {
        EXPECT_TRUE(Text::FromBase64(broken).empty()) << broken;
    }
    EXPECT_EQ(Text::ToHex(Bytes("\x01\xAB")), "01ab");
}

TEST(Text, EscapesUrls)
{
    EXPECT_EQ(Text::EscapeUrl("a b&c=中~-_.!*()"), "a+b%26c%3d%e4%b8%ad%7e-_.!*()");
    EXPECT_EQ(Text::UnescapeUrl("a+b%26c%3D%e4%b8%ad"), "a b&c=中");
    // A percent sign without two hex digits after it stays as it is.
    EXPECT_EQ(Text::UnescapeUrl("100%, %4"), "100%, %4");
}

TEST(Numbers, ParseTheWholeTextOrNothing)
{
    EXPECT_EQ(ParseNumber<int>(" +12 "), 12);
    EXPECT_EQ(ParseNumber<double>("-1.5e3"), -1500.0);
    // The last one is a single step beyond the largest int.
    for (const char* text : { "", "+", "+-5", "12a", "1 2", "1.5", "2147483648" }) {
        EXPECT_EQ(ParseNumber<int>(text), std::nullopt) << text;
    }
    EXPECT_EQ(NumberOr("x", 7), 7);
}

TEST(Numbers, RoundAndStayInRange)
{
    EXPECT_EQ(RoundHalfToEven(2.5), 2);
    EXPECT_EQ(RoundHalfToEven(-3.5), -4);
    // 12.5 hundredths lie halfway, and 12 is the even neighbour.
    EXPECT_EQ(RoundHalfToEven(0.125, 2), 0.12);
    EXPECT_EQ(RoundHalfToEven(1e300, 2), 1e300);
    EXPECT_EQ(ToInt(-1.9), -1);
    // Numbers out of range stop at the nearest limit, and NaN gives 0; a bare cast would be
    // undefined for both.
    EXPECT_EQ(ToInt(1e10), INT32_MAX);
    EXPECT_EQ(ToInt<int64_t>(9.3e18), INT64_MAX);
    EXPECT_EQ(ToInt<uint8_t>(-1.0), 0);
    EXPECT_EQ(ToInt(std::numeric_limits<double>::quiet_NaN()), 0);
}

}
