/*
 * Shows friends or recent contacts beside the talk with one of them, and handles gifts, visits and
 * removal. curState picks the list and _chooseItem the partner; Contacts and ShowChat turn these
 * into data at each redraw. Gifts arrive as mails, so collecting goes through the mail requests
 * and giving through its own. The buttons for all and those of a row share Give and Collect, which
 * pick out by themselves whom it concerns.
 */
#include "screens/social/friends/FriendChatPanle.h"

#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "features/NoticeSystem.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/social/friends/FriendItem.h"
#include "screens/social/friends/UI_FriendView.h"
#include "screens/social/talk/ChatMessagePanle.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/text/StrangerText.h"

namespace {

using Contact = PlayerSocial::FriendData;

/// The built-in one is none.
bool IsFriend(int id) { return id != GameDefines::NPC_FRIEND_ID && PlayerSocial::Instance().IsFriend(id); }
/// Every contact may, also one who is no friend.
bool MayGetGold(int id)
{
    return id != GameDefines::NPC_FRIEND_ID && PlayerSocial::Instance().CanGiveMoneyToPlayerToday(id);
}

/// The mail with the newest of his gifts that wasn't taken; empty when none waits.
std::string WaitingGift(const Contact& giver)
{
    // The match is by name, and the first mail that fits ends the search.
    for (const auto& mail : PlayerSocial::Instance().GetMails(true)) {
        if (mail->mailFrom == giver.name && mail->HasGetAward < 1) {
            return ToText(mail->mailID);
        }
    }
    return "";
}

}

void FriendChatPanle::Initialize()
{
    Ui("BT_Friend").Click([this] { Show(ShowState::Friend); });
    Ui("BT_Recent").Click([this] { Show(ShowState::Recent); });
    // The list is fetched at the click, so the button serves whichever tab shows then.
    Ui("BT_Ge").Click([this] { Collect(Contacts()); });
    Ui("BT_Re").Click([this] { Give(Contacts()); });
}

void FriendChatPanle::OnShow()
{
    RefreshOn({ EID_UpdateFriends, EID_GetNewPrivateTalk, EID_TodayGiveFreeMoneyCountsChanged });
    Owner<UI_FriendView>().Refresh();
}

void FriendChatPanle::Show(ShowState showState, int chooseId)
{
    curState = showState;
    _chooseItem = chooseId;
    // The recent list is asked for anew each time it is opened; until the answer comes, the one at
    // hand is drawn.
    if (curState == ShowState::Recent) {
        NetManager::RequestSyncRecentChatList();
    }
    Refresh();
    Kit::ScrollTo(Ui("Contacts"));
}

void FriendChatPanle::ShowFriends()
{
    curState = ShowState::Friend;
    // A page that isn't running just keeps the new state for later.
    if (Running()) {
        Refresh();
    }
}

const FriendSystemManager::Contacts& FriendChatPanle::Contacts() const
{
    return curState == ShowState::Recent ? FriendSystemManager::Instance().RecentMans
                                         : FriendSystemManager::MyFriends();
}

void FriendChatPanle::Refresh()
{
    // The talk comes first: the rows mark their selection by its partner, and his messages are
    // read by then, so his row needs no dot. ShowChat is also done with its place in the list
    // before the sort may move it.
    ShowChat();
    FriendSystemManager::Instance().SortFriends();
    Kit::FillLong(Ui("Contacts"), Contacts(), [this](View row, const Ptr<Contact>& contact) { ShowRow(row, contact); });
    setPanleInfo();
}

void FriendChatPanle::ShowChat()
{
    const auto found = std::ranges::find_if(Contacts(), [this](const auto& each) { return each->id == _chooseItem; });
    // An id of 0, or one the list doesn't hold, falls back to the built-in friend. _chooseItem is
    // kept, so the chosen one appears once he is in the list.
    const Ptr<Contact> partner = found == Contacts().end() ? FriendSystemManager::BuiltInFriend() : *found;
    if (FriendSystemManager& manager = FriendSystemManager::Instance(); manager.IsHaveNewMsg(partner->id)) {
        manager.SetReadMsgState(partner->id);
        manager.RefreshFriendNotice();
    }
    Kit::PageOf<ChatMessagePanle>(Ui("FR_Talk"), "Chat_FR").Show(partner);
    // Hidden for the built-in friend, for contacts who are no friends, and during a fight.
    Ui("BT_Visit").Show(IsFriend(partner->id) && !Util::IsFighting()).Click([this, partner] {
        Send([&] { NetManager::RequestFriendInteractionInfo(partner->id, partner->name); });
    });
}

