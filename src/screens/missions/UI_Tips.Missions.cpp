#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"

void UI_Tips::StartShowUnlockAni(std::string_view, std::string_view, Maybe<Node>, Callback<> arrived)
{
    PENDING();
    arrived();
}

void UI_Tips::OnFuncUnlockFinish() { PENDING(); }

void UI_Tips::CloseShowUnlockAni() { PENDING(); }

void UI_Tips::ShowFunctionlockUI(Maybe<const DataUnlockLevel>) { PENDING(); }
