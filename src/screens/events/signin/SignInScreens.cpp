/*
 * Ties prefab names to the tab components of the sign-in page. The strings are lookup keys and
 * have to match the names exactly, so renaming one side alone breaks the pair.
 */
#include "families/SignInScreens.h"
#include "screens/events/signin/DailyGiftTabs.h"
#include "screens/events/signin/RewardListTabs.h"
#include "screens/events/signin/SignInTab.h"

void AddSignInScreens(ComponentTable& all)
{
    all.Add<SignInTab>("FR_Detail_1_MeiRiQianDao");
    all.Add<EventTab>("FR_Detail_6_HaoHuaQianDao"); // it has nothing to do
    all.Add<RisingStarTab>("FR_Detail_8_PaiWeiXinXing");
    all.Add<TotalRechargeTab>("FR_Detail_9_LeiJiChongZhi");
    all.Add<TotalRecruitTab>("FR_Detail_10_LeiJiZhaoMu");
    all.Add<StaminaGiftTab>("FR_Detail_29_MeiRiFuLi");
    all.Add<LegendChestTab>("FR_Detail_41_ChuanQiBaoXiang");
}
