#pragma once

#include "core/EventParam.h"
#include "core/player/PlayerSocial.h"
#include "ui/kit/Screen.h"

struct RoleInfo;

/// `EID_GetAddFriendRequest` with all who have applied.
struct Event_GetAddFriendRequest_01 : EventParam {
    std::vector<Ptr<RoleInfo>> list;
};

/// The plain list of friends, recommended players and applications. No button leads to it: they open `UI_FriendView`.
class UI_MyFriend final : public Screen<UIID_MyFriend> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

private:
    void ShowPage(std::string_view page);
    void ClickedFriend();
    void ShowFriend(View cell, const PlayerSocial::FriendData& entry);
    void OnPressedTmp(bool pressed);
    void OnDragTmp(Node& cell, Vec2 drag);
    void ClickedOppenAddFriend();
    void ClickedOppenAskForFriend();
    void UpdateRecommendFriend(Maybe<EventParam> param);
    void UpdateAddFriendRequest(Maybe<EventParam> param);
    void UpdateAddFriendRequest_(const std::vector<Ptr<RoleInfo>>& list);

    std::optional<float> dragDelta = 0; // none from a cell's slide until the finger lifts
};
