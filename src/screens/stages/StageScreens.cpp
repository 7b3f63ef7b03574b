/*
 * Enters three screen classes in the given component table, each with its own class name as the
 * key.
 */
#include "families/StageScreens.h"
#include "engine/object/Component.h"
#include "screens/stages/UI_NewMode.h"
#include "screens/stages/UI_StageAccount.h"
#include "screens/stages/UI_StageNew.h"

void AddStageScreens(ComponentTable& all)
{
    all.Add<UI_NewMode>("UI_NewMode");
    all.Add<UI_StageAccount>("UI_StageAccount");
    all.Add<UI_StageNew>("UI_StageNew");
}
