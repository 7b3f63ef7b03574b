/*
 * Shows friends, recommended players or applications, one page at a time. A tab's click shows its
 * page and fills it: friends and applications from the lists that PlayerSocial holds,
 * recommendations from the server's later answer. Events replace the recommendations and
 * applications while the screen is open. The rows' buttons send requests for gifts and
 * friendships, and a friend's cell can also be slid aside with a finger.
 */
#include "screens/social/friends/UI_MyFriend.h"

#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/input/ClickListener.h"
#include "engine/widget/Tween.h"
#include "features/social/friends/RoleInfo.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/social/friends/FriendAskItem.h"
#include "ui/kit/Kit.h"

namespace {

constexpr std::string_view kPlainPages[] = { "Ps_Fr", "Ps_Add", "Ps_Ask" };

void TakeGiftFrom(const std::string& giver)
{
    const auto gifts = PlayerSocial::Instance().GetMails(true);
    // Mails are matched by the sender's name. Only the first one whose award hasn't been taken is
    // collected, so several gifts from one friend need several clicks.
    const auto gift = std::ranges::find_if(
        gifts, [&](const auto& mail) { return mail->mailFrom == giver && mail->HasGetAward < 1; });
    if (gift != gifts.end()) {
        NetManager::RequestGetMailRewards(ToText((*gift)->mailID));
    }
}

void ClickedAddFriend(int id)
{
    // The way of adding is stored in PlayerSocial and isn't part of the request, so it is set
    // before the request goes out.
    PlayerSocial::Instance().addFriendType = AddFriendType::好友;
    NetManager::RequestAddFriend(ToText(id));
}

void GiveDailyGift(int id)
{
    constexpr int kGivenAlready = 677; // language text
    // The check runs at each click and not just when the row is filled, because the row may be
    // older than the last gift.
    if (!PlayerSocial::Instance().CanGiveMoneyToPlayerToday(id)) {
        return Kit::Say(Kit::Words(kGivenAlready));
    }
    QoDataAnalyticsManager::Instance().OnEvent("Friend_SendGift");
    NetManager::RequestGiveFreeMoney(ToText(id));
}

}

void UI_MyFriend::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Pages"));
    tabs.Add(Ui("bt_Friend"), [this] { ClickedFriend(); });
    tabs.Add(Ui("bt_OppenAddFriend"), [this] { ClickedOppenAddFriend(); });
    tabs.Add(Ui("bt_OppenAskForFriend"), [this] { ClickedOppenAskForFriend(); });
    // Changing the recommendations does the same as opening their tab: it asks for a new list.
    Ui("BT_ChangeRecommend").Click([this] { ClickedOppenAddFriend(); });
}

void UI_MyFriend::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Listen<&UI_MyFriend::UpdateRecommendFriend>(EID_GetRecommendFriend);
    Listen<&UI_MyFriend::UpdateAddFriendRequest>(EID_GetAddFriendRequest);
    Screen::OnPanelOpen(param);
}

void UI_MyFriend::ShowPage(std::string_view page)
{
    // Hiding the other pages and showing the wanted one is a single pass, so no more than one is
    // visible afterwards.
    for (const std::string_view each : kPlainPages) {
        Ui(each).Show(each == page);
    }
}

void UI_MyFriend::ClickedFriend()
{
    ShowPage("Ps_Fr");
    Kit::Fill(Ui("Ps_Fr"), PlayerSocial::Instance().server_friends,
        [this](View row, const auto& each) { ShowFriend(row["Cell"], *each); });
}

