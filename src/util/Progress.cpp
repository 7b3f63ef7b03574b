/*
 * Answers questions about the player's progress and about what is running now, computed afresh
 * from the player's data, the settings, the tables and the clock. GetReachedLevel works out the
 * level that CheckLevelup compares with the current one before it announces a rise.
 */
#include "util/Progress.h"

#include "core/player/PlayerData.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/CalendarTables.h"
#include "ui/framework/Overlays.h"
#include "util/Time.h"

#include <algorithm>

namespace {

bool IsEventActive(int type) { return bool(TableMainActivity::Instance().GetCurData(type)); }

// kinds of events
constexpr int kFestival = 6;
constexpr int kTowerFund = 18;
constexpr int kLevelFund = 20;
constexpr int kRankFund = 21;

}

namespace Util {

bool IsPassOneChapter()
{
    constexpr int kLastStage = 12;
    return PlayerData::Instance().GetMaxPassStage(1) > kLastStage;
}

bool IsHeroAnimal(int animal_id) { return animal_id > GameDefines::_hero_id_min; }

bool IsInKinggroup(int score)
{
    constexpr int kKings = 700;
    return score >= kKings;
}

float GetWorldBossCurHpRate()
{
    // Four numbers are needed, the hour and minute of the start and then of the end, both on
    // today's date; at() throws when the list is shorter.
    const Ints& window = GameDefines::WorldBossOpenTimeArr;
    const DateTime now = GetCurrentDateTime();
    const DateTime start = now.Date().AddHours(window.at(0)).AddMinutes(window.at(1));
    const DateTime end = now.Date().AddHours(window.at(2)).AddMinutes(window.at(3));
    if (now > end) {
        return 1;
    }
    // During the window the rate is the share of time left: from 12:00 to 21:00, 18:00 gives 180 /
    // 540, about 0.33.
    return now < start ? 0 : static_cast<float>((end - now).TotalMinutes() / (end - start).TotalMinutes());
}

bool IsOpenWorldBattle()
{
    const int hour = GetCurrentDateTime().Hour();
    return hour >= 12 && hour < 21;
}

bool IsFestivalActive() { return PlayerData::Instance().bForceOpenFestival || IsEventActive(kFestival); }
bool IsLevelFundActive() { return IsEventActive(kLevelFund); }
bool IsRankFundActive() { return IsEventActive(kRankFund); }
bool IsTowerFundActive() { return IsEventActive(kTowerFund); }

int GetChestEmptyIndex()
{
    const auto& chests = PlayerData::Instance().UnitChestIDList;
    // An id below 1 marks an empty place, so 5, 0, 7 gives index 1; -1 means that none is free.
    const auto empty = std::find_if(chests.begin(), chests.end(), [](int id) { return id < 1; });
    return empty == chests.end() ? -1 : static_cast<int>(empty - chests.begin());
}

int GetDailyExpCap()
{
    // The cap follows TodayLevel, not the level reached since.
    const auto level = TableExp::Instance().GetData(static_cast<uint32_t>(PlayerLevel::Instance().TodayLevel));
    return level ? level->max_exp_per_day : 0;
}

int GetReachedLevel()
{
    const PlayerLevel& player = PlayerLevel::Instance();
    // The larger of the two wins, so a table level below the stored one can't lower the result.
    return std::max(TableExp::Instance().GetCurrentLevel(player.Exp), player.Level);
}

bool CheckLevelup()
{
    // CurrentLevel isn't changed in this function. True is returned even when there is no
    // PlayerNews to show the rise.
    if (GetReachedLevel() <= PlayerLevel::Instance().CurrentLevel) {
        return false;
    }
    if (const auto tips = PlayerNews::Instance()) {
        tips->ShowLevelUp();
    }
    return true;
}

bool IsPassSilverOne() { return PlayerData::Instance().Group() >= 0; }

}
