/*
 * Works out from the schedule and from the stored matches, guesses and likes what the arena shows
 * at this moment. The finders at the top return a reference into a list, or nullptr, and the
 * higher questions build on them: WinnerOf goes through GetbatterInfo, and the guess and like dots
 * go through WinnerOf. Time windows are made from StartOf, EndOf and Day and tested with Between
 * against the current clock, so answers change without any new data. HasNews gathers the dots of
 * one tournament, while GetArenaPopupType picks a single announcement.
 */
#include "features/modes/ArenaBattleManager.h"

#include "settings/DisplayDefines.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/modes/ArenaTables.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

namespace {

using enum ArenaStepType;

// Days counted from Monday as 0, the form that Day() expects.
constexpr int kThursday = 3, kFriday = 4, kSaturday = 5, kSunday = 6;

DateTime StartOf(ArenaStepType step) { return ArenaBattleManager::GetTimeByType(step, true); }
DateTime EndOf(ArenaStepType step) { return ArenaBattleManager::GetTimeByType(step, false); }

// The start belongs to the window and the end does not, so two steps that meet at one instant
// never both hold. A window that ends before it starts is never open.
bool Between(DateTime from, DateTime until)
{
    const DateTime now = Util::GetCurrentDateTime();
    return from <= now && now < until;
}

// The result points into the list that was passed in, so it must not outlive that list or a change
// to it.
template <class T, class Test> Maybe<const T> FirstOf(const std::vector<T>& list, Test test)
{
    const auto found = std::ranges::find_if(list, test);
    return found == list.end() ? nullptr : &*found;
}

bool SortArenaFormation(const ArenaUnitData& a, const ArenaUnitData& b)
{
    // The sides are swapped for the first three fields, which puts higher type, star and level
    // first, while typeId stays ascending as the tie-breaker. Two units of equal type and star
    // with levels 10 and 20 come out as 20, 10.
    return std::tie(b.unitType, b.star, b.level, a.typeId) < std::tie(a.unitType, a.star, a.level, b.typeId);
}

/// The fight between two players, whoever has won it.
Maybe<const ArenaLogInfo> GetLogInfoByUserId(const std::vector<ArenaLogInfo>& logList, int leftUserId, int rightUserId)
{
    return FirstOf(logList, [&](const ArenaLogInfo& log) {
        // Both pairs are put in ascending order before they are compared, so a log won by 7
        // against 3 is found for left 3 and right 7 as well as for left 7 and right 3.
        return std::minmax(log.win.userId, log.lose.userId) == std::minmax(leftUserId, rightUserId);
    });
}

Maybe<const ArenaGuessInfo> GetGuessInfoByGroup(const std::vector<ArenaGuessInfo>& list, int group)
{
    return FirstOf(list, [=](const ArenaGuessInfo& guess) { return guess.group == group; });
}

}

bool ArenaBattleManager::IsUnlockArena()
{
    // The arena opens on the first Monday that is at least three days after the server's opening.
    // If the refresh time falls on a Friday, three days later is already that Monday; a Saturday
    // gives Tuesday and waits six days more.
    const DateTime opens = GetNextMonday(Util::GetRefreshTimeByTime(GameDefines::serverOpenTime).AddDays(3));
    return Util::GameDay() >= opens;
}

DateTime ArenaBattleManager::GetNextMonday(DateTime time)
{
    // Sunday counts as 0 here. Sunday gives 8 % 7 = 1 day, Tuesday gives 6, and Monday gives 7 % 7
    // = 0, so a Monday is returned unchanged.
    return time.AddDays((8 - static_cast<int>(time.DayOfWeek())) % 7);
}

DateTime ArenaBattleManager::GetTimeByType(ArenaStepType step, bool isStart)
{
    const TableNewPVPSchedule& schedule = TableNewPVPSchedule::Instance();
    return isStart ? schedule.GetStartTimeByType(static_cast<int>(step))
                   : schedule.GetEndTimeByType(static_cast<int>(step));
}

