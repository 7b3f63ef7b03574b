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

constexpr std::pair<std::string_view, std::string_view> kEnglish[] = {
    // in the open channels
    { "有人一起打首领吗？", "Anybody for the boss?" },
    { "我的狮子又松手了", "My lion let go of the rope again" },
    { "先剪绳子还是先打板子？", "Ropes first or boards first?" },
    { "剪绳子，永远先剪绳子。", "Cut the rope. Always the rope." },
    { "今天的云好软", "The clouds are so soft today" },
    { "终于三颗星了！", "Three stars at last!" },
    { "我的乌龟挂了一整局，一下都没动", "My turtle hung there all game and never moved" },
    { "谁把河马放在最上面的？", "Who put a hippo on the top board?" },
    { "谁有多的小绵羊卡片？", "Any spare sheep cards?" },
    { "刚升级，手还在抖", "Just levelled up. My paws still shake" },
    { "下一局一定赢", "The next one is mine" },
    { "又差一根绳子……", "One rope short again…" },
    { "小猪真会扔！", "That pig can throw!" },
    { "varo记得来！", "Don't miss the city war!" },
    { "我先去吃饭，别剪我的绳子", "Off to eat. Hands off my ropes" },
    { "请友善聊天，别剪别人的绳子。", "Be kind. Cut no ropes in here." },
    // to each other
    { "好呀！", "Sure!" },
    { "等等，我还挂着呢。", "Hang on, I'm hanging." },
    { "等我打完这一局", "Let me finish this duel" },
    { "哈哈，好！", "Haha, okay!" },
    // posts and comments
    { "真不错", "Lovely!" },
    { "挂了十一个回合，手都软了。", "Hung on for eleven rounds. My arms are noodles." },
    { "佩服！", "Respect!" },
    { "有人知道第九关的气球怎么打吗？", "How do you beat the balloons of stage nine?" },
    { "先打最低的那个", "Take the lowest one first" },
    { "又来了两只，绳子要不够用了！", "Two new ones. We are running out of rope!" },
    { "太可爱了！", "So cute!" },
    { "先睡一觉，再去对战。", "Nap first, duel later." },
    { "有道理。", "Wise words." },
    { "今天的全家福，谁都没掉下去！", "Today's family picture: nobody fell off!" },
    { "毛茸茸的！", "So fluffy!" },
    { "今天学会一招：先剪最细的那根。", "Learned a trick today: cut the thinnest rope first." },
    { "学到了！", "Good to know!" },
    { "谁看见我的毛线球了？", "Has anybody seen my ball of yarn?" },
    { "在树上。", "It's up the tree." },
    { "新队形挂好了，谁来试试？", "A new formation is up. Who dares?" },
    { "我来！", "Me!" },
    { "雨停了，云还是湿的。", "The rain is over. The clouds are still wet." },
    { "小心手滑。", "Mind your grip." },
    { "差一点就三颗星……", "So close to three stars…" },
    { "下次一定！", "Next time!" },
    { "河马减肥，第一天。", "Day one of the hippo's diet." },
    { "加油！", "You can do it!" },
    { "攒了一周金币，换了顶帽子。", "Saved coins for a week and bought a hat." },
    { "真好看！", "Suits you!" },
    // guilds
    { "云上人家", "Cloud Folk" },
    { "攀绳骑士", "Rope Riders" },
    { "毛线联盟", "Yarn League" },
    { "瞌睡爪子", "Sleepy Paws" },
    { "南瓜小队", "Pumpkin Squad" },
    { "今天打结", "Knot Today" },
    { "每天建设，周三周日一起打俱乐部战！", "Build daily. Guild war on Wednesday and Sunday!" },
    { "每天建设，周三周日一起打公会战！",
        "Build daily. Guild war on Wednesday and Sunday!" }, // as earlier versions kept it
    { "大家挂在一起。", "We hang together." },
    { "毛线管够，欢迎新人。", "Plenty of yarn. Newcomers welcome." },
    { "先打盹，再打仗。", "Naps first, battles later." },
    { "南瓜熟了就开饭。", "Dinner is when the pumpkins are ripe." },
    { "系好绳子，我们缺人手！", "Tie in, we need fighters!" },
    { "成员,精英,长老,副会长,会长", "Member,Elite,Elder,Deputy,Leader" },
    // before a friendly duel
    { "有一方没赶上，这局取消", "One of you couldn't make it. The duel is off" },
    // the guild's boss
    { "今天的次数用完了", "No fights are left today" },
    // the cup
    { "你晋级了！", "You go through!" },
    { "这一届到此为止", "That was this cup for you" },
    { "你进了决赛！", "You are in the final!" },
    { "周日还有季军赛", "On Sunday you play for third place" },
    { "你是季军！", "You are third!" },
    { "你是第四名", "You are fourth" },
    { "你是冠军！", "You are the champion!" },
    { "你是亚军！", "You are second!" },
};

