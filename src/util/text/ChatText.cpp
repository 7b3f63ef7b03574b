/*
 * Builds and reads the small texts of the chat, describes what a unit chest holds and gives chat
 * lines their badge. A guild invitation leaves as five parts and comes back through the same
 * separator, so the writer and the reader must agree on the order. System-written lines leave as a
 * language id with its fillings. Offers are cut at "&" and then at "#", and a broken one throws,
 * while a broken card is logged and gives null. The chest text turns the rates of the chest and
 * the grade into expected counts, then picks a wording by chest id.
 */
#include "util/text/ChatText.h"

#include "base/Numbers.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "features/Giftpack.h"
#include "tables/modes/RescueTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIHelp.h"
#include "util/GuildSkill.h"
#include "util/Jumps.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TableText.h"

#include <cmath>
#include <stdexcept>

namespace {

// Stands between the parts of an invitation. The reader first shortens it to a single "&" and
// splits there.
constexpr std::string_view kCardSeparator = "&&&";
constexpr int kMoreMembers = 5; // the guild skill that makes room for them

/// Kinds of chat lines that the game writes itself.
enum ChatType {
    // These numbers choose the texts and badges below, and the system lines are tested as ranges,
    // so a new value inside 12 to 14 or 101 to 105 takes on their look.
    kReplay = 3,
    kRelexBattle = 5,
    kFireBattle = 6,
    kRedPacket = 7,
    kArcadeBattle = 10,
    kFirstSystemLine = 12, // speakers, the world boss, the arena
    kLastSystemLine = 14,
    kFirstNotice = 101, // what players have reached
    kAchievement = 104,
    kLastNotice = 105,
};

constexpr Color kRed { 1, 0, 0 };
constexpr Color kInvitation = Color::Hex(0xFF00ED);

/// The place of the player's guild in the ranking, 0 without one.
int GuildRank(int guildId)
{
    // The dictionary's key plays no part: the guild is found by the id inside the entry.
    for (const auto& [id, guild] : PlayerGuild::Instance().guildRankDic) {
        if (guild->id == guildId) {
            return guild->index;
        }
    }
    return 0;
}

/// How many units of a quality a chest holds on average.
int ExpectedUnits(const DataUnitChest& chest, const DataChampionConfig& group, int quality, bool ignoreGroup)
{
    struct Rates {
        float quality, actor, board;
    };
    // A quality other than 5 and 4 counts as the lowest, whose share is what the other two leave:
    // with 0.02 and 0.18 it is 0.8.
    const Rates rates = quality == 5 ? Rates { chest.SSR_Rate, group.SSR_rate_actor, group.SSR_rate_board }
        : quality == 4               ? Rates { chest.SR_Rate, group.SR_rate_actor, group.SR_rate_board }
                       : Rates { 1 - chest.SR_Rate - chest.SSR_Rate, group.R_rate_actor, group.R_rate_board };
    const auto term = [&](float rate, size_t units) {
        // The casts keep the division by 3 from being a whole-number one. With a share of 0.5, a
        // rate of 0.1, 4 units, 6 draws and both multipliers at 1, this gives 0.5 * 0.1 * 4 * 6 /
        // 3 * 3 = 1.2.
        return rates.quality * rate * static_cast<float>(units) * static_cast<float>(chest.times) / 3
            * static_cast<float>(chest.multi) * group.DivideRate * 3;
    };
    const int groupId = static_cast<int>(group.id);
    Ints otherActors, otherBoards; // apart: an animal and a board may have the same id
    const size_t actors = TableAnimals::Instance().GetQualityAnimals(quality, groupId, otherActors, ignoreGroup).size();
    const size_t boards = TableBoards::Instance().GetQualityBoards(quality, groupId, otherBoards, ignoreGroup).size();
    // Animals and boards are added as fractions first, so that two small parts can still make a
    // whole unit.
    return ToInt(term(rates.actor, actors) + term(rates.board, boards));
}

std::string GroupText(int bigGroup)
{
    static constexpr const char* kNames[]
        = { "木头段位", "白银段位", "黄金段位", "翡翠段位", "大师段位", "冠军段位", "水晶段位", "王者段位" };
    // Groups count from 1. For 0 the cast wraps to a huge number, so the one comparison below
    // catches both ends, and the group's number is shown instead of a name.
    const auto place = static_cast<size_t>(bigGroup - 1);
    return place < std::size(kNames) ? Util::FixedText(kNames[place]) : ToText(bigGroup);
}

// Reads one offer of at least nine fields; further ones are ignored. Throws for too few fields or
// an unreadable number.
Ptr<Giftpack> ReadGift(std::string_view text)
{
    const std::vector<std::string> fields = Text::Split(text, "#");
    if (fields.size() < 9) {
        throw std::invalid_argument(Format("not a gift: {0}", text));
    }
    const auto time = ParseNumber<int64_t>(fields[7]);
    if (!time) {
        throw std::invalid_argument(Format("not a time: {0}", fields[7]));
    }
    auto gift = MakePtr<Giftpack>();
    // An empty price gives an empty list, on which `at` throws; the purchase id below works the
    // same way.
    gift->_价格RMB = Util::GetArticle_Float(fields[0]).at(0);
    gift->_描述 = fields[1];
    gift->_显示折扣 = fields[2];
    gift->_有DontShow按钮 = fields[3] == "1";
    gift->_标题 = fields[4];
    gift->_礼包内容 = fields[5];
    gift->_结算时强制弹出 = fields[6] == "1";
    gift->_限时 = *time;
    gift->purchaseID = Util::GetArticle_Int(fields[8]).at(0);
    return gift;
}

}