DateTime ArenaBattleManager::Day(int days)
{
    // Counts from this week's Monday and then takes the refresh time, so a day's window begins
    // with the game's day.
    return Util::GetRefreshTimeByTime(Util::GetCurrentMondayTime().AddDays(days));
}

ArenaStepType ArenaBattleManager::GetArenaStepType()
{
    // The first row whose window holds the present wins. In a gap between two rows the result is
    // None, so callers can't rely on a step being active.
    for (const DataNewPVPSchedule& row : TableNewPVPSchedule::Instance().Values()) {
        if (const auto step = static_cast<ArenaStepType>(row.Id); Between(StartOf(step), EndOf(step))) {
            return step;
        }
    }
    return None;
}

DateTime ArenaBattleManager::GuessesEnd(int group)
{
    // The final takes guesses until Battle_1 starts and the third place match until Battle_2 does;
    // every other group closes with the start of Battle_4.
    return StartOf(group == kFinalMatch ? Battle_1 : group == kThirdPlaceMatch ? Battle_2 : Battle_4);
}

bool ArenaBattleManager::CanGuess(int group)
{
    // Keys from 30 up are refused unless they are the third place match or the final.
    const bool isMatch = group < 30 || group == kThirdPlaceMatch || group == kFinalMatch;
    return isMatch && Between(Day(kThursday), GuessesEnd(group));
}

Maybe<const ArenaRankInfo> ArenaBattleManager::GetRankInfo(const std::vector<ArenaRankInfo>& list, int rank)
{
    return FirstOf(list, [=](const ArenaRankInfo& entry) { return entry.rank == rank; });
}

Maybe<const ArenaBattleInfo> ArenaBattleManager::GetBattleInfoByUserId(const BattleDic& map, int userId)
{
    // Searches group after group and stops at the first hit, so a player listed in several groups
    // is returned from whichever the map yields first.
    for (const auto& [group, players] : map) {
        if (const auto found
            = FirstOf(players, [=](const ArenaBattleInfo& player) { return player.userId == userId; })) {
            return found;
        }
    }
    return nullptr;
}

Maybe<const ArenaBattleInfo> ArenaBattleManager::GetBattleInfoBySubId(const Players& list, int subId)
{
    return FirstOf(list, [=](const ArenaBattleInfo& player) { return player.subId == subId; });
}

Maybe<const ArenaBattleInfo> ArenaBattleManager::GetbatterInfo(const Players& list)
{
    // Nobody has a score above 0 before the match is decided, so nullptr means that there is no
    // winner yet.
    return FirstOf(list, [](const ArenaBattleInfo& player) { return player.score > 0; });
}

Maybe<const ArenaBattleInfo> ArenaBattleManager::WinnerOf(int dataType, int group)
{
    const auto match = GetArenaBattleDic(dataType).Find(group);
    return match ? GetbatterInfo(*match) : nullptr;
}

int ArenaBattleManager::GuessOf(int dataType, int group) const
{
    // A tournament without guesses, a group without one and a negative value all give 0, which
    // callers read as "not guessed".
    const auto guesses = guessDic.Find(dataType);
    const auto guess = guesses ? GetGuessInfoByGroup(*guesses, group) : nullptr;
    return guess ? std::max(guess->guess, 0) : 0;
}

Maybe<const SaleGiftBagInfo> ArenaBattleManager::GetShopInfoById(int shopId) const
{
    return FirstOf(arenaShopList, [=](const SaleGiftBagInfo& each) { return each.id == shopId; });
}

bool ArenaBattleManager::Likes(int dataType, int userId) const
{
    // An unknown tournament also gives false. CanShowLikeRedPoint therefore checks separately that
    // the likes are there.
    const auto liked = arenaLikeDic.Find(dataType);
    return liked && std::ranges::count(*liked, userId) > 0;
}

