/*
 * Decides when the star wheel is open and whether the next ticket can be collected. Opening goes
 * by the weekday of the game day together with the calendar, and tickets by the thresholds in the
 * client config.
 */
#include "features/events/wheel/StarTickets.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/events/EEventType.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

bool StarTickets::IsStarMonday() { return Util::GameDay().DayOfWeek() == DayOfWeek::Monday; }

bool StarTickets::IsStarWeekend()
{
    const DayOfWeek day = Util::GameDay().DayOfWeek();
    return day == DayOfWeek::Saturday || day == DayOfWeek::Sunday;
}

Maybe<const DataMainActivity> StarTickets::StarEventAt(DateTime time)
{
    return TableMainActivity::Instance().GetCurData(EEventType::ZhanXingOpen, time);
}

bool StarTickets::IsOpened()
{
    // On Monday the event is looked up as of the day before, so the wheel still belongs to the
    // weekend just past.
    return IsStarWeekend() ? Calendar::Runs(EEventType::ZhanXingOpen)
                           : IsStarMonday() && StarEventAt(Util::GameDay().AddDays(-1));
}

std::vector<int> StarTickets::Thresholds()
{
    constexpr uint32_t kSetting = 30081;
    const auto row = TableClientConfig::Instance().GetData(kSetting);
    return row ? ServerText::Numbers(row->value) : std::vector<int>();
}

bool StarTickets::CanGetTickets()
{
    const std::vector<int> thresholds = Thresholds();
    const auto next = static_cast<size_t>(PlayerEvents::Instance().ZhanXingMaxTickets);
    // The ticket counter is also the index of the next threshold: at 2 the third one is compared,
    // and past the end nothing is left to take.
    return next < thresholds.size() && PlayerWallet::Instance().MissionCoins >= thresholds[next];
}
