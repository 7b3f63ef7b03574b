/*
 * Shows a feed of posts, or one post with its lines, and lets the player like, follow, answer,
 * report or delete. The posts live in the shared CricleOfFriends store and Refresh reads them from
 * there anew; the page itself remembers just the feed, the ids of the open post and how far it has
 * paged. Requests go out through NetManager, and EID_refreshFriendView brings the redraw. The feed
 * decides which of the store's lists and flags is used, so _feed must be set before anything is
 * fetched or drawn.
 */
#include "screens/social/feed/MomentsPage.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "engine/controls/ScrollView.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/feed/MomentCard.h"
#include "screens/social/feed/MomentWindows.h"
#include "screens/social/feed/SendFriendView.h"
#include "screens/social/friends/UI_FriendView.h"
#include "ui/kit/Kit.h"

namespace {

constexpr int kLinesOfPage = 10;
constexpr float kPull = 10; // so far a finger has drawn the list beyond its end

bool IsPulledPastStart(ScrollView& list) { return list.ContentBounds().max.y < list.Window().max.y - kPull; }
// The second test keeps a short list from counting as pulled while it rests. In a window from 0 to
// 500, content from 200 to 500 already ends above the lower edge, but its upper edge must also
// pass 510.
bool IsPulledPastEnd(ScrollView& list)
{
    const Rect content = list.ContentBounds(), window = list.Window();
    return content.min.y > window.min.y && content.max.y > window.max.y + kPull;
}

}

template <class W> W& MomentsPage::Window(std::string_view name)
{
    // The windows hang under the owning UI_FriendView, not under this page.
    return Kit::PageOf<W>(View(Owner<UI_FriendView>().GetNode())["an_center"], name);
}

void MomentsPage::Initialize()
{
    Ui("BT_Send").Click([this] {
        SendFriendView& window = Window<SendFriendView>("FR_Send");
        window.onPosted = { this, [this] {
                               if (_feed != Feed::Hot) {
                                   Kit::ScrollTo(Ui("View1")); // where it stands
                               }
                           } };
        window.Show();
    });
    ScrollView& list = *Ui("View1")["Scrollview"].Get<ScrollView>();
    // A list of few posts must be draggable too, or it could neither be renewed nor continued by a
    // pull.
    list.SetPullsWhenFitting(true);
    list.onDragFinished.Add({ this, [this, &list] {
                                 if (IsPulledPastStart(list)) {
                                     NetManager::ReuqestRefreshFriendDynamic(0, 0);
                                 } else if (IsPulledPastEnd(list)) {
                                     FetchMore();
                                 }
                             } });
    Ui("BT_List").Click([this] { OpenView({}); });
    const View pages = Ui("View2/Panel");
    // The pager scrolls within one list and loads nothing: page 3 goes to row 30.
    _pages.Init([this](int page) { Kit::ScrollTo(Ui("Lines"), page * kLinesOfPage); }, pages["page"].GetNode(),
        pages["left"].GetNode(), pages["right"].GetNode());
    Ui("SP_Information").Click([this] { Window<QuicklyReplyView>("FR_QuickReply").ShowView(); });
}

void MomentsPage::OnShow()
{
    RefreshOn({ EID_refreshFriendView });
    Listen(EID_UpdateFriends, { this, [this] {
                                   if (!Fetched()) { // the circle of friends has changed
                                       FetchAnew();
                                   }
                               } });
}

// The order matters. The feed comes first, as the fetch depends on it, and _open is cleared so
// that the list shows and not the last post. FetchAnew runs before Refresh because it sets
// _pagedAt, which keeps a still empty list from asking for a second page at once.
void MomentsPage::Open(Feed feed)
{
    _feed = feed;
    _open = {};
    FetchAnew();
    Show();
    Refresh();
    Kit::ScrollTo(Ui("View1"));
}

// --- what it holds

CricleOfFriends::Posts MomentsPage::ReadData() const
{
    const CricleOfFriends& store = CricleOfFriends::Instance();
    // A copy, so that the filter for the player's own posts leaves the store as it is.
    CricleOfFriends::Posts posts = _feed == Feed::Hot ? store.GetRedList() : store.GetList();
    if (_feed == Feed::Mine) {
        std::erase_if(
            posts, [](const CricleOfFriendData& post) { return post.UserId != PlayerProfile::Instance().ID; });
    }
    return posts;
}

// Counts what the store holds, before the filter of Feed::Mine, since FetchMore passes it on as
// the place to continue from. With 30 posts held, 2 of them the player's own, it must be 30.
size_t MomentsPage::Held() const
{
    const CricleOfFriends& store = CricleOfFriends::Instance();
    return (_feed == Feed::Hot ? store.GetRedList() : store.GetList()).size();
}