std::vector<ArenaUnitData> ArenaBattleManager::GetFormationData(std::string_view formationStr)
{
    std::vector<ArenaUnitData> units;
    // Each entry holds four numbers in the order type, id, level, star, which differs from the
    // order in which they are sorted.
    for (const auto& entry : ServerText::Entries(formationStr, 4)) {
        units.push_back({ .unitType = entry[0], .typeId = entry[1], .level = entry[2], .star = entry[3] });
    }
    std::ranges::sort(units, SortArenaFormation);
    return units;
}

int ArenaBattleManager::Odds(const Players& match, const ArenaBattleInfo& player)
{
    const float base = GameDefines::ArenaGuessParam.size() > 1 ? GameDefines::ArenaGuessParam[1] : 0;
    // Without an opponent or a positive power of his own there is nothing to divide by, so the
    // base alone is returned.
    if (match.size() < 2 || player.startPower <= 0) {
        return ToInt(base);
    }
    // Both powers together are divided by the player's own, so the weaker side pays more. With
    // powers 100 and 300 and a base of 3, the weaker gets 400 / 100 * 3 = 12. The cast makes the
    // sum and the division run in floating point.
    return ToInt((static_cast<float>(match[0].startPower) + match[1].startPower) / player.startPower * base);
}

std::vector<ArenaLogInfo> ArenaBattleManager::GetLogList(Players battleList, const std::vector<ArenaLogInfo>& logList)
{
    constexpr std::pair<size_t, size_t> kPairings[]
        = { { 0, 1 }, { 2, 3 }, { 0, 2 }, { 1, 3 }, { 0, 3 }, { 1, 2 } }; // two a round
    // The list is a copy, so sorting leaves the caller's order alone. The pairings below are
    // positions in this order.
    std::ranges::stable_sort(battleList, {}, &ArenaBattleInfo::subId);
    const auto side = [](const ArenaBattleInfo& player) {
        return ArenaLogInfo::Side { .userId = player.userId, .serverId = player.serverId, .name = player.name };
    };
    std::vector<ArenaLogInfo> list;
    for (size_t i = 0; i < std::size(kPairings); ++i) {
        // The second position is the larger in each pair, so this check covers both. With three
        // contestants the pairs 0-1, 0-2 and 1-2 remain, one in each round.
        if (kPairings[i].second >= battleList.size()) {
            continue;
        }
        const ArenaBattleInfo &a = battleList[kPairings[i].first], &b = battleList[kPairings[i].second];
        const auto fought = GetLogInfoByUserId(logList, a.userId, b.userId);
        // For a pairing without a log, win and lose only mean first and second; isFalseLog tells
        // readers not to take them as a result.
        list.push_back(fought ? *fought : ArenaLogInfo { .win = side(a), .lose = side(b), .isFalseLog = true });
        // Two pairings make a round: indices 0 and 1 give turn 1, 2 and 3 give 2, 4 and 5 give 3.
        // This replaces the turn of a real log too.
        list.back().turn = static_cast<int>(i / 2 + 1);
    }
    return list;
}

