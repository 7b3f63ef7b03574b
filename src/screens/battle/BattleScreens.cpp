#include "families/BattleScreens.h"
#include "engine/object/Component.h"
#include "screens/battle/UI_BattleScene.h"

void AddBattleScreens(ComponentTable& all) { all.Add<UI_BattleScene>("UI_BattleScene"); }
