/*
 * Answers questions about the running guild war and the one before from the entries that Store()
 * files in two lists. Lookups go from a list to a guild and on to its member, and give null where
 * a step finds nothing, so callers test before they read. battleType decides which of the two wars
 * the standings show and which notices are due. Rankings are sorted anew on copies at each call,
 * while the log supplies attacks and defences.
 */
#include "features/guild/GuildWarManager.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/GuildWarRequests.h"
#include "settings/PlayerSettings.h"
#include "util/Time.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"
#include "util/text/TextTools.h"

namespace {

// The closing hour is already outside the fight: 21:59 still belongs to it, 22:00 doesn't.
constexpr int kFightsFrom = 10, kFightsUntil = 22; // o'clock

int OwnWarId() { return PlayerProfile::Instance().ID; }

}

// --- guilds and members

Maybe<GuildWarInfo> GuildWarManager::GetGuildWarInfo(int guildId, bool isLastData) const
{
    const Entries& war = War(isLastData);
    const auto found = std::ranges::find(war, guildId, [](const auto& guild) { return guild->guildId; });
    // Passes on the address of the entry itself; Store() drops that entry from the list when a
    // newer one of the same guild comes.
    return found == war.end() ? nullptr : &**found;
}

// Goes by the member lists and not by MyGuild, so it finds the guild that the user is listed with
// in that war, even if he belongs to another by now.
Maybe<GuildWarInfo> GuildWarManager::GetGuildWarInfoByUserId(int userId, bool isLastData) const
{
    const Entries& war = War(isLastData);
    const auto found = std::ranges::find_if(war, [&](const auto& guild) { return bool(guild->Member(userId)); });
    return found == war.end() ? nullptr : &**found;
}

Maybe<GuildWarMemberInfo> GuildWarManager::GetMemberInfo(int userId, bool isLastData) const
{
    const auto guild = GetGuildWarInfoByUserId(userId, isLastData);
    return guild ? guild->Member(userId) : nullptr;
}

Maybe<GuildWarMemberInfo> GuildWarManager::Me(bool isLastData) const { return GetMemberInfo(OwnWarId(), isLastData); }

Maybe<GuildWarInfo> GuildWarManager::GetMyGuildInfo() const
{
    // If he was enrolled in the last war, the report is about the guild he was listed with then.
    // Otherwise it is about the earlier entry of the guild that lists him now, and null if that
    // guild has none.
    if (GetMyJoinLastWar()) {
        return GetGuildWarInfoByUserId(OwnWarId(), true);
    }
    const auto now = GetGuildWarInfoByUserId(OwnWarId());
    return now ? GetGuildWarInfo(now->guildId, true) : nullptr;
}

void GuildWarManager::Store(const Ptr<GuildWarInfo>& guild, bool isLastData)
{
    guild->SortByFight();
    Entries& war = isLastData ? guildWarLastInfoList : guildWarInfoList;
    // The old entry has to go before the new one is added, or lookups would stop at the outdated
    // one and the guild would count twice in power and rank. The order of the list is thus that of
    // arrival.
    std::erase_if(war, [&](const auto& known) { return known->guildId == guild->guildId; });
    war.push_back(guild);
    isLastOrNow = !isLastData;
}

// Clears what hangs on the guild, but leaves battleType and the awards as they are.
void GuildWarManager::ForgetGuild()
{
    guildWarInfoList.clear();
    guildWarLastInfoList.clear();
    guildWarGroupList.clear();
    guildWarLogList.clear();
}

// --- enrolment

bool GuildWarManager::CheckGuildIsApply(int guildId) const
{
    const auto guild = GetGuildWarInfo(guildId);
    return guild && guild->EnrolledCount() > 0;
}

bool GuildWarManager::CheckMyIsApply() const
{
    // Asks the entry of his present guild, unlike GetMyJoinWar(), which accepts an enrolment with
    // whichever guild lists him.
    const auto guild = GetGuildWarInfo(MyGuild::Id());
    const auto me = guild ? guild->Member(OwnWarId()) : nullptr;
    return me && me->enrolled;
}

