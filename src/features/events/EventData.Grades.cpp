/*
 * Works out the player's grade from the best score, then which grade rewards can be taken and how
 * full the bar towards the next one is. Up to 14800 points the champion table decides; above that,
 * grades from 31 on are computed in steps of 2000. Rewards are tied to grades by their row's
 * groupId, which CanTake and the slider compare with GetPlayerGradeId.
 */
#include "features/events/EventData.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerVip.h"
#include "features/role/LeadManager.h"
#include "settings/ModeSettings.h"
#include "tables/ranks/GradeTables.h"
#include "util/Witness.h"

#include <algorithm>

namespace {

constexpr int kTopGrade = 31, kTopScore = 14800, kScorePerCup = 2000, kScorePerStar = 100;

int GroupOf(const RankStarInfo& reward) { return reward.DataRankStar() ? reward.DataRankStar()->groupId : 0; }

/// The score at which a grade begins; beyond the table, cups go on in equal steps.
int FirstScoreOf(int grade)
{
    // A grade starts where the row before it ends, so grade 5 reads row 4. Grade 33 is computed
    // instead: 14800 + 2 * 2000 = 18800.
    const auto below = TableChampionConfig::Instance()[static_cast<uint32_t>(grade - 1)];
    return grade > kTopGrade ? kTopScore + (grade - kTopGrade) * kScorePerCup : below ? below->score_group_refer : 0;
}

}

Maybe<const DataRankStar> RankStarInfo::DataRankStar() const
{
    return TableRankStar::Instance()[static_cast<uint32_t>(id)];
}

Maybe<const DataChampionConfig> RankStarInfo::DataChampionConfig() const
{
    return TableChampionConfig::Instance()[static_cast<uint32_t>(GroupOf(*this) - 1)];
}

Maybe<const RankStarInfo> EventData::GetRankStarInfo(int id) const
{
    const auto found = std::ranges::find(rankStarList, id, &RankStarInfo::id);
    return found == rankStarList.end() ? nullptr : &*found;
}

bool EventData::CanTake(const RankStarInfo& reward) const
{
    // A reward without a table row has group 0, which would pass as reached at any grade, so the
    // row itself is tested too.
    return !reward.isGet && reward.DataRankStar() && GroupOf(reward) <= GetPlayerGradeId();
}

bool EventData::isCanGetRankStarReward() const
{
    return Witness::Any(rankStarList, [this](const RankStarInfo& reward) { return CanTake(reward); });
}

// 0 means the first reward as well as none, so isCanGetRankStarReward has to tell the two apart.
int EventData::GetRankStarRewardIndex() const
{
    const auto found = std::ranges::find_if(rankStarList, [this](const RankStarInfo& each) { return CanTake(each); });
    return found == rankStarList.end() ? 0 : static_cast<int>(found - rankStarList.begin());
}

int EventData::GetPlayerGradeId() const
{
    const int best = PlayerScores::Instance().Bestscore;
    // A best of 19000 gives 31 from the overload plus 4200 / 2000 = 2, hence grade 33.
    return GetPlayerGradeId(best) + std::max(best - kTopScore, 0) / kScorePerCup;
}

int EventData::GetPlayerGradeId(int score) const
{
    const auto grade = TableChampionConfig::Instance().GetGradeByScore(score);
    return score > kTopScore ? kTopGrade : grade ? static_cast<int>(grade->id) : 0;
}

int EventData::GetPlayerScore(int gradeId) const
{
    if (gradeId < 1) {
        return PlayerScores::Instance().Bestscore;
    }
    const auto row = TableChampionConfig::Instance()[static_cast<uint32_t>(gradeId)];
    return gradeId >= kTopGrade ? kTopScore + (gradeId - kTopGrade) * kScorePerCup : row ? row->score_group_refer : 0;
}

int EventData::GetStarCountByGrade(int gradeId) const { return FirstScoreOf(gradeId) / kScorePerStar; }

std::string EventData::GetIconByGrade(int gradeId) const
{
    // Grade 31 gives "cup_31_01", grade 40 "cup_31_10".
    const int cup = gradeId - kTopGrade + 1;
    return Format("cup_31_{0}{1}", cup < 10 ? "0" : "", cup);
}

float EventData::WayToGrade(int gradeId) const
{
    int rewarded = 1;
    for (const RankStarInfo& each : rankStarList) {
        rewarded = GroupOf(each) < gradeId ? std::max(rewarded, GroupOf(each)) : rewarded;
    }
    // The bar starts at the highest rewarded grade below gradeId. With rewards at 33 and 35 and a
    // best of 19800 it shows (19800 - 18800) / 4000 = 0.25.
    const int from = FirstScoreOf(rewarded), span = FirstScoreOf(gradeId) - from;
    const auto gone = static_cast<float>(PlayerScores::Instance().Bestscore - from);
    return span > 0 ? std::clamp(gone / static_cast<float>(span), 0.f, 1.f) : 1;
}

float EventData::GetCurrentRankSlider() const
{
    const int grade = GetPlayerGradeId();
    // The first match is the nearest reward only while groups rise along the list.
    const auto next
        = std::ranges::find_if(rankStarList, [=](const RankStarInfo& each) { return GroupOf(each) > grade; });
    const int limit = TableRankStar::Instance().GetLimitGradeId();
    return next == rankStarList.end() || (grade < limit && GroupOf(*next) > limit) ? 0 : WayToGrade(GroupOf(*next));
}

bool EventData::isCanGetRankOneKey() const
{
    constexpr int kEarlier = 5, kDailyWins = 5; // levels; that are rewarded
    const Ints& needs = GameDefines::rankOneKeyUnlockArr; // level, VIP level
    // With needs of 30 and 4, level 25 is enough, and so is VIP level 4. A VIP need below 1 closes
    // that second way.
    const bool qualifies = LeadManager::Instance().onekeyUnload
        || PlayerLevel::Instance().Level >= needs.at(0) - kEarlier
        || (needs.at(1) >= 1 && PlayerVip::Instance().VIPLevelNew >= needs[1]);
    return qualifies && PlayerDaily::Instance().EverydayBattleMissionWinTimes < kDailyWins
        && PlayerScores::Instance().RankAndRelaxWinTimesToday > 0;
}
