/*
 * Keeps what the invented players say and are called in Chinese, and turns it into the language of
 * whoever reads it. The lists below and the tables of robots and guilds fill three dictionaries
 * once, and a text is looked up in them as a whole. A person's text that equals a saying gets an
 * invisible mark from `AsTyped`, so that the lookup misses it and only the mark comes off. Typed
 * texts therefore have to pass through `AsTyped` before they are kept, and kept ones through
 * `Translate` or `Wording` before they are shown.
 */
#include "standin/social/chat/Sayings.h"

#include "settings/GameConfige.h"
#include "standin/Rules.h"
#include "tables/battle/AIFormationTables.h"
#include "tables/social/WordTables.h"
#include "util/text/FixedText.h"

#include <map>
#include <optional>

namespace {

constexpr std::string_view kLanguage = "language";
constexpr std::string_view kTyped = "\u2060"; // ends a person's text that is also a saying; it has no width

// Only views: whoever builds one from temporary strings must have it copied before they are gone.
struct Saying {
    std::string_view chinese, english, traditional;
};
// A line is found by its exact Chinese or English text, punctuation included. Changing a Chinese
// text here leaves those already kept without a wording, and each sample post and comment in
// `MomentAnswers.cpp` needs its row here.
constexpr Saying kSayings[] = {
    // in the open channels
    { "有人一起打首领吗？", "Anybody for the boss?", "有人一起打首領嗎？" },
    { "我的狮子又松手了", "My lion let go of the rope again", "我的獅子又鬆手了" },
    { "先剪绳子还是先打板子？", "Ropes first or boards first?", "先剪繩子還是先打板子？" },
    { "剪绳子，永远先剪绳子。", "Cut the rope. Always the rope.", "剪繩子，永遠先剪繩子。" },
    { "今天的云好软", "The clouds are so soft today", "今天的雲好軟" },
    { "终于三颗星了！", "Three stars at last!", "終於三顆星了！" },
    { "我的乌龟挂了一整局，一下都没动", "My turtle hung there all game and never moved",
        "我的烏龜掛了一整局，一下都沒動" },
    { "谁把河马放在最上面的？", "Who put a hippo on the top board?", "誰把河馬放在最上面的？" },
    { "谁有多的小绵羊卡片？", "Any spare sheep cards?", "誰有多的小綿羊卡片？" },
    { "刚升级，手还在抖", "Just levelled up. My paws still shake", "剛升級，手還在抖" },
    { "下一局一定赢", "The next one is mine", "下一局一定贏" },
    { "又差一根绳子……", "One rope short again…", "又差一根繩子……" },
    { "小猪真会扔！", "That pig can throw!", "小豬真會扔！" },
    { "varo记得来！", "Don't miss the city war!", "varo記得來！" },
    { "我先去吃饭，别剪我的绳子", "Off to eat. Hands off my ropes", "我先去吃飯，別剪我的繩子" },
    { "请友善聊天，别剪别人的绳子。", "Be kind. Cut no ropes in here.", "請友善聊天，別剪別人的繩子。" },
    // to each other
    { "好呀！", "Sure!", "好呀！" },
    { "等等，我还挂着呢。", "Hang on, I'm hanging.", "等等，我還掛著呢。" },
    { "等我打完这一局", "Let me finish this duel", "等我打完這一局" },
    { "哈哈，好！", "Haha, okay!", "哈哈，好！" },
    // posts and comments
    { "真不错", "Lovely!", "真不錯" },
    { "挂了十一个回合，手都软了。", "Hung on for eleven rounds. My arms are noodles.", "掛了十一個回合，手都軟了。" },
    { "佩服！", "Respect!", "佩服！" },
    { "有人知道第九关的气球怎么打吗？", "How do you beat the balloons of stage nine?",
        "有人知道第九關的氣球怎麼打嗎？" },
    { "先打最低的那个", "Take the lowest one first", "先打最低的那個" },
    { "又来了两只，绳子要不够用了！", "Two new ones. We are running out of rope!", "又來了兩隻，繩子要不夠用了！" },
    { "太可爱了！", "So cute!", "太可愛了！" },
    { "先睡一觉，再去对战。", "Nap first, duel later.", "先睡一覺，再去對戰。" },
    { "有道理。", "Wise words.", "有道理。" },
    { "今天的全家福，谁都没掉下去！", "Today's family picture: nobody fell off!", "今天的全家福，誰都沒掉下去！" },
    { "毛茸茸的！", "So fluffy!", "毛茸茸的！" },
    { "今天学会一招：先剪最细的那根。", "Learned a trick today: cut the thinnest rope first.",
        "今天學會一招：先剪最細的那根。" },
    { "学到了！", "Good to know!", "學到了！" },
    { "谁看见我的毛线球了？", "Has anybody seen my ball of yarn?", "誰看見我的毛線球了？" },
    { "在树上。", "It's up the tree.", "在樹上。" },
    { "新队形挂好了，谁来试试？", "A new formation is up. Who dares?", "新隊形掛好了，誰來試試？" },
    { "我来！", "Me!", "我來！" },
    { "雨停了，云还是湿的。", "The rain is over. The clouds are still wet.", "雨停了，雲還是濕的。" },
    { "小心手滑。", "Mind your grip.", "小心手滑。" },
    { "差一点就三颗星……", "So close to three stars…", "差一點就三顆星……" },
    { "下次一定！", "Next time!", "下次一定！" },
    { "河马减肥，第一天。", "Day one of the hippo's diet.", "河馬減肥，第一天。" },
    { "加油！", "You can do it!", "加油！" },
    { "攒了一周金币，换了顶帽子。", "Saved coins for a week and bought a hat.", "攢了一週金幣，換了頂帽子。" },
    { "真好看！", "Suits you!", "真好看！" },
    // guilds
    { "云上人家", "Cloud Folk", "雲上人家" },
    { "攀绳骑士", "Rope Riders", "攀繩騎士" },
    { "毛线联盟", "Yarn League", "毛線聯盟" },
    { "瞌睡爪子", "Sleepy Paws", "瞌睡爪子" },
    { "南瓜小队", "Pumpkin Squad", "南瓜小隊" },
    { "今天打结", "Knot Today", "今天打結" },
    { "每天建设，周三周日一起打俱乐部战！", "Build daily. Guild war on Wednesday and Sunday!",
        "每天建設，週三週日一起打公會戰！" },
    { "每天建设，周三周日一起打公会战！", "Build daily. Guild war on Wednesday and Sunday!",
        "每天建設，週三週日一起打公會戰！" }, // as earlier versions kept it
    { "大家挂在一起。", "We hang together.", "大家掛在一起。" },
    { "毛线管够，欢迎新人。", "Plenty of yarn. Newcomers welcome.", "毛線管夠，歡迎新人。" },
    { "先打盹，再打仗。", "Naps first, battles later.", "先打盹，再打仗。" },
    { "南瓜熟了就开饭。", "Dinner is when the pumpkins are ripe.", "南瓜熟了就開飯。" },
    { "系好绳子，我们缺人手！", "Tie in, we need fighters!", "繫好繩子，我們缺人手！" },
    { "成员,精英,长老,副会长,会长", "Member,Elite,Elder,Deputy,Leader", "成員,精英,長老,副會長,會長" },
    // before a friendly duel
    { "有一方没赶上，这局取消", "One of you couldn't make it. The duel is off", "有一方沒趕上，這局取消" },
    // the guild's boss
    { "今天的次数用完了", "No fights are left today", "今天的次數用完了" },
    // the cup
    { "你晋级了！", "You go through!", "你晉級了！" },
    { "这一届到此为止", "That was this cup for you", "這一屆到此為止" },
    { "你进了决赛！", "You are in the final!", "你進了決賽！" },
    { "周日还有季军赛", "On Sunday you play for third place", "週日還有季軍賽" },
    { "你是季军！", "You are third!", "你是季軍！" },
    { "你是第四名", "You are fourth", "你是第四名" },
    { "你是冠军！", "You are the champion!", "你是冠軍！" },
    { "你是亚军！", "You are second!", "你是亞軍！" },
};

/// Every other invented player takes his name from the second lists.
constexpr Saying kFirstHalves[][5]
    = { { { "打盹", "Sleepy", "打盹" }, { "快乐", "Jolly", "快樂" }, { "勇敢", "Brave", "勇敢" },
            { "迷路", "Lost", "迷路" }, { "贪吃", "Hungry", "貪吃" } },
          { { "打盹", "Sleepy", "打盹" }, { "快乐", "Jolly", "快樂" }, { "勇敢", "Brave", "勇敢" },
              { "头晕", "Dizzy", "頭暈" }, { "小小", "Tiny", "小小" } } };
// The outer index goes with that of `kFirstHalves`. The halves are joined without a space, as in
// "打盹的团子" and "SleepyMochi". The two lists share some first halves but no second one, which keeps
// their names apart.
constexpr Saying kSecondHalves[][6]
    = { { { "的团子", "Mochi", "的糰子" }, { "的云朵", "Puff", "的雲朵" }, { "的南瓜", "Pumpkin", "的南瓜" },
            { "的毛线", "Yarn", "的毛線" }, { "的布丁", "Pudding", "的布丁" }, { "的石头", "Pebble", "的石頭" } },
          { { "的豆子", "Bean", "的豆子" }, { "的白云", "Cloud", "的白雲" }, { "的手套", "Mitten", "的手套" },
              { "的绳结", "Knot", "的繩結" }, { "的水獭", "Otter", "的水獺" }, { "的李子", "Plum", "的李子" } } };

/// What may follow a name.
constexpr Saying kEndings[] = { {}, { Sayings::kPraise, " is the strongest! {0}", " 戰力第一！{0}" },
    { " No.1! {0}", " No.1! {0}", " No.1! {0}" } }; // as earlier versions kept it

using Dictionary = std::map<std::string, std::string, std::less<>>;

// The keys of `toEnglish` are Chinese, those of `toChinese` English, and `toTraditional` has both.
// The maps own their strings, since many entries are put together at run time.
struct Dictionaries {
    Dictionary toChinese, toEnglish, toTraditional;