int GuildWarManager::GetMyGuildApplyCount() const
{
    const auto guild = GetGuildWarInfo(MyGuild::Id());
    return guild ? guild->EnrolledCount() : 0;
}

int GuildWarManager::GetGuildJoinCount() const
{
    const auto guild = GetGuildWarInfoByUserId(OwnWarId());
    return guild ? guild->EnrolledCount() : 0;
}

int GuildWarManager::GetMyGuildCount() { return static_cast<int>(MyGuild::Get()->members.size()); }

bool GuildWarManager::IsLeftOut() const
{
    // The group counts only in these two phases; in the others the answer is false whatever the
    // list holds. An empty group means left out.
    return (battleType == BattleStatus::Preparing || battleType == BattleStatus::Fighting)
        && std::ranges::count(guildWarGroupList, MyGuild::Id()) == 0;
}

bool GuildWarManager::MayEnrolGuild() { return MyGuild::Get()->GetMyPosLevel() >= MyGuild::kOfficer; }

bool GuildWarManager::GetMyJoinWar() const { return Me() && Me()->enrolled; }
bool GuildWarManager::GetMyJoinLastWar() const { return Me(true) && Me(true)->enrolled; }

bool GuildWarManager::GetMyGuildJoin(bool isLastGuildCount) const
{
    if (!ShowsLastWar()) {
        // The phases that get here are matching, preparing and fighting, so this is true for the
        // last two.
        return battleType != BattleStatus::Matching;
    }
    // With entries at hand, either his own enrolment or an entry of his present guild is enough.
    return guildWarLastInfoList.empty() ? isLastGuildCount : GetMyJoinLastWar() || GetGuildWarInfo(MyGuild::Id(), true);
}

// --- the log

std::vector<GuildWarLogInfo> GuildWarManager::GetDefenceLogList(int userId) const
{
    std::vector<GuildWarLogInfo> logs = guildWarLogList;
    std::erase_if(logs, [&](const GuildWarLogInfo& log) { return log.defendUserId != userId; });
    // Stable, so that attacks of the same time keep their order in the log.
    std::ranges::stable_sort(logs, std::greater(), &GuildWarLogInfo::time);
    return logs;
}

Maybe<GuildWarMemberInfo> GuildWarManager::GetCurrentAttackInfo(int defendUserId) const
{
    const auto attack = std::ranges::find_if(guildWarLogList, [&](const GuildWarLogInfo& log) {
        // An attack with the result None is still under way. The attacker is then sought in the
        // running war, and null comes back if he isn't listed there.
        return log.defendUserId == defendUserId && log.type == GuildWarResultType::None;
    });
    return attack == guildWarLogList.end() ? nullptr : GetMemberInfo(attack->attackUserId);
}

int GuildWarManager::DefenceSuccessCount(int userId) const
{
    return static_cast<int>(std::ranges::count_if(guildWarLogList, [&](const GuildWarLogInfo& log) {
        // The result is the attacker's: his defeat is a defence that held.
        return log.defendUserId == userId && log.type == GuildWarResultType::Lose;
    }));
}

int GuildWarManager::ResidueFightCount() const
{
    // An attack counts as soon as it is in the log, even without a result. With a limit of 5 and 6
    // attacks logged, the answer is 0 and not -1.
    const auto made = std::ranges::count(guildWarLogList, OwnWarId(), &GuildWarLogInfo::attackUserId);
    return std::max(GameDefines::guildWarMaxFightNum - static_cast<int>(made), 0);
}

// --- likes

bool GuildWarManager::GetIsAddLikeList(int likerID, int likerMeID) const
{
    const auto liked = GetMemberInfo(likerID, true);
    // Also false when the member isn't found in the last war, not just when the like has been
    // given.
    return liked && std::ranges::count(liked->lovers, likerMeID) == 0;
}

