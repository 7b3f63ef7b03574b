/*
 * Lists players who can be asked for friendship. Recommendations and searches share one request,
 * where an empty name means recommendations, and both answers come back through
 * EID_GetRecommendFriend. The handler sets _shown and isSearch together and redraws from them. The
 * recommendations are kept in FriendSystemManager, so leaving a search needs no new request.
 */
#include "screens/social/friends/AddFriendPanle.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/controls/InputField.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/friends/RoleInfo.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/friends/FriendAskItem.h"
#include "screens/social/friends/UI_FriendView.h"
#include "ui/kit/Kit.h"

void AddFriendPanle::Initialize()
{
    Ui("Bt_Search").Click([this] { Search(); });
    Ui("BT_Change").Click([this] { Ask({}); });
    Ui("BT_AddAll").Click([this] { addAllOnClick(); });
    // Clearing the field ends a search; while recommendations show, it does nothing.
    Ui("Input").Get<InputField>()->onChange.Add([this](const std::string& text) {
        if (isSearch && text.empty()) {
            ShowRecommended();
        }
    });
}

void AddFriendPanle::OnOpen()
{
    ShowRecommended();
    // Asks only if no list was ever kept. An empty one counts as an answer.
    if (!FriendSystemManager::Instance().recommendFriends) {
        Ask({});
    }
}

void AddFriendPanle::OnShow()
{
    Listen(EID_GetRecommendFriend, EventCallBack::Of<&AddFriendPanle::receiveRecommendFriend>(this));
    Owner<UI_FriendView>().Refresh();
}

void AddFriendPanle::ShowRecommended()
{
    isSearch = false;
    _shown = FriendSystemManager::Instance().recommendFriends.value_or(std::vector<Ptr<RoleInfo>>());
    Refresh();
}

void AddFriendPanle::receiveRecommendFriend(Maybe<EventParam> param)
{
    if (const auto result = param.As<Event_GetNewRecommendFriend>()) {
        // The answer itself tells what it is, not the last button pressed, so title and list agree
        // even if answers overlap.
        isSearch = result->ret == result->kFound;
        _shown = result->list;
        Refresh();
        Kit::ScrollTo(Ui("Rec_List"));
    }
}

void AddFriendPanle::Refresh()
{
    Ui("LB_Rec").Text(Kit::Words(isSearch ? "搜索结果" : "推荐好友"));
    Ui("LB_ID").Text(Kit::Words("我的ID:") + ToText(PlayerProfile::Instance().ID));
    Ui("BT_Change").Show(!isSearch);
    Ui("BT_AddAll").Enable(!_shown.empty());
    Kit::Fill(Ui("Rec_List"), _shown, [](View card, const Ptr<RoleInfo>& info) {
        FriendAskItem::Refresh(card, *info);
        card["Btn_Add"].Enable(!PlayerSocial::Instance().IsFriend(info->id)).Click([card, id = info->id] {
            // The type is read from shared state, so it is set before the request. The button
            // greys at once, without waiting for the answer.
            PlayerSocial::Instance().addFriendType = AddFriendType::好友;
            NetManager::RequestAddFriend(ToText(id));
            FriendAskItem::setAddGray(card);
        });
    });
    // Stands after Fill to have the last word: the note about an empty list must wait until the
    // answer is there. If the request fails, Ask shows it.
    if (!isSearch && !FriendSystemManager::Instance().recommendFriends) {
        Ui("FR_None").Hide(); // they are on their way
    }
}

void AddFriendPanle::Ask(const std::string& name)
{
    Send([&] { NetManager::RequestRecommendFriendList(name); }, [this] { Ui("FR_None").Show(_shown.empty()); });
}

void AddFriendPanle::Search()
{
    // Trimmed first, so blanks count as nothing. An empty name must not reach Ask, where it would
    // fetch recommendations.
    const std::string name(Text::Trim(Ui("Input").Get<InputField>()->Text()));
    name.empty() ? Kit::Say(Kit::Words("名称或者ID不存在")) : Ask(name);
}

void AddFriendPanle::addAllOnClick()
{
    std::vector<std::string> ids;
    for (const auto& info : _shown) {
        // Friends among the results are left out, as their own buttons are disabled too.
        if (!PlayerSocial::Instance().IsFriend(info->id)) {
            ids.push_back(ToText(info->id));
        }
    }
    PlayerSocial::Instance().addFriendType = AddFriendType::好友;
    // The cards turn grey only if the request was made; with no ids left, nothing is sent.
    if (!ids.empty() && NetManager::RequestAddFriend(ids)) {
        Kit::FillRows(
            Ui("Rec_List"), static_cast<int>(_shown.size()), [](View card, int) { FriendAskItem::setAddGray(card); });
    }
}