    Dictionaries()
    {
        for (const Saying& saying : kSayings) {
            Add(saying);
        }
        // Every possible name goes in with each ending, 2 * 5 * 6 * 3 = 180 entries. The first
        // ending is empty and gives the bare name; the others are needed because a name with
        // praise behind it is looked up as one text.
        for (size_t list = 0; list < std::size(kFirstHalves); ++list) {
            for (const Saying& first : kFirstHalves[list]) {
                for (const Saying& second : kSecondHalves[list]) {
                    for (const Saying& end : kEndings) {
                        // The three formatted strings live until `Add` returns, and it has copied
                        // them by then.
                        Add({ Format("{0}{1}{2}", first.chinese, second.chinese, end.chinese),
                            Format("{0}{1}{2}", first.english, second.english, end.english),
                            Format("{0}{1}{2}", first.traditional, second.traditional, end.traditional) });
                    }
                }
            }
        }
        const auto addNamed = [this](const std::string& chinese) { // of the robots
            Add({ chinese, Util::FixedEnglish(chinese), Util::FixedTraditional(chinese) });
        };
        for (const DataServerNames& robot : Rules::Rows<TableServerNames>()) {
            addNamed(robot.name);
        }
        for (const DataAIGuild& guild : Rules::Rows<TableAIGuild>()) {
            addNamed(guild.name);
        }
    }

