/*
 * Adds the account screens to the table it is given, each under the text by which it is looked up;
 * a class left out here isn't registered by this function.
 */
#include "families/AccountScreens.h"
#include "engine/object/Component.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "screens/account/UI_FundGet.h"
#include "screens/account/UI_Get.h"
#include "screens/account/UI_LoadDelay.h"
#include "screens/account/UI_Loading.h"
#include "screens/account/UI_Login.h"
#include "screens/account/UI_Register.h"
#include "screens/account/UI_Setting.h"
#include "ui/framework/UI_NetMask.h"

void AddAccountScreens(ComponentTable& all)
{
    all.Add<ResourceUpdateCabinet>("ResourceUpdateCabinet");
    all.Add<UI_FundGet>("UI_GetActive"); // overlays have the names of their layouts
    all.Add<UI_Get>("UI_Get");
    all.Add<UI_LoadDelay>("UI_LoadDelay");
    all.Add<UI_Loading>("UI_Loading");
    all.Add<UI_Login>("UI_Login");
    // This one comes from the UI framework and not from the account folder, but it is registered
    // along with these screens.
    all.Add<UI_NetMask>("UI_NetMask");
    all.Add<UI_Register>("UI_Register");
    all.Add<UI_Setting>("UI_Setting");
}
