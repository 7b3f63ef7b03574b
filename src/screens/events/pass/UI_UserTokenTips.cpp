/*
 * Decides whether the season's tip is due by comparing a stored day with the season's end day.
 * CheckDate stores the season and readiness, Show uses the readiness up and records the day, and
 * Go leads to the pass.
 */
#include "screens/events/pass/UI_UserTokenTips.h"

#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "features/events/UserTokenManager.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/OpenScreen.h"
#include "util/Jumps.h"
#include "util/Time.h"

namespace {

// The player's ID is part of the key, so accounts on one device keep separate records.
std::string Key() { return Format("{0}UserTokenSeasonTime", PlayerProfile::Instance().ID); }
std::string NameOf(DateTime seasonEndTime) { return ToText(seasonEndTime.Date().Ticks()); }

}

Maybe<UI_UserTokenTips> UI_Tips::GetUserTokenTips() { return &TipFrame::Get<UI_UserTokenTips>(); }

void UI_UserTokenTips::OnCreate()
{
    HideOnClick({ "BT_Close" });
    Click("FR_Buttons/BT_Go", [this] { Go(); });
}

void UI_UserTokenTips::CheckDate(DateTime seasonEndTime)
{
    _season = seasonEndTime;
    ReadyToShow = Preferences::GetString(Key()) != NameOf(_season) && !Shown();
    if (Util::IsOnTop(UIID_Main)) {
        Show();
    }
}

void UI_UserTokenTips::Show()
{
    if (std::exchange(ReadyToShow, false)) {
        Preferences::SetString(Key(), NameOf(_season));
        TipFrame::Show();
    }
}

void UI_UserTokenTips::Go()
{
    SetDisable();
    if (Util::IsOnTop(UIID_UserToken)) {
        return;
    }
    const DateTime today = Util::GameDay().Date();
    const bool known = UserTokenManager::Instance().DataInitialized;
    // The exchange is evaluated first, so today is noted even when the request is made for lack of
    // data.
    if (std::exchange(_lastUserTokenRefreshTime, today) != today || !known) {
        UserTokenService::RequestAllTokenData();
    }
    // Without data the click just requests it, and the window doesn't open.
    if (known) {
        OpenScreen(UIID_UserToken);
    }
}