int ArenaBattleManager::GetArenaPopupType()
{
    const int type = curBattleType, flag = Flag(type);
    const bool groups = !GetGroupBattleDic(type).Empty(), cross = type == OtherBattle;
    const auto hasMatch = [&](int first, int last, size_t players) {
        // With players at 0 it is enough that a match with such a key exists; the last knockout
        // rule asks for 2, so both places must be filled.
        return std::ranges::any_of(GetArenaBattleDic(type), [=](const auto& match) {
            return match.key >= first && match.key <= last && match.value.size() >= players;
        });
    };
    // The order is the priority, as the first rule that holds and isn't in timeFlagList wins. The
    // flag limits rise from stage to stage, so a higher flag silences the earlier stages.
    const std::pair<ArenaTimerFlag, bool> rules[] = {
        { JoinArena, CanShowJoinRedPoint() },
        { AuditionRise, cross && flag < 1 && groups && Between(EndOf(GroupMake), StartOf(Group_1)) },
        { BattleStart_Group, flag < 1 && groups && Between(EndOf(GroupMake), EndOf(Group_3)) },
        { BattleStart_16, flag <= 1 && hasMatch(0, 9, 0) && Between(Day(kThursday), StartOf(Battle_16)) },
        { BattleStart_8, flag <= 2 && hasMatch(11, 19, 0) && Between(Day(kFriday), StartOf(Battle_8)) },
        { BattleStart_4, flag <= 3 && hasMatch(21, 29, 0) && Between(Day(kSaturday), StartOf(Battle_4)) },
        { BattleStart_1,
            flag <= 4 && hasMatch(kThirdPlaceMatch, kFinalMatch, 2) && Between(Day(kSunday), StartOf(Battle_1)) },
        { ChampionBorn, type != 0 && !arenaRankDic.Get(OtherType()).empty() },
        { JoinOtherArena_1, cross && Joined(type) && Between(StartOf(Join), EndOf(Join)) },
        { JoinOtherArena_2, cross && Joined(type) && Between(EndOf(Join), StartOf(Audition)) },
    };
    const auto due = std::ranges::find_if(
        rules, [this](const auto& rule) { return rule.second && std::ranges::count(timeFlagList, rule.first) == 0; });
    return due == std::end(rules) ? 0 : due->first;
}

bool ArenaBattleManager::CanShowJoinRedPoint() const
{
    return curBattleType == SameBattle && !Joined(SameBattle) && Between(StartOf(Join), EndOf(Join));
}

bool ArenaBattleManager::CanShowAuditionRedPoint(int battleType) const
{
    // Each full step of score earns one claim, and having joined adds to that. With step 100,
    // score 250 and Joined giving 1, the dot stays until three claims are made. A step of 0 or
    // less counts as no steps and avoids the division.
    const int step = GameDefines::ArenaMatchBattleParam.size() > 1 ? GameDefines::ArenaMatchBattleParam[1] : 0;
    return battleType == curBattleType && auditionGetCount < (step > 0 ? auditionScore / step : 0) + Joined(battleType);
}

bool ArenaBattleManager::IsGuessDoPoint(int dataType)
{
    // The outer window ends when the final closes; CanGuess then applies the earlier end of the
    // other matches. Without an entry in guessDic there is no dot.
    return dataType == curBattleType && guessDic.Contains(dataType) && Between(Day(kThursday), StartOf(Battle_1))
        && std::ranges::any_of(GetArenaBattleDic(dataType), [&](const auto& match) {
               return match.value.size() >= 2 && CanGuess(match.key) && !GetbatterInfo(match.value)
                   && GuessOf(dataType, match.key) == 0;
           });
}

bool ArenaBattleManager::IsGuessAwardPoint(int dataType)
{
    return std::ranges::any_of(guessDic.Get(dataType), [&](const ArenaGuessInfo& guess) {
        const auto winner = WinnerOf(dataType, guess.group);
        // A guess names a place in the match, so it is compared with the winner's subId and not
        // his userId. An undecided match never counts.
        return guess.guess > 0 && !guess.isGet && winner && winner->subId == guess.guess;
    });
}

bool ArenaBattleManager::CanShowLikeRedPoint(int dataType)
{
    const auto waits = [&](const ArenaBattleInfo& player) {
        return arenaLikeDic.Contains(dataType) && !Likes(dataType, player.userId);
    };
    const auto third = WinnerOf(dataType, kThirdPlaceMatch);
    // The third place match counts only with its winner, but the final with both of its players.
    return (third && waits(*third))
        || (GetChapterInfo(dataType) && std::ranges::any_of(GetArenaBattleDic(dataType).Get(kFinalMatch), waits));
}

bool ArenaBattleManager::HasNews(int dataType)
{
    // CanShowJoinRedPoint doesn't know which tournament is asked about, so this test keeps its dot
    // off the other one.
    return (dataType == SameBattle && CanShowJoinRedPoint()) || CanShowAuditionRedPoint(dataType)
        || CanShowGuessRedPoint(dataType) || CanShowLikeRedPoint(dataType);
}