int GuildWarManager::GetMaxLoversCount() const
{
    const auto guild = GetMyGuildInfo();
    // An empty list has to be caught here, since max_element would return its end and that would
    // be read below.
    if (!guild || guild->MemberList.empty()) {
        return 0;
    }
    const auto best = std::ranges::max_element(guild->MemberList, {}, [this](const GuildWarMemberInfo& member) {
        // Likes decide, then honour, then defences. The id is negated so that the lower one wins a
        // tie: of 7 and 9, -7 is the greater, so 7 is chosen.
        return std::tuple(member.lovers.size(), member.honor, DefenceSuccessCount(member.userId), -member.userId);
    });
    return best->lovers.empty() ? 0 : best->userId;
}

int GuildWarManager::GetLastGuildMember() const
{
    const auto now = GetGuildWarInfoByUserId(OwnWarId());
    const auto last = GetMyGuildInfo();
    if (!now || !last) {
        return 0;
    }
    return static_cast<int>(std::ranges::count_if(
        last->MemberList, [&](const auto& member) { return member.enrolled && now->Member(member.userId); }));
}

// --- time

GuildWarTimeType GuildWarManager::GetGuildWarTimeType() const
{
    const DateTime now = Util::GetCurrentDateTime();
    switch (now.DayOfWeek()) {
    case DayOfWeek::Tuesday:
    case DayOfWeek::Saturday:
        return GuildWarTimeType::Plan;
    case DayOfWeek::Wednesday:
    case DayOfWeek::Sunday:
        if (now.Hour() < kFightsUntil) {
            return now.Hour() < kFightsFrom ? GuildWarTimeType::Plan : GuildWarTimeType::Fight;
        }
        // After 22:00 the clock alone can't tell whether enrolment has opened again, so the phase
        // decides.
        return battleType == BattleStatus::Enrolling ? GuildWarTimeType::Apply : GuildWarTimeType::None;
    default:
        return GuildWarTimeType::Apply;
    }
}

int GuildWarManager::GetRemainTime(BattleStatus phase)
{
    const DateTime now = Util::GetCurrentDateTime();
    const DayOfWeek today = now.DayOfWeek();
    const auto until
        = [&](int days, int hour) { return ToInt((now.Date().AddDays(days).AddHours(hour) - now).TotalSeconds()); };
    // Days count from Sunday as 0. From Wednesday to Saturday enrolment closes as Saturday begins,
    // on the other days as Tuesday begins.
    const DayOfWeek closing = today >= DayOfWeek::Wednesday ? DayOfWeek::Saturday : DayOfWeek::Tuesday;
    switch (phase) {
    case BattleStatus::Enrolling:
        // On Sunday at 22:00 this is two days on at midnight, which is 26 hours or 93600 seconds.
        return until(static_cast<int>(closing) - static_cast<int>(today), 0);
    case BattleStatus::Preparing:
        // On the closing day the fight starts tomorrow, otherwise today: Saturday at 20:00 leaves
        // 14 hours, or 50400 seconds.
        return until(today == closing ? 1 : 0, kFightsFrom);
    case BattleStatus::Fighting:
        return until(0, kFightsUntil);
    default:
        return 0;
    }
}

bool GuildWarManager::IsNextOnSunday()
{
    const DateTime now = Util::GetCurrentDateTime();
    // Wednesday's own fight has to be over before Sunday's is the next.
    return now.DayOfWeek() > DayOfWeek::Wednesday
        || (now.DayOfWeek() == DayOfWeek::Wednesday && now.Hour() >= kFightsUntil);
}

// --- standings

int GuildWarManager::GetGuildWarPower(bool isLastData) const
{
    int64_t power = 0;
    for (const auto& guild : War(isLastData)) {
        int64_t sum = 0;
        for (const GuildWarMemberInfo& member : guild->MemberList) {
            // Widened before the multiplication, as the product may not fit into an int.
            sum += member.enrolled ? int64_t { member.beginPower } * GuildWarMemberInfo::kLives : 0;
        }
        // Divides guild by guild, so each loses its own remainder: with a unit of 100, two guilds
        // of 150 give 2 and not 3.
        power += sum / GuildWarMemberInfo::kPowerUnit;
    }
    return static_cast<int>(std::clamp<int64_t>(power, 0, INT32_MAX));
}

