#pragma once

#include "screens/role/RolePage.h"

/// Sells the tickets of the treasure hunt, as many a day as the player's VIP level allows.
class HuntTickets final : public RoleBox {
public:
    static constexpr int kItem = 84001;
    enum HuntSetting { kChestAward = 30060, kPrices = 30061, kFloor = 30071 };
    static std::string Setting(HuntSetting id);

    static int GetTicketDailyBuyCount();
    static int GetVipLimitCount();
    /// Only the bundle is ever cheaper than the setting says.
    static int GetTicketPrice(int count);

    void Refresh() override;

private:
    void OnShow() override;
    void BuyTickets(int count);
};
