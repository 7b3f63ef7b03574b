#include "features/home/QuickBattles.h"

#include "core/player/PlayerData.h"
#include "engine/storage/Preferences.h"
#include "util/Time.h"

namespace {

std::string QuickBattleKey(std::string_view what)
{
    return Format("{0}QuickBattle{1}", PlayerData::Instance().ID, what);
}
std::string QuickBattleDay() { return ToText(Util::GetLogicRefreshTime(Util::GetCurrentDateTime()).Ticks()); }

}

void QuickBattles::Recall()
{
    const bool isOfToday = Preferences::GetString(QuickBattleKey("Day")) == QuickBattleDay();
    PlayerData::Instance().TodayPVEQuickBattleCounts = isOfToday ? Preferences::GetInt(QuickBattleKey("Count")) : 0;
}

void QuickBattles::Count()
{
    Recall();
    Preferences::SetInt(QuickBattleKey("Count"), ++PlayerData::Instance().TodayPVEQuickBattleCounts);
    Preferences::SetString(QuickBattleKey("Day"), QuickBattleDay());
}
