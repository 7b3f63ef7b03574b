/*
 * Runs the bone market screen, whose four tabs hold the pages for buying, selling, buildings and
 * the log. Each opening lists the partners anew, picks the tab by boneType and, when
 * IsFirstLoginToday says so, pops a greeting with the current price. After that a tick each second
 * rewrites the countdown, and the two bone events refresh the red dots.
 */
#include "screens/shops/markets/UI_BoneMarket.h"

#include "core/events/Shops.h"
#include "screens/shops/markets/BonePages.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ItemSettings.h"
#include "settings/PetSettings.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Prices.h"
#include "util/text/TimeText.h"

namespace {
// Tab indices, which must match the order in which Initialize adds the first two pages.
enum BoneTab { kBoneBuying, kBoneSelling };
}

int BonePriceAt(float ratio, float reduction) { return Prices::OfBone(GameDefines::BonePrice, ratio, reduction); }

void UI_BoneMarket::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add<BoneBuyingPage>(Ui("BT_In"), "FR_In");
    tabs.Add<BoneSellingPage>(Ui("BT_Out"), "FR_Out");
    tabs.Add<BoneBuildingsPage>(Ui("BT_Build"), "FR_Build");
    tabs.Add<BoneLogPage>(Ui("BT_Log"), "FR_Log");
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Intro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::boneMarket_des); });
}

void UI_BoneMarket::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    // Goes before the greeting, because ResetUI hides FR_ShowPrice, the very panel RefreshLoginUI
    // pops.
    ResetUI();
    if (BonemarketManager& market = BonemarketManager::Instance(); market.IsFirstLoginToday()) {
        RefreshLoginUI();
        market.SetBoneLoginTime();
    }
    Listen<&UI_BoneMarket::Ticking>(EID_SecondTicking);
    RefreshOn({ EID_BoneBuildUpdate, EID_BoneInfoUpdate });
    Screen::OnPanelOpen(param);
}

/// Lists the partners anew, on the tab of today's role.
void UI_BoneMarket::ResetUI()
{
    BonemarketManager& market = BonemarketManager::Instance();
    market.GetTempFriendList();
    Ui("FR_Deal").Hide();
    Ui("FR_ShowPrice").Hide();
    Tabs::On(Ui("FR_Pages")).Select(market.boneType == BonemarketManager::Buyer ? kBoneBuying : kBoneSelling);
    // Fills the countdown at once, which would otherwise keep its old text until the next tick.
    Ticking();
}

void UI_BoneMarket::RefreshLoginUI()
{
    constexpr int kPrice = 530115;
    const BonemarketManager& market = BonemarketManager::Instance();
    const View greeting = Ui("FR_ShowPrice");
    greeting["FR_Talk_In"].Show(market.boneType == BonemarketManager::Buyer);
    greeting["FR_Talk_Out"].Show(market.boneType != BonemarketManager::Buyer);
    greeting["LB_Price"].Text(Kit::Words(kPrice, Util::PetMoneyConvert(BonePriceAt(market.boneRatio))));
    Kit::ShowItem(greeting["FR_BonePrefab"], GameDefines::BoneId);
    greeting["BT_Okay"].Click([greeting] { greeting.Hide(); });
    Kit::Pop(greeting);
}

void UI_BoneMarket::Ticking()
{
    constexpr int kNewPricesIn = 530114, kBuyingIn = 530145, kSellingIn = 530146;
    const BonemarketManager& market = BonemarketManager::Instance();
    const int tab = Tabs::On(Ui("FR_Pages")).Selected();
    // The text depends on role and open tab. A buyer on the selling tab reads when selling begins,
    // a seller on the buying tab when buying begins. On the tab of one's own role, and on the
    // buildings and log tabs, it announces new prices. The time counted down to is the same in all
    // cases.
    const int text = market.boneType == BonemarketManager::Buyer && tab == kBoneSelling ? kSellingIn
        : market.boneType == BonemarketManager::Seller && tab == kBoneBuying            ? kBuyingIn
                                                                                        : kNewPricesIn;
    const int seconds = ToInt((market.RefreshTime() - Util::GetCurrentDateTime()).TotalSeconds());
    Ui("LB_Refresh").Text(Kit::Words(text, Util::GetTime03Simple03(seconds)));
}

// Refresh comes here, so the dots follow the events named in OnPanelOpen. The log's dot shows only
// while boneAddMoney is above zero.
void UI_BoneMarket::SetTabBtnRedPoint()
{
    Ui("BT_Build").Dot(BonemarketManager::Instance().IsCanBuildMarket());
    Ui("BT_Log").Dot(BonemarketManager::Instance().boneAddMoney > 0);
}
