/*
 * Keeps posts in two lists, newest first, and finds the responses in one of them that the player
 * hasn't seen. Arriving posts go through MergePost, and Change applies one edit to both lists.
 * VisitNews alone decides what is news: NewInformationList collects what it finds, and SetReadInfo
 * marks the same responses as read, so the list has to be taken before that. The red point that
 * returns each day is kept apart from this, in the preferences.
 */
#include "features/social/CricleOfFriends.h"

#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "features/social/PhotoCache.h"
#include "net/requests/FriendRequests.h"
#include "util/Time.h"

namespace {

auto IsPost(int id, int userId)
{
    return [=](const CricleOfFriendData& post) { return post.Id == id && post.UserId == userId; };
}

void MergePost(CricleOfFriends::Posts& posts, CricleOfFriendData post)
{
    std::erase_if(posts, IsPost(post.Id, post.UserId));
    if (post.State != CricleOfFriendData::kDeleted) {
        // Equal times keep the order of arrival: a new 7 in 9, 7, 5 lands between 7 and 5.
        const auto place
            = std::ranges::upper_bound(posts, post.CreateTime, std::greater(), &CricleOfFriendData::CreateTime);
        posts.insert(place, std::move(post));
    }
}

std::string HotSeenKey() { return Format("{0}_cricleRed", PlayerProfile::Instance().ID); }

}

void CricleOfFriends::AddCricleOfFriend(CricleOfFriendData post) { MergePost(_CricleOfFriendDatas, std::move(post)); }
void CricleOfFriends::AddRedCricleOfFriend(CricleOfFriendData post)
{
    MergePost(_RedCricleOfFriendDatas, std::move(post));
}

void CricleOfFriends::RemoveCricleOfFriend(int id, int userId)
{
    // The addresses of the pictures are in the posts, so the photos have to go before the posts
    // are erased.
    Change(id, userId, [](const CricleOfFriendData& post) {
        for (const std::string& url : post.Pictures) {
            PhotoCache::Instance().Remove(url);
        }
    });
    std::erase_if(_CricleOfFriendDatas, IsPost(id, userId));
    std::erase_if(_RedCricleOfFriendDatas, IsPost(id, userId));
}

// Calls change once for each list that holds the post, so up to twice. It must leave Id, UserId
// and CreateTime alone, since lookup and order rest on them.
void CricleOfFriends::Change(int id, int userId, const std::function<void(CricleOfFriendData&)>& change)
{
    for (Posts* posts : { &_CricleOfFriendDatas, &_RedCricleOfFriendDatas }) {
        if (const auto post = std::ranges::find_if(*posts, IsPost(id, userId)); post != posts->end()) {
            change(*post);
        }
    }
}

void CricleOfFriends::SetFollowed(int author, bool followed)
{
    for (CricleOfFriendData& post : _RedCricleOfFriendDatas) {
        if (post.UserId == author) {
            post.followed = followed;
        }
    }
    Outdate();
}

void CricleOfFriends::Outdate()
{
    firstGetCricleData = false;
    ClearCricleOfFriends();
}

/// Others' likes and comments on the player's posts, and replies to him anywhere.
void CricleOfFriends::VisitNews(const NewsVisitor& visit)
{
    // The visitor may change a response but must not add or remove posts, comments, replies or
    // likes, as the loops are still running over them.
    const int me = PlayerProfile::Instance().ID;
    for (CricleOfFriendData& post : _CricleOfFriendDatas) {
        const auto tell = [&](bool forMe, FriendObserverData place, MomentResponse& response) {
            if (forMe && response.UserId != me && response.Unseen()) {
                visit(post, place, response);
            }
        };
        for (Observer& comment : post.observers) {
            tell(post.UserId == me, { post.Id, post.UserId, comment.Id, comment.UserId }, comment);
            for (Subscriber& reply : comment.Subscribers) {
                // Here the one addressed counts, not the post's author: under the player's post, a
                // reply from one friend to another is no news.
                tell(reply.ReplyUserId == me,
                    { post.Id, post.UserId, comment.Id, comment.UserId, reply.Id, reply.UserId }, reply);
            }
        }
        for (GiveALike& like : post.giveALikes) {
            tell(post.UserId == me, { post.Id, post.UserId }, like);
        }
    }
}

std::vector<QuicklyData> CricleOfFriends::NewInformationList()
{
    std::vector<QuicklyData> news;
    VisitNews([&](const CricleOfFriendData& post, FriendObserverData place, const MomentResponse& response) {
        news.push_back(
            { place, place.ObserverId == 0, response, post.Pictures.empty() ? "" : post.Pictures[0], post.Content });
    });
    std::ranges::stable_sort(news, std::greater(), [](const QuicklyData& each) { return each.response.CreateTime; });
    return news;
}

void CricleOfFriends::SetReadInfo()
{
    int author = PlayerProfile::Instance().ID;
    VisitNews([&](const CricleOfFriendData& post, FriendObserverData, MomentResponse& response) {
        // Ends up later than CreateTime even if the device's clock is behind: created at 12:00:10
        // and read at 12:00:00, it is marked 12:00:11.
        response.UpdateLastTime = std::max(Util::GetCurrentDateTime(), response.CreateTime.AddSeconds(1));
        author = post.UserId;
    });
    NetManager::SyncFriendInfoRead(author);
    EventManager::Instance().SendEvent(EID_refreshFriendView);
}

bool CricleOfFriends::HasRedPoint() const
{
    DateTime seen;
    DateTime::TryParse(Preferences::GetString(HotSeenKey()), seen);
    // Only days are compared: seen at 23:59, the point is back at 00:00.
    return Util::GetCurrentDateTime().Date() > seen.Date();
}

void CricleOfFriends::ResetRedPointTick()
{
    Preferences::SetString(HotSeenKey(), Util::GetCurrentDateTime().ToString());
}
