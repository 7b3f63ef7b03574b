#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"

void UI_Tips::StartPlayBattleMatch()
{
    PENDING();
    SayComingSoon();
}

bool UI_Tips::Matching() { return PENDING(); }

void UI_Tips::EndPlayBattleMatch() { PENDING(); }

void UI_Tips::SendBattlematchInfo(int, const DataServerNames&, Callback<>) { PENDING(); }

void UI_Tips::SetBattleMatchButton(bool) { PENDING(); }

void UI_Tips::SetSign(bool) { PENDING(); }
