/*
 * Registers the real name form and the rating form, each under its class name.
 */
#include "families/FormScreens.h"
#include "engine/object/Component.h"
#include "screens/account/forms/UI_CHID.h"
#include "screens/account/forms/UI_Evaluate.h"

void AddFormScreens(ComponentTable& all)
{
    all.Add<UI_CHID>("UI_CHID");
    all.Add<UI_Evaluate>("UI_Evaluate");
}
