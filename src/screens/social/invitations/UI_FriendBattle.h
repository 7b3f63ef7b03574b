#pragma once

#include "ui/kit/Screen.h"

enum class GameType : int;

/// As it is made, it challenges the chat's selected channel.
struct UIOpenFriendBattle : UIPanelOpenParamter {
    int curSelectFriendID = 0;
    bool isFriend = false;
    int curSelectFriendLevel = 0;
    std::string friendName;
};

/// Chooses how to fight a friend, or whoever takes up a challenge in the chat, and invites.
class UI_FriendBattle final : public Screen<UIID_FriendBattle> {
public:
    /// False, with a word to the player, for a friend who can't fight now.
    static bool OpenFor(int friendId);

private:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void RefreshArcadUI();
    void Choose(GameType type);
    void RefreshInvitedResponse(Maybe<EventParam> param);
    void Invite(GameType type);
    void sendFriendBattleMsg();

    UIOpenFriendBattle _target;
    std::optional<GameType> _chooseType; // while the friend is asked whether he is free
};
