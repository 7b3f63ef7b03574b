/*
 * Queues invitations to rooms and shows them one at a time, each under a countdown. OnInvitated
 * filters and queues; StartShow takes the next entry that passes and hands it to Present.
 * Cancelling and running out of time both lead back to StartShow, while accepting joins the room
 * and drops whatever still waits.
 */
#include "screens/modes/UI_InvitationTip.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "core/player/PlayerSocial.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/P2VEData.h"
#include "screens/tips/LoadingCurtain.h"
#include "tables/ClientConfigTables.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/framework/Overlays.h"
#include "ui/kit/Kit.h"

namespace {

std::string DescribeRoom(const InvitationInfo& info)
{
    constexpr int kInvitation = 3200032, kFriend = 3200029, kGuildMember = 3200028, kEasiest = 3200036, kLevels = 3;
    const auto stage = Table2VEBattleStage::Instance().GetDataByStageID(info.StageID);
    const std::string relation = PlayerSocial::Instance().IsFriend(info.InviterID) ? Kit::Words(kFriend)
        : MyGuild::Member(info.InviterID)                                          ? Kit::Words(kGuildMember)
                                                                                   : "";
    // Difficulty 1 reads text 3200036 and 3 reads 3200038. Any other number leaves that word
    // blank, as an unknown stage does with its name.
    const bool known = info.Difficult >= 1 && info.Difficult <= kLevels;
    return Kit::Words(kInvitation, relation, stage ? Kit::Words(stage->stageName) : "",
        known ? Kit::Words(kEasiest + info.Difficult - 1) : "");
}

}

bool UI_InvitationTip::Passes(const InvitationInfo& info) const
{
    return ShowStranger || PlayerSocial::Instance().IsFriend(info.InviterID) || MyGuild::Member(info.InviterID);
}

void UI_InvitationTip::OnInvitated(const InvitationInfo& info)
{
    constexpr size_t kMostWaiting = 20;
    const bool hasDuel
        = MatchStrip::Instance()->HasFoundOpponent() || SceneLoadManager::Instance().GetCurrentScene<BattleScene>();
    // What fails here is dropped, not kept for later: with 20 waiting, or once an opponent is
    // found or a battle runs, the invitation is gone.
    if (Passes(info) && Queue.size() < kMostWaiting && !hasDuel) {
        Queue.push_back(info);
    }
    if (!Shown()) {
        StartShow();
    }
}

void UI_InvitationTip::Dismiss()
{
    if (const auto tip = Find<UI_InvitationTip>()) {
        tip->Queue.clear();
        tip->Hide();
    }
}

void UI_InvitationTip::StartShow()
{
    Hide();
    // Passes is asked again because strangers may have been switched off while the entry waited.
    // Showing the tip ends the loop; an emptied queue leaves it hidden.
    while (!Shown() && !Queue.empty()) {
        if (Passes(Queue.front())) {
            Present(Queue.front());
        }
        // Removed only after Present has run, since Present reads the front entry by reference.
        Queue.pop_front();
    }
}

void UI_InvitationTip::Present(const InvitationInfo& info)
{
    constexpr int kSecondsShown = 30047;
    const View tip(GetNode());
    const auto setting = TableClientConfig::Instance().GetData(kSecondsShown);
    // Without the setting the time is 0, so the next OnFrame moves on to the following invitation.
    _secondsLeft = static_cast<float>(setting ? NumberOr(setting->value) : 0);
    Show();
    Kit::ShowHead(tip["Head"], { .id = info.InviterID });
    tip["LB_Invite"].Literal(info.InviterName);
    tip["LB_Stage"].Text(DescribeRoom(info));
    tip["BT_Cancel"].Click([this] { StartShow(); });
    tip["BT_Okay"].Click([room = info.RoomID] {
        P2VEData::Instance().JoinRoom(room);
        Dismiss();
    });
    tip["BT_Ignore"].Click([this] { ChangeShowStranger(); });
    RefreshShowStranger();
    RestartTweensBelow(GetNode());
}

void UI_InvitationTip::ChangeShowStranger()
{
    ShowStranger = !ShowStranger;
    RefreshShowStranger();
}

void UI_InvitationTip::RefreshShowStranger() { View(GetNode())["BT_Ignore/SP_Icon"].Show(ShowStranger); }

void UI_InvitationTip::OnFrame()
{
    constexpr int kSeconds = 3090009;
    // Drawn before the time is taken off, and rounded to the nearest second: 2.6 left reads as 3.
    View(GetNode())["LB_Time"].Text(Kit::Words(kSeconds, ToInt(std::nearbyint(_secondsLeft))));
    if (!TipFrame::Get<LoadingCurtain>().Covers()) { // on the way home nobody sees it yet
        _secondsLeft -= Clock::UnscaledDelta();
    }
    if (_secondsLeft <= 0) {
        StartShow();
    }
}
