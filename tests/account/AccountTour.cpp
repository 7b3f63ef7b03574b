/*
 * Tells a tour how to reach the login, registration and notices screens: logging out through the
 * settings leads to the login, one more tap there leads on to registration, and the notices are
 * opened by a direct call.
 */
#include "screens/account/ResourceUpdateCabinet.h"
#include "tests/journey/tour/TourHint.h"

namespace {

void LogOut(Journey& journey)
{
    journey.Open(UIID_Setting);
    journey.Tap("BT_ChangeServer");
    journey.WaitFor("UI_Login");
}

void ChooseAnotherAccount(Journey& journey)
{
    LogOut(journey);
    journey.Tap("UI_Login/BT_Start");
}

void ReadNotices(Journey&) { ResourceUpdateCabinet::ShowNotices(); }

const TourHint kLoginHint(UIID_Login, { .open = LogOut, .stays = true });
const TourHint kRegisterHint(UIID_Register, { .open = ChooseAnotherAccount });
const TourHint kNoticesHint(UIID_ResourceUpdateCabinet, { .open = ReadNotices });
/// Each language is offered in its own words.
const TourHint kSettingHint(UIID_Setting, { .meant = { "FR_Language" } });

}
