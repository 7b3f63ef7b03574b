/*
 * Tests the way from a value to text: single values by pattern, plain values without one, and
 * whole texts with placeholders. Broken patterns and texts must not throw; they yield nothing or
 * come back unchanged, with a line in the log. The tests that read the log put in their own sink
 * and must give back the former one.
 */
#include "base/Format.h"
#include "base/DateTime.h"
#include "base/Log.h"

#include <gtest/gtest.h>
#include <limits>

namespace {

enum class Colour { Red = 2 };

TEST(Format, WritesValuesByPattern)
{
    struct Case {
        FormatArg value;
        const char* pattern;
        const char* expected;
    };
    const DateTime date(2021, 3, 4, 5, 6, 7);
    // Halves are rounded away from zero, so 0.5 gives 1 and -2.5 gives -3. A result that rounds to
    // zero loses its minus sign, as -0.4 does.
    const Case cases[] = {
        { 1234567.891, "N2", "1,234,567.89" },
        { 1234567, "N0", "1,234,567" },
        { -1234, "N0", "-1,234" },
        { 123, "N1", "123.0" },
        { 2.675, "F2", "2.68" }, // below the half in binary, but not to a reader
        { 0.5, "F0", "1" },
        { -2.5, "F0", "-3" },
        { -0.4, "F0", "0" },
        { 99.96, "F1", "100.0" },
        { 0.004, "0.00", "0.00" },
        { 0.006, "0.00", "0.01" },
        { 1e20, "F0", "100000000000000000000" },
        { 7, "D2", "07" },
        { -7, "D2", "-07" },
        { 7, "00", "07" },
        { 123, "00", "123" },
        { 3, "0.0", "3.0" },
        { 3.0, "0.#", "3" },
        { 3.25, "0.#", "3.3" },
        { 3.25f, "0.##", "3.25" },
        { 1234567, "#,##0", "1,234,567" },
        { 0, "#,##0", "0" },
        { 0.256, "P0", "26%" },
        { 0.256, "0%", "26%" },
        { 0.1234, "0.0%", "12.3%" },
        { 0.5, "0.#%", "50%" },
        { 10, "X2", "0A" },
        { 171, "x2", "ab" },
        { int8_t(-1), "X2", "FF" },
        { 5, "'No. '0", "No. 5" },
        { date, "yyyy/M/d", "2021/3/4" },
        { "text", "N2", "text" },
    };
    for (const Case& row : cases) {
        EXPECT_EQ(row.value.TryWrite(row.pattern), row.expected) << row.pattern;
    }
    // "D2" is for whole numbers and doesn't suit 1.5; "'0" opens a quotation that is never closed.
    for (const char* unfit : { "Q", "D2", "N1234", "abc", "'0" }) {
        EXPECT_EQ(FormatArg(1.5).TryWrite(unfit), std::nullopt) << unfit;
    }
}

TEST(Format, WritesPlainValuesAsShortAsTheyReadBack)
{
    EXPECT_EQ(ToText(0.1f), "0.1");
    // As a float the sum is the same number as 0.3f, so one digit is enough; as a double it
    // differs from 0.3 and needs seventeen.
    EXPECT_EQ(ToText(0.1f + 0.2f), "0.3");
    EXPECT_EQ(ToText(0.1 + 0.2), "0.30000000000000004");
    EXPECT_EQ(ToText(100000.0), "100000");
    EXPECT_EQ(ToText(-0.0001), "-0.0001");
    EXPECT_EQ(ToText(-0.0), "0");
    EXPECT_EQ(ToText(1.5e-7), "1.5E-07");
    EXPECT_EQ(ToText(1e300), "1E+300");
    EXPECT_EQ(ToText(std::numeric_limits<int64_t>::min()), "-9223372036854775808");
    EXPECT_EQ(ToText(std::numeric_limits<uint64_t>::max()), "18446744073709551615");
    EXPECT_EQ(ToText(true), "True");
    EXPECT_EQ(ToText('x'), "x");
    EXPECT_EQ(ToText(Colour::Red), "2");
}

TEST(Format, FillsTextsAndLeavesBrokenOnesAsTheyAre)
{
    std::vector<std::string> lines;
    // The sink refers to a local list, so it has to be replaced before the test returns.
    const Log::Sink former = Log::SetSink([&](Log::Level, std::string_view line) { lines.emplace_back(line); });
    EXPECT_EQ(Format("{1}/{0:00}", 5, "x"), "x/05");
    EXPECT_EQ(Format("{{{0}}}", 5), "{5}");
    // A positive width aligns to the right, a negative one to the left.
    EXPECT_EQ(Format("[{0,4}|{0,-4}]", 5), "[   5|5   ]");
    // The first word is taken for 1 and the second for other numbers; a number given as text
    // counts too.
    EXPECT_EQ(Format("{0} {0|day|days}, {1} {1|day|days}", 1, "2"), "1 day, 2 days");
    EXPECT_EQ(Format("{0|once|{0} times, {1} each}", 1, 5), "once");
    // The chosen part is filled in turn, so its own placeholders work, even for other arguments.
    EXPECT_EQ(Format("{0|once|{0} times, {1} each}", 2, 5), "2 times, 5 each");
    EXPECT_EQ(Format("{0:HH:mm}", DateTime(2021, 3, 4, 5, 6)), "05:06");
    EXPECT_TRUE(lines.empty());

    // One argument is passed, so "{0} {1}" already asks for too much, and not even its {0} may be
    // filled.
    const char* const broken[]
        = { "{0} {1}", "{0", "0}", "{}", "{x}", "{-1}", "{0:Q}", "{0,999999999}", "{", "}0{", "{0|day}", "{1|a|b}" };
    for (const char* text : broken) {
        EXPECT_EQ(Format(text, 5), text);
    }
    Log::SetSink(former);
    // One line for each broken text, no more and no less.
    EXPECT_EQ(lines.size(), std::size(broken));
}

TEST(Log, ExceptionsStopAtTheBoundary)
{
    std::string logged;
    const Log::Sink former = Log::SetSink([&](Log::Level, std::string_view line) { logged += line; });
    EXPECT_TRUE(Guarded("fine", [] { }));
    // The braces in the message must reach the log as they are, not be taken for a placeholder.
    EXPECT_FALSE(Guarded("click", [] { throw std::runtime_error("no {0} here"); }));
    EXPECT_FALSE(Guarded("; timer", [] { throw 5; }));
    Log::SetSink(former);
    // The sink joins the lines without a break; the "; " belongs to the second name.
    EXPECT_EQ(logged, "click: no {0} here; timer: unknown exception");
}

}
