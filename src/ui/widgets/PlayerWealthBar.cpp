/*
 * Keeps the numbers in a strip of currency cells current. OnCreate subscribes to the events that
 * report changed amounts, and the handlers rewrite just the cells concerned, mostly through
 * WriteCell, which takes its text from the WealthCells table. The second tick is registered apart,
 * in OnEnable and OnDisable, so a disabled bar counts no stamina down. Ticking drives the
 * countdown to the next stamina point and the check for the red point.
 */
#include "ui/widgets/PlayerWealthBar.h"

#include "core/EventManager.h"
#include "core/events/Guild.h"
#include "core/events/Player.h"
#include "core/events/Ranks.h"
#include "core/events/Role.h"
#include "core/events/Shops.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "engine/widget/DepthGroup.h"
#include "features/UnLockType.h"
#include "features/events/UserTokenManager.h"
#include "features/home/NoticeManager.h"
#include "net/requests/ProfileRequests.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "tables/missions/ResourceTables.h"
#include "ui/framework/UIHelp.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

using Bar = PlayerWealthBar;

/// Whether a resource can still be bought today, by its row: the first rows grow with the player's grade.
bool IsPurchaseOpen(const DataResourceGet& row)
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    int limit = row.Limit;
    int bought = 0;
    switch (row.ID) {
    case 1:
        bought = player.ResourceMoneyRechargeCount;
        // The grade adds to the row's own limit: with a Limit of 2 and a grade parameter of 3, the
        // row stays open at 4 purchases and closes at 5. The cast drops any fraction of the
        // parameter.
        limit
            += static_cast<int>(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::BuyFreeMoney)));
        break;
    case 2:
        bought = player.ShenDuanShiRechargeCount;
        limit += static_cast<int>(PlayerLevel::Instance().GetGradeParamByType(static_cast<int>(GradeType::GoldStone)));
        break;
    case 3:
        bought = player.QiangHuaShiRechargeCount;
        break;
    case 4:
        bought = player.TujianJingShiRechargeCount;
        break;
    case 5:
        bought = player.MofaJieJingRechargeCount;
        break;
    case 6:
        bought = player.GaoJiShouHunZhuRechargeCount;
        break;
    default:
        // A row with another ID counts as closed, so a new row in the table has no effect on the
        // notice marks until it gets a case here.
        return false;
    }
    return bought < limit && PlayerLevel::Instance().Level >= row.UnlockLevel;
}

}

// --- life

void PlayerWealthBar::OnCreate()
{
    // OnDisable removes none of these, so the cells go on following the player's data while the
    // bar is disabled.
    const std::pair<EventID, EventCallBack> listeners[] = {
        { EID_PlayerBaseDataChanged, EventCallBack::Of<&Bar::DealHeroWealthRes>(this) },
        { EID_UpdateVit, EventCallBack::Of<&Bar::RefreshVit>(this) },
        { EID_WeaponXunBaoInfo, EventCallBack::Of<&Bar::RefreshWeaponXunBao>(this) },
        { EID_UpdateGoodData, EventCallBack::Of<&Bar::RefreshGoodsCount>(this) },
        { EID_GVGBattleCountUpdate, EventCallBack::Of<&Bar::RefreshGVGBattle>(this) },
        { EID_BoneBuildUpdate, EventCallBack::Of<&Bar::RefreshBoneBuild>(this) },
        { EID_SyncGradeCoins, EventCallBack::Of<&Bar::OnSyncGrade>(this) },
        { EID_GoldStoneFreeUpdate, EventCallBack::Of<&Bar::OnSyncGoldStoneFree>(this) },
    };
    for (const auto& [id, listener] : listeners) {
        EventManager::Instance().RegisterEvent(id, listener);
    }
    BindButtons();
    // Events tell only of later changes, so the first amounts are written by hand.
    DealHeroWealthRes();
    UserTokenManager::Instance().AddListener(Callback<int>::Of<&Bar::OnTokenCountChanage>(this));
    NoticeManager::Instance().RegisterTransform(
        GetNode().Find("FR_ListFunction/FR_List/grid/BT_Shop"), NoticeType::AllShops);
}

void PlayerWealthBar::OnEnable()
{
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&Bar::Ticking>(this));
    // Without a player ID there is no stamina to show yet; the next second's event then does the
    // first update.
    if (PlayerProfile::Instance().ID > 0) {
        Ticking(); // the time that it showed last is old by now
    }
}

void PlayerWealthBar::OnDisable()
{
    // The callback is built anew here, so it has to name the same method and object as the one in
    // OnEnable.
    EventManager::Instance().UnregisterEvent(EID_SecondTicking, EventCallBack::Of<&Bar::Ticking>(this));
    CloseInfos();
    PlayFunctionList(false);
}

