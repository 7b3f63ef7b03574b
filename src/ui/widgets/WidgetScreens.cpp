/*
 * Enters the widget classes into a component table, each under a text name. The classes are passed
 * as template arguments, which is why all their headers are included here.
 */
#include "families/WidgetScreens.h"
#include "engine/object/Component.h"
#include "ui/widgets/AnimalFaces.h"
#include "ui/widgets/ClickLabelUrl.h"
#include "ui/widgets/EdgeGrowth.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "ui/widgets/HorseRaceLampView.h"
#include "ui/widgets/NewBehaviourScript.h"
#include "ui/widgets/ParallaxScroll.h"
#include "ui/widgets/PassingNotice.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/SignRope.h"
#include "ui/widgets/Stroll.h"
#include "ui/widgets/SyncIconItem.h"
#include "ui/widgets/SyncPictureItem.h"
#include "ui/widgets/TableContainer.h"
#include "ui/widgets/TapOnWords.h"
#include "ui/widgets/ToggleButton.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "ui/widgets/UISkeldaDisplay.h"
#include "ui/widgets/WidgetHandles.h"

// The names are plain strings, so renaming a class doesn't change the name it is entered under.
// The list is alphabetical, which makes a missing entry easy to spot.
void AddWidgetScreens(ComponentTable& all)
{
    all.Add<AnimalFaces>("AnimalFaces");
    all.Add<BoardAlphaChangingHandle>("BoardAlphaChangingHandle");
    all.Add<ClickLabelUrl>("ClickLabelUrl");
    all.Add<EdgeGrowth>("EdgeGrowth");
    // This one is the handle with the settings; on initialization it adds a FloatGoodsItemInstance
    // to its node, and that class has its own entry next.
    all.Add<FloatGoodsItem>("FloatGoodsItem");
    all.Add<FloatGoodsItemInstance>("FloatGoodsItemInstance");
    all.Add<HorseRaceLampView>("HorseRaceLampView");
    all.Add<NewBehaviourScript>("NewBehaviourScript");
    all.Add<ParallaxScroll>("ParallaxScroll");
    all.Add<PassingNotice>("PassingNotice");
    all.Add<PlayerWealthBarWidget>("PlayerWealthBarWidget");
    all.Add<SignRope>("SignRope");
    all.Add<Stroll>("Stroll");
    all.Add<SyncIconItem>("SyncIconItem");
    all.Add<SyncPictureItem>("SyncPictureItem");
    // Here the handle is entered, not a class named like the header.
    all.Add<TableContainerHandle>("TableContainerHandle");
    all.Add<TapOnWords>("TapOnWords");
    all.Add<ToggleButton>("ToggleButton");
    all.Add<UIParticleDisplay>("UIParticleDisplay");
    all.Add<UISkeldaDisplay>("UISkeldaDisplay");
}
