#pragma once

class Node;

/// Where to get more of a currency.
class UI_TipsResources {
public:
    static void Init(Node& overlay);
    static void Update();
    static void Show(int page);
};
