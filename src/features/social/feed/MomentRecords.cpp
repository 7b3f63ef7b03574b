/*
 * Looks up and flattens what hangs on one social post: its likes, its comments and the replies
 * beneath them. Everything is computed from the record's own lists at each call, and nothing here
 * changes them.
 */
#include "features/social/MomentRecords.h"

#include "base/Text.h"

#include <algorithm>

// The result points into observers, so it must not be kept once that list changes. Null when no
// comment matches.
Maybe<Observer> CricleOfFriendData::FindObserver(int id, int userId)
{
    const auto found = std::ranges::find_if(observers, [=](const Observer& each) { return each.Is(id, userId); });
    return found == observers.end() ? nullptr : &*found;
}

bool CricleOfFriendData::IsLikedBy(int userId) const
{
    return std::ranges::find(giveALikes, userId, &GiveALike::UserId) != giveALikes.end();
}

std::string CricleOfFriendData::GetGiveALikeNames() const
{
    // With five likes only the first three names are joined; with none the text is empty.
    constexpr size_t kNamed = 3;
    std::vector<std::string> names;
    for (size_t i = 0; i < std::min(kNamed, giveALikes.size()); ++i) {
        names.push_back(giveALikes[i].Name);
    }
    return Text::Join(names, ",");
}

std::vector<MomentLine> CricleOfFriendData::ReadChatDatas() const
{
    std::vector<MomentLine> lines;
    // Each comment is followed at once by its replies, so one with two replies yields three lines
    // in a row. Only a reply's line carries the last two ids.
    for (const Observer& comment : observers) {
        lines.push_back({ { Id, UserId, comment.Id, comment.UserId }, comment.Name, PlayerName, comment.Content });
        for (const Subscriber& reply : comment.Subscribers) {
            lines.push_back({ { Id, UserId, comment.Id, comment.UserId, reply.Id, reply.UserId }, reply.Name,
                reply.ReplyName, reply.Content });
        }
    }
    return lines;
}
