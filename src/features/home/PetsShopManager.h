#pragma once

#include <string_view>

/// The constants of the pets' shop. Its texts are fixed texts.
struct PetsShopManager {
    static constexpr int GetDailyMaxRefreshCount() { return 5; }
    static constexpr std::string_view DefaultRefreshCountStr() { return "刷新次数：{0}"; }
    static constexpr std::string_view DefaultRefreshTimeStr() { return "{0}后自动刷新"; }
};
