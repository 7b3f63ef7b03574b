#pragma once

#include "features/NoticeSystem.h"
#include "screens/battle/displays/BattleDisplay.h"
#include "ui/kit/View.h"

/// What other players do during a battle: ask to be friends, write, lose their line.
class FriendStrips final : public BattleDisplay {
public:
    void Open() override;
    void Close() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void OnClickAddFriend(View button);
    void EventGetAddFriendRequest(Maybe<EventParam> param);
    void EEnemyConnectChanged(Maybe<EventParam> param);
    void noticeCallBack(NoticeSystem::NoticeType notice, bool state);
    void showNewMessage();
    void registerShowMessage();
    void unregisterShowMessage();
    void resetMessage();
    void onclickMyFriend();

    View _message; // the strip that tells of a friend's message
    double _targetTime = 0; // at which it begins to fade
};
