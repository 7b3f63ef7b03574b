/*
 * Checks how text becomes table rows and how tables get from the program's folder to the device.
 * SampleTable is fed tab-separated text through LoadText, then asked for values, keys and gathered
 * errors. Further tests cover the index of tables and the shift of UTF-16 units that scrambles
 * their text. The last two work on the real tables, first with one cell each, then through an
 * install into temporary folders. Managers are shared, so tests that fill them reset them at the
 * end.
 */
#include "core/Manager.h"
#include "engine/object/World.h"
#include "settings/GameDefines.h"
#include "tables/AllTables.h"
#include "tables/PackagedTables.h"
#include "tables/TableManagement.h"
#include "tables/ranks/GradeTables.h"
#include "tables/stages/StageTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"

#include <gtest/gtest.h>
#include <random>

#include <set>

namespace {

/// A row with a column of every kind.
class SampleRow : public BaseTableData {
public:
    uint32_t id = 0;
    std::string text;
    int32_t number = 0;
    uint8_t byte = 0;
    float real = 0;
    bool flag = false;
    char16_t letter = u' ';
    Ints numbers;
    Strings texts;
    IntLists groups;
    StringLists textGroups;
    int derived = 0;

    static std::span<const Column> Columns()
    {
        using Row = SampleRow;
        // Cells are matched to columns in this order; the first is the key, and a line with fewer
        // than 11 cells is short.
        static const Column columns[] = { &Row::id, &Row::text, &Row::number, &Row::byte, &Row::real, &Row::flag,
            &Row::letter, &Row::numbers, &Row::texts, &Row::groups, &Row::textGroups };
        return columns;
    }
    void OnReaded() override
    {
        if (number == 13) {
            throw std::runtime_error("on purpose");
        }
        // Comes after the throw, so derived stays 0 in a row whose number is 13.
        derived = number * 2;
    }
};

class SampleTable : public BaseTableReader<SampleRow> {
public:
    std::string_view FileName() const override { return "sample"; }
};

class TableReaderTest : public testing::Test {
protected:
    ~TableReaderTest() override { ResetAllManagers(); }

