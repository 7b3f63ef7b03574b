/*
 * Checks how plain text files become the program's tables and how fixed texts get their English.
 * The first tests write a small content folder, point the file layer at it and compare the joined
 * tables as whole strings, which covers order, headers and line ends at once. The later ones work
 * on the real content: they scan the sources for fixed texts, look for repeated keys and compare
 * the English names given to one Chinese name. One test in between builds a layout and switches
 * the language.
 */
#include "tables/PlainTables.h"
#include "engine/layout/LayoutLibrary.h"
#include "engine/storage/Files.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "settings/GameConfige.h"
#include "tests/TempFolder.h"
#include "ui/framework/LanguageLabels.h"
#include "ui/framework/UIFactory.h"
#include "util/text/FixedText.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <set>

TEST(PlainTables, JoinTheRowsAndTextsOfAllSubjects)
{
    const TempFolder program;
    const std::string content = Files::ContentRoot();
    const std::pair<const char*, const char*> files[] = {
        { "tables/sorted.txt", "id\ta\n1\town\n30\town" },
        { "tables/guild/sorted.txt", "id\ta\n4\tguild\r\n30\tguild\n" },
        { "tables/room/sorted.txt", "4\troom\n2\troom\n2\tagain\n" },
        { "tables/mixed.txt", "id\n9\n5\n" },
        { "tables/room/mixed.txt", "7\n" },
        { "tables/series.txt", "id\tday\n1\t1\n2..4\t8+28\t\ta+b\r\n" },
        { "languages/guild.txt", "8\t门\tDoor\t門\n" },
        { "languages/room.txt", "8\t户\tGate\n3\t好\tGood\n" },
        { "languages/fixed/room.txt", "5\tFive\n" },
    };
    for (const auto& [path, text] : files) {
        Files::Write(program / path, text);
    }
    // The root is shared by the whole program, so it is put back as soon as the tables are read,
    // before the checks.
    Files::SetContentRoot(program.Path());
    const Dict<std::string, std::string> tables = ReadPlainTables();
    Files::SetContentRoot(content);

    // The ids rise, so rows are merged by id. For 30 the main file beats guild, and for 4 guild
    // beats room, while the two rows of 2, which come from one file, both stay.
    EXPECT_EQ(tables.Get("sorted"), "id\ta\n1\town\n2\troom\n2\tagain\n4\tguild\n30\town\n");
    // 9 before 5 isn't ascending, so the rows keep their order and those of the subject are added
    // at the end.
    EXPECT_EQ(tables.Get("mixed"), "id\n9\n5\n7\n");
    // "2..4" makes three rows, and "8+28" starts at 8 and adds 28 a row: 8, 36, 64. "a+b" has no
    // numbers and stays as it is.
    EXPECT_EQ(tables.Get("series"), "id\tday\n1\t1\n2\t8\t\ta+b\n3\t36\t\ta+b\n4\t64\t\ta+b\n");
    // Text 5 lies under fixed and is no part of these tables. Text 3 has no traditional form, so
    // the simplified one serves below.
    EXPECT_EQ(tables.Get("mutiLanguageTable_EN"), "Id\tEnglish\n3\tGood\n8\tDoor\n");
    EXPECT_EQ(tables.Get("mutiLanguageTable_TW"), "Id\tTw\n3\t好\n8\t門\n");
}

