#include "screens/collections/elves/UI_Elf.h"

#include "net/requests/CollectionRequests.h"
#include "screens/OpenScreen.h"

void UI_Elf::Initialize()
{
    for (const int choice : { 1, 2, 3 }) {
        Ui(ToText(choice))["BT_Start"].Click([this, choice] { Send([choice] { NetManager::RequestGetElf(choice); }); });
    }
}

void UI_ElfGet::OpenElfGet(int selfincreaseID)
{
    const auto param = MakePtr<OpenElfGetPanelParamter>();
    param->selfincreaseID = selfincreaseID;
    OpenScreen(UIID_ElfGet, param);
}
