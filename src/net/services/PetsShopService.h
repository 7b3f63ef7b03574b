#pragma once

struct UserPetsShopItem;

/// Asks the server about the pets' shop. The replies go to `UserPetsShopProxy`. What can't succeed isn't sent: a
/// floating text tells the player why.
class PetsShopService {
public:
    static void GetShopData(bool isGuide);
    /// With `userRefeshCount` it costs one of the day's refreshes.
    static void RefreshShopList(bool userRefeshCount);
    static void BuyThing(const UserPetsShopItem& item, int count);
};
