#include "screens/versus/settlement/UI_BossAccount.h"

#include "app/GuildScenes.h"
#include "engine/widget/Tween.h"
#include "features/versus/SettlementRecords.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

void UI_BossAccount::Initialize()
{
    // The battle below is over: a tap beside the window mustn't leave the player there.
    for (const View& way : { Ui("BUTTONS/1"), Ui("SP_BgMask") }) {
        way.Click(ReturnToGuildBoss);
    }
}

void UI_BossAccount::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    const auto result = param.As<OpenBossAccountParamter>();
    if (!result) {
        Close();
        return;
    }
    Util::CloseMessage(); // "End the fight?" may still be open
    Ui("LB_Damage").Number(result->sumDamage);
    Ui("FR_Item_1/LB_Num").Text(Format("x{0}", result->rmbdiamondAward));
    Ui("FR_Item_2/LB_Num").Text(Format("x{0}", result->guildcoinAward));
    Ui("FR_Item_3/LB_Num").Text("x" + Util::PetMoneyConvert(result->moneyAward));
    Ui("FR_Item_4/LB_Num").Text(Format("x{0}", result->contributionAward));
    RestartTweensBelow(Ui("WinP").GetNode(), false);
}
