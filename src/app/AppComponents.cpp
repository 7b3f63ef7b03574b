#include "app/AppComponents.h"

#include "app/ParticleManager.h"
#include "app/UpdateManager.h"
#include "screens/Screens.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "ui/widgets/UISkeldaDisplay.h"

void AddAppComponents()
{
    ComponentTable& table = ComponentTable::Instance();
    table.Add<UIParticleDisplay>("UIParticleDisplay");
    table.Add<UISkeldaDisplay>("UISkeldaDisplay");
    table.Add<UnscaledParticleSystem>("UnscaledParticleSystem");
    table.Add<UpdateManager>("UpdateManager");
    table.Add<Visibility>("Visibility");
    AddScreens();
}
