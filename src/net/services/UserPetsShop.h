#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"

#include <vector>

struct UserPetsShopItem {
    int ItemID = 0; // a row of `TablePetsShopItem`
    int BoughtCount = 0; // purchases that are still allowed
};

/// What the pets' shop offers the player. It is written through `UserPetsShopProxy`.
class UserPetsShop : public PlayerManager<UserPetsShop> {
public:
    std::vector<UserPetsShopItem> Items;
    DateTime RefreshTime; // when the list renews itself
    int RefreshCount = 0; // refreshes left today
};
