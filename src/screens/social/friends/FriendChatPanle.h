#pragma once

#include "features/social/FriendSystemManager.h"
#include "ui/kit/Page.h"

/// The friends or the recent contacts, beside the talk with the chosen one.
class FriendChatPanle final : public Page {
public:
    enum class ShowState { Friend, Recent };

    /// Without a `chooseId` it opens on the built-in friend.
    void Show(ShowState showState, int chooseId = 0);
    /// The chosen one stays, if he is among them.
    void ShowFriends();
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    const FriendSystemManager::Contacts& Contacts() const;
    void ShowChat();
    void ShowRow(View row, const Ptr<PlayerSocial::FriendData>& contact);
    void friendItemOnClick(int id);
    void setPanleInfo();
    void Give(const FriendSystemManager::Contacts& contacts);
    void Collect(const FriendSystemManager::Contacts& contacts);
    void onClickDelFriend(const PlayerSocial::FriendData& contact);

    ShowState curState = ShowState::Friend;
    int _chooseItem = 0; // stays while the list doesn't hold him yet
};
