/*
 * Hands events and clicks about invitations, friend requests, cards and the share sign on to the
 * frames that show them. An invitation has two sides: InviterFrame for the one who waits for an
 * answer, InviteeFrame for the one who gives it. The state of an invitation lives in those frames,
 * not here.
 */
#include "screens/tips/UI_Tips.h"

#include "app/BattleScene.h"
#include "app/LoginScene.h"
#include "app/SceneLoadManager.h"
#include "features/social/Event_SimpleInfomation.h"
#include "features/social/chat/SocialEvents.h"
#include "net/requests/FriendRequests.h"
#include "screens/modes/UI_InvitationTip.h"
#include "screens/social/cards/GuildCard.h"
#include "screens/social/cards/PlayerCard.h"
#include "screens/social/invitations/InviteFrames.h"
#include "screens/tips/levelup/Sharing.h"
#include "settings/GameDefines.h"
#include "ui/kit/Boxes.h"
#include "util/text/StrangerText.h"

namespace {

/// Lies over a screen while its picture is taken for sharing.
struct ShareSign final : TipFrame {
    static constexpr std::string_view kName = "FR_Sign";
};

}

void UI_Tips::EventOpenWaitOthersInvitePanel(Maybe<EventParam> param)
{
    // A parameter that is absent or of another type opens nothing.
    if (const auto wait = param.As<EventTimeParam>()) {
        TipFrame::Get<InviterFrame>().Open(wait->time);
    }
}

void UI_Tips::EventOpenWaitInvitePanel(Maybe<EventParam> param)
{
    if (const auto invitation = param.As<EventOpenInvitePanel>()) {
        TipFrame::Get<InviteeFrame>().Open(invitation->time, invitation->content);
    }
}

// The inviter's frame is told of the other's answer or withdraws by itself; the invitee's is told
// of a withdrawal or answers by itself.
void UI_Tips::EventCloseWaitOtherInvitePanel() { TipFrame::Get<InviterFrame>().OnAnswered(); }
void UI_Tips::EventCloseWaitInvitePanel() { TipFrame::Get<InviteeFrame>().OnWithdrawn(); }
void UI_Tips::ClickedCanelInvite() { TipFrame::Get<InviterFrame>().Withdraw(); }
void UI_Tips::ClickedRefuseInvite() { TipFrame::Get<InviteeFrame>().Answer(false); }
void UI_Tips::ClickedACInvite() { TipFrame::Get<InviteeFrame>().Answer(true); }
void UI_Tips::ShowInvitation(const InvitationInfo& info) { TipFrame::Get<UI_InvitationTip>().OnInvitated(info); }
void UI_Tips::DismissInvitations()
{
    UI_InvitationTip::Dismiss();
    // Only an invitation on show is refused, just as by ClickedRefuseInvite; a frame that is
    // missing or hidden gets no answer.
    if (const auto duel = TipFrame::Find<InviteeFrame>(); duel && duel->Shown()) {
        duel->Answer(false);
    }
}

void UI_Tips::TickInvitations()
{
    TipFrame::Get<InviterFrame>().Tick();
    TipFrame::Get<InviteeFrame>().Tick();
}

void UI_Tips::EventGetAddFriendRequest(Maybe<EventParam> param)
{
    constexpr int kWantsFriendship = 10150, kAgree = 10151;
    const SceneLoadManager& scenes = SceneLoadManager::Instance();
    const auto request = param.As<Event_GetAddFriendRequest>();
    // A request that comes during a battle or at the login is dropped here, not kept for later.
    if (request && !scenes.GetCurrentScene<BattleScene>() && !scenes.GetCurrentScene<LoginScene>()) {
        // The id is copied because the button is pressed after this method has returned. The name
        // is another player's text, so it goes through Defused first.
        Kit::Ask(
            Kit::Words(kWantsFriendship, Defused(request->Name)), [id = request->ID] { NetManager::AddFriend(id); },
            Kit::Words(kAgree));
    }
}

void UI_Tips::ShowPlayerSimpleInfomation(const Event_SimpleInfomation& simpleInfo, Maybe<Node> clickItem)
{
    if (simpleInfo.info) {
        TipFrame::Get<PlayerCard>().Open(simpleInfo.info, clickItem);
    }
}

void UI_Tips::OpenGuildCard(const GuildCardInfo& data) { TipFrame::Get<GuildCard>().Open(data); }

void UI_Tips::SetSign(bool open)
{
    const View sign = TipFrame::Get<ShareSign>().GetNode();
    // The code is encoded only when the sign really shows, so closing it, or having OPEN_SHARE
    // off, skips that work.
    if (sign.Show(open && GameDefines::OPEN_SHARE).Shown()) {
        Sharing::EncodeQR(sign);
        sign["game_icon"].Show(!GameDefines::APPLE_AUDIT);
    }
}
