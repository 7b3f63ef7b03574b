/*
 * Holds the tabs for friends, adding, applications and three feeds, and decides which one an
 * opening starts with. OnPanelOpen goes to the place named in its parameter, or else to whatever
 * waits for the player. The first three tabs have pages of their own, while the feeds share one
 * MomentsPage that is opened with a different feed each time. Refresh then sets the dots and hides
 * the feed page when another tab is selected.
 */
#include "screens/social/friends/UI_FriendView.h"

#include "core/events/Player.h"
#include "core/events/Social.h"
#include "core/player/PlayerSocial.h"
#include "features/NoticeSystem.h"
#include "features/home/NoticeTable.h"
#include "features/social/Event_SimpleInfomation.h"
#include "features/social/FriendSystemManager.h"
#include "features/social/PhotoCache.h"
#include "screens/social/cards/PlayerCard.h"
#include "screens/social/feed/MomentsPage.h"
#include "screens/social/friends/AddFriendPanle.h"
#include "screens/social/friends/ApplyFriendPanle.h"
#include "screens/social/friends/FriendChatPanle.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"

Tabs& UI_FriendView::Pages() const { return Tabs::On(Ui("FR_Pages")); }

void UI_FriendView::Initialize()
{
    // The order of these tabs, and of the feeds added after them, matches the Tab enum, whose
    // values go to Select and are compared with Selected.
    Pages().Add<FriendChatPanle>(Ui("BT_FR"), "FR_PS");
    Pages().Add<AddFriendPanle>(Ui("BT_Add"), "Add_PS");
    Pages().Add<ApplyFriendPanle>(Ui("BT_Ask"), "Ask_PS");
    Ui("BT_FR").Click([this] { // leads back from the recent contacts, too
        Kit::PageOf<FriendChatPanle>(Ui("FR_Pages"), "FR_PS").ShowFriends();
        Pages().Select(kFriends);
    });
    AddFeeds();
}

/// The three share one page, which the other tabs' pages put away.
void UI_FriendView::AddFeeds()
{
    using enum MomentsPage::Feed;
    for (const auto& [button, feed] :
        { std::pair("BT_Hot", Hot), { "BT_Moments", Friends }, { "BT_MyMoments", Mine } }) {
        Pages().Add(Ui(button), [this, feed] {
            if (feed == Hot) {
                // Looking at the hot feed resets its red point, so this comes before the Refresh
                // below that draws the dot.
                CricleOfFriends::Instance().ResetRedPointTick();
            }
            Kit::PageOf<MomentsPage>(Ui("FR_Pages"), "FR_Moments").Open(feed);
            Refresh();
        });
    }
}

void UI_FriendView::OnPanelClose()
{
    Screen::OnPanelClose();
    for (const char* part : { "FR_Moments", "FR_Send", "FR_Reply", "FR_Report", "FR_QuickReply", "ScalePic" }) {
        Ui().Optional(part).Hide();
    }
    PhotoCache::Instance().Clear();
    // The friend notice of the main screen is worked out anew on closing, as messages and
    // applications may have been dealt with in here.
    NoticeSystem::NoticeSystemManager::Instance().Nodify(
        NoticeSystem::NoticeType::Main_Friend, NoticeTable::Waits("BT_Friend"));
}

void UI_FriendView::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_GetNewPrivateTalk, EID_RequestAddFriendListChanged });
    Listen(EID_SimpleInfomation, EventCallBack::Of<&UI_FriendView::EventSimpleInfomation>(this));
    // An empty list of places counts as none, which lets OpenAt read the first entry without a
    // check.
    if (const auto place = param.As<FriendEventParam>(); place && !place->paramArr.empty()) {
        OpenAt(place->paramArr);
    } else {
        OpenReset();
    }
    Screen::OnPanelOpen(param);
}

void UI_FriendView::OpenReset()
{
    // The first match wins: applications come before new messages, these before the hot feed, and
    // the plain friend list is what remains.
    if (!PlayerSocial::Instance()._requestAddFriendList.empty()) {
        Pages().Select(kApplications);
    } else if (FriendSystemManager::Instance().IsHaveNewMsg()) {
        ShowContacts(true);
    } else if (CricleOfFriends::Instance().state > 0) {
        Pages().Select(kHot);
    } else {
        ShowContacts(false);
    }
}

void UI_FriendView::OpenAt(const std::vector<int>& place)
{
    constexpr int kRecentPlace = 1, kAddPlace = 2, kFeedPlace = 3;
    if (place[0] == kRecentPlace) {
        // A second number is the contact to choose: {1, 42} opens the recent contacts with 42, and
        // {1} alone passes 0.
        ShowContacts(true, place.size() > 1 ? place[1] : 0);
    } else if (place[0] == kAddPlace) {
        Pages().Select(kAdd);
    } else if (place[0] == kFeedPlace) {
        // The hot feed is a goal only while the state is above 0; otherwise the moments of friends
        // open.
        Pages().Select(CricleOfFriends::Instance().state > 0 ? kHot : kMoments);
    } else {
        ShowContacts(false);
    }
}

void UI_FriendView::ShowContacts(bool recent, int chosen)
{
    using enum FriendChatPanle::ShowState;
    // The tab has to be selected first, because Current is then taken to be its FriendChatPanle.
    Pages().Select(kFriends);
    Pages().Current<FriendChatPanle>()->Show(recent ? Recent : Friend, chosen);
}

void UI_FriendView::Refresh()
{
    using enum NoticeSystem::NoticeType;
    const auto& notices = NoticeSystem::NoticeSystemManager::Instance();
    const int shown = Pages().Selected();
    // A tab that is open already gets no dot for its own news.
    Ui("BT_FR").Dot(shown != kFriends && notices.IsAlive(Friend_MyFriend));
    Ui("BT_Ask").Dot(shown != kApplications && notices.IsAlive(Root_Friend_Apply));
    Ui("BT_Hot").Dot(CricleOfFriends::Instance().HasRedPoint());
    // Tabs below kHot aren't feeds, so the shared feed page must not stay on top of them.
    if (shown < kHot) {
        Ui().Optional("FR_Moments").Hide();
    }
}

void UI_FriendView::EventSimpleInfomation(Maybe<EventParam> param)
{
    if (const auto card = param.As<Event_SimpleInfomation>(); card && card->info) {
        TipFrame::Get<PlayerCard>().Open(card->info, nullptr);
    }
}
