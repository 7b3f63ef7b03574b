/*
 * Keeps the day's count of quick battles on the device for each player ID. The count is stored
 * beside the refresh time of its day, and a count stored under another day reads as zero.
 */
#include "features/home/QuickBattles.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "util/Time.h"

namespace {

std::string QuickBattleKey(std::string_view what)
{
    return Format("{0}QuickBattle{1}", PlayerProfile::Instance().ID, what);
}
std::string QuickBattleDay() { return ToText(Util::GetLogicRefreshTime(Util::GetCurrentDateTime()).Ticks()); }

}

void QuickBattles::Recall()
{
    const bool isOfToday = Preferences::GetString(QuickBattleKey("Day")) == QuickBattleDay();
    PlayerDaily::Instance().TodayPVEQuickBattleCounts = isOfToday ? Preferences::GetInt(QuickBattleKey("Count")) : 0;
}

void QuickBattles::Count()
{
    // Recalling first drops a count left from an earlier day; otherwise the increment would go on
    // from it.
    Recall();
    Preferences::SetInt(QuickBattleKey("Count"), ++PlayerDaily::Instance().TodayPVEQuickBattleCounts);
    Preferences::SetString(QuickBattleKey("Day"), QuickBattleDay());
}
