/*
 * Ties four buttons to game modes through one table, which drives both the clicks and the look of
 * the buttons. A click asks the manager for today's festival type again, while the colours and the
 * today mark are set only when the panel opens. A new mode therefore needs just a row here and a
 * button of that name in the layout.
 */
#include "screens/events/spring/UI_SpringPlays.h"

#include "features/UnLockType.h"
#include "features/events/SpringFestivalManager.h"
#include "features/missions/Unlocking.h"
#include "screens/events/spring/SpringParts.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/text/TimeText.h"

namespace {

struct PlayDoor {
    std::string_view button;
    SpringFestivalPlay play;
    int unlock;
    EUIResID screen;

    bool IsOpen() const { return SpringPlays::Includes(SpringFestivalManager::Instance().GetSpringType(), play); }

    void Enter() const
    {
        constexpr int kNotToday = 3317108;
        // The day is checked before the unlock, so a mode that is both locked and off today gives
        // only the message about the day.
        if (!IsOpen()) {
            Kit::Say(Kit::Words(kNotToday));
        } else if (Util::IsUnlockFunctionAndTips(unlock, false)) {
            OpenScreen(screen);
        }
    }
};

constexpr PlayDoor kPlayDoors[] = {
    { "BT_Coopeation", SpringFestivalPlay::JoinBattle, UnLockType::JointBattle, UIID_CoopeationBoss },
    { "BT_TrialTower", SpringFestivalPlay::TrialTower, UnLockType::TrialTower, UIID_TrialTower },
    { "BT_Stagenew", SpringFestivalPlay::Adventure, UnLockType::PVEBattle, UIID_StageNew },
    { "BT_DailyChallenge", SpringFestivalPlay::DailyChange, UnLockType::DailyChallenge, UIID_DailyChallenge },
};

}

void UI_SpringPlays::Initialize()
{
    SpringParts::BindCorner(*this, EIntroDes::SpringPlay);
    for (const PlayDoor& door : kPlayDoors) {
        // Capturing the row by reference works because the table has static storage and outlives
        // the handlers.
        Ui(door.button).Click([&door] { door.Enter(); });
    }
}

void UI_SpringPlays::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    RefreshUI();
    SpringParts::ShowTimeLeft(Ui("LB_Time"), Util::GetTime03Plus03);
}

void UI_SpringPlays::RefreshUI()
{
    for (const PlayDoor& door : kPlayDoors) {
        const View button = Ui(door.button);
        const bool open = door.IsOpen();
        const Color tint = open ? Color { 1, 1, 1, 1 } : Color { 0.76f, 0.72f, 0.9f, 1 };
        button.Tint(tint)["SP_Bg"].Tint(tint);
        button["FR_Today"].Show(open);
    }
}