    SampleTable _table;
};

TEST_F(TableReaderTest, ReadsEveryKindOfColumn)
{
    // Semicolons part groups and commas the items in them, so 1,2;3 becomes {1, 2} and {3}. The
    // twelfth cell and the carriage return leave no error.
    LoadText(_table, "5\ta\\nb\t-7\t200\t1.5\tTRUE\t狮\t1,2,3\ta,,b\t1,2;3\ta;;b\textra\r\n");
    ASSERT_EQ(_table.Count(), 1u);
    const SampleRow& row = _table.Values()[0];
    EXPECT_EQ(row.text, "a\nb");
    EXPECT_EQ(row.number, -7);
    EXPECT_EQ(row.byte, 200);
    EXPECT_EQ(row.real, 1.5f);
    EXPECT_TRUE(row.flag);
    EXPECT_EQ(row.letter, u'狮');
    EXPECT_EQ(row.numbers, (Ints { 1, 2, 3 }));
    EXPECT_EQ(row.texts, (Strings { "a", "", "b" }));
    EXPECT_EQ(row.groups, (IntLists { { 1, 2 }, { 3 } }));
    EXPECT_EQ(row.textGroups, (StringLists { { "a" }, { "" }, { "b" } }));
    EXPECT_EQ(row.derived, -14);
    EXPECT_EQ(_table.Errors(), "");
}

TEST_F(TableReaderTest, LeavesDefaultsForWhatDoesNotFit)
{
    // 256 is beyond a byte, 1.2.3 is no number, yes no flag and ab two letters. One bad item
    // empties a whole list, as in 1,,3. The second line, a bare key, is still a row.
    LoadText(_table, "1\t\tx\t256\t1.2.3\tyes\tab\t1,,3\t\t1,2;\t\n2");
    for (const SampleRow& row : _table.Values()) {
        EXPECT_EQ(row.number, 0);
        EXPECT_EQ(row.byte, 0);
        EXPECT_EQ(row.real, 0);
        EXPECT_FALSE(row.flag);
        EXPECT_EQ(row.letter, u' ');
        EXPECT_TRUE(row.numbers.empty() && row.texts.empty() && row.groups.empty() && row.textGroups.empty());
    }
    EXPECT_EQ(_table.Count(), 2u);
    EXPECT_NE(_table.Errors().find("key 1: 解析错误"), std::string::npos);
    EXPECT_NE(_table.Errors().find("key 2: 解析错误 only 1 of 11 cells"), std::string::npos);
}

TEST_F(TableReaderTest, KeepsFileOrderAndTheLastRowOfAKey)
{
    // The header, the blank line, -1 and 4294967296 (one more than 32 bits hold) give no row;
    // blanks around 7 are dropped and 0 is a valid key. The second 30 replaces the first in its
    // place.
    LoadText(_table, "id\ttext\n30\ta\n\n-1\tb\n4294967296\tc\n 7 \td\n30\te\n0\tf");
    EXPECT_EQ(_table.Keys(), (std::vector<uint32_t> { 30, 7, 0 }));
    EXPECT_EQ(_table[30]->text, "e");
    EXPECT_NE(_table.Errors().find("key 30 comes again"), std::string::npos);
    EXPECT_EQ(_table.GetData(7), &_table.Values()[1]);
    EXPECT_FALSE(_table.GetData(8));
    EXPECT_EQ(_table.First([](const SampleRow& row) { return row.id < 10; })->text, "d");
    EXPECT_EQ(_table.Where([](const SampleRow& row) { return row.id < 10; }).size(), 2u);
}

TEST_F(TableReaderTest, ARowThatFailsToFinishStays)
{
    LoadText(_table, "1\t\t13\n2\t\t4");
    EXPECT_EQ(_table[1]->number, 13);
    EXPECT_EQ(_table[2]->derived, 8);
    EXPECT_NE(_table.Errors().find("key 1: on purpose"), std::string::npos);
}

TEST_F(TableReaderTest, AnswersNothingBeforeTheLoad)
{
    EXPECT_FALSE(_table.GetData(1));
    EXPECT_NE(_table.Errors().find("生命周期有误"), std::string::npos);
}

TEST(TablesCache, ReadsTheIndex)
{
    std::string md5;
    // b lacks its closing bar, c has a blank sum, and ../f is a path, not a plain name. d, listed
    // twice, is gone, while e, listed three times, has its third sum.
    const auto tables = TablesCache::LoadIdx("sum\r\na|1|\nb|2\nc| |\nd|1|x|y\r\nd|2|\ne|1|\ne|2|\ne|3|\n../f|1|", md5);
    EXPECT_EQ(md5, "sum\r");
    ASSERT_EQ(tables.Size(), 2u);
    EXPECT_EQ(tables.Find("a")->MD5, "1");
    EXPECT_EQ(tables.Find("e")->MD5, "3");
    EXPECT_TRUE(TablesCache::LoadIdx("", md5).Empty());
}

TEST(TablesCache, ScramblesAndBack)
{
    // Up by 3, ~ (7E) becomes 81 and takes two UTF-8 bytes instead of one; 07FE becomes 0801 and
    // takes three instead of two.
    const std::string text = "12\t狮子~\u007F\u07FE \U0001F981\n";
    const std::string scrambled = TablesCache::ShiftUnits(text, 3);
    EXPECT_EQ(scrambled.substr(0, 3), "45\f");
    EXPECT_EQ(TablesCache::DoFastEncryptCaesar(scrambled, -3), text);
    const std::string formation = R"(1{"actorList":[{"PosID":2}],"boardList":[]})";
    EXPECT_EQ(TablesCache::ShiftUnits("abcdefgh12}45678", 3), "defghijk45\u0080789:;");
    EXPECT_EQ(TablesCache::DoFastEncryptCaesar(TablesCache::ShiftUnits(formation, 3), -3), formation);
    // Three down from d and 1 are a and the dot, but the leading a is not in the result.
    EXPECT_EQ(TablesCache::DoFastEncryptCaesar("d1", -3), ".");
    EXPECT_EQ(TablesCache::DoFastEncryptCaesar("", -3), "");
}

TEST(TablesCache, ShiftsEveryUnitWhereverACharacterLies)
{
    // One to four bytes a character, some at a border where the shift changes the length or
    // carries into another byte: 4E3F ends in BF, 4E40 in 80.
    const char* const pieces[]
        = { "1", "abcde", "}", "\t", "狮", "子子", "\u4E3F", "\u4E40", "é", "\u07FF", "\U0001F981" };
    std::mt19937 chance(1);
    for (int round = 0; round < 500; ++round) {
        std::string text;
        while (text.size() < 60) {
            text += pieces[chance() % std::size(pieces)];
        }
        const int shift = round % 2 ? 3 : -3;
        // The plain way, unit by unit, is the measure. Both halves of the lion's surrogate pair
        // stay surrogates.
        std::u16string units = Text::ToUtf16(text);
        for (char16_t& unit : units) {
            unit = static_cast<char16_t>(unit + shift);
        }
        ASSERT_EQ(TablesCache::ShiftUnits(text, shift), Text::FromUtf16(units)) << text;
    }
}

TEST(AllTables, HaveFilesOfTheirOwnAndReadTheirColumns)
{
    std::set<std::string_view> names;
    for (BaseTableReader<>* reader : AllTables()) {
        // Insertion fails when another table has the same file name.
        EXPECT_TRUE(names.insert(reader->FileName()).second) << reader->FileName();
        LoadText(*reader, "7");
        EXPECT_TRUE(reader->ContainsKey(7)) << reader->FileName();
    }
    EXPECT_EQ(names.size(), 333u);
    ResetAllManagers();
}

TEST(TableManagement, InstallsAndLoadsThePackagedTables)
{
    const TempFolder device;
    const TempFolder program;
    const std::string content = Files::ContentRoot();
    Files::SetContentRoot(program.Path());
    Files::SetDataRoot(device.Path());
    Files::Write(
        program / "tables/stageTable_gift.txt", "id\tchapter\tnumber\tstar\taward\n1\t2\t3\t10\t80001,5;7,1\n2\n");
    Files::Write(program / "tables/unknown.txt", "1");

    TableManagement& tables = TableManagement::Instance();
    EXPECT_FALSE(tables.Ready());
    std::string logged;
    const Log::Sink sink = Log::SetSink([&](Log::Level, std::string_view line) { logged += line; });
    LoadTables();
    // The sink writes to a local string, so it must go before that string does.
    Log::SetSink(sink);
    EXPECT_TRUE(tables.Ready());
    EXPECT_NE(logged.find("stageTable is missing"), std::string::npos);
    EXPECT_EQ(TableChapterStarAward::Instance().Errors(), "") << "the packer fills short rows up";
    ASSERT_EQ(TableChapterStarAward::Instance().Count(), 2u);
    EXPECT_EQ(TableChapterStarAward::Instance().GetAwardDataByChapterNum(2, 3)->award,
        (IntLists { { 80001, 5 * GameDefines::MONEY_RATE }, { 7, 1 } }));
    EXPECT_EQ(TableStage::Instance().Count(), 0u);

    const std::string sent = TablesCache::ShiftUnits("9\t1\n", tables.Config().Shift);
    Files::Write(device / "Tables/stageTable_gift.zip", sent);
    // Sealed as it lies there, the server's file outlives the next install.
    SealTables(tables.Config());
    InstallPackagedTables(tables.Config());
    EXPECT_EQ(Files::Read(device / "Tables/stageTable_gift.zip"), sent) << "what the server sent stays";
    const std::string unknown = device / "Tables/unknown.zip", whole = Files::Read(unknown).value();
    // Empty, a byte short, and of full size but zeroed: size alone can't tell a whole file.
    for (const std::string& spoiled : { std::string(), whole.substr(1), std::string(whole.size(), '\0') }) {
        Files::Write(unknown, spoiled);
        InstallPackagedTables(tables.Config());
        EXPECT_EQ(Files::Read(unknown), whole) << "what the disk has spoiled comes again";
    }
    Files::Remove(unknown);
    InstallPackagedTables(tables.Config());
    EXPECT_EQ(Files::Read(unknown), whole);
    Files::Write(device / "Tables/stageTable_gift.zip", sent);
    SealTables(tables.Config());
    // A seal doesn't hold once the program's own copy of the table has changed.
    Files::Write(program / "tables/stageTable_gift.txt", "5\n");
    InstallPackagedTables(tables.Config());
    EXPECT_NE(Files::Read(device / "Tables/stageTable_gift.zip"), sent) << "another version brings its own";

    Files::SetContentRoot(content);
    ResetAllManagers();
    World::Instance().Reset();
}

}