struct Half {
    const char *chinese, *english;
};
/// Every other invented player takes his name from the second lists.
constexpr Half kFirstHalves[][5]
    = { { { "打盹", "Sleepy" }, { "快乐", "Jolly" }, { "勇敢", "Brave" }, { "迷路", "Lost" }, { "贪吃", "Hungry" } },
          { { "打盹", "Sleepy" }, { "快乐", "Jolly" }, { "勇敢", "Brave" }, { "头晕", "Dizzy" }, { "小小", "Tiny" } } };
constexpr Half kSecondHalves[][6] = { { { "的团子", "Mochi" }, { "的云朵", "Puff" }, { "的南瓜", "Pumpkin" },
                                          { "的毛线", "Yarn" }, { "的布丁", "Pudding" }, { "的石头", "Pebble" } },
    { { "的豆子", "Bean" }, { "的白云", "Cloud" }, { "的手套", "Mitten" }, { "的绳结", "Knot" }, { "的水獭", "Otter" },
        { "的李子", "Plum" } } };

using Dictionary = std::map<std::string, std::string, std::less<>>;

struct Dictionaries {
    Dictionary toChinese, toEnglish;

    Dictionaries()
    {
        for (const auto& [chinese, english] : kEnglish) {
            Add(std::string(chinese), std::string(english));
        }
        for (size_t list = 0; list < std::size(kFirstHalves); ++list) {
            for (const Half& first : kFirstHalves[list]) {
                for (const Half& second : kSecondHalves[list]) {
                    const std::string chinese = std::string(first.chinese) + second.chinese,
                                      english = std::string(first.english) + second.english;
                    Add(chinese, english);
                    Add(chinese + Sayings::kPraise, english + Sayings::kPraise);
                }
            }
        }
        for (const DataServerNames& robot : Rules::Rows<TableServerNames>()) {
            Add(robot.name, std::string(Util::FixedEnglish(robot.name)));
        }
        for (const DataAIGuild& guild : Rules::Rows<TableAIGuild>()) { // of the robots
            Add(guild.name, std::string(Util::FixedEnglish(guild.name)));
        }
    }

    void Add(const std::string& chinese, const std::string& english)
    {
        toChinese.emplace(english, chinese); // earlier versions kept some lines and names in English
        toEnglish.emplace(chinese, english);
    }
};

const Dictionaries& Both()
{
    static const Dictionaries kBoth;
    return kBoth;
}

const Dictionary& DictionaryFor(const Player& reader)
{
    const bool english = reader.Int(kLanguage) == static_cast<int>(LanguageType::ENGLISH);
    return english ? Both().toEnglish : Both().toChinese;
}

std::string_view Plain(std::string_view text)
{
    return text.ends_with(kTyped) ? text.substr(0, text.size() - kTyped.size()) : text;
}

std::string_view Turned(const Dictionary& dictionary, std::string_view text)
{
    const auto wording = dictionary.find(text);
    return wording == dictionary.end() ? Plain(text) : wording->second;
}

/// Nothing when there is nothing to turn: most replies are large and have no such words.
std::optional<ActionParam> Turned(const Dictionary& dictionary, const ActionParam& values)
{
    std::optional<ActionParam> turned;
    const auto set = [&](std::string_view name, auto value) {
        if (!turned) {
            turned = values;
        }
        turned->Set(std::string(name), std::move(value));
    };
    values.Foreach([&](std::string_view name, const ActionParam::Value& value) {
        if (const auto text = std::get_if<std::string>(&value)) {
            if (const std::string_view wording = Turned(dictionary, std::string_view(*text)); wording != *text) {
                set(name, std::string(wording));
            }
        } else if (const auto list = std::get_if<ActionParam::List>(&value)) {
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
    const auto list = static_cast<size_t>(number % 2), pair = static_cast<size_t>(number / 2);
    return std::string(kFirstHalves[list][pair % 5].chinese) // 5 and 6 share no factor, so that 30 pairs all differ
        + kSecondHalves[list][pair % 6].chinese;
}

std::string Sayings::FirstName(int id, LanguageType language)
{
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
    if (name == FirstName(reader.id, LanguageType::ENGLISH) || name == FirstName(reader.id, LanguageType::中文简体)) {
        reader.Set("player_name", FirstName(reader.id, static_cast<LanguageType>(language)));
    }
}

std::string Sayings::AsTyped(std::string text)
{
    if (Both().toEnglish.contains(text) || Both().toChinese.contains(text)) {
        text += kTyped;
    }
    return text;
}

void Sayings::Translate(const Player& reader, ActionParam& values)
{
    if (std::optional<ActionParam> turned = Turned(DictionaryFor(reader), values)) {
        values = std::move(*turned);
    }
}

std::string Sayings::Wording(const Player& reader, std::string text)
{
    return std::string(Turned(DictionaryFor(reader), text));
}

bool Sayings::Reads(std::string_view text, std::string_view wording)
{
    return std::ranges::any_of(std::initializer_list<std::string_view> { text, Turned(Both().toEnglish, text),
                                   Turned(Both().toChinese, text) },
        [plain = Plain(wording)](std::string_view each) { return Plain(each) == plain; });
}

bool Sayings::IsCalled(const Player& player, std::string_view name)
{
    const std::string own = player.Name();
    return player.IsInvented() ? Reads(own, name) : Plain(own) == Plain(name);
}