namespace Util {

std::string GetGuildCardInfoStr(std::string_view content, std::string_view trueStr)
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    if (!guild || guild->id < 1) {
        return std::string(content);
    }
    // The order is the format: `GetGuildCardInfo` reads the two texts first and then rank, members
    // and added places by position.
    const std::string parts[] = { std::string(content), std::string(trueStr), ToText(GuildRank(guild->id)),
        ToText(guild->members.size()), ToText(ToInt(GetGuildSkillAttribute(kMoreMembers))) };
    return Text::Join(parts, kCardSeparator);
}

Ptr<GuildCardInfo> GetGuildCardInfo(std::string_view contents)
{
    if (contents.empty()) {
        return nullptr;
    }
    const std::vector<std::string> parts = Text::Split(Text::Replace(contents, kCardSeparator, "&"), "&");
    std::optional<int> numbers[3];
    // Starts after the two texts. If the parts run out, the remaining numbers stay unset and the
    // card is refused below: "hi&&&hi&&&3&&&20&&&5" gives rank 3, 20 members and 5 more places,
    // but without the last part there is no card.
    for (size_t i = 0; i < std::size(numbers) && parts.size() > i + 2; ++i) {
        numbers[i] = ParseNumber<int>(parts[i + 2]);
    }
    if (!numbers[0] || !numbers[1] || !numbers[2]) {
        Log::Error("错误的卡");
        return nullptr;
    }
    // Only the fields that travel in the text are set; the guild's id, name, icon and level keep
    // their defaults.
    auto card = MakePtr<GuildCardInfo>();
    card->content = parts[0];
    card->trueStr = parts[1];
    card->rank = *numbers[0];
    card->member = *numbers[1];
    card->extraParam = *numbers[2];
    return card;
}

// Type 3 with "a" and "b" gives "10231,a,b". A type without a text here gives an empty string. The
// contents come by value, since two of the types change them.
std::string FormatChat(int type, std::vector<std::string> contents)
{
    int text = 0;
    switch (type) {
    case kReplay:
        text = 10231;
        break;
    case kRelexBattle:
        text = 20338;
        break;
    case kFireBattle:
        text = 20339;
        break;
    case kRedPacket:
        text = 10228;
        break;
    case kArcadeBattle:
        text = 20649;
        // Today's mode takes the first place in the player's own language, so the caller must pass
        // at least one entry; `at` throws otherwise.
        contents.at(0) = GetLanguageStr(GetTodayGameType()->name_id);
        break;
    case kAchievement:
        text = 10232;
        // A literal placeholder, sent as the last filling.
        contents.emplace_back("{0}");
        break;
    default:
        return "";
    }
    return ToText(text) + "," + Text::Join(contents, ",");
}

