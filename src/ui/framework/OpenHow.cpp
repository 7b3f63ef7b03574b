/*
 * Opens the guide screen with the wanted type in its parameter.
 */
#include "ui/framework/OpenHow.h"

#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"

void OpenHow(int type)
{
    auto param = MakePtr<HowOpenParam>();
    param->type = type;
    OpenScreen(UIID_How, param);
}