    // `emplace` leaves an existing key alone, so the earlier row wins. Two rows share "Build
    // daily. Guild war on Wednesday and Sunday!", and that English text turns into the Chinese of
    // the upper one. The order of rows with a common text therefore matters.
    void Add(const Saying& saying)
    {
        const std::string chinese(saying.chinese), english(saying.english), traditional(saying.traditional);
        toChinese.emplace(english, chinese); // earlier versions kept some lines and names in English
        toEnglish.emplace(chinese, english);
        toTraditional.emplace(chinese, traditional);
        toTraditional.emplace(english, traditional);
    }
};

const Dictionaries& All()
{
    // Built at the first call and not again, so the tables of robots and guilds must be loaded by
    // then, and rows that come later get no wording.
    static const Dictionaries kAll;
    return kAll;
}

const Dictionary& DictionaryFor(const Player& reader)
{
    // Any number other than these two reads Chinese.
    switch (static_cast<LanguageType>(reader.Int(kLanguage))) {
    case LanguageType::ENGLISH:
        return All().toEnglish;
    case LanguageType::中文正體:
        return All().toTraditional;
    default:
        return All().toChinese;
    }
}

// Takes off one mark at most. A text without it comes back as it is.
std::string_view Plain(std::string_view text)
{
    return text.ends_with(kTyped) ? text.substr(0, text.size() - kTyped.size()) : text;
}

// A saying "好呀！" becomes "Sure!" for an English reader. The same words typed by a person carry the
// mark, aren't found, and come back as "好呀！" without it. The result is a view into either the
// dictionary or `text`, so `text` has to outlive it.
std::string_view Turned(const Dictionary& dictionary, std::string_view text)
{
    const auto wording = dictionary.find(text);
    return wording == dictionary.end() ? Plain(text) : wording->second;
}

/// Nothing when there is nothing to turn: most replies are large and have no such words.
std::optional<ActionParam> Turned(const Dictionary& dictionary, const ActionParam& values)
{
    // `values` is being walked through and stays untouched; the first change copies it, and later
    // changes go into that copy.
    std::optional<ActionParam> turned;
    const auto set = [&](std::string_view name, auto value) {
        if (!turned) {
            turned = values;
        }
        turned->Set(std::string(name), std::move(value));
    };
    values.Foreach([&](std::string_view name, const ActionParam::Value& value) {
        if (const auto text = std::get_if<std::string>(&value)) {
            // The wording also differs when only the mark was taken off, so marked texts are
            // replaced here too.
            if (const std::string_view wording = Turned(dictionary, std::string_view(*text)); wording != *text) {
                set(name, std::string(wording));
            }
        } else if (const auto list = std::get_if<ActionParam::List>(&value)) {
            // Records are turned by the same function, which reaches lists inside lists. The list
            // is copied at the first record that changes; the others keep their places in that
            // copy.
            std::optional<ActionParam::List> records;
            for (size_t i = 0; i < list->size(); ++i) {
                if (std::optional<ActionParam> record = Turned(dictionary, (*list)[i])) {
                    records = records ? std::move(records) : *list;
                    (*records)[i] = std::move(*record);
                }
            }
            if (records) {
                set(name, std::move(*records));
            }
        }
        return true;
    });
    return turned;
}

}

