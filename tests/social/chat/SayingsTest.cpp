/*
 * Checks how Sayings words one stored text for readers of different languages. Each test takes a
 * guest from a Counter, sets his language with SetLanguage and compares what Wording or Name then
 * returns. The language belongs to the player and stays until it is set again, so the order of
 * these calls decides what each check means.
 */
#include "standin/social/chat/Sayings.h"
#include "settings/GameConfige.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/guild/club/Guilds.h"
#include "tables/social/WordTables.h"
#include "tests/standin/Counter.h"

namespace {

// Looks for ASCII letters. The cast is needed because std::isalpha is undefined for negative
// values, which the bytes of Chinese text are where char is signed.
bool HasLatin(std::string_view text)
{
    return std::ranges::any_of(text, [](char sign) { return std::isalpha(static_cast<unsigned char>(sign)) != 0; });
}
// In UTF-8 a byte from 0xE3 up can only lead a character from U+3000 on, which covers Chinese
// signs and their punctuation. Accented Latin letters and curly quotes use lower bytes and don't
// count.
bool HasChinese(std::string_view text)
{
    return std::ranges::any_of(text, [](char sign) { return static_cast<unsigned char>(sign) >= 0xE3; });
}

}

TEST(Sayings, EveryInventedNameIsInTheLanguageOfWhoReadsIt)
{
    constexpr int kChinese = static_cast<int>(LanguageType::中文简体),
                  kEnglish = static_cast<int>(LanguageType::ENGLISH);
    Counter counter;
    Player& reader = counter.Guest(1);
    std::vector<std::string> stock;
    for (const Player& player : counter.server.GetRealm().Players()) {
        if (player.IsInvented()) {
            stock.push_back(player.Name());
        }
    }
    // Guards the loops below: with no invented players found, their names would pass unchecked.
    EXPECT_EQ(stock.size(), static_cast<size_t>(Invented::kCount));
    for (const auto& [id, guild] : Guilds::All(counter.server.GetRealm())) {
        stock.insert(stock.end(), { guild.name, guild.notice, guild.titles });
    }
    for (const DataServerNames& robot : Rules::Rows<TableServerNames>()) {
        stock.push_back(robot.name);
    }
    std::set<std::string> chinese, english;
    for (const std::string& text : stock) {
        Sayings::SetLanguage(reader, kEnglish);
        // Worded while the reader is still set to English, then handed back to him as a Chinese
        // reader, who must get the original text again.
        const std::string inEnglish = Sayings::Wording(reader, text);
        EXPECT_FALSE(HasChinese(inEnglish)) << text;
        Sayings::SetLanguage(reader, kChinese);
        EXPECT_FALSE(HasLatin(Sayings::Wording(reader, text))) << text;
        EXPECT_EQ(Sayings::Wording(reader, inEnglish), text) << "as earlier versions have kept it";
        chinese.insert(text);
        english.insert(inEnglish);
    }
    // Sets count a repeated text once on both sides. Two Chinese names with the same English
    // wording would make the English set smaller, and the way back ambiguous.
    EXPECT_EQ(english.size(), chinese.size()) << "no two share a name in one language only";
}

TEST(Sayings, TraditionalReadersGetTheirOwnLetters)
{
    Counter counter;
    Player& reader = counter.Guest(1);
    Sayings::SetLanguage(reader, static_cast<int>(LanguageType::中文正體));
    // Covers whole sentences, patterns with {0} left in place, mixed text and a name stored in
    // English. Swapping sign for sign isn't enough: the four signs of "软软考拉" become five.
    for (const auto& [written, read] : std::initializer_list<std::pair<const char*, const char*>> {
             { "有人一起打首领吗？", "有人一起打首領嗎？" }, { "快乐的云朵 战力第一！{0}", "快樂的雲朵 戰力第一！{0}" },
             { "快乐的云朵 No.1! {0}", "快樂的雲朵 No.1! {0}" }, // as earlier versions kept it
             { "软软考拉", "軟軟無尾熊" }, { "Sleepy Paws", "瞌睡爪子" } }) {
        EXPECT_EQ(Sayings::Wording(reader, written), read);
    }
}

TEST(Sayings, WhoHasChosenNoNameIsCalledInHisLanguage)
{
    Counter counter;
    Player& player = counter.Guest(1);
    const std::string before = player.Name();
    Sayings::SetLanguage(player, static_cast<int>(LanguageType::ENGLISH));
    EXPECT_FALSE(HasChinese(player.Name()));
    Sayings::SetLanguage(player, static_cast<int>(LanguageType::中文简体));
    EXPECT_EQ(player.Name(), before);
    // Until here the name followed the language and came back unchanged. Once player_name is set,
    // it must stay as typed in any language.
    player.Set("player_name", "阿毛");
    Sayings::SetLanguage(player, static_cast<int>(LanguageType::ENGLISH));
    EXPECT_EQ(player.Name(), "阿毛");
}