void PlayerWealthBar::SetItemPanelUp(int panelNum)
{
    // Each group below the first child gets the same absolute depth, so calling this again doesn't
    // add up, but differences between the groups are lost.
    const Maybe<Node> grid = GetNode().Child(0);
    for (const Ref<DepthGroup>& group : grid->AllBelow<DepthGroup>()) {
        group->SetDepth(panelNum);
    }
}

// --- amounts

Maybe<Node> PlayerWealthBar::CellNode(WealthCell cell) const { return GetNode().Find(WealthCells::NodePath(cell)); }

void PlayerWealthBar::WriteCell(WealthCell cell)
{
    // A cell whose text comes out empty keeps what its label showed before.
    if (const std::string text = WealthCells::Get(cell).text(); !text.empty()) {
        UIHelp::UpdateLabelText(CellNode(cell), "LB_Value", text);
    }
}

void PlayerWealthBar::WriteCells(WealthCells::Refresh refresh)
{
    for (int i = 0; i < static_cast<int>(WealthCell::Count); ++i) {
        const auto cell = static_cast<WealthCell>(i);
        // Refresh groups are bits: a cell is written when it shares at least one bit with those
        // asked for, so it can belong to several groups.
        if (WealthCells::Get(cell).refresh & refresh) {
            WriteCell(cell);
        }
    }
    // The hero ticket's discount mark is brought up to date whichever group was asked for.
    ShowDiscount(WealthCell::HeroTicket, GradeType::HeroCallDiscount);
}

void PlayerWealthBar::ShowDiscount(WealthCell cell, GradeType type)
{
    UIHelp::SetActive(CellNode(cell), "FR_Sepcial", Util::GetCanUseGradeParam(type) > 0);
}

void PlayerWealthBar::DealHeroWealthRes()
{
    WriteCells(WealthCells::kMain);
    Ticking();
}

void PlayerWealthBar::RefreshGoodsCount() { WriteCells(WealthCells::kGoods); }

void PlayerWealthBar::RefreshWeaponXunBao()
{
    WriteCell(WealthCell::XunBaoTickets);
    ShowDiscount(WealthCell::XunBaoTickets, GradeType::TreasureDiscount);
}

void PlayerWealthBar::ShowOneKeyPressStone(int count)
{
    // This number comes from the caller, not from the table, so the next refresh that includes
    // this cell can replace it.
    UIHelp::UpdateLabelText(CellNode(WealthCell::Strong), "LB_Value", Util::PetMoneyConvert(count));
}

void PlayerWealthBar::OnTokenCountChanage(int count)
{
    UIHelp::UpdateLabelText(CellNode(WealthCell::TokenCoin), "LB_Value", ToText(count));
}

void PlayerWealthBar::OnSyncGoldStoneFree()
{
    constexpr int kFromLevel = 5;
    constexpr WealthCell kMarked[]
        = { WealthCell::Banana, WealthCell::ShenDuan, WealthCell::LevelStone, WealthCell::Strong };
    const TableResourceGet& table = TableResourceGet::Instance();
    // One answer serves all four cells: at level 4 none is marked, and from level 5 a single open
    // row marks them all.
    const bool open = PlayerLevel::Instance().Level >= kFromLevel
        && std::ranges::any_of(table.Values(), [](const DataResourceGet& row) { return IsPurchaseOpen(row); });
    for (const WealthCell cell : kMarked) {
        UIHelp::SetActive(CellNode(cell), "SP_Notice", open);
    }
}

// --- stamina

void PlayerWealthBar::Ticking()
{
    const Maybe<Node> vit = CellNode(WealthCell::Power);
    // A hidden or still locked stamina cell is skipped, which also keeps TickVit from sending
    // requests for it. The red point is checked either way.
    if (vit && vit->Active() && Util::IsUnlockFunction(UnLockType::PVEBattle)) {
        TickVit(*vit);
    }
    CheckShowRedPoint();
}

void PlayerWealthBar::TickVit(Node& cell)
{
    constexpr int kRecover = 3;
    constexpr int kBackIn = 530294;
    // At or above the maximum nothing recovers, so the countdown is hidden and no request goes
    // out.
    const bool missing = PlayerHome::Instance().vitCount < Util::GetVitMaxCount(PlayerLevel::Instance().Level);
    UIHelp::SetActive(cell, "FR_State/LB_Time", missing);
    if (!missing) {
        return;
    }
    // The interval runs from the last recovery: if it were 300 seconds, with the last point at
    // 10:00:00 and now 10:03:20, 100 seconds would be left.
    const TimeSpan left
        = PlayerHome::Instance().lastVitTime.AddSeconds(GameDefines::VitAddSecond) - Util::GetCurrentDateTime();
    if (left < TimeSpan()) { // until the server's answer moves the time on
        NetManager::RequestCostVit(kRecover);
    }
    // While the answer is awaited the difference is negative; the label then stands at zero.
    const int seconds = std::max(0, ToInt(left.TotalSeconds()));
    UIHelp::UpdateLabelText(cell, "FR_State/LB_Time", Format(Util::GetLanguageStr(kBackIn), Util::GetTime02(seconds)));
}
