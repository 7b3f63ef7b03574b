#include "families/MainShopScreens.h"
#include "screens/shops/main/UI_DreamChest.h"
#include "screens/shops/main/UI_HeroGet.h"
#include "screens/shops/main/UI_ShopNew.h"
#include "ui/framework/OpenScreen.h"

namespace {

/// The shop has taken its place, and it leads there.
template <EUIResID Id> class MovedScreen : public Screen<Id> {
    void Initialize() override
    {
        this->Ui("BT_Go").Click([this] {
            this->Close();
            OpenScreen(UIID_ShopNew);
        });
    }
};
class UI_UnitChest final : public MovedScreen<UIID_UnitChest> { };
class UI_HeroHall final : public MovedScreen<UIID_HeroHall> { };

/// It shows what its layout holds, and nothing more.
class UI_BattleShop final : public Screen<UIID_BattleShop> { };

}

void AddMainShopScreens(ComponentTable& all)
{
    all.Add<UI_ShopNew>("UI_ShopNew");
    all.Add<UI_HeroGet>("UI_HeroGet");
    all.Add<UI_DreamChest>("UI_DreamChest");
    all.Add<UI_UnitChest>("UI_UnitChest");
    all.Add<UI_HeroHall>("UI_HeroHall");
    all.Add<UI_BattleShop>("UI_BattleShop");
}
