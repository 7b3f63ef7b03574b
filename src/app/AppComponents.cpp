#include "app/AppComponents.h"

#include "app/ILRTAddComponentHandler.h"
#include "app/UIAdapter.h"
#include "app/update/UpdateManager.h"
#include "battle/props/FanTanCollider.h"
#include "battle/rigging/FieldMarkers.h"
#include "battle/rigging/StableLengthJoint2D.h"
#include "battle/rigging/TileCreator.h"
#include "screens/Screens.h"
#include "services/ParticleManager.h"
#include "settings/DisplayDefines.h"
#include "ui/lists/AutoScrollJump.h"
#include "ui/lists/CScrollView.h"
#include "ui/lists/DynamicFlexibleSizeScrollView.h"
#include "ui/widgets/FormationSlots.h"
#include "ui/widgets/HorseRaceLampView.h"
#include "ui/widgets/ParallaxScroll.h"
#include "ui/widgets/TableContainer.h"

void AddAppComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<ILRTAddComponentHandler>("ILRTAddComponentHandler");
    table.Add<UIAdapter>("UIAdapter");
    table.Add<AtlasDefine>("AtlasDefine");
    table.Add<SpriteDefines>("SpriteDefines");
    table.Add<AutoScrollJumpHandle>("AutoScrollJumpHandle");
    table.Add<CScrollViewHandle>("CScrollViewHandle");
    table.Add<DynamicFlexibleSizeScrollViewHandle>("DynamicFlexibleSizeScrollViewHandle");
    table.Add<HorseRaceLampView>("HorseRaceLampView");
    table.Add<ParallaxScroll>("ParallaxScroll");
    table.Add<TableContainerHandle>("TableContainerHandle");
    table.Add<AIAnimals>("AIAnimals");
    table.Add<CanReplacedObj>("CanReplacedObj");
    table.Add<FanTanCollider>("FanTanCollider");
    table.Add<FollowOtherTransfrom>("FollowOtherTransfrom");
    table.Add<GoodsObj>("GoodsObj");
    table.Add<StableLengthJoint2D>("StableLengthJoint2D");
    table.Add<TileCreator>("TileCreator");
    table.Add<UnscaledParticleSystem>("UnscaledParticleSystem");
    table.Add<UpdateManager>("UpdateManager");
    table.Add<Visibility>("Visibility");
    AddScreens();
}
