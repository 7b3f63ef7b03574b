/*
 * Enters the motion components in the one shared ComponentTable, each under a text equal to its
 * class name. The text is a key of its own: renaming a class here doesn't change the name it is
 * looked up by.
 */
#include "ui/motion/MotionComponents.h"

#include "ui/motion/AnimalMovements.h"
#include "ui/motion/BoardAlphaChanging.h"
#include "ui/motion/CameraScaleCtrl.h"
#include "ui/motion/DebugPath.h"
#include "ui/motion/Highlights.h"
#include "ui/motion/MovieCut.h"
#include "ui/motion/TweenJump.h"

void AddMotionComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<AnimalMovements>("AnimalMovements");
    table.Add<BoardAlphaChanging>("BoardAlphaChanging");
    table.Add<CameraScaleCtrl>("CameraScaleCtrl");
    table.Add<DebugPath>("DebugPath");
    table.Add<FingerRun>("FingerRun");
    table.Add<ItemLightRun>("ItemLightRun");
    table.Add<MovieCut>("MovieCut");
    table.Add<QoGlassTools>("QoGlassTools");
    table.Add<TweenJump>("TweenJump");
}
