#pragma once

#include <cstdint>
#include <string>

/// One gift pack on offer, as the server describes it.
struct Giftpack {
    float _价格RMB = 0;
    std::string _描述;
    std::string _显示折扣;
    bool _有DontShow按钮 = false;
    std::string _标题;
    std::string _礼包内容;
    bool _结算时强制弹出 = false; // shows itself after a battle
    int64_t _限时 = 0; // ticks at which the offer ends
    int purchaseID = 0;
};