TEST(PlainTables, GiveEveryAnimalItsRows)
{
    const TempFolder program;
    const std::string content = Files::ContentRoot();
    const std::pair<const char*, const char*> files[] = {
        { "animals/cat.txt", "number\t2\nname\t猫\tCat\nprice\t7\n" },
        { "animals/ant.txt", "number\t11\r\nname\t蚁\tAnt\t蟻\r\nprice\r\n" },
        { "tables/room.txt",
            "id\ta\n{number*10+1}\t{species} {0}\t{price*2-3}\t{price/80}\n{number+20}\tits {name}{price?}\n" },
        { "tables/shops/room.txt", "22\town\n" },
        { "languages/room.txt", "{number+70}\t小{name}\tLittle {name}\t小{name}\n" },
    };
    for (const auto& [path, text] : files) {
        Files::Write(program / path, text);
    }
    Files::SetContentRoot(program.Path());
    const Dict<std::string, std::string> tables = ReadPlainTables();
    Files::SetContentRoot(content);

    // For the cat, 2 · 10 + 1 = 21, 7 · 2 - 3 = 11 and 7 / 80 = 0.0875, rounded to 0.09; {0} names
    // no property and stays. The ant has no price and so gets no such row, but the mark in
    // {price?} lets its second row through with nothing in that spot. Id 22, which is also 2 + 20
    // for the cat, goes to the row written out.
    EXPECT_EQ(tables.Get("room"), "id\ta\n21\tcat {0}\t11\t0.09\n22\town\n31\tits 蚁\n");
    EXPECT_EQ(tables.Get("mutiLanguageTable_EN"), "Id\tEnglish\n72\tLittle Cat\n81\tLittle Ant\n");
    // The cat has no traditional name, so its simplified one is put into the text.
    EXPECT_EQ(tables.Get("mutiLanguageTable_TW"), "Id\tTw\n72\t小猫\n81\t小蟻\n");
}

TEST(FixedTexts, LayoutsTranslateThemAndFollowAChangeOfLanguage)
{
    LayoutLibrary& layouts = LayoutLibrary::Instance();
    layouts.Put("Worded",
        layouts.Read(R"(<screen name="Worded"><label name="a" text="活动已结束"/>
        <label name="b" text="活动已结束"/><label name="c" text="没有这句话"/></screen>)",
            "Worded"));
    GameConfige::languageType = LanguageType::ENGLISH;
    Node& screen = BuildLayout("Worded", Interface::Root());
    const auto label = [&](std::string_view name) { return screen.Find(name)->Get<Label>(); };
    EXPECT_EQ(label("a")->Text(), "This event is over");
    EXPECT_EQ(label("c")->Text(), "没有这句话");
    // Both texts have five characters and neither label is given a size, so the difference comes
    // from the translation.
    EXPECT_GT(label("a")->Size().x, label("c")->Size().x) << "there is room for the English";

    label("b")->SetText("written by code");
    GameConfige::languageType = LanguageType::中文简体;
    // The refresh changes texts that still come from the layout; b was overwritten since and must
    // be left alone.
    LanguageLabels::RefreshOverlay(screen);
    EXPECT_EQ(label("a")->Text(), "活动已结束");
    EXPECT_EQ(label("b")->Text(), "written by code");
}

namespace {

/// The texts that a source hands to `FixedText` as they stand.
std::vector<std::string> FixedTextsIn(std::string_view source)
{
    constexpr std::string_view kCall = "FixedText(";
    std::vector<std::string> texts;
    for (size_t at = source.find(kCall); at != std::string_view::npos; at = source.find(kCall, at)) {
        std::string text;
        at = source.find_first_not_of(" \n", at + kCall.size());
        // Literals side by side form one text, as in the language itself: "ab" "cd" gives abcd. An
        // argument that isn't a literal leaves the text empty and is passed over.
        for (; source[at] == '"'; at = source.find_first_not_of(" \n", at + 1)) {
            for (++at; source[at] != '"'; ++at) {
                // The backslash is dropped and the next character taken as it stands, except that
                // n becomes a line break. An escaped quote therefore doesn't end the text.
                const bool escaped = source[at] == '\\';
                at += escaped ? 1 : 0;
                text += escaped && source[at] == 'n' ? '\n' : source[at];
            }
        }
        if (!text.empty()) {
            texts.push_back(text);
        }
    }
    return texts;
}

}