GuildWarManager::Entries GuildWarManager::SortByTotalForce() const
{
    Entries guilds = War(ShowsLastWar());
    std::ranges::sort(guilds, {}, [](const auto& guild) {
        // Negated to put the greatest first. The guild id settles ties, without which equal guilds
        // could change places from call to call, and GetGuildRank() with them.
        return std::tuple(-guild->GetRankForce(), -guild->GetGuildEndForce(), guild->guildId);
    });
    return guilds;
}

std::vector<GuildWarMemberInfo> GuildWarManager::SortByGetForce(const GuildWarInfo& guild) const
{
    std::vector<GuildWarMemberInfo> members = guild.Enrolled();
    std::ranges::sort(members, {}, [this](const GuildWarMemberInfo& member) {
        // Honour is widened before it is negated, because the lowest int has no positive
        // counterpart. Equal honour goes by defences held, then by the lower id.
        return std::tuple(-int64_t { member.honor }, -DefenceSuccessCount(member.userId), member.userId);
    });
    return members;
}

int GuildWarManager::GetGuildRank(int guildId) const
{
    const Entries guilds = SortByTotalForce();
    const auto found = std::ranges::find(guilds, guildId, [](const auto& guild) { return guild->guildId; });
    return found == guilds.end() ? -1 : static_cast<int>(found - guilds.begin());
}

int GuildWarManager::GetGuildWarRank() const
{
    const auto guild = GetGuildWarInfoByUserId(OwnWarId(), ShowsLastWar());
    return guild ? GetGuildRank(guild->guildId) : -1;
}

std::string GuildWarManager::GetColorText(int userid, std::string_view txt, bool isLastData) const
{
    const auto guild = GetGuildWarInfoByUserId(userid, isLastData);
    // isLastData only chooses where the user is looked up; the place is that in the war that
    // shows. An unknown user gets white, like those from the fourth place down.
    switch (guild ? GetGuildRank(guild->guildId) : -1) {
    case 0:
        return Util::GetOrangeStr(txt);
    case 1:
        return Util::GetPurpleStr(txt);
    case 2:
        return Util::GetBlueStr(txt);
    default:
        return Util::GetWhiteStr(txt);
    }
}

bool GuildWarManager::RefreshGuildWarNotice() const
{
    constexpr int kFewAttacks = 4;
    const auto guild = GetGuildWarInfoByUserId(OwnWarId());
    if (!MyGuild::Exists() || !guild || IsLeftOut()) {
        return false;
    }
    switch (battleType) {
    case BattleStatus::Enrolling:
        // Once somebody of the guild has enrolled, the player is reminded until he has too or the
        // 40 places are taken. Before that only those who may enrol the guild are.
        return guild->MemberList.size() > kFewestEnrolled
            && (CheckGuildIsApply(MyGuild::Id()) ? !CheckMyIsApply() && CheckMyCanApply() : MayEnrolGuild());
    case BattleStatus::Preparing:
        return GetMyJoinWar() && !isOpenGuildWarPaenl;
    case BattleStatus::Fighting:
        // GetMyJoinWar() has to come first: it proves that Me() isn't null. A fightNum of 4 gives
        // no notice, 5 does.
        return GetMyJoinWar() && Me()->fightNum > kFewAttacks;
    default:
        return false;
    }
}

void GuildWarManager::CheckAndSendNewFormation()
{
    const auto me = Me();
    // Outside the fight, or without a formation to send, nothing is changed and nothing goes out.
    if (battleType != BattleStatus::Fighting || !me || !me->Formation()) {
        return;
    }
    // The bonuses are those of today; shape and units stay those of the war.
    Util::BringUpToDate(*me->formation);
    PlayerPower::LendBonuses(*me->formation);
    // Goes last, so that the text sent holds both the renewed units and the bonuses.
    NetManager::RequestGuildWarFormation(Util::GetFormationToJson(*me->formation), 0, 0);
}
