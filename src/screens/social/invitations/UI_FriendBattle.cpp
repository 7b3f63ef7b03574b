/*
 * Sends a challenge to a friend or to everyone in a channel, in one of three kinds of battle.
 * OpenFor turns away friends who can't fight now and opens the screen for the others. For a single
 * player, Choose keeps the kind and asks the server whether he is free; RefreshInvitedResponse
 * takes the answer and calls Invite. A challenge to the channel goes to Invite directly. The
 * target is copied on opening and shared by all these steps.
 */
#include "screens/social/invitations/UI_FriendBattle.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/widget/Tween.h"
#include "features/social/chat/SocialEvents.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameType.h"
#include "settings/PlayerSettings.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Boxes.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/text/TimeText.h"

namespace {

struct InvitationKind {
    std::string_view button;
    GameType type;
    std::string_view pointOfFriend, pointOfWorld; // for the statistics
};
// The buttons are wired from this table and Invite looks the kind up in it again, so a new kind
// needs just a row here and its button.
constexpr InvitationKind kInvitationKinds[] = {
    { "BT_ESports", GameType::FairBattle, "PVP_Friend_gongping", "PVP_World_gongping" },
    { "BT_Practice", GameType::FriendBattle, "PVP_Friend_youyi", "PVP_World_youyi" },
    { "BT_BananaBattle", GameType::Arcade_Invite, "PVP_Friend_juedou", "PVP_Friend_juedou" },
};

std::string_view GetModeIcon(const DataBananaMode& mode)
{
    constexpr std::string_view kIcons[]
        = { "Icon_ModeSpace", "Icon_ModeProp", "Icon_ModeNight", "Icon_ModeFire", "Icon_ModeIce", "Icon_ModeSleep" };
    // Types count from 1 and the icons from 0: type 3 gives "Icon_ModeNight". A type below 1 or
    // above 6 takes the icon named in its own data.
    return mode.typeid_ >= 1 && mode.typeid_ <= std::ssize(kIcons) ? kIcons[mode.typeid_ - 1] : mode.Modeicon;
}

}

bool UI_FriendBattle::OpenFor(int friendId)
{
    constexpr int kNeverFights = 20344, kOffline = 20065, kFighting = 20025;
    const auto& friends = PlayerSocial::Instance().server_friends;
    const auto found = std::ranges::find(friends, friendId, [](const auto& each) { return each->id; });
    // The order matters: the built-in friend is refused before his state is looked at, and the
    // search result is read only after the check that it was found. Somebody who isn't a friend is
    // reported as offline, and 0 means that nothing hinders the duel.
    const int hindrance = friendId == GameDefines::NPC_FRIEND_ID ? kNeverFights
        : found == friends.end() || !(*found)->online            ? kOffline
        : (*found)->fighting                                     ? kFighting
                                                                 : 0;
    if (hindrance != 0) {
        Kit::Say(Kit::Words(hindrance));
        return false;
    }
    auto param = MakePtr<UIOpenFriendBattle>();
    param->curSelectFriendID = friendId;
    param->isFriend = true;
    param->curSelectFriendLevel = (*found)->level;
    param->friendName = (*found)->name;
    OpenScreen(UIID_FriendBattle, param);
    return true;
}

void UI_FriendBattle::Initialize()
{
    for (const InvitationKind& kind : kInvitationKinds) {
        Ui(kind.button).Click([this, type = kind.type] { Choose(type); });
    }
}

void UI_FriendBattle::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    if (const auto target = param.As<UIOpenFriendBattle>()) {
        // The target is copied because the answer to the state request is handled long after this
        // parameter was passed.
        _target = *target;
    }
    // A kind still waiting from an earlier opening is dropped, so a late answer can't send an
    // invitation by itself.
    _chooseType.reset();
    // The id 0 stands for everybody in the channel.
    Ui("LB_Whom").Literal(_target.curSelectFriendID == 0 ? Kit::Words("向频道里的所有人下战书")
                                                         : Kit::Words("向{0}下战书", _target.friendName));
    RestartTweensBelow(Ui("FR_Modes").GetNode());
    RefreshArcadUI();
    // The card counts down to the next mode, so it is drawn again with each second's event.
    Listen<&UI_FriendBattle::RefreshArcadUI>(EID_SecondTicking);
    Listen<&UI_FriendBattle::RefreshInvitedResponse>(EID_BeInvitedResponse);
    Screen::OnPanelOpen(param);
}

