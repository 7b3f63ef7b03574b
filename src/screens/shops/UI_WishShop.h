#pragma once

/// The wish shop.
class UI_WishShop {
public:
    static bool Notice();
};
