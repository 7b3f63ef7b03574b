#include "families/BagScreens.h"
#include "engine/object/Component.h"
#include "screens/items/bag/UI_PackView.h"
#include "ui/framework/OpenScreen.h"

namespace {

/// Only a table's jump could lead to it. The player's bag is `UI_PackView`, to which it sends him.
class UI_Bag final : public Screen<UIID_Bag> {
    void Initialize() override
    {
        Ui("BT_Go").Click([this] {
            Close();
            OpenScreen(PackView);
        });
    }
};

}

void AddBagScreens(ComponentTable& all)
{
    all.Add<UI_Bag>("UI_Bag");
    all.Add<UI_PackView>("UI_PackView");
}