void UI_MyFriend::ShowFriend(View cell, const PlayerSocial::FriendData& entry)
{
    FriendAskItem::Refresh(cell,
        { .id = entry.id,
            .icon = entry.Icon,
            .name = entry.name,
            .level = entry.level,
            .score = entry.score,
            .score_Camp = entry.score_Camp });
    const bool mayGive = PlayerSocial::Instance().CanGiveMoneyToPlayerToday(entry.id);
    cell["FR_Name"].Tint(entry.online ? "plum" : "stone");
    cell["BT_Receive"].Click([name = entry.name] { TakeGiftFrom(name); });
    // Exactly one of the two buttons shows, depending on whether today's gift can still be given.
    const View give = cell["BT_Give"].Show(mayGive), given = cell["BT_Finished"].Show(!mayGive);
    // The click swaps the two buttons by hand at once, without waiting for an answer or refilling
    // the list. It holds both views and the id by value, since it outlives this call.
    give.Click([give, given, id = entry.id] {
        GiveDailyGift(id);
        give.Hide();
        given.Show();
    });
    given.Click([id = entry.id] { GiveDailyGift(id); }); // it tries again what the server has refused
    ClickListener& finger = ClickListener::On(cell.GetNode());
    finger.onPress.Set([this](Node&, bool pressed) { OnPressedTmp(pressed); });
    finger.onDrag.Set([this](Node& node, Vec2 drag) { OnDragTmp(node, drag); });
}

void UI_MyFriend::OnPressedTmp(bool pressed)
{
    // Lifting the finger sets the sum to 0, which also arms the next swipe after a slide has
    // emptied it.
    if (!pressed) {
        dragDelta = 0;
    }
}

void UI_MyFriend::OnDragTmp(Node& cell, Vec2 drag)
{
    constexpr float kSwipe = 100;
    // The test asks whether there is a sum, not whether it differs from 0. Drags of -40, -40 and
    // -40 add up to -120, which passes 100 at the third and plays the tween forward; to the right
    // it plays backward. The sum is then emptied, so the rest of the same drag moves nothing.
    if (dragDelta && std::abs(*dragDelta += drag.x) > kSwipe) {
        cell.Get<TweenPosition>()->Play(*dragDelta < 0);
        dragDelta.reset();
    }
}

void UI_MyFriend::ClickedOppenAddFriend()
{
    ShowPage("Ps_Add");
    QoDataAnalyticsManager::Instance().OnEvent("Friend_Find_Open");
    // The page shows at once, and its cards are filled when EID_GetRecommendFriend brings the
    // answer.
    Send([] { NetManager::RequestRecommendFriendList(""); });
}

void UI_MyFriend::UpdateRecommendFriend(Maybe<EventParam> param)
{
    if (const auto recommended = param.As<Event_GetNewRecommendFriend>()) {
        // An empty list is logged but still goes to Fill.
        if (recommended->list.empty()) {
            Log::Error("没有推荐列表");
        }
        Kit::Fill(Ui("Recommended"), recommended->list, [](View card, const Ptr<RoleInfo>& each) {
            FriendAskItem::Refresh(card, *each);
            // The click disables the button against a second request, so each fill has to enable
            // it again.
            card["BT_Add"].Enable(true).Click([card, id = each->id] {
                card["BT_Add"].Enable(false);
                ClickedAddFriend(id);
            });
        });
    }
}

void UI_MyFriend::ClickedOppenAskForFriend()
{
    ShowPage("Ps_Ask");
    // The stored applications show straight away; an event that comes later fills the page with
    // its own list.
    UpdateAddFriendRequest_(PlayerSocial::Instance()._requestAddFriendList);
}

void UI_MyFriend::UpdateAddFriendRequest(Maybe<EventParam> param)
{
    if (const auto applications = param.As<Event_GetAddFriendRequest_01>()) {
        UpdateAddFriendRequest_(applications->list);
    }
}

void UI_MyFriend::UpdateAddFriendRequest_(const std::vector<Ptr<RoleInfo>>& list)
{
    Kit::Fill(Ui("Ps_Ask"), list, [](View card, const Ptr<RoleInfo>& each) {
        FriendAskItem::Refresh(card, *each);
        card["BT_Agree"].Click([id = each->id] { NetManager::AddFriend(id); });
    });
}
