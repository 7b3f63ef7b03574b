#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "engine/layout/Layout.h"

Routine UI_Tips::RefreshGrid(float time)
{
    co_await Seconds(time);
    const Maybe<Node> grid = DetailParentFind("FR_AnnualReport/SP_GroupIcon/parent", _center.Get(), true);
    if (const Maybe<Layout> layout = grid ? grid->Get<Layout>() : nullptr) {
        layout->Reposition();
    }
}

void UI_Tips::ShowSeasonReport() { PENDING(); }

void UI_Tips::ShowLastBigSeasonDetails(int, int, int, int, int) { PENDING(); }
