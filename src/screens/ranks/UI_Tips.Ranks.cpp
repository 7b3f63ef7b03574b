/*
 * Opens the reports on a season and on a year as tip frames. After the second, RefreshGrid waits
 * half a second and then lays out the parent of the grade icon again, or does nothing if that node
 * or its layout isn't found.
 */
#include "screens/tips/UI_Tips.h"

#include "core/player/PlayerProfile.h"
#include "engine/layout/Layout.h"
#include "screens/ranks/season/SeasonReports.h"

Routine UI_Tips::RefreshGrid(float time)
{
    co_await Seconds(time);
    const Maybe<Node> grid = DetailParentFind("FR_AnnualReport/SP_GroupIcon/parent", _center.Get(), true);
    if (const Maybe<Layout> layout = grid ? grid->Get<Layout>() : nullptr) {
        layout->Reposition();
    }
}

void UI_Tips::ShowSeasonReport() { TipFrame::Get<SeasonResetFrame>().Open(PlayerProfile::Instance().ReportStr); }

void UI_Tips::ShowLastBigSeasonDetails(int scoreLast, int wintotal, int winrate, int winstreak, int favanimal)
{
    TipFrame::Get<AnnualReportFrame>().Open({ scoreLast, wintotal, winrate, winstreak, favanimal });
    Start(RefreshGrid(0.5f));
}
