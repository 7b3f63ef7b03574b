#include "families/BagScreens.h"
#include "engine/object/Component.h"
#include "screens/items/UI_PackView.h"

namespace {

/// It has no behaviour and no button: only a table's jump could lead to it. The player's bag is `UI_PackView`.
class UI_Bag final : public Screen<UIID_Bag> { };

}

void AddBagScreens(ComponentTable& all)
{
    all.Add<UI_Bag>("UI_Bag");
    all.Add<UI_PackView>("UI_PackView");
}
