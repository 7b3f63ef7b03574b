#include "families/MainShopScreens.h"
#include "screens/shops/main/UI_DreamChest.h"
#include "screens/shops/main/UI_HeroGet.h"
#include "screens/shops/main/UI_ShopNew.h"

namespace {

// These show what their layouts hold, and nothing more.
class UI_UnitChest final : public Screen<UIID_UnitChest> { };
class UI_HeroHall final : public Screen<UIID_HeroHall> { };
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
