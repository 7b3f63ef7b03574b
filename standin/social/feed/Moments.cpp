/*
 * Changes the posts, likes and comments on the realm's `Board` and tells every other player of
 * each like and line. `SetLike`, `Write` and `Erase` work on a post that the caller has looked up,
 * and return for his reply the same news that the others are pushed. `Publish` makes room, then
 * puts the new post in front, so the board stays newest first; it pushes nothing. Posts and lines
 * draw their ids from one counter, so no id names two things.
 */
#include "standin/social/feed/Moments.h"
#include "standin/social/friends/Likes.h"

namespace Moments {
namespace {

    std::string NameIn(Realm& realm, int id)
    {
        // Looked up each time, so a player's new name also shows on his old posts. A player who
        // isn't found has an empty name.
        const Maybe<Player> player = realm.Find(id);
        return player ? player->Name() : "";
    }

    ActionParam DescribeResponse(Realm& realm, const Post& post, const Response& response)
    {
        // A comment has `under` 0, and no line has that id, so nothing is found and
        // `ObserverUserId` is 0.
        const auto comment = std::ranges::find(post.lines, response.under, &Response::id);
        ActionParam::List replies;
        for (const Response& line : post.lines) {
            // Likes have the id 0 and comments `under` 0, so without the first test each like
            // would list all comments as its replies. The recursion ends at replies, as nothing
            // stands under them.
            if (line.under != 0 && line.under == response.id) {
                replies.push_back(DescribeResponse(realm, post, line));
            }
        }
        return { { "success", 1 }, { "FriendStateId", post.id }, { "FriendUserId", post.author }, { "Id", response.id },
            { "UserId", response.writer }, { "Name", NameIn(realm, response.writer) }, { "Content", response.text },
            { "CreateTime", response.time }, { "UpdateLastTime", response.time.AddSeconds(response.seen) },
            { "ObserverId", response.under }, { "ObserverUserId", comment == post.lines.end() ? 0 : comment->writer },
            { "ReplyId", response.answersId }, { "ReplyUserId", response.addressee },
            { "ReplyName", NameIn(realm, response.addressee) }, { "replies", replies } };
    }

    /// Everybody hears of it: anyone may have the post open.
    ActionParam Announce(Player& writer, const Post& post, const Response& response, int action, bool removed)
    {
        // Describes the response with its replies as they stand in `post` now, so whoever removes
        // lines must announce it first.
        ActionParam news = DescribeResponse(writer.realm, post, response);
        news.Set("isremove", removed);
        news.Set("isAddOrDelete", removed);
        for (const Player& reader : writer.realm.Players()) {
            // The writer gets the same news as the reply to his request.
            if (reader.id != writer.id) {
                reader.Push(action, news);
            }
        }
        return news;
    }

    // Writing and erasing share these numbers; `isremove` tells them apart.
    int PushOf(const Response& line) { return line.under == 0 ? 5010 : 5012; }

    /// For one more. The invented write a lot, and push out each other's posts only.
    void MakeRoom(Realm& realm)
    {
        constexpr size_t kMostKept = 300, kOfInvented = 36;
        std::vector<Post>& posts = realm.State<Board>().posts;
        size_t theirs = 0;
        // Runs from the newest post on and counts the invented ones only, so 35 of them stay and
        // the new one may be the 36th. Posts whose author isn't found count as a person's.
        std::erase_if(posts, [&](const Post& post) {
            const Maybe<Player> author = realm.Find(post.author);
            return author && author->IsInvented() && ++theirs >= kOfInvented;
        });
        // Cuts off the oldest at the end, so that with the new post there are 300 at most.
        posts.resize(std::min(posts.size(), kMostKept - 1));
    }

}

// Points into the vector, so the result is good only until a post is published or deleted.
Maybe<Post> Board::Find(int id)
{
    const auto found = std::ranges::find(posts, id, &Post::id);
    return found == posts.end() ? nullptr : &*found;
}

Post& Publish(Player& author, std::string text, std::vector<std::string> pictures, DateTime time)
{
    MakeRoom(author.realm);
    Board& board = author.realm.State<Board>();
    return *board.posts.insert(
        board.posts.begin(), { ++board.lastId, author.id, std::move(text), time, std::move(pictures) });
}

ActionParam SetLike(Player& player, Post& post, bool liked)
{
    const Response like { .writer = player.id, .time = ServerTime::Now(), .addressee = post.author };
    // Takes out an earlier like first, so a player has one like per post at most. Liking again
    // renews its time and makes it unseen.
    const bool before = std::erase_if(post.likes, [&](const Response& each) { return each.writer == player.id; }) > 0;
    if (liked) {
        post.likes.push_back(like);
    }
    // Counts only a real change: a second like, or taking back one that wasn't there, leaves the
    // author's count alone. So does liking one's own post.
    if (const Maybe<Player> author = player.realm.Find(post.author);
        author && author->id != player.id && liked != before) {
        CountLike(*author, liked);
    }
    return Announce(player, post, like, 5007, !liked);
}

ActionParam Write(Player& writer, Post& post, Response line)
{
    // Id, writer and time are set here whatever the caller put in. For a reply he must have filled
    // in `under`, `answersId` and `addressee`; a comment is addressed to the post's author.
    line.id = ++writer.realm.State<Board>().lastId;
    line.writer = writer.id;
    line.time = ServerTime::Now();
    if (line.under == 0) {
        line.addressee = post.author;
    }
    post.lines.push_back(line);
    return Announce(writer, post, line, PushOf(line), false);
}

ActionParam Erase(Player& writer, Post& post, Response line)
{
    // Before the erasing, so that the news still finds the replies and the comment above.
    ActionParam news = Announce(writer, post, line, PushOf(line), true);
    // A comment takes its replies along: erasing 12 also removes 13 and 14 under it. Erasing 13
    // removes just that line, since an answer to 13 stands under 12 as well.
    std::erase_if(post.lines, [&](const Response& each) { return each.id == line.id || each.under == line.id; });
    return news;
}

ActionParam Describe(const Player& reader, const Post& post)
{
    Realm& realm = reader.realm;
    ActionParam::List pictures, likes, comments;
    for (const std::string& url : post.pictures) {
        pictures.push_back({ { "url", url } });
    }
    for (const Response& like : post.likes) {
        likes.push_back(DescribeResponse(realm, post, like));
    }
    for (const Response& line : post.lines) {
        // Replies are left out here because `DescribeResponse` puts them inside their comment.
        if (line.under == 0) {
            comments.push_back(DescribeResponse(realm, post, line));
        }
    }
    const Maybe<Player> author = realm.Find(post.author);
    const bool followed = reader.State<Following>().authors.contains(post.author);
    return { { "success", 1 }, { "Id", post.id }, { "UserId", post.author }, { "CreateTime", post.time },
        { "Content", post.text }, { "UpdateLastTime", post.time }, { "pictures", pictures }, { "named", 1 },
        { "PlayerName", NameIn(realm, post.author) }, { "sex", author ? author->Int("sex") : 0 }, { "likes", likes },
        { "comments", comments }, { "hasFollow", 1 }, { "followUserId", followed ? post.author : 0 },
        { "followTime", post.time } };
}

}
