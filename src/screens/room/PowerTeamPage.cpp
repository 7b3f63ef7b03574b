/*
 * Shows the team's grade in two halves: the reached one with its reward, the next one with its
 * demands. RefreshPowerTeam reads the grade from PlayerEvents and picks the halves, and ShowGrade
 * fills either of them. The buttons send the same request with a different kind, for raising the
 * grade or taking the reward.
 */
#include "screens/room/PowerTeamPage.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerPower.h"
#include "net/requests/UnitRequests.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"

namespace {

enum PowerTeamRequest { kRaiseGrade = 1, kTakeGradeReward = 2 };

/// True when both demands are met.
bool ShowGrade(View half, int grade, bool reached)
{
    constexpr int kPowerMet = 530229, kPowerLacking = 530230, kCountMet = 530231, kCountLacking = 530232;
    half["FR_Rating"].Picture(Format("UI_TeamGrade_{0}", grade));
    // A grade without a row counts as not met, so the right half then offers BT_Cancel.
    const auto row = TablePowerTeam::Instance().GetData(static_cast<uint32_t>(grade));
    if (!row) {
        return false;
    }
    const int power = PlayerPower::Instance().GetPlayerPower(), count = Util::GetPowerTeamLevelCount(grade);
    // For a grade already reached both demands count as met, even if power has dropped since.
    // Otherwise both are needed: 5200 power against 5000, but two units against three, still
    // returns false.
    const bool powerMet = reached || power >= row->unitPower, countMet = reached || count >= row->unitCount;
    half["FR_NeedPower/SP_Finish"].Show(powerMet);
    half["FR_NeedPower/LB_Progress"].Text(
        Kit::Words(powerMet ? kPowerMet : kPowerLacking, row->unitPower, power, row->unitPower));
    half["FR_NeedCount/SP_Finish"].Show(countMet);
    half["FR_NeedCount/LB_Progress"].Text(
        Kit::Words(countMet ? kCountMet : kCountLacking, row->unitCount, row->unitLevel, count, row->unitCount));
    Kit::ShowItems(half["FR_Reward"], row->award);
    return powerMet && countMet;
}

}

void PowerTeamPage::Initialize()
{
    constexpr int kTaken = 530233, kNotReached = 530234;
    Ui("SP_BgMask").Click([this] { Hide(); });
    Ui("BT_Close").Click([this] { Hide(); });
    // BT_Cancel cancels nothing: it takes the place of BT_Okay when the reward is already taken,
    // and says so.
    Ui("FR_Left/BT_Cancel").Click([] { Kit::Say(Kit::Words(kTaken)); });
    Ui("FR_Left/BT_Okay").Click([this] { Send([] { NetManager::RequestChangePowerTeam(kTakeGradeReward); }); });
    Ui("FR_Right/BT_Cancel").Click([] { Kit::Say(Kit::Words(kNotReached)); });
    Ui("FR_Right/BT_Okay").Click([this] { Raise(); });
}

void PowerTeamPage::RefreshPowerTeam()
{
    Show();
    const int grade = PlayerEvents::Instance().PowerTeamLevel;
    // Grades run from 1 to the number of rows. With ten rows, grade 0 hides the left half and puts
    // 1 on the right, and grade 10 hides the right half.
    const bool atTop = grade >= static_cast<int>(TablePowerTeam::Instance().Count());
    Ui("FR_LeftMin").Show(grade < 1);
    Ui("FR_RightMax").Show(atTop);
    if (const View left = Ui("FR_Left").Show(grade >= 1); left.Shown()) {
        ShowPowerTeamLeft(left, grade);
    }
    if (const View right = Ui("FR_Right").Show(!atTop); right.Shown()) {
        ShowPowerTeamRight(right, grade + 1);
    }
}

void PowerTeamPage::ShowPowerTeamLeft(View half, int grade)
{
    ShowGrade(half, grade, true);
    half["BT_Cancel"].Show(PlayerEvents::Instance().PowerTeamGet);
    half["BT_Okay"].Show(!PlayerEvents::Instance().PowerTeamGet);
}

void PowerTeamPage::ShowPowerTeamRight(View half, int grade)
{
    const bool met = ShowGrade(half, grade, false);
    half["BT_Cancel"].Show(!met);
    half["BT_Okay"].Show(met);
}

void PowerTeamPage::Raise()
{
    constexpr int kFanfare = 431038;
    // The grade is noted before sending and compared in the reply: 3 before and 4 now brings the
    // tips and the fanfare, an unchanged grade neither. Demands are not checked here; the button
    // shows when they are met.
    Send([before = PlayerEvents::Instance().PowerTeamLevel] {
        NetManager::RequestChangePowerTeam(kRaiseGrade, [before] {
            if (const int now = PlayerEvents::Instance().PowerTeamLevel; now > before) {
                UI_Tips::Instance()->ShowTeamPowerLevelUI(before, now);
                AudioManager::Instance().play(kFanfare);
            }
        });
    });
}
