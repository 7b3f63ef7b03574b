/*
 * Draws the bone market's building cards and its log, and sends the requests to upgrade a building
 * or collect the profit. A card combines the manager's row for the present level with the table's
 * row for the next one, and is redrawn on EID_BoneBuildUpdate. The log page listens to no event of
 * its own and renews itself through the callback of its request. Both pages check gears or profit
 * locally before they send anything.
 */
#include "core/events/Shops.h"
#include "engine/widget/Tween.h"
#include "net/requests/CollectionRequests.h"
#include "screens/shops/markets/BonePages.h"
#include "screens/shops/markets/UI_BoneMarket.h"
#include "settings/ItemSettings.h"
#include "tables/social/RedPacketTables.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

std::string BoneBuildingValue(Maybe<const DataBoneBuild> row)
{
    if (!row) {
        return "-";
    }
    return row->type >= BonemarketManager::Profit ? Format("{0:0.##%}", row->value)
                                                  : Format("{0}", row->boneMaxTotal());
}

void BoneLogCallBack(View row, const BoneLogInfo& entry)
{
    struct Kind {
        int text;
        bool gain, namesPartner;
    };
    // Log types count from 1, so type 3 is the third entry: a loss that names no partner.
    static constexpr Kind kKinds[] = { { 530186, true, true }, { 530187, false, true }, { 530188, false, false },
        { 530189, true, true }, { 530190, true, false } };
    // An unknown type borrows the first entry just to keep the index in range; its texts stay
    // hidden.
    const bool known = entry.logType >= 1 && entry.logType <= std::ssize(kKinds);
    const Kind& kind = kKinds[known ? entry.logType - 1 : 0];
    const std::string amount = Util::PetMoneyConvert(entry.changeMoney);
    row["LB_Time"].Text(Util::GetTime04(ToInt(static_cast<double>(Util::GetDeltaTime(entry.time)))));
    row["LB_Log"].Show(known).Literal(
        kind.namesPartner ? Kit::Words(kind.text, entry.name, entry.count) : Kit::Words(kind.text, entry.count));
    row["LB_Change+"].Show(known && kind.gain).Text("+" + amount);
    row["LB_Change-"].Show(known && !kind.gain).Text("-" + amount);
}

}

void BoneBuildingsPage::OnShow()
{
    Ui("BT_Skip").Click([] { OpenScreen(UIID_StageNew); });
    RefreshOn({ EID_BoneBuildUpdate });
}

void BoneBuildingsPage::Refresh()
{
    Ui("FR_Coin/LB_Num").Text(Util::PetMoneyConvert(Kit::Owned(GameDefines::GearId)));
    for (int type = BonemarketManager::OwnLimit; type <= BonemarketManager::Reduce; ++type) {
        RefreshBuildUI(Ui(Format("Building_{0}", type)), type);
    }
}

void BoneBuildingsPage::RefreshBuildUI(View card, int type)
{
    constexpr int kCost = 530185;
    const int level = BonemarketManager::Instance().GetLevelByType(type);
    const auto row = BonemarketManager::Instance().BuildingOf(type);
    card["LB_Level"].Number(level);
    // Without a row only the level number is renewed.
    if (!row) {
        return;
    }
    const auto next = TableBoneBuild::Instance().GetDataByTypeAndLevel(type, level + 1);
    const std::string cost = Kit::Words(kCost, row->cost);
    card["LB_Value"].Text(Kit::Words(row->des, BoneBuildingValue(row), BoneBuildingValue(next)));
    card["LB_Cost"]
        .Show(row->cost > 0)
        .Text(Kit::Owned(GameDefines::GearId) < row->cost ? Util::GetRedStr(cost) : cost);
    card["BT_Upgrade"].Show(row->cost > 0).Click([this, card, type] { OnBoneBuildClick(card, type); });
    // A cost below 1 marks the highest level: price and button give way to this label.
    card["LB_Max"].Show(row->cost < 1);
}

void BoneBuildingsPage::OnBoneBuildClick(View card, int type)
{
    constexpr int kHowToGetGears = 20;
    // The cost is looked up at the click, not captured, since the level may have risen since the
    // card was drawn.
    if (Kit::Owned(GameDefines::GearId) < BonemarketManager::Instance().BuildingOf(type)->cost) {
        OpenHow(kHowToGetGears);
        return;
    }
    // The card is captured by value because the callback outlives this call. Resetting first lets
    // the bounce play from its start after each upgrade.
    const ActionCallback bounce(this, [card](const auto&) {
        TweenScale& tween = *card["SP_BuildIcon"].Get<TweenScale>();
        tween.ResetToStart();
        tween.PlayForward();
    });
    Send([&] { NetManager::RequestBoneLevelUp(type, bounce); });
}

void BoneLogPage::Refresh()
{
    const BonemarketManager& market = BonemarketManager::Instance();
    Ui("FR_Value_0/LB_Value").Text(Util::PetMoneyConvert(market.boneAddMoney));
    Ui("FR_Value_1/LB_Value").Text(Util::PetMoneyConvert(market.recentlyMinPrice));
    Ui("FR_Value_2/LB_Value").Text(Util::PetMoneyConvert(market.recentlyMaxPrice));
    Ui("FR_Value_3/LB_Value").Number(market.recentlyDealBone);
    Ui("BT_Get").Click([this] { Collect(); });
    Kit::FillLong(Ui("FR_Entries"), market.boneLogList, BoneLogCallBack);
}

void BoneLogPage::Collect()
{
    constexpr int kNoProfit = 3060012;
    if (BonemarketManager::Instance().boneAddMoney < 1) {
        Kit::Say(Kit::Words(kNoProfit));
        return;
    }
    // Besides the figures here, the red point on the owning screen's tab depends on the profit and
    // is renewed with them.
    const ActionCallback collected(this, [this](const auto&) {
        Refresh();
        Owner<UI_BoneMarket>().SetTabBtnRedPoint();
    });
    Send([&] { NetManager::RequestBoneAddMoney(collected); });
}