std::string Sayings::InventedName(int number)
{
    // The lowest bit picks the list and the rest picks the pair. For 13 that is list 1 and pair 6,
    // which gives halves 6 % 5 = 1 and 6 % 6 = 0: "快乐的豆子". The names repeat from 60 on, and a
    // negative number would index outside the lists.
    const auto list = static_cast<size_t>(number % 2), pair = static_cast<size_t>(number / 2);
    // 5 and 6 share no factor, so that 30 pairs all differ.
    return Format("{0}{1}", kFirstHalves[list][pair % 5].chinese, kSecondHalves[list][pair % 6].chinese);
}

std::string Sayings::FirstName(int id, LanguageType language)
{
    // Both kinds of Chinese write "玩家" alike, so two forms are enough: player 7 is "Player7" or
    // "玩家7".
    return Format(language == LanguageType::ENGLISH ? "Player{0}" : "玩家{0}", id);
}

std::string Sayings::FirstName(const Player& player)
{
    return FirstName(player.id, static_cast<LanguageType>(player.Int(kLanguage)));
}

void Sayings::SetLanguage(Player& reader, int language)
{
    reader.Set(kLanguage, language);
    const std::string name = reader.Name();
    // The name may be in either form, whatever language was set before, so it is compared with
    // both. A name that matches neither was chosen by the player and stays.
    if (name == FirstName(reader.id, LanguageType::ENGLISH) || name == FirstName(reader.id, LanguageType::中文简体)) {
        reader.Set("player_name", FirstName(reader.id, static_cast<LanguageType>(language)));
    }
}

std::string Sayings::AsTyped(std::string text)
{
    // Between them the keys of these two hold every Chinese and English wording. Traditional
    // wordings are nobody's key, so a person's text in them can't be turned and needs no mark. Nor
    // does a text that already ends in the mark get a second one.
    if (All().toEnglish.contains(text) || All().toChinese.contains(text)) {
        text += kTyped;
    }
    return text;
}

void Sayings::Translate(const Player& reader, ActionParam& values)
{
    // Without a change the values stay as they are and nothing is copied.
    if (std::optional<ActionParam> turned = Turned(DictionaryFor(reader), values)) {
        values = std::move(*turned);
    }
}

std::string Sayings::Wording(const Player& reader, std::string text)
{
    // The view may point into the parameter `text`, so it is copied into a string before that
    // goes.
    return std::string(Turned(DictionaryFor(reader), text));
}

bool Sayings::Reads(std::string_view text, std::string_view wording)
{
    // The kept text may be Chinese or English, so it is tried as it is and through all three
    // dictionaries: a kept "好呀！" reads like "Sure!" by way of `toEnglish`. A marked text is in
    // none of them and matches only its own words. The mark is ignored on both sides.
    return std::ranges::any_of(std::initializer_list<std::string_view> { text, Turned(All().toEnglish, text),
                                   Turned(All().toChinese, text), Turned(All().toTraditional, text) },
        [plain = Plain(wording)](std::string_view each) { return Plain(each) == plain; });
}

bool Sayings::IsCalled(const Player& player, std::string_view name)
{
    const std::string own = player.Name();
    // An invented player answers to his name in each language. A person's name has to match
    // literally, even if it happens to be one of the sayings.
    return player.IsInvented() ? Reads(own, name) : Plain(own) == Plain(name);
}
