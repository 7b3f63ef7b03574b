#include "screens/room/unit/GetPiecesBox.h"

#include "features/UnLockType.h"
#include "screens/OpenScreen.h"
#include "screens/room/RoomLook.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "util/RedPoints.h"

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
    Ui("FR_Method_4/BT_Goto").Click([] {
        if (Util::IsUnlockFunctionAndTips(UnLockType::PVEBattle, false)) {
            OpenScreen(UIID_StageNew);
        }
    });
}

void GetPiecesBox::Refresh()
{
    const RoomUnit unit = Unit();
    const int lacking = std::max(unit.Row().combineNeed - unit.Pieces(), 0);
    RoomLook::ShowPicture(Ui("SP_Rabbit"), unit);
    Ui("LB_Notice").Text(Kit::Words("碎片不足了！你还需要{0}个{1}碎片", lacking, unit.Name()));
    Ui("FR_Method_1/LB_Des")
        .Text(unit.isAnimal ? Kit::Words("在商店的[ff0000]每日特卖[-]中，可以购买玩伴")
                            : Kit::Words("在商店的[ff0000]每日特卖[-]中，可以购买棍绳"));
    Ui("FR_Method_2/LB_Des")
        .Text(unit.isAnimal ? Kit::Words("在各种宝箱中有较低几率出现玩伴")
                            : Kit::Words("在各种宝箱中有较低几率出现棍绳"));
    Ui("FR_Method_4/LB_Des").Text(Kit::Words("在奇遇中，章节宝箱里藏有玩伴或棍绳"));
}
