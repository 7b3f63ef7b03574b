/*
 * Fills a page with today's mode, its rewards and the time until the next one, and hides the page
 * on a day without a mode. When the countdown ends, it calls Refresh again, which reads the mode
 * anew.
 */
#include "screens/versus/hub/UI_BananaModeAds.h"

#include "core/player/PlayerLevel.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/text/TimeText.h"

void UI_BananaModeAds::Initialize()
{
    Ui("BT_Go").Click([] { OpenScreen(UIID_NewMode, MakePtr<UIPanelOpenParamter>()); });
}

void UI_BananaModeAds::Refresh()
{
    const Maybe<const DataBananaMode> mode = Util::GetTodayGameType();
    const View page = Ui("Modes").Show(mode != nullptr);
    if (!mode) {
        return;
    }
    const int level = PlayerLevel::Instance().Level;
    page["SP_Mode"].Picture(mode->Modeicon);
    page["LB_Mode"].Text(Kit::Words(mode->name_id));
    page["LB_Des"].Text(Kit::Words(mode->des_id));
    // Both amounts grow with the player's level: at level 10 they are 1675 and 185 + 150 = 335.
    page["FR_Item_1/LB_Num"].Text(Format("x{0}", 75 * level + 925));
    page["FR_Item_2/LB_Num"].Text(Format("x{0}", 15 * level + 185));
    const DateTime nextMode = Util::GameDay().AddDays(1);
    Kit::Countdown(page["FR_Time"], nextMode, { this, [this] { Refresh(); } }, Util::GetTime05);
}
