/*
 * `Show` calls `PENDING()`, then `SayComingSoon()`, whatever the page; the others only call
 * `PENDING()`.
 */
#include "screens/items/UI_TipsResources.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"

void UI_TipsResources::Show(int)
{
    PENDING();
    SayComingSoon();
}
void UI_TipsResources::Init(Node&) { PENDING(); }
void UI_TipsResources::Update() { PENDING(); }
