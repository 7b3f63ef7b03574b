/*
 * Fills a box that tells the player where more of a unit, or of its pieces, can be had, with rows
 * whose buttons lead to the matching screens. The two public methods only word the texts and pick
 * the row numbers; ShowWays then shows the box, the unit's picture and the rows asked for.
 * Initialize wires the buttons by row number, so a row leads to the same place whichever method
 * opened the box.
 */
#include "screens/room/unit/GetPiecesBox.h"

#include "features/UnLockType.h"
#include "features/missions/Unlocking.h"
#include "screens/ranks/RankOpenParam.h"
#include "screens/room/RoomLook.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"

void GetPiecesBox::Initialize()
{
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("FR_Method_1/BT_Goto").Click([] { OpenScreen(UIID_ShopNew); });
    Ui("FR_Method_2/BT_Goto").Click([] {
        constexpr int kChests = 3;
        const auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = kChests;
        OpenScreen(UIID_ShopNew, param);
    });
    Ui("FR_Method_3/BT_Goto").Click([] {
        const auto param = MakePtr<UIOpenRankParamter>();
        param->openType = OpenRankType::passMyRoom;
        OpenScreen(UIID_Rank, param);
    });
    // The stages open only once their feature is unlocked; the shop and rank rows have no such
    // check.
    Ui("FR_Method_4/BT_Goto").Click([] {
        if (Util::IsUnlockFunctionAndTips(UnLockType::PVEBattle, false)) {
            OpenScreen(UIID_StageNew);
        }
    });
    Ui("FR_Method_5/BT_Goto").Click([this] {
        constexpr int kEventTab = 2;
        const auto param = MakePtr<OpenParamEventPanel>();
        param->target_frame = kEventTab;
        OpenScreen(UIID_Event, param);
        Hide();
    });
}

void GetPiecesBox::GetPiecesShowUpLevel(const RoomUnit& unit, int lackNumber)
{
    // The notice goes both into the box and to Kit::Say below, which the star variant leaves out.
    const std::string notice = unit.isAnimal ? Kit::Words("伙伴不足了！你还需要{0}只{1}", lackNumber, unit.Name())
                                             : Kit::Words("棍绳不足了！你还需要{0}个{1}", lackNumber, unit.Name());
    const std::string shop = unit.isAnimal ? Kit::Words("在商店的[ff0000]每日特卖[-]中，可以购买玩伴")
                                           : Kit::Words("在商店的[ff0000]每日特卖[-]中，可以购买棍绳");
    const std::string chests
        = unit.isAnimal ? Kit::Words("在各种宝箱中有较低几率出现玩伴") : Kit::Words("在各种宝箱中有较低几率出现棍绳");
    ShowWays(unit, notice, { { 1, shop }, { 2, chests }, { 4, Kit::Words("在奇遇中，章节宝箱里藏有玩伴或棍绳") } });
    Kit::Say(notice);
}

void GetPiecesBox::GetPiecesShowUpStar(const RoomUnit& unit, int lackNumber)
{
    ShowWays(unit, Kit::Words("碎片不足了！你还需要{0}个{1}碎片", lackNumber, unit.Name()),
        { { 1, Kit::Words("在商店的[ff0000]每日特卖[-]中，可以购买碎片") },
            { 2, Kit::Words("在各种宝箱中有较低几率出现碎片") },
            { 3, Kit::Words("全服排行每周六结算时，根据[ff0000]玩家当前排名[-]发放碎片奖励") } });
}

void GetPiecesBox::ShowWays(const RoomUnit& unit, const std::string& notice, const std::vector<Way>& ways)
{
    constexpr int kWays = 5;
    Show();
    RoomLook::ShowPicture(Ui("SP_Rabbit"), unit);
    Ui("LB_Notice").Text(notice);
    // Goes through all the row numbers rather than through `ways`, so that rows left from an
    // earlier call are hidden again. With ways 1, 2 and 4, rows 3 and 5 find no match and
    // disappear. `way` is read only for a shown row, as otherwise it is the end iterator.
    for (int number = 1; number <= kWays; ++number) {
        const auto way = std::ranges::find(ways, number, &Way::number);
        if (const View row = Ui(Format("FR_Method_{0}", number)).Show(way != ways.end()); row.Shown()) {
            row["LB_Des"].Text(way->text);
        }
    }
}
