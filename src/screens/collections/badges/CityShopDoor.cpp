/*
 * Decides whether the city war's shop deserves a red dot, and leads the player towards it. The dot
 * looks for one row that is in stock and affordable. Enter() checks its conditions in order and
 * stops at the first that fails: the unlocked function, a guild, the start of the season.
 */
#include "screens/collections/badges/CityShopDoor.h"

#include "core/player/PlayerWallet.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/missions/Unlocking.h"
#include "tables/modes/ModeShopTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/TimeText.h"

bool CityShopDoor::CanShowGVGShopRedPoint()
{
    constexpr int kCityGold = 81142;
    return Util::IsUnlockFunction(UnLockType::GVG)
        && std::ranges::any_of(TableGVGShop::Instance().Values(), [](const DataGVGShop& row) {
               const Ints &limit = row.limitArr, &price = row.priceArr;
               const int bought = GVGManager::Instance().shopInfoList.Get(static_cast<int>(row.id));
               // A limit applies only with two values and a first one of at least 1: {1, 5} is in
               // stock after 4 purchases and sold out after 5.
               const bool inStock = limit.size() < 2 || limit[0] < 1 || limit[1] > bought;
               // A price of 0 is free in any currency; otherwise only city gold counts, and the
               // player must own enough.
               return inStock && price.size() >= 2
                   && (price[1] == 0 || (price[0] == kCityGold && PlayerWallet::Instance().GVGGold >= price[1]));
           });
}

void CityShopDoor::Enter()
{
    constexpr int kWarPage = 5, kCityShop = 4;
    if (!Util::IsUnlockFunctionAndTips(UnLockType::GVG, false)) {
        return;
    }
    if (!MyGuild::Exists()) {
        OpenScreen(UIID_GuildList);
        return;
    }
    const double wait = (GVGManager::Instance().GetUnlockTime() - Util::GetCurrentDateTime()).TotalSeconds();
    // Before the season opens the player lands on the guild's war page and is told how long to
    // wait.
    if (wait > 0) {
        const auto param = MakePtr<OpenGuildParam>();
        param->type = kWarPage;
        OpenScreen(UIID_Guild, param);
        Kit::Say(Kit::Words("{0}后可加入varo的新赛季", Util::GetTime07Simple02(ToInt(wait))));
    } else {
        const auto param = MakePtr<AllShopsParam>();
        param->ViewID = kCityShop;
        OpenScreen(UIID_AllShops, param);
    }
}
