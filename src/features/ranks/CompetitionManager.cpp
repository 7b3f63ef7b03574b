/*
 * Works out which of the seven measures a competition day has, and answers what screens ask about
 * its rankings and awards. TypeInDays derives the measure from the event's start, and GetScoreType
 * passes it on to ListOf, which picks today's ranking or a logged one, and to the check for score
 * awards. The ranking getters filter and sort copies, so the stored lists keep their order.
 */
#include "features/ranks/CompetitionManager.h"

#include "core/player/PlayerProfile.h"
#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "features/ranks/CompetitionBattleType.h"
#include "settings/ModeSettings.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/EEventType.h"
#include "tables/ranks/RankRewardTables.h"
#include "ui/framework/OpenScreen.h"
#include "util/Time.h"
#include "util/Witness.h"
#include "util/text/Language.h"

#include <algorithm>

namespace {

int TypeInDays(int ahead)
{
    const DateTime start = TableEventActive::Instance().GetCurEventStartTime(static_cast<int>(EEventType::Competition));
    // The game day of the first midnight is the one before the event, so its first day counts as 1.
    const TimeSpan run = Util::GetLogicRefreshTime(Util::GetCurrentDateTime().AddDays(ahead))
        - Util::GetLogicRefreshTime(start == DateTime() ? Util::GetCurrentDateTime() : start.Date());
    // The lower bound is day 1 for today and day 2 for tomorrow, which also covers an event
    // without a start time. After a week it wraps: 8 days give (8 - 1) % 7 + 1 = 1.
    return CompetitionTypeOfDay(std::max(run.Days(), 1 + ahead));
}

/// `number` counts from 1.
std::string NameAmong(std::initializer_list<int> texts, int number)
{
    return number >= 1 && number <= std::ssize(texts) ? Util::GetLanguageStr(texts.begin()[number - 1]) : "";
}

}

int CompetitionManager::GetScoreType() { return TypeInDays(0); }
int CompetitionManager::GetTomorrowScoreType() { return TypeInDays(1); }

std::string CompetitionManager::GetTypeName(int type)
{
    // The texts stand in the order of CompetitionBattleType, not of their own numbers: type 4 gets
    // 3300011.
    return NameAmong({ 3300012, 3300013, 3300016, 3300011, 3300014, 3300015, 3300017 }, type);
}

std::string CompetitionManager::GetScoreName(int type)
{
    return NameAmong({ 3300019, 3300020, 3300023, 3300018, 3300021, 3300022, 3300024 }, type);
}

std::string CompetitionManager::GetGroupName(int group)
{
    return NameAmong({ 3300029, 3300028, 3300027, 3300026, 3300025 }, group);
}

int CompetitionManager::GetAwardTimeStep()
{
    constexpr int kDayStart = 5;
    const int hour = Util::GetCurrentDateTime().Hour();
    // Hours before 5 still belong to the previous day, so at 3 o'clock all award hours count as
    // passed.
    const bool over = hour >= GameDefines::CompetitionAccountTime || hour < kDayStart;
    return static_cast<int>(
        std::ranges::count_if(GameDefines::CompetitionAwardTime, [=](int due) { return over || hour >= due; }));
}

void CompetitionManager::SkipToPanel(int type)
{
    if (static_cast<CompetitionBattleType>(type) != CompetitionBattleType::Prop) {
        OpenScreen(UIID_MyRoomNew);
    } else if (Util::IsUnlockFunctionAndTips(static_cast<int>(UnLockType::MagicStone), true)) {
        OpenScreen(UIID_Prop);
    }
}

std::optional<CompetitionRankInfo> CompetitionManager::GetMyRankInfo(int type) const
{
    const Ranking all = ListOf(type);
    const auto own = std::ranges::find(all, PlayerProfile::Instance().ID, &CompetitionRankInfo::userId);
    return own == all.end() ? std::nullopt : std::optional(*own);
}

CompetitionManager::Ranking CompetitionManager::GetTopInfoList(int type) const
{
    Ranking top = ListOf(type);
    std::erase_if(top, [](const CompetitionRankInfo& each) { return each.topActorId < 1; });
    // Stable, so that entries of equal rank stay in their stored order.
    std::ranges::stable_sort(top, SortRank);
    return top;
}

CompetitionManager::Ranking CompetitionManager::GetRankInfoList(int type) const
{
    const Ranking all = ListOf(type);
    Ranking listed;
    // The first entry with rank 1 goes in ahead, even one of the podium. The loop then passes over
    // podium entries and users already listed, so the leader's ordinary entry isn't added a second
    // time.
    if (const auto first = std::ranges::find(all, 1, &CompetitionRankInfo::rank); first != all.end()) {
        listed.push_back(*first);
    }
    for (const CompetitionRankInfo& each : all) {
        if (each.topActorId < 1 && std::ranges::count(listed, each.userId, &CompetitionRankInfo::userId) == 0) {
            listed.push_back(each);
        }
    }
    std::ranges::stable_sort(listed, SortRank);
    return listed;
}

bool CompetitionManager::HasTaken(int scoreAward) const { return std::ranges::count(myScoreAwardList, scoreAward) > 0; }

bool CompetitionManager::IsCanGetScoreAward() const
{
    return Witness::Any(
        TableCompetitionAward::Instance().GetListByType(GetScoreType()), [this](const DataCompetitionAward* row) {
            // Reaching the score exactly is enough. The taken list is compared by row id, not by
            // score.
            return myScore >= row->score && !HasTaken(static_cast<int>(row->id));
        });
}
