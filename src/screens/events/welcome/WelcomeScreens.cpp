/*
 * Registers two screens in the given table, each under the name of its own class.
 */
#include "families/WelcomeScreens.h"
#include "screens/events/welcome/UI_Event_FirstSign.h"

namespace {

/// A poster.
class UI_Event_Sunday final : public Screen<UIID_EventSunDay> { };

}

void AddWelcomeScreens(ComponentTable& all)
{
    all.Add<UI_Event_FirstSign>("UI_Event_FirstSign");
    all.Add<UI_Event_Sunday>("UI_Event_Sunday");
}
