#pragma once

#include "screens/shops/BuyCountFrame.h"

/// How many more battles of the city war; each one bought in a day costs more.
class CityWarBuyFrame final : public BuyCountFrame {
public:
    static constexpr std::string_view kName = "FR_GVGItemBuyDeal";

    void Open();

private:
    void RefreshGoodsPrice() override;
    void Buy() override;
};
