#include "features/events/wheel/StarTickets.h"

#include "core/player/PlayerData.h"
#include "tables/ClientConfigTables.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

bool StarTickets::IsStarMonday() { return Util::GameDay().DayOfWeek() == DayOfWeek::Monday; }

std::vector<int> StarTickets::Thresholds()
{
    constexpr uint32_t kSetting = 30081;
    const auto row = TableClientConfig::Instance().GetData(kSetting);
    return row ? ServerText::Numbers(row->value) : std::vector<int>();
}

bool StarTickets::CanGetTickets()
{
    const PlayerData& player = PlayerData::Instance();
    const std::vector<int> thresholds = Thresholds();
    const auto next = static_cast<size_t>(player.ZhanXingMaxTickets);
    return next < thresholds.size() && player.MissionCoins >= thresholds[next];
}
