#include "screens/social/friends/ApplyFriendPanle.h"

#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "features/NoticeSystem.h"
#include "features/social/friends/RoleInfo.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/friends/FriendAskItem.h"
#include "screens/social/friends/UI_FriendView.h"
#include "ui/kit/Kit.h"

void ApplyFriendPanle::Initialize()
{
    Ui("BT_AddAll").Click([this] { AgreeAllClick(); });
    Ui("BT_Ignore").Click([this] { RefuseAllClick(); });
}

void ApplyFriendPanle::OnShow()
{
    RefreshOn({ EID_RequestAddFriendListChanged });
    Owner<UI_FriendView>().Refresh();
}

void ApplyFriendPanle::Refresh()
{
    const auto& waiting = PlayerSocial::Instance()._requestAddFriendList;
    NoticeSystem::NoticeSystemManager::Instance().Nodify(NoticeSystem::NoticeType::Root_Friend_Apply, false);
    Ui("BT_AddAll").Enable(!waiting.empty());
    Ui("BT_Ignore").Enable(!waiting.empty());
    Kit::Fill(Ui("App_List"), waiting, [this](View card, const Ptr<RoleInfo>& info) {
        const int id = info->id;
        FriendAskItem::Refresh(card, *info);
        card["BT_Agree"].Click([this, id] { Send([id] { NetManager::AddFriend(id); }); });
        card["BT_Refuse"].Click([this, id] { Refuse(ToText(id)); });
    });
}

void ApplyFriendPanle::AgreeAllClick()
{
    Send([] {
        for (const auto& info : PlayerSocial::Instance()._requestAddFriendList) {
            NetManager::AddFriend(info->id);
        }
    });
}

void ApplyFriendPanle::RefuseAllClick()
{
    std::vector<std::string> ids;
    for (const auto& info : PlayerSocial::Instance()._requestAddFriendList) {
        ids.push_back(ToText(info->id));
    }
    Refuse(Text::Join(ids, ","));
}

void ApplyFriendPanle::Refuse(const std::string& ids)
{
    Send([&] { NetManager::RequestUpdateAddFriendList(ids); });
}