void FriendChatPanle::ShowRow(View row, const Ptr<Contact>& contact)
{
    constexpr int kGivenAlready = 677;
    const int id = contact->id;
    // A list of one, so that the row can use the same Give and Collect as the buttons for all.
    const FriendSystemManager::Contacts him { contact };
    // Compared with the partner in the talk, not with _chooseItem, so the built-in friend is
    // marked too when he stands in.
    FriendItem::Refresh(row, *contact, id == Kit::PageOf<ChatMessagePanle>(Ui("FR_Talk"), "Chat_FR").ownData->id);
    row["Sp_Notice"].Show(contact->bHaveNewMsg());
    row["BodyRoot"].Click([this, id] { friendItemOnClick(id); });
    row.GetNode().GetOrAdd<SlidingRow>().setButtonMove(true);
    row["FR_Delete"].Click([this, contact] { onClickDelFriend(*contact); });
    // At most one of the three buttons shows. A waiting gift comes first, then giving, then the
    // note that it was done today. The built-in friend gets neither of the last two.
    const bool waits = !WaitingGift(*contact).empty();
    row["BT_Receive"].Show(waits).Click([this, him] { Collect(him); });
    row["BT_Give"].Show(!waits && MayGetGold(id)).Click([this, him] { Give(him); });
    row["BT_Finished"].Show(!waits && id != GameDefines::NPC_FRIEND_ID && !MayGetGold(id)).Click([] {
        Kit::Say(Kit::Words(kGivenAlready));
    });
}

void FriendChatPanle::friendItemOnClick(int id)
{
    _chooseItem = id;
    Refresh();
}

/// The list that shows needs no dot.
void FriendChatPanle::setPanleInfo()
{
    using enum NoticeSystem::NoticeType;
    auto& notices = NoticeSystem::NoticeSystemManager::Instance();
    const bool recent = curState == ShowState::Recent;
    // Put out before the dots are read below, or the open tab would still carry one.
    notices.Nodify(recent ? Root_MyFriend_RecentMan : Root_MyFriend_Friend, false);
    Ui("BT_Friend").Dot(notices.IsAlive(Root_MyFriend_Friend))["SP_Selected"].Show(!recent);
    Ui("BT_Recent").Dot(notices.IsAlive(Root_MyFriend_RecentMan))["SP_Selected"].Show(recent);
    Ui("BT_Ge").Enable(std::ranges::any_of(Contacts(), [](const auto& each) { return !WaitingGift(*each).empty(); }));
    Ui("BT_Re").Enable(std::ranges::any_of(Contacts(), [](const auto& each) { return MayGetGold(each->id); }));
}

void FriendChatPanle::Give(const FriendSystemManager::Contacts& contacts)
{
    std::vector<std::string> ids;
    for (const auto& contact : contacts) {
        // Callers may pass the whole list; those who can't get gold today are skipped. The rest
        // share one request, with ids joined as in "7,12".
        if (MayGetGold(contact->id)) {
            QoDataAnalyticsManager::Instance().OnEvent("Friend_SendGift");
            ids.push_back(ToText(contact->id));
        }
    }
    if (!ids.empty()) {
        Send([&] { NetManager::RequestGiveFreeMoney(Text::Join(ids, ",")); });
    }
}

void FriendChatPanle::Collect(const FriendSystemManager::Contacts& contacts)
{
    Send([&] {
        for (const auto& contact : contacts) {
            // Takes one mail from each contact, so of two waiting gifts the second needs another
            // press.
            if (const std::string gift = WaitingGift(*contact); !gift.empty()) {
                NetManager::RequestGetMailRewards(gift);
            }
        }
    });
}

/// From the recent contacts he only leaves the list: a friendship stays.
void FriendChatPanle::onClickDelFriend(const Contact& contact)
{
    constexpr int kReally = 20041;
    // Fixed when the question is asked: the tab may change before the player answers. The id is
    // copied for the same reason, as the contact may be gone by then.
    const bool unfriend = curState == ShowState::Friend;
    const auto remove = [unfriend, id = contact.id] {
        if (unfriend) {
            NetManager::RequestDeleteFriend(id);
        }
        // Runs for both tabs, so ending a friendship can clear the recent entry as well; the
        // request depends on the manager's answer.
        if (FriendSystemManager::Instance().AddRecentManTemp(id)) {
            NetManager::RequestDeleteRecentChatList(id);
        }
    };
    Kit::Ask(Kit::Words(kReally, Defused(contact.name)), { this, remove });
}
