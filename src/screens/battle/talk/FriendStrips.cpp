/*
 * Covers dealings with friends and the enemy's connection during a battle: requests sent and
 * received, the sign for a lost line, and a strip for a friend's message. A notice with state true
 * shows the strip and sets when it starts to fade; OnFrame fades it, and resetMessage hides it and
 * turns the notice off. Open registers the callback on this object and Close must take it back.
 */
#include "screens/battle/talk/FriendStrips.h"

#include "battle/BattleEvents.h"
#include "battle/flow/GameManager.h"
#include "core/events/Battle.h"
#include "core/events/Social.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/social/chat/SocialEvents.h"
#include "net/requests/FriendRequests.h"
#include "ui/framework/UIBasicPanel.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"

namespace {

using FriendNotices = NoticeSystem::NoticeSystemManager;

constexpr auto kFriendNotice = NoticeSystem::NoticeType::Main_Friend;
constexpr double _hideWaitTime = 5, kFadeTime = 0.5;

}

void FriendStrips::Open()
{
    Listen<&FriendStrips::EventGetAddFriendRequest>(EID_GetAddFriendRequest);
    Listen<&FriendStrips::EEnemyConnectChanged>(EID_BattleEnemyConnectChanged);
    registerShowMessage();
    // Both heads get the same handler, since the local player may sit on either side; the handler
    // works out who the opponent is.
    for (const View button : { View(Child("an_tl/BT_AddFriend")), View(Child("an_tr/BT_AddFriend")) }) {
        button.Click({ this, [this, button] { OnClickAddFriend(button); } });
    }
}

void FriendStrips::Close()
{
    BattleDisplay::Close();
    unregisterShowMessage();
}

void FriendStrips::registerShowMessage()
{
    FriendNotices::Instance().RegiNotifyCallBack(
        kFriendNotice, FriendNotices::NotifyCallBack::Of<&FriendStrips::noticeCallBack>(this), false);
    _message = Child("an_left/MyFriend");
    _message.Click({ this, [this] { onclickMyFriend(); } });
}

void FriendStrips::unregisterShowMessage()
{
    FriendNotices::Instance().UnRegiNotifyCallBack(
        kFriendNotice, FriendNotices::NotifyCallBack::Of<&FriendStrips::noticeCallBack>(this), false);
    // Comes after the callback is removed, so the notice that resetMessage turns off no longer
    // reaches this display.
    OnDisable();
}

void FriendStrips::OnDisable()
{
    if (_message.Shown()) {
        resetMessage();
    }
}

void FriendStrips::OnClickAddFriend(View button)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    NetManager::RequestAddFriend(ToText(GameManager::IsLocalLeft() ? player._rightUserID : player._leftUserID));
    button.Hide();
}

void FriendStrips::EventGetAddFriendRequest(Maybe<EventParam> param)
{
    constexpr int kWantsToBeFriends = 10154;
    const Event_GetAddFriendRequest& request = *param.As<Event_GetAddFriendRequest>();
    const View strip = Child("an_top/BattleAdd");
    strip.Show();
    strip["Label"].Literal(Kit::Words(kWantsToBeFriends, request.Name));
    strip.Get<TweenAlpha>()->Restart();
    strip["Sprite (1)"].Click([strip] { strip.Hide(); });
    // The id is copied because the click comes long after the event and its parameter are gone.
    strip["Sprite"].Click([strip, id = request.ID] {
        NetManager::AddFriend(id);
        strip.Hide();
    });
}

void FriendStrips::EEnemyConnectChanged(Maybe<EventParam> param)
{
    const bool away = param.As<EventEnemyConnectChanged>()->bDisconnect > 0;
    // The sign belongs to the opponent's head, which is on the right when the local player is on
    // the left.
    Child(GameManager::IsLocalLeft() ? "an_tr/FR_Head/SP_Disconnect" : "an_tl/FR_Head/SP_Disconnect").SetActive(away);
}

// --- a friend's message

void FriendStrips::noticeCallBack(NoticeSystem::NoticeType, bool state)
{
    // State false removes only the small sign; the strip itself stays until OnFrame has faded it.
    if (state) {
        showNewMessage();
    }
    _message["Sp_Notice"].Show(state);
}

void FriendStrips::showNewMessage()
{
    _message.Show();
    // Each call moves the fade back to five seconds from now, also for a strip that is already
    // fading.
    _targetTime = Clock::UnscaledNow() + _hideWaitTime;
}

/// It stays while the friends' screen is open, and a while longer.
void FriendStrips::OnFrame()
{
    if (!_message.Shown()) {
        return;
    }
    if (const Maybe<UIBasicPanel> friends = UIFactory::Instance().GetUiPanel(FriendView);
        friends && friends->GetNode().Active()) {
        showNewMessage();
    }
    // Negative during the wait, which the clamp turns into full alpha. A quarter of a second past
    // the target gives 0.5 and half the alpha; at half a second the strip is reset.
    const double faded = (Clock::UnscaledNow() - _targetTime) / kFadeTime;
    _message.Get<TweenAlpha>()->SetValue(static_cast<float>(std::clamp(1 - faded, 0.0, 1.0)));
    if (faded >= 1) {
        resetMessage();
    }
}

void FriendStrips::resetMessage()
{
    _message.Hide();
    FriendNotices::Instance().Nodify(kFriendNotice, false);
}

void FriendStrips::onclickMyFriend()
{
    UIFactory::Instance().PushGamePanel(FriendView);
    // The strip is not hidden here: OnFrame keeps it up while the friends' screen is active.
    FriendNotices::Instance().Nodify(kFriendNotice, false);
}
