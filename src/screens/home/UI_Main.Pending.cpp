#include "screens/home/UI_Main.h"
#include "core/Pending.h"

void UI_Main::RefreshTweenState(MainPanelTweenType) { PENDING(); }
Routine UI_Main::DelayCheckPassivity()
{
    PENDING();
    co_return;
}
void UI_Main::RefreshPassivityDirection() { PENDING(); }
void UI_Main::ShowPetDetailLike() { PENDING(); }
void UI_Main::ShowPetDetailInfoNew(int) { PENDING(); }
void UI_Main::EventRefreshPassivity() { PENDING(); }
void UI_Main::RefreshPassivityGet(Maybe<EventParam>) { PENDING(); }
void UI_Main::RefreshPetPassivity() { PENDING(); }
void UI_Main::RefreshPassivity() { PENDING(); }
void UI_Main::RefreshWaterContainer() { PENDING(); }
void UI_Main::RefreshFoodContainer() { PENDING(); }
void UI_Main::OnPetFoodClick() { PENDING(); }
void UI_Main::OnPetWaterClick() { PENDING(); }
void UI_Main::ClickPetWaterMoney() { PENDING(); }
void UI_Main::ClickDetailLeft() { PENDING(); }
void UI_Main::ClickDetailRight() { PENDING(); }
void UI_Main::GrantWish(const UIMainActorInfo&) { PENDING(); }
