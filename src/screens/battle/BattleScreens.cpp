/*
 * Registers OverField and the battle scene in the component table under their class names.
 */
#include "families/BattleScreens.h"
#include "engine/object/Component.h"
#include "screens/battle/UI_BattleScene.h"
#include "screens/battle/displays/OverField.h"

void AddBattleScreens(ComponentTable& all)
{
    all.Add<OverField>("OverField");
    all.Add<UI_BattleScene>("UI_BattleScene");
}