// Gives the store's own flag by reference, so FetchAnew can set it. Friends and Mine share one
// flag, as they share one list.
bool& MomentsPage::Fetched() const
{
    CricleOfFriends& store = CricleOfFriends::Instance();
    return _feed == Feed::Hot ? store.firstGetRedCricleData : store.firstGetCricleData;
}

void MomentsPage::FetchAnew()
{
    constexpr int kFirstTime = 2; // added to the feed's handle
    // The hot feed adds 1 and a first fetch adds 2: 2 then 0 for friends, 3 then 1 for hot. The
    // flag is set when the request is made, not when the answer comes.
    const int handle = (_feed == Feed::Hot) + (std::exchange(Fetched(), true) ? 0 : kFirstTime);
    _pagedAt = Held(); // an empty list waits for the first page
    // Zero lets an empty list ask for more again, provided the store holds something by then. The
    // feed is compared because the player may have changed tabs since, and a late answer must not
    // release the other feed's wait.
    const auto arrived = [this, feed = _feed](Ptr<ActionResult>) {
        if (feed == _feed) {
            _pagedAt = 0;
        }
    };
    NetManager::ReuqestRefreshFriendDynamic(handle, 0, { this, arrived });
}

void MomentsPage::FetchMore() { NetManager::ReuqestRefreshFriendDynamic(_feed == Feed::Hot, static_cast<int>(Held())); }

// --- what it shows

void MomentsPage::Refresh()
{
    CricleOfFriends::Posts posts = ReadData();
    // Both ids must match. If the open post is gone from the store, the search fails and the list
    // shows instead. The iterator points into `posts`, which is therefore moved away only when no
    // post is open.
    const auto open = std::ranges::find_if(
        posts, [this](const CricleOfFriendData& post) { return post.Id == _open.Id && post.UserId == _open.UserId; });
    const bool detail = open != posts.end();
    Ui("View1").Show(!detail);
    Ui("View2").Show(detail);
    Ui("BT_List").Show(detail);
    detail ? ShowDetail(*open) : ShowList(std::move(posts));
    // Must come last: it looks at which view and panel were just shown.
    RefreshNewInfo();
}

/// A post with all its lines; without one, the list.
void MomentsPage::OpenView(FriendObserverData post)
{
    _open = post;
    // ShowPages sets the count only when it differs, so zero makes it set anew for a post with as
    // many pages as the last one.
    _pages.SetPageCount(0);
    Refresh();
    Kit::ScrollTo(Ui("Lines"));
}

void MomentsPage::ShowList(CricleOfFriends::Posts posts)
{
    // Asks once for each new size of the store's list. With 20 held and none to show, _pagedAt
    // goes from 0 to 20 and a page is fetched; a redraw at 20 asks nothing, one at 30 asks again.
    // So it ends when a page brings nothing new.
    if (const size_t held = Held(); posts.empty() && std::exchange(_pagedAt, held) != held) {
        FetchMore(); // the player's own may lie behind his friends', and an empty list can't be pulled
    }
    Kit::FillLong(Ui("View1"), std::move(posts), [this](View card, const CricleOfFriendData& post) {
        setDataInfo(card, post);
        MomentCard::ShowPreview(card, post, { this, [this](const MomentLine& line) { onClickLine(line); } });
        // Keeps the ids alone; the post is looked up again when it opens.
        card["expanded"].Click([this, place = FriendObserverData { post.Id, post.UserId }] { OpenView(place); });
    });
}

void MomentsPage::ShowDetail(const CricleOfFriendData& post)
{
    const std::vector<MomentLine> lines = post.ReadChatDatas();
    setDataInfo(Ui("View2/item"), post);
    ShowPages(lines.size() + 1); // the post itself counts, too
    Kit::FillLong(Ui("Lines"), lines, [this](View row, const MomentLine& line) {
        row["content"].Text(MomentCard::LineText(line));
        row["SP_Action"].Picture(line.Data.Writer() == PlayerProfile::Instance().ID ? "friend-remove" : "icon-talk");
        row.Click([this, line] { onClickLine(line); });
    });
}

/// Only a long talk has pages.
void MomentsPage::ShowPages(size_t lines)
{
    constexpr size_t kFewest = 95, kAside = 5;
    // With 94 lines there is no pager. 95 give 90 / 10 + 1 = 10 pages, as do 104, and 105 give 11.
    // The subtraction can't wrap, since fewer than 95 never reach it.
    const int pages = lines < kFewest ? 0 : static_cast<int>(lines - kAside) / kLinesOfPage + 1;
    Ui("View2/Panel").Show(pages > 0);
    // An unchanged count is left alone, so an ordinary redraw doesn't set up the pager again.
    if (pages != _pages.PageCount()) {
        _pages.SetPageCount(pages);
    }
}

