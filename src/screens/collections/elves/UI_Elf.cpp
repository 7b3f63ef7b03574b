/*
 * Binds three start buttons, each to a request that carries its own number.
 */
#include "screens/collections/elves/UI_Elf.h"

#include "net/requests/CollectionRequests.h"

void UI_Elf::Initialize()
{
    for (const int choice : { 1, 2, 3 }) {
        Ui(ToText(choice))["BT_Start"].Click([this, choice] { Send([choice] { NetManager::RequestGetElf(choice); }); });
    }
}
