/*
 * Lists those who ask for friendship, with buttons to agree or refuse, singly or all at once. The
 * list is the shared one in PlayerSocial less the ids in _agreed, so agreeing hides a card before
 * the answer comes. Refusing hides nothing by itself: the card goes when the shared list changes
 * and its event redraws the page.
 */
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
    RefreshOn({ EID_RequestAddFriendListChanged, EID_UpdateFriends });
    Owner<UI_FriendView>().Refresh();
}

void ApplyFriendPanle::Refresh()
{
    // A copy: the ids under way are hidden from view but stay in the shared list.
    auto waiting = PlayerSocial::Instance()._requestAddFriendList;
    std::erase_if(waiting, [this](const Ptr<RoleInfo>& info) { return std::ranges::count(_agreed, info->id) > 0; });
    // Whatever is drawn counts as seen, so each redraw puts the notice out.
    NoticeSystem::NoticeSystemManager::Instance().Nodify(NoticeSystem::NoticeType::Root_Friend_Apply, false);
    Ui("BT_AddAll").Enable(!waiting.empty());
    Ui("BT_Ignore").Enable(!waiting.empty());
    Kit::Fill(Ui("App_List"), waiting, [this](View card, const Ptr<RoleInfo>& info) {
        const int id = info->id;
        FriendAskItem::Refresh(card, *info);
        card["BT_Agree"].Click([this, id] { Agree({ id }); });
        card["BT_Refuse"].Click([this, id] { Refuse(ToText(id)); });
    });
}

void ApplyFriendPanle::AgreeAllClick()
{
    Ints ids; // in the list's order, as there may not be room for all
    for (const auto& info : PlayerSocial::Instance()._requestAddFriendList) {
        ids.push_back(info->id);
    }
    Agree(ids);
}

void ApplyFriendPanle::Agree(const Ints& ids)
{
    // Sends one request for each id, all within a single Send.
    const auto ask = [&] { std::ranges::for_each(ids, NetManager::AddFriend); };
    // Runs when the requests fail. It brings back the whole batch, not just the one that failed.
    const auto bringBack = [this] {
        _agreed.clear();
        Refresh();
    };
    // Hidden only once Send has taken the requests; otherwise the cards stay and can be pressed
    // again.
    if (Send(ask, { this, bringBack })) {
        _agreed = ids;
        Refresh();
    }
}

void ApplyFriendPanle::RefuseAllClick()
{
    std::vector<std::string> ids;
    for (const auto& info : PlayerSocial::Instance()._requestAddFriendList) {
        ids.push_back(ToText(info->id));
    }
    // Joined as in "12,34"; a single refusal passes "12" through the same request.
    Refuse(Text::Join(ids, ","));
}

void ApplyFriendPanle::Refuse(const std::string& ids)
{
    Send([&] { NetManager::RequestUpdateAddFriendList(ids); });
}
