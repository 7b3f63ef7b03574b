/*
 * Enters the four settlement screens into the table that it is handed, each under its class name
 * as text.
 */
#include "families/SettlementScreens.h"
#include "screens/versus/settlement/UI_Account.h"
#include "screens/versus/settlement/UI_BossAccount.h"
#include "screens/versus/settlement/UI_ChoosePhoto.h"
#include "screens/versus/settlement/UI_DailyWins.h"

void AddSettlementScreens(ComponentTable& all)
{
    all.Add<UI_Account>("UI_Account");
    all.Add<UI_BossAccount>("UI_BossAccount");
    all.Add<UI_ChoosePhoto>("UI_ChoosePhoto");
    all.Add<UI_DailyWins>("UI_DailyWins");
}
