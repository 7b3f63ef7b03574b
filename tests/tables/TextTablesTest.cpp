/*
 * Checks what the tables of words, names, levels, notices and tutorial steps answer once filled.
 * The tests load a few lines of text into the shared table instances with LoadText and question
 * them, in some cases after setting the player's level, the language or the platform switch. Words
 * come from the table of the current language first, then from those built into the program, and
 * last from the id itself.
 */
#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/HelpTables.h"
#include "tables/LanguageTables.h"
#include "tables/missions/TutorialTables.h"
#include "tables/social/TalkTables.h"
#include "tables/social/WordTables.h"
#include "tests/tables/LoadTables.h"
#include "util/text/Language.h"

#include <gtest/gtest.h>

namespace {

class TextTables : public testing::Test {
protected:
    ~TextTables() override
    {
        // A plain static that would carry English into the next test.
        GameConfige::languageType = LanguageType::中文简体;
        ResetAllManagers();
    }
};

TEST_F(TextTables, WordsFollowTheLanguage)
{
    EXPECT_EQ(Util::GetLanguageStr(3303), "确定") << "built in, before the tables are there";
    LoadText(TableMutiLanguageTable_CN::Instance(), "7\t云\n2701\t\n2529\t登录");
    LoadText(TableMutiLanguageTable_EN::Instance(), "7\tcloud");
    EXPECT_EQ(Util::GetLanguageStr(7), "云");
    EXPECT_EQ(Util::GetLanguageStr(2701), "") << "a row wins even when it is empty";
    EXPECT_EQ(Util::GetLanguageStr(-8), "-8");
    GameDefines::USE_PLATFORM_SDK = true;
    // With the platform SDK on, this id is empty even though its row has a text.
    EXPECT_EQ(Util::GetLanguageStr(2529), "");
    GameDefines::USE_PLATFORM_SDK = false;
    GameConfige::languageType = LanguageType::ENGLISH;
    EXPECT_EQ(Util::GetLanguageStr(7), "cloud");
    EXPECT_EQ(Util::GetLanguageStr(3303), "OK");

    const std::pair<std::string, std::string> sprites[]
        = { { "bg_CN", "bg_EN" }, { "title_abc_CN", "title_EN" }, { "icon_CN", "icon_CN" }, { "", "" } };
    for (auto [name, shown] : sprites) {
        // Rewrites its argument, hence the copies made by the loop. title_abc_CN loses its middle
        // part as well.
        TableMutiLanguage::GetSpriteName(name);
        EXPECT_EQ(name, shown);
    }
}

TEST_F(TextTables, WhatAnotherPublishersTablesLackTheProgramSaysItself)
{
    LoadTables();
    LoadText(TableMutiLanguageTable_CN::Instance(), "7\t云");
    LoadText(TableMutiLanguageTable_EN::Instance(), "7\tcloud");
    const auto says = [](int id) { return Util::GetLanguageStr(id); };
    EXPECT_EQ(says(7) + says(812039) + says(3303) + says(-8), "云直接开玩确定-8");
    GameConfige::languageType = LanguageType::ENGLISH;
    EXPECT_EQ(says(7) + says(812039) + says(3303) + says(-8), "cloudJust playOK-8");
}

TEST_F(TextTables, MasksBlockedWords)
{
    TableBlockWord& words = TableBlockWord::Instance();
    LoadText(words, "1\tab,x\n2\tabcdefghijkl,坏蛋");
    // One star for each hidden character; case counts, and a match may begin inside a word, as in
    // aab.
    const std::pair<std::string_view, std::string_view> masked[] = {
        { "ab ab", "** **" },
        { "aab", "a**" },
        { "zza", "zza" },
        { "AB X", "AB X" },
        { "ax-x", "a*-*" },
        { "好坏蛋!", "好**!" },
        { "王 坏 蛋", "王**" }, // blanks can't hide a word behind these characters
        { "", "" },
    };
    for (const auto& [text, expected] : masked) {
        EXPECT_EQ(words.FilterWords(text), expected);
        // IsBlocking agrees with the stars except for the text with blanks, which it lets pass.
        EXPECT_EQ(words.IsBlocking(text), Text::Contains(expected, "*") && !Text::Contains(text, "王")) << text;
    }
    LoadText(words, "1\tabcdefghijkl");
    EXPECT_EQ(words.FilterWords("-abcdefghijkl-"), "-************-");
}

TEST_F(TextTables, MakesNamesOfAtMostTenCharacters)
{
    TableRandomName& names = TableRandomName::Instance();
    // Names for true come from the parts marked 1. Two parts of longest would make 14 characters,
    // over the limit of ten.
    LoadText(names, "1\tab\t1\tcd\t1\tef\t1\n2\tlongest\t2\tlongest\t0\tlongest\t2");
    for (int i = 0; i < 50; ++i) {
        EXPECT_EQ(names.GetRandomName(true), "abcdef");
        EXPECT_LE(names.GetRandomName(false).size(), 10u);
    }
    LoadText(names, "1\tabcdefghijkl\t1");
    EXPECT_EQ(names.GetRandomName(true), "abcdefghij") << "no shorter name can be made";
}

TEST_F(TextTables, FunctionsOpenByLevel)
{
    TableUnlockLevel& functions = TableUnlockLevel::Instance();
    // The last two cells are a condition and its level. Row 4 stays shut although it asks for 0,
    // as its condition 3 is unknown.
    LoadText(functions, "1\ta\t2\t10\n2\tb\t2\t5\n3\tc\t5\t5\n4\td\t3\t0\n5\te\t2\t20");
    PlayerData::Instance().Level = 10;
    EXPECT_TRUE(functions.IsUnLock(1));
    EXPECT_TRUE(functions.IsUnLock(3));
    EXPECT_FALSE(functions.IsUnLock(4)) << "no such condition";
    EXPECT_FALSE(functions.IsUnLock(5));
    EXPECT_FALSE(functions.IsUnLock(99));
    // Strictly above 10, so row 1 is passed over; GetLatelyList below does take a row at exactly
    // the level asked.
    EXPECT_EQ(functions.GetNextLevelData(10)->id, 5u);
    EXPECT_FALSE(functions.GetNextLevelData(20));
    ASSERT_EQ(functions.GetLatelyList(5, 2).size(), 2u);
    EXPECT_EQ(functions.GetLatelyList(5, 2)[0]->id, 2u);
}

TEST_F(TextTables, ExperienceAmountsToALevel)
{
    TableExp& levels = TableExp::Instance();
    // 100 leads from level 1 to 2, and reaching it counts; past the last row the answer is 0. With
    // expState 2 the last cells, 50 and 80, count instead.
    LoadText(levels, "1\t1\t2\t100\t1\t1\t0\t0\t\t\t\t50\n2\t2\t3\t300\t1\t1\t0\t0\t\t\t\t80");
    EXPECT_EQ(levels.GetCurrentLevel(99), 1);
    EXPECT_EQ(levels.GetCurrentLevel(100), 2);
    EXPECT_EQ(levels.GetCurrentLevel(300), 0);
    PlayerData::Instance().expState = 2;
    EXPECT_EQ(levels.GetCurrentLevel(50), 2);
}

TEST_F(TextTables, AnimalsSayOneRemarkAfterTheOther)
{
    LoadText(TableMainUIAnimal::Instance(), "10001\t5,6");
    std::string said;
    for (int i = 0; i < 3; ++i) {
        said += TableMainUIAnimal::Instance().GetTextByID(10001);
    }
    EXPECT_EQ(said, "565");
    EXPECT_EQ(TableMainUIAnimal::Instance().GetTextByID(1), "");
}

TEST_F(TextTables, NoticesShowInTheirWindow)
{
    const TableResourceUpdateNotice& notices = TableResourceUpdateNotice::Instance();
    // A day without an hour starts at 5:00, as row 1 shows at 4:59 and 5:00. The end itself is
    // outside, and row 3, whose start is no full date, stays hidden.
    LoadText(TableResourceUpdateNotice::Instance(),
        "1\t1\t2023,5,1\t2023,5,2,23,59\n2\t1\t2023,5,1,10\t2023,5,3\n3\t1\t9\t");
    EXPECT_EQ(notices.GetNoticeList(DateTime(2023, 5, 1, 4, 59)).size(), 0u);
    EXPECT_EQ(notices.GetNoticeList(DateTime(2023, 5, 1, 5)).size(), 1u);
    EXPECT_EQ(notices.GetNoticeList(DateTime(2023, 5, 1, 10)).size(), 2u);
    EXPECT_EQ(notices.GetNoticeList(DateTime(2023, 5, 2, 23, 59)).size(), 1u);
}

TEST_F(TextTables, TutorialStepsKnowTheirTriggersAndPlaces)
{
    // odd has no value and is dropped from the triggers; a lone 7 becomes the point (7, 0).
    LoadText(
        TableNewbee2::Instance(), "101\t100\t0\t0\t1,2\t0\t0\t0\tLevel,3;odd;Open,7\t1\t\t\troot/BT\t0.5,-20\t\t7");
    const auto step = TableNewbee2::Instance()[101];
    EXPECT_EQ(step->triggers.Get("Open"), "7");
    EXPECT_EQ(step->triggers.Size(), 2u);
    EXPECT_EQ(step->_leftAnchor, (Vec2 { 0.5f, -20 }));
    EXPECT_EQ(step->_bottomAnchor, (Vec2 { 7, 0 }));
    // The step is the table's own row, so the new path is seen through the table.
    step->SetButtonPath("moved");
    EXPECT_EQ(TableNewbee2::Instance()[101]->buttonPath(), "moved");
}

}