void UI_FriendBattle::RefreshArcadUI()
{
    constexpr int kNextMode = 20647;
    const auto today = Util::GetTodayGameType();
    const auto next = Util::GetNextGameType();
    const View card = Ui("BT_BananaBattle");
    // Without a mode for today or for the next day the card is hidden, and the lines below never
    // read a missing one.
    if (!card.Show(today && next).Shown()) {
        return;
    }
    const DateTime now = Util::GetCurrentDateTime();
    // The next change is one day after the refresh time that belongs to now. With a refresh time
    // of 05:00 today and the clock at 20:00, 9 hours or 32400 seconds are left.
    const int seconds = ToInt((Util::GetLogicRefreshTime(now).AddDays(1) - now).TotalSeconds());
    card["Label_title"].Text(Kit::Words(today->name_id));
    card["Label_des"].Text(Kit::Words(today->des_id));
    card["SP_BattleIcon"].Picture(GetModeIcon(*today));
    card["LB_Next"].Text(Kit::Words(kNextMode, Util::GetTime07Simple02(seconds), Kit::Words(next->name_id)));
}

void UI_FriendBattle::Choose(GameType type)
{
    // There is no single player whose state could be asked for, so the invitation goes out at
    // once.
    if (_target.curSelectFriendID == 0 && !_target.isFriend) {
        Invite(type);
        return;
    }
    // The kind is stored before the request, because an answer that finds no waiting kind is
    // ignored.
    _chooseType = type;
    Send([this] { NetManager::RequestAskBeInvitedState(PlayerProfile::Instance().ID, _target.curSelectFriendID); });
}

void UI_FriendBattle::RefreshInvitedResponse(Maybe<EventParam> param)
{
    constexpr int kNotFree = 20008;
    const auto answer = param.As<EventBeInvitedResponse>();
    if (!answer || !_chooseType) {
        return;
    }
    // The kind is copied first, since the reset below would empty it before Invite can use it.
    const GameType type = *_chooseType;
    if (answer->beInvitedId == _target.curSelectFriendID) { // else it is about one who was to be challenged before
        _chooseType.reset();
    }
    // The answer has to free this very pair of players; otherwise the player is told that the
    // other isn't free, and the screen stays open for another try.
    if (answer->Frees(PlayerProfile::Instance().ID, _target.curSelectFriendID)) {
        Invite(type);
    } else {
        Kit::Say(Kit::Words(kNotFree));
    }
}

void UI_FriendBattle::Invite(GameType type)
{
    const int id = _target.curSelectFriendID;
    // If the check fails, nothing is sent and the screen stays open.
    if (!Util::ReadyBattle(id)) {
        return;
    }
    // The search can't miss, because each type that gets here came from a button made from the
    // same table.
    const InvitationKind& kind = *std::ranges::find(kInvitationKinds, type, &InvitationKind::type);
    NetManager::RequestInvateIntoFight(id, type, _target.isFriend, false);
    // An invitation to the channel has no private talk to go to, and the arcade kind leaves no
    // message either.
    if (_target.isFriend && type != GameType::Arcade_Invite) {
        sendFriendBattleMsg();
    }
    QoDataAnalyticsManager::Instance().OnEvent(_target.isFriend ? kind.pointOfFriend : kind.pointOfWorld);
    Util::SetCD(id);
    Close();
}

/// Both find the invitation in their private talk.
void UI_FriendBattle::sendFriendBattleMsg()
{
    constexpr auto kFight = PrivateTalkInfo::ChatType::Fight;
    const int id = _target.curSelectFriendID;
    // The player's own copy is marked as his and is worded with the friend's name, while the
    // message sent below carries the player's name. Each side thus reads the name of the other.
    PlayerSocial::Instance().UpdatePrivateTalkData(id,
        MakePtr<PrivateTalkInfo>(PrivateTalkInfo { .id = id,
            .name = _target.friendName,
            .timeData = Util::GetCurrentDateTime().Ticks(),
            .content = PrivateTalkInfo::GetFightContent(_target.friendName),
            .isSelf = true,
            .content_type = kFight }),
        false);
    PlayerSocial::Instance().SavePrivateTalk();
    NetManager::SendPrivateChat(id, PrivateTalkInfo::GetFightContent(PlayerProfile::Instance().Name), kFight);
    // The event comes after the talk has been updated and saved, so that screens which refresh on
    // it, such as UI_FriendView, find the new entry.
    EventManager::Instance().SendEvent(EID_GetNewPrivateTalk);
}
