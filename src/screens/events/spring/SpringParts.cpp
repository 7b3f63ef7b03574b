/*
 * Small helpers shared by the festival's screens. They keep no state and ask the tables and the
 * manager anew on each call.
 */
#include "screens/events/spring/SpringParts.h"

#include "features/events/EventData.h"
#include "features/events/SpringFestivalManager.h"
#include "screens/tips/UI_Tips.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/FestivalTables.h"
#include "ui/framework/UIBasicPanel.h"

void SpringParts::BindCorner(UIBasicPanel& screen, EIntroDes help)
{
    // The screen needs a node "an_tl" that holds both buttons.
    const View corner = View(screen.GetNode())["an_tl"];
    corner["BT_Back/SP_BackIcon"].Click(Callback<>::Of<&UIBasicPanel::Close>(&screen));
    corner["BT_Help"].Click([help] { UI_Tips::Instance()->ShowIntroPanel(help); });
}

void SpringParts::ShowTimeLeft(View label, Kit::TimeFormat format)
{
    Kit::Countdown(
        label, TableEventActive::Instance().GetRestTime_Sec(EEventType::SpringFestival), {}, std::move(format));
}

void SpringParts::OpenLimitShop()
{
    // Outside the event's run a tap does nothing.
    if (TableMainActivity::Instance().GetCurData(EEventType::SpringFestival)) {
        EventData::Instance().SkipToLimitShop(EEventType::SpringFestival);
    }
}

Maybe<const DataEventNew_NianShou> SpringParts::CurrentMonster()
{
    // The result can be empty, so callers test it before use.
    return TableEventNew_NianShou::Instance().GetData(SpringFestivalManager::Instance().curMonsterId);
}
