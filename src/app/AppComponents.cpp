/*
 * Registers component types in the ComponentTable under the names by which they are looked up,
 * then prepares what layouts need and adds the screens to the same table.
 */
#include "app/AppComponents.h"

#include "app/ILRTAddComponentHandler.h"
#include "app/UIAdapter.h"
#include "app/update/UpdateManager.h"
#include "battle/props/FanTanCollider.h"
#include "battle/rigging/FieldMarkers.h"
#include "battle/rigging/StableLengthJoint2D.h"
#include "battle/rigging/TileCreator.h"
#include "engine/layout/LayoutKinds.h"
#include "services/FieldEffects.h"
#include "services/ParticleManager.h"
#include "services/pictures/SyncDownloadTexture.h"
#include "settings/DisplayDefines.h"
#include "ui/motion/MotionComponents.h"
#include "ui/widgets/FormationSlots.h"
#include "util/text/FixedText.h"

#include "families/AllScreens.h"

void AddAppComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<ILRTAddComponentHandler>("ILRTAddComponentHandler");
    table.Add<UIAdapter>("UIAdapter");
    table.Add<AtlasDefine>("AtlasDefine");
    table.Add<SpriteDefines>("SpriteDefines");
    table.Add<AIAnimals>("AIAnimals");
    table.Add<CanReplacedObj>("CanReplacedObj");
    table.Add<FanTanCollider>("FanTanCollider");
    // The text is the key, so it has to keep the spelling that templates and layouts use, whatever
    // the type is called.
    table.Add<FollowOtherTransfrom>("FollowOtherTransfrom");
    table.Add<GoodsObj>("GoodsObj");
    table.Add<StableLengthJoint2D>("StableLengthJoint2D");
    table.Add<SyncDownloadTexture>("SyncDownloadTexture");
    table.Add<TileCreator>("TileCreator");
    table.Add<FieldEffects>("FieldEffects");
    table.Add<UnscaledParticleSystem>("UnscaledParticleSystem");
    table.Add<UpdateManager>("UpdateManager");
    table.Add<Visibility>("Visibility");
    AddMotionComponents();
    Util::FixedEnglish({}); // reads the catalogue
    // The function itself is handed over, not a result. The call above has made it read its
    // catalogue by then, so that work does not fall into the first layout that asks.
    LayoutKinds::LeaveRoomFor(&Util::FixedEnglish);
    AddAllScreens(table); // under the names that layouts and the panel stack know them by
}
