/*
 * Writes the server's values into UserPetsShop and then tells the listeners of that part. Storing
 * comes first, so a listener that reads the shop already finds the new state.
 */
#include "net/services/UserPetsShopProxy.h"

void UserPetsShopProxy::SetRefreshTime(DateTime time)
{
    // The exchange stores the new time and yields the old one, so an equal time is stored but not
    // told.
    if (std::exchange(UserPetsShop::Instance().RefreshTime, time) != time) {
        Instance().mRefreshTimeListeners.Tell(&IOnPetsShopRefreshTimeChange::OnRefreshTimeChange, time);
    }
}

void UserPetsShopProxy::SetRefreshCount(int count)
{
    // 0 is also what stands here before the first reply, so it is always told.
    if (std::exchange(UserPetsShop::Instance().RefreshCount, count) != count || count == 0) {
        Instance().mRefreshCountListeners.Tell(&IOnPetsShopRefreshCountChange::OnRefreshCountChange, count);
    }
}

void UserPetsShopProxy::SetItems(std::vector<UserPetsShopItem> items)
{
    UserPetsShop::Instance().Items = std::move(items);
    // Passes the stored list, since the parameter has been moved from.
    Instance().mShopListListeners.Tell(&IOnPetsShopListChange::OnShopListChange, Items());
}

bool UserPetsShopProxy::UpdateItem(const UserPetsShopItem& item)
{
    auto& items = UserPetsShop::Instance().Items;
    const auto stored = std::ranges::find(items, item.ItemID, &UserPetsShopItem::ItemID);
    if (stored == items.end()) {
        return false;
    }
    stored->BoughtCount = item.BoughtCount;
    Instance().mShopItemListeners.Tell(&IOnPetsShopItemChange::OnShopItemChange, item);
    return true;
}
