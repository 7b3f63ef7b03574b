/*
 * Hosts a StorePage for each store and keeps the tab buttons in step with it. Both come from
 * AllStores, so tabs follow its order. Pages call RefreshButtons when they open, and redraw their
 * own dot themselves.
 */
#include "screens/shops/stores/UI_AllShops.h"

#include "engine/widget/Grid.h"
#include "features/home/MainFastShowManager.h"
#include "screens/shops/stores/StorePage.h"
#include "settings/GameDefines.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"

void UI_AllShops::Initialize()
{
    for (const Store& store : AllStores()) {
        Tabs::On(Ui("FR_Pages")).Add<StorePage>(Ui(store.ButtonName), store.PanelName);
    }
}

void UI_AllShops::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshButtons();
    if (Ui("FR_Pages").Show(!GameDefines::APPLE_AUDIT).Shown()) {
        const auto* wish = dynamic_cast<const AllShopsParam*>(param.Get());
        // Select also reports whether it worked, so a wish that can't be met falls back to the
        // first tab, as does opening without one.
        if (!wish || !Tabs::On(Ui("FR_Pages")).Select(wish->ViewID)) {
            Tabs::On(Ui("FR_Pages")).Select(0);
        }
    }
    Screen::OnPanelOpen(param);
    MainFastShowManager::Instance().SetGVGShopFlagEnter(true); // its dot goes out when the next page shows
}

void UI_AllShops::RefreshButtons()
{
    for (const Store& store : AllStores()) {
        Ui(store.ButtonName).Show(!GameDefines::APPLE_AUDIT && store.SelectionDisplay());
    }
    // Closes the gaps that hidden buttons leave, so it follows the loop.
    Ui("BT_Parents").Get<Grid>()->Reposition();
    RefreshButtonNotice();
}

void UI_AllShops::RefreshButtonNotice()
{
    for (const Store& store : AllStores()) {
        Ui(store.ButtonName).Dot(store.Notice());
    }
}
