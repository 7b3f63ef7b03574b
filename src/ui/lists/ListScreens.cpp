/*
 * Registers the handles of three layout-configured lists, each under the name of its own type.
 */
#include "families/ListScreens.h"
#include "ui/lists/ListKinds.h"

void AddListScreens(ComponentTable& all)
{
    all.Add<ExchangeShopScrollViewHandle>("ExchangeShopScrollViewHandle");
    all.Add<GemMakeViewHandle>("GemMakeViewHandle");
    all.Add<RankActivityScrollViewHandle>("RankActivityScrollViewHandle");
}
