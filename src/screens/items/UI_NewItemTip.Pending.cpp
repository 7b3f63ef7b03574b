/*
 * Routes four calls of the new item tip to `PENDING()`, leaving their arguments unread.
 */
#include "screens/items/UI_NewItemTip.h"

#include "core/Pending.h"

void UI_NewItemTip::GetNewItem(int, int) { PENDING(); }
void UI_NewItemTip::HideNewItemTip(int) { PENDING(); }
void UI_NewItemTip::Close() { PENDING(); }
void UI_NewItemTip::Update() { PENDING(); }