void FormatChatPrefab(int type, Node& line)
{
    int caption = 0;
    // With the caption 0 this is the state for types without a badge: an empty label and a
    // transparent colour. Both are written at the end in all cases, so they replace what the line
    // had.
    Color colour { 0, 0, 0, 0 };
    const bool isSystemLine
        = (type >= kFirstSystemLine && type <= kLastSystemLine) || (type >= kFirstNotice && type <= kLastNotice);
    if (isSystemLine) {
        caption = 10226;
        colour = Color::Hex(0x2D48FF);
        UIHelp::UpdateSpriteColor(line, "name/Sp_NameBg", Color::Hex(0xFF9E00));
        // A line may have either of these grounds, so a missing one is skipped.
        for (const char* ground : { "Sprite/bg", "Sprite/FR_Emotion/bg" }) {
            if (line.Find(ground)) {
                UIHelp::UpdateSprite(line, ground, "UI_NewStyle_Chat_TalkBg_S");
            }
        }
    } else if (type == kReplay) {
        caption = 10227;
        colour = Color::Hex(0x27C600);
    } else if (type == kRelexBattle || type == kFireBattle || type == kArcadeBattle) {
        caption = type == kRelexBattle ? 20341 : type == kFireBattle ? 20340 : 20651;
        colour = kInvitation;
    } else if (type == kRedPacket) {
        caption = 10224;
        colour = kRed;
    }
    UIHelp::UpdateLabelText(line, "Sprite/LB_Type", caption == 0 ? "" : GetLanguageStr(caption));
    UIHelp::UpdateSpriteColor(line, "Sprite/SP_TypeColor", colour);
}

std::vector<Ptr<Giftpack>> GetStrToGiftList(std::string_view str)
{
    std::vector<Ptr<Giftpack>> gifts;
    for (const std::string_view text : Text::SplitViews(str, '&')) {
        // Tests the whole text: no text means no offers, but an empty piece between two "&" still
        // reaches `ReadGift` and throws, which loses the entire list.
        if (!str.empty()) {
            gifts.push_back(ReadGift(text));
        }
    }
    return gifts;
}

int CoinsInChest(const DataUnitChest& chest, const DataChampionConfig& grade)
{
    // The middle of the grade's range. Multipliers of 1 and 2 with a base of 25 give 37.5, rounded
    // up to 38.
    const float factor = (grade.min_banana_award_multi + grade.max_banana_award_multi) / 2;
    return ToInt(std::ceil(factor * static_cast<float>(chest.banana_base_award)));
}

std::string GetChestIntorText(const DataUnitChest& chestData, const DataChampionConfig& groupData, int ChestID)
{
    constexpr int kFirstChest = 1001;
    constexpr int kFirstText = 392001;
    constexpr int kWithBest = 1000; // the text that also names the best quality
    constexpr int kAnyGroup = 1008;
    // Chest 1003 has the text 392003, and 393003 when the best quality is named too.
    const int text = kFirstText + ChestID - kFirstChest;
    const bool anyGroup = ChestID == kAnyGroup;
    const auto groups = TableChampionConfig::Instance().Values();
    // The more units a grade has opened, the rarer is each of them; the last one has them all.
    const DataChampionConfig& rates = anyGroup && !groups.empty() ? groups.back() : groupData;
    // Chest 1008 counts units regardless of grade, with the last grade's rates; the name in its
    // text is still that of `groupData`.
    const auto expected = [&](int quality) { return ExpectedUnits(chestData, rates, quality, anyGroup); };
    const std::string group = GroupText(groupData.big_group_id);
    const int r = expected(3);
    const int sr = expected(4);
    const int ssr = expected(5);
    switch (ChestID) {
    case 1001:
    case 1002:
        // The best quality is named only if at least one such unit is expected. Fillings run from
        // the best quality down, after the grade's name.
        return sr > 0 ? Format(GetLanguageStr(text + kWithBest), group, sr, r) : Format(GetLanguageStr(text), group, r);
    case 1003:
    case 1004:
    case 1008:
    case 1009:
        return ssr > 0 ? Format(GetLanguageStr(text + kWithBest), group, ssr, sr, r)
                       : Format(GetLanguageStr(text), group, sr, r);
    case 1007:
        return Format(GetLanguageStr(text), group, r);
    case 1010:
        return GetLanguageStr(chestData.des_id);
    default:
        return "";
    }
}

}
