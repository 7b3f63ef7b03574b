/*
 * Fills the one shared ComponentTable with pairs of a name and a class, so that a screen or widget
 * can be found by text. AddScreens calls one function for each group, and each of these adds its
 * own entries. The names are plain strings that the compiler can't compare with the layouts, so a
 * renamed class must keep its old string unless the layouts change too.
 */
#include "screens/Screens.h"

#include "engine/object/Component.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "screens/account/UI_FundGet.h"
#include "screens/account/UI_Get.h"
#include "screens/account/UI_LoadDelay.h"
#include "screens/account/UI_Loading.h"
#include "screens/account/UI_Login.h"
#include "screens/account/UI_Register.h"
#include "screens/account/UI_Setting.h"
#include "screens/battle/UI_BattleScene.h"
#include "screens/home/UI_Main.h"
#include "screens/stages/UI_NewMode.h"
#include "screens/stages/UI_StageAccount.h"
#include "screens/stages/UI_StageNew.h"
#include "screens/tips/UI_Tips.h"
#include "ui/widgets/AnimalFaces.h"
#include "ui/widgets/ClickLabelUrl.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "ui/widgets/NewBehaviourScript.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/Stroll.h"
#include "ui/widgets/SyncIconItem.h"
#include "ui/widgets/SyncPictureItem.h"
#include "ui/widgets/ToggleButton.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "ui/widgets/UISkeldaDisplay.h"
#include "ui/widgets/WidgetHandles.h"

// A new group has to be called from here as well, or its classes are never added by this function.
void AddScreens()
{
    AddWidgets();
    AddLoginScreens();
    AddMainScreens();
    AddStageScreens();
    AddBattleScreens();
    AddSystemScreens();
}

void AddMainScreens() { ComponentTable::Instance().Add<UI_Main>("UI_Main"); }

void AddBattleScreens() { ComponentTable::Instance().Add<UI_BattleScene>("UI_BattleScene"); }

// The string is the key and needn't match the class: UI_FundGet is entered as "UI_GetActive", so a
// search for "UI_FundGet" would not find this entry.
void AddLoginScreens()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<ResourceUpdateCabinet>("ResourceUpdateCabinet");
    table.Add<UI_FundGet>("UI_GetActive"); // overlays have the names of their layouts
    table.Add<UI_Get>("UI_Get");
    table.Add<UI_LoadDelay>("UI_LoadDelay");
    table.Add<UI_Loading>("UI_Loading");
    table.Add<UI_Login>("UI_Login");
    table.Add<UI_Register>("UI_Register");
}

void AddStageScreens()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<UI_NewMode>("UI_NewMode");
    table.Add<UI_StageAccount>("UI_StageAccount");
    table.Add<UI_StageNew>("UI_StageNew");
}

// The groups don't follow the folders strictly: UI_Setting comes from the account folder but is
// added here and not with the login screens.
void AddSystemScreens()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<UI_Setting>("UI_Setting");
    table.Add<UI_Tips>("UI_Tips");
}

// Widgets are entered in the same table as screens, so their names share one set of keys and
// should differ from the screens' names.
void AddWidgets()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<AnimalFaces>("AnimalFaces");
    table.Add<ClickLabelUrl>("ClickLabelUrl");
    table.Add<BoardAlphaChangingHandle>("BoardAlphaChangingHandle");
    table.Add<FloatGoodsItem>("FloatGoodsItem");
    table.Add<FloatGoodsItemInstance>("FloatGoodsItemInstance");
    table.Add<KeptAcrossScenes>("KeptAcrossScenes");
    table.Add<PlayerWealthBarWidget>("PlayerWealthBarWidget");
    table.Add<Stroll>("Stroll");
    table.Add<SyncIconItem>("SyncIconItem");
    table.Add<SyncPictureItem>("SyncPictureItem");
    table.Add<NewBehaviourScript>("NewBehaviourScript");
    table.Add<ToggleButton>("ToggleButton");
    table.Add<UIParticleDisplay>("UIParticleDisplay");
    table.Add<UISkeldaDisplay>("UISkeldaDisplay");
}
