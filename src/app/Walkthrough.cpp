/*
 * Prepares an empty profile and touches its way through the login and the stops of kRoad, in their
 * order.
 */
#include "app/Walkthrough.h"

#include "app/Walker.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

namespace {

constexpr Walker::Stop kRoad[] = {
    { "UI_Main/an_top_left/FR_Buttons/BT_Setting", "home" },
    { "UI_Setting/an_tl/SP_Close", "settings" },
    { "UI_Main/an_center/FR_NoticeList/gird/BT_Advanture" },
    { "UI_StageNew/an_center", "stages" },
};

}

void Walkthrough::BeNewcomer()
{
    // The folder changes first, so that the deletion doesn't reach the real player's preferences.
    Files::SetDataRoot(Files::DataRoot() + "/walkthrough");
    Preferences::DeleteAll();
}

void Walkthrough::Run(const std::string& shots)
{
    Walker walker(shots);
    walker.LogIn();
    walker.Follow(kRoad);
}