// Serves the cards of the list and the head of the single post alike. The handlers keep copies of
// what was true when the card was drawn.
void MomentsPage::setDataInfo(View card, const CricleOfFriendData& post)
{
    const FriendObserverData place { post.Id, post.UserId };
    const bool own = post.UserId == PlayerProfile::Instance().ID;
    MomentCard::Show(card, post,
        { this, [this](const std::string& picture) { Window<PictureView>("ScalePic").ShowView(picture); } });
    card["GiveALike"].Click(
        [this, place, liked = post.IsLikedBy(PlayerProfile::Instance().ID)] { onClickGiveALike(place, liked); });
    card["observer"].Click([this, place, own, name = post.PlayerName] {
        if (!own) {
            Window<ReplyCricleOfFriendView>("FR_Reply").ShowView(place, name);
        }
    });
    // Offered on the hot feed alone, for authors who are neither the player nor his friends.
    card["focus"]
        .Show(_feed == Feed::Hot && !own && !PlayerSocial::Instance().IsFriend(post.UserId))
        .Text(Kit::Words(post.followed ? "已关注" : "关注"))
        .Click([this, place, followed = post.followed] { onClickFocus(place, followed); });
    card["BT_Report"].Click([this, place] { onClickReport(place); });
}

void MomentsPage::RefreshNewInfo()
{
    const size_t count = CricleOfFriends::Instance().NewInformationList().size();
    // Gives way to the pager of a long talk. View2 is asked as well, because the panel keeps its
    // last setting while the list shows.
    Ui("SP_Information")
        .Show(count > 0 && !(Ui("View2").Shown() && Ui("View2/Panel").Shown()))
        .Text(Kit::Words("{0}条新消息", count));
}

// --- what the player does

void MomentsPage::onClickGiveALike(FriendObserverData post, bool liked)
{
    constexpr int kOnHotFeed = 2;
    // Bit 0 tells that the post is liked already, bit 1 that it is on the hot feed: a liked hot
    // post sends 3.
    const int handle = liked + (_feed == Feed::Hot ? kOnHotFeed : 0);
    Send([&] { NetManager::RequestGiveALike(handle, post.Id, post.UserId); });
}

void MomentsPage::onClickFocus(FriendObserverData post, bool followed)
{
    constexpr int kReallyUnfollow = 3080007, kFriendAlready = 3080008;
    // Captured by value, since after a question it runs when this method has long returned.
    const auto request = [=] { NetManager::RequestAttention(!followed, post.UserId, post.Id); };
    if (followed) {
        Kit::Ask(Kit::Words(kReallyUnfollow), { this, request });
    } else if (PlayerSocial::Instance().IsFriend(post.UserId)) {
        Kit::Say(Kit::Words(kFriendAlready));
    } else {
        Send(request);
    }
}

void MomentsPage::onClickReport(FriendObserverData post)
{
    constexpr int kReallyDelete = 3080009;
    // One button for two uses: the player's own post is deleted after a question, another's is
    // reported.
    if (post.UserId == PlayerProfile::Instance().ID) {
        Kit::Ask(Kit::Words(kReallyDelete), { this, [post] { NetManager::RequestDeleteFriendDy(post.Id); } });
    } else {
        Window<ReportView>("FR_Report").ShowView(post);
    }
}

/// The player's own line is deleted, another's answered.
void MomentsPage::onClickLine(const MomentLine& line)
{
    constexpr int kReallyDelete = 3080010;
    const FriendObserverData at = line.Data;
    if (at.Writer() != PlayerProfile::Instance().ID) {
        Window<ReplyCricleOfFriendView>("FR_Reply").ShowView(at, line.Name);
        return;
    }
    const auto remove = [at] {
        // A line with a subscriber needs its two ids as well and goes by another request; without
        // one, four ids name the line.
        if (at.SubscriberId > 0) {
            NetManager::DeleteSubscriberInfo(
                at.Id, at.UserId, at.ObserverId, at.ObserverUserId, at.SubscriberId, at.SubscriberUserId);
        } else {
            NetManager::DeleteObserverInfo(at.Id, at.UserId, at.ObserverId, at.ObserverUserId);
        }
    };
    Kit::Ask(Kit::Words(kReallyDelete), { this, remove });
}
