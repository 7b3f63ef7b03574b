#include "families/BagScreens.h"
#include "engine/object/Component.h"
#include "screens/items/UI_PackView.h"

void AddBagScreens(ComponentTable& all) { all.Add<UI_PackView>("UI_PackView"); }
