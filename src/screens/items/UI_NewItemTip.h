#pragma once

/// Offers to use or wear what has just come in.
class UI_NewItemTip {
public:
    static void GetNewItem(int itemId, int count);
    static void HideNewItemTip(int itemId); // when it shows this item
    static void Close();
    static void Update();
};
