#pragma once

/// Where to get more of a currency.
class UI_TipsResources {
public:
    static void Show(int page);
};
