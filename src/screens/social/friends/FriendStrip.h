#pragma once

#include "core/player/PlayerSocial.h"
#include "ui/kit/Page.h"

/// In a friend's yard: the way to the other friends' yards. It folds away to the left.
class FriendStrip final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void visitFriendUpdateCallBack(View row, const Ptr<PlayerSocial::FriendData>& each);
    void SetOpen(bool open);

    int _selectFriend = 0; // his id
    bool _isVisitOpen = true;
};
