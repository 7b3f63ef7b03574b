/*
 * Checks helpers that need no player: reading lists and maps from table texts, colouring and
 * measuring texts, seeded random numbers, shuffling and encodings. Show() turns nested lists into
 * one text, so that results of different types fit one table of cases.
 */
#include "tests/core/TableRows.h"
#include "util/GameFiles.h"
#include "util/Random.h"
#include "util/SeededRandom.h"
#include "util/text/Encodings.h"
#include "util/text/TableText.h"
#include "util/text/TextTools.h"

#include <gmock/gmock.h>

#include <numeric>

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

template <class T> std::string Show(const std::vector<T>& list)
{
    std::string text;
    for (const T& value : list) {
        // A string has begin() as well, so without the second condition it would be taken apart
        // into characters.
        if constexpr (requires { value.begin(); } && !std::is_same_v<T, std::string>) {
            text += "[" + Show(std::vector(value.begin(), value.end())) + "]";
        } else {
            text += ToText(value) + " ";
        }
    }
    return text;
}

TEST(TableTextTest, ReadsLists)
{
    // Empty entries vanish, but an empty group between semicolons stays as an empty list. A group
    // too short for a pair becomes 0 and 0, even losing its 3, while five-part groups are filled
    // up with empty strings.
    const std::pair<std::string, std::string> cases[] = {
        { Show(Util::GetArticle_Int("1,,2,")), "1 2 " },
        { Show(Util::GetArticle_Int("")), "" },
        { Show(Util::GetArticle_Int_List("1,2;;3")), "[1 2 ][][3 ]" },
        { Show(Util::GetArticle_Int_v2("1,2;3")), "[1 2 ][0 0 ]" },
        { Show(Util::GetStringFiveDimensional("a,b;c")), "[a b    ][c     ]" },
        { Show(Util::GetArticle_String("a\\nb,\\")), "a\nb \\ " },
    };
    for (const auto& [read, expected] : cases) {
        EXPECT_EQ(read, expected);
    }
    // Null gives no list at all, an empty text gives a list without elements.
    EXPECT_FALSE(Util::GetList_Float("Null"));
    EXPECT_THAT(*Util::GetList_Float(""), IsEmpty());
    EXPECT_EQ(Util::GetVector3("1,2,3,4"), (Util::Vector3 { 1, 2, 3 }));
    EXPECT_THROW(Util::GetArticle_Int("1,x"), std::invalid_argument);
}

TEST(TableTextTest, ReadsMaps)
{
    // The second value for key 1 wins, and 3 without a value is left out. The list of maps below
    // throws on a double key instead.
    const auto map = Util::GetDic_IntType("1,2;1,5;3");
    EXPECT_EQ(map.Size(), 1u);
    EXPECT_EQ(map.Get(1), 5);
    EXPECT_EQ(Util::GetDicSorted_IntType("5,1;2,7").begin()->first, 2);
    const auto maps = Util::GetList_Dic_StringType("a,1|b,2;c,3");
    ASSERT_EQ(maps.size(), 2u);
    EXPECT_EQ(maps[1].Get("c"), "3");
    EXPECT_THROW(Util::GetList_Dic_StringType("a,1;a,2"), std::invalid_argument);
}

TEST(TextToolsTest, ColoursAndMeasuresTexts)
{
    EXPECT_EQ(Util::GetColorStrByQuality(9, "abc"), "[FFFF00FF]abc[-]");
    EXPECT_EQ(Util::GetColorStrByQuality(10, "abc"), "");
    EXPECT_EQ(Util::GetReplaceStr("[FF0000]Sword[-]"), "Sword");
    EXPECT_EQ(Util::GetReplaceStr("[FFFFFFFF]Sword[-]"), "Sword");
    EXPECT_EQ(Util::GetReplaceStr("Sword"), "Sword");
    EXPECT_EQ(Util::GetStringByteCounts("a好?"), 5);
    EXPECT_TRUE(Util::CentificateRole("11010519491231002X"));
    // The last character checks the others: X fits these digits, a small x or a 1 doesn't.
    EXPECT_FALSE(Util::CentificateRole("11010519491231002x"));
    EXPECT_FALSE(Util::CentificateRole("110105194912310021"));
}

TEST(SeededRandomTest, DrawsTheSameEverywhere)
{
    // Fixed numbers pin the algorithm, for another one would turn the same seed into other
    // results.
    EXPECT_EQ(SeededRandom(0).Next(), 1559595546);
    EXPECT_EQ(SeededRandom(1).Next(), 534011718);
    EXPECT_EQ(SeededRandom(42).Next(), 1434747710);
    SeededRandom dice(7);
    for (int i = 0; i < 1000; ++i) {
        const int value = dice.Next(-2, 3);
        EXPECT_TRUE(value >= -2 && value < 3) << value;
    }
}

TEST(ShuffleTest, KeepsEveryElement)
{
    std::vector<int> cards(20);
    std::iota(cards.begin(), cards.end(), 0);
    EXPECT_EQ(Util::Shuffle(0, cards, 5), cards);
    const std::vector<int> mixed = Util::Shuffle(1, cards, 5);
    EXPECT_NE(mixed, cards);
    EXPECT_EQ(mixed, Util::Shuffle(1, cards, 5));
    EXPECT_THAT(mixed, testing::UnorderedElementsAreArray(cards));
}

TEST(EncodingsTest, ReturnWhatWasWritten)
{
    // Holds characters of one, two, three and four bytes in UTF-8.
    const std::string text = "Grüße, 动物 🐈!";
    EXPECT_EQ(Util::QoFastDecryptCaesar(Util::QoFastEncryptCaesar(text)), text);
    EXPECT_EQ(Util::QoFastDecrypt(Util::QoFastEncrypt(text, "key"), "key"), text);
    EXPECT_EQ(Util::HexStringToString("48C3A4"), "Hä");
    EXPECT_THROW(Util::HexStringToString("4G"), std::invalid_argument);
    EXPECT_EQ(Util::KeyValueCombination(R"({"a":"1","b":"x"})"), "a=1&b=x");
}

}