TEST(FixedTexts, AllThatTheCodeWritesHaveTheirEnglish)
{
    int found = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Files::ContentRoot() + "/../src")) {
        // The walk yields folders too, and what can't be read counts as an empty source.
        for (const std::string& text : FixedTextsIn(Files::Read(file.path().string()).value_or(""))) {
            EXPECT_NE(Util::FixedEnglish(text), "") << file.path().filename() << ": " << text;
            ++found;
        }
    }
    // Without this check, a walk that met no texts would pass.
    EXPECT_GT(found, 0);
}

TEST(FixedTexts, NoFileHasOneTwice)
{
    for (const std::string& path : Files::ListContent("languages/fixed")) {
        std::set<std::string> seen;
        for (const std::string& line : Text::Split(*Files::ReadContent(path), "\n", true)) {
            // The part before the first tab is the key, and insert reports false if it is already
            // there. The set starts anew with each file, so two files may share a text.
            EXPECT_TRUE(seen.insert(line.substr(0, line.find('\t'))).second) << path << ": " << line;
        }
    }
}

namespace {

/// Small letters without plurals: a purse of "Trophies" holds each "Trophy".
std::string BareName(std::string_view english)
{
    std::string bare;
    for (std::string word : Text::Split(Text::ToLower(english), " ")) {
        // The rule is crude, but names are compared just with others cut the same way: "glass"
        // becomes "glas" on both sides.
        if (word.ends_with("ies")) {
            word.replace(word.size() - 3, 3, "y");
        } else if (word.ends_with('s')) {
            word.pop_back();
        }
        bare += word + " ";
    }
    return bare;
}

}

TEST(FixedTexts, OneChineseNameHasOneEnglishName)
{
    constexpr int kFirstMode = 21300, kLastMode = 21339; // what opens at a level
    constexpr size_t kItemName = 6; // a column
    const Dict<std::string, std::string> tables = ReadPlainTables();
    const auto rows = [](std::string_view text) {
        std::vector<std::vector<std::string>> cells;
        for (const std::string& line : Text::Split(text, "\n", true)) {
            cells.push_back(Text::Split(line, "\t"));
        }
        return cells;
    };
    std::set<int> ids;
    for (const auto& item : rows(tables.Get("tableItem"))) {
        // The cell holds the id of the item's name among the language texts, not the name itself.
        ids.insert(item.size() > kItemName ? NumberOr(item[kItemName]) : 0);
    }
    std::map<std::string, std::string> chinese; // by id
    std::set<std::string> names;
    for (const auto& text : rows(tables.Get("mutiLanguageTable_CN"))) {
        const int id = NumberOr(text[0]);
        chinese[text[0]] = text[1];
        if (ids.contains(id) || (id >= kFirstMode && id <= kLastMode)) {
            names.insert(text[1]);
        }
    }
    std::map<std::string, std::set<std::string>> english;
    // Needs the Chinese texts gathered above, which turn an id into the name that its English is
    // filed under.
    for (const auto& text : rows(tables.Get("mutiLanguageTable_EN"))) {
        english[chinese[text[0]]].insert(BareName(text[1]));
    }
    for (const std::string& path : Files::ListContent("languages/fixed")) {
        for (const auto& text : rows(path.ends_with("/names.txt") ? "" : *Files::ReadContent(path))) {
            english[text[0]].insert(BareName(text[1])); // the file left out makes names of players
        }
    }
    names.erase("强化"); // what is done to equipment, and a magic stone
    names.erase("魔法石"); // on small buttons just "Stones"
    names.erase("柴柴碎片"); // shorter on a tag
    // Guards against a wrong column or range, which would leave few names to compare and let the
    // loop pass.
    EXPECT_GT(names.size(), 500u);
    for (const std::string& name : names) {
        const std::vector<std::string> all(english[name].begin(), english[name].end());
        // No English at all fails here just as two different names do.
        EXPECT_EQ(all.size(), 1u) << name << ": " << Text::Join(all, "| ");
    }
}
