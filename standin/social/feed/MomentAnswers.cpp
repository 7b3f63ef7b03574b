/*
 * Answers the requests about the feed: listing, posting, deleting, following, liking and
 * commenting. The handlers check what the caller may do and leave the changes and the pushes to
 * `Moments`, while all posts stand in the realm's `Board`. The feed also lives without people: a
 * new realm starts with a few samples, and opening the first page adds those that fell due since.
 * Posts are handed about as references into a vector, which hold only until a post is published or
 * deleted.
 */
#include "families/MomentAnswers.h"
#include "standin/Answers.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Sayings.h"
#include "standin/social/feed/Moments.h"
#include "standin/social/feed/PhotoStorage.h"
#include "standin/social/friends/Friends.h"

namespace {

using Moments::Board;
using Moments::Response;

// Goes for comments and the addresses of pictures as well as for posts.
constexpr size_t kLongestMoment = 400; // bytes
constexpr int kMostPictures = 3;

// Refuses the request when the post is gone, for instance because its author has deleted it.
Moments::Post& PostNamedIn(Call& call) { return Need(call.realm.State<Board>().Find(call.Int("FriendStateID"))); }

// Returns a copy, because callers go on to add to or erase from `post.lines`, which would move the
// original.
Response LineOf(const Moments::Post& post, int id)
{
    const auto line = std::ranges::find(post.lines, id, &Response::id);
    Require(line != post.lines.end());
    return *line;
}

struct Sample {
    int author, pictures, likes;
    const char *text, *comment;
};
// The first row reads: player 540 posts one picture, gets four likes and one comment. The texts
// must equal their rows in `kSayings`. Otherwise they would have no other wording, and a person
// who typed the same would get no mark and pass for a sample in `GoOnWithFeed`.
constexpr Sample kSamples[] = { { 540, 1, 4, "挂了十一个回合，手都软了。", "佩服！" },
    { 514, 0, 1, "有人知道第九关的气球怎么打吗？", "先打最低的那个" },
    { 525, 2, 6, "又来了两只，绳子要不够用了！", "太可爱了！" }, { 508, 1, 2, "先睡一觉，再去对战。", "有道理。" },
    { 503, 3, 5, "今天的全家福，谁都没掉下去！", "毛茸茸的！" }, // until here a new world has them
    { 509, 1, 3, "今天学会一招：先剪最细的那根。", "学到了！" }, { 503, 0, 2, "谁看见我的毛线球了？", "在树上。" },
    { 531, 2, 5, "新队形挂好了，谁来试试？", "我来！" }, { 508, 1, 4, "雨停了，云还是湿的。", "小心手滑。" },
    { 515, 0, 1, "差一点就三颗星……", "下次一定！" }, { 503, 1, 6, "河马减肥，第一天。", "加油！" },
    { 526, 1, 3, "攒了一周金币，换了顶帽子。", "真好看！" } };
constexpr int kSamplesOfNewRealm = 5;

void PostAsInvented(Realm& realm, const Sample& sample, DateTime time)
{
    // The reference stays good to the end, as likes and comments change the post but not the
    // vector it stands in.
    Moments::Post& post = Moments::Publish(Need(realm.Find(sample.author)), sample.text, {}, time);
    for (int i = 0; i < sample.pictures; ++i) {
        // Ids that follow each other give each picture of a post another animal.
        post.pictures.push_back(PhotoStorage::SampleAddress(post.id + i));
    }
    for (int i = 0; i < sample.likes; ++i) {
        Moments::SetLike(Presence::Somebody(realm, sample.author + i), post, true);
    }
    Moments::Write(Presence::Somebody(realm, sample.author), post, { .text = sample.comment });
}

void BeginFeed(Realm& realm)
{
    for (int i = 0; i < kSamplesOfNewRealm; ++i) {
        // Five hours ago down to one hour ago. The oldest goes first because `Publish` puts each
        // post in front, and the board has to be newest first.
        PostAsInvented(realm, kSamples[i], ServerTime::Now().AddHours(i - kSamplesOfNewRealm));
    }
}

/// One of the invented writes every few hours; who looks finds what was due since.
void GoOnWithFeed(Realm& realm)
{
    constexpr int kHours = 5, kMostAtOnce = 5;
    std::vector<Moments::Post>& posts = realm.State<Board>().posts;
    // Finds the newest sample, since the board is newest first. People's posts don't match: a
    // typed text that equals a sample has been marked by `AsTyped`.
    const auto last = std::ranges::find_if(posts, [&](const Moments::Post& post) {
        return std::ranges::find(kSamples, post.text, &Sample::text) != std::end(kSamples);
    });
    const DateTime now = ServerTime::Now();
    // The row after the last one posted. It and `due` are worked out before the loop, because
    // publishing makes `last` invalid.
    auto next = last == posts.end() ? std::begin(kSamples) : std::ranges::find(kSamples, last->text, &Sample::text) + 1;
    // After a long absence no more than five are made up. Starting 26 hours back, they are due 21,
    // 16, 11, 6 and 1 hours ago. If the last sample is 12 hours old, two follow, 7 and 2 hours
    // ago.
    DateTime due = std::max(last == posts.end() ? DateTime() : last->time, now.AddHours(-kHours * kMostAtOnce - 1));
    while ((due = due.AddHours(kHours)) <= now) {
        // After the last sample the first comes round again.
        next = next == std::end(kSamples) ? std::begin(kSamples) : next;
        PostAsInvented(realm, *next++, due);
    }
    // The posts just added went to the front with times in the past, perhaps older than a person's
    // post. This restores the order that `Find`-like searches, paging and `MakeRoom` count on.
    std::ranges::stable_sort(posts, std::greater(), &Moments::Post::time);
}

/// Hot is what three have liked.
ActionParam ListMoments(Call& call)
{
    constexpr size_t kPage = 10, kLikesOfHot = 3;
    const Player& reader = call.Who();
    const bool hot = call.Int("handle") % 2 != 0;
    int skipped = call.Int("start");
    // Only for the first page: posts added in between would shift the ones that `start` counts.
    if (skipped == 0) {
        GoOnWithFeed(call.realm);
    }
    ActionParam::List posts;
    for (const Moments::Post& post : call.realm.State<Board>().posts) {
        const bool known = post.author == reader.id || Friends::Are(reader, post.author)
            || reader.State<Moments::Following>().authors.contains(post.author);
        // The order of the conditions matters: `skipped` goes down only for posts that belong to
        // this list. With `start` 10 the first ten of them are passed over and the eleventh finds
        // 0 and is shown.
        if ((hot ? post.likes.size() >= kLikesOfHot : known) && skipped-- <= 0 && posts.size() < kPage) {
            posts.push_back(Moments::Describe(reader, post));
        }
    }
    return { { "clear", call.Int("start") == 0 }, { "time", ServerTime::Now() }, { "updateType", hot }, { "state", 1 },
        { "named", 1 }, { "posts", posts } };
}

/// The first of his invented friends who is about likes it and says so.
void ApplaudSoon(Player& author, int postId)
{
    constexpr double kReading = 5; // seconds
    // Keeps the id and looks the post up again later, since by then it may have moved within the
    // vector or been deleted. In the latter case nobody does anything.
    author.realm.After(kReading, [&author, postId] {
        const Maybe<Moments::Post> post = author.realm.State<Board>().Find(postId);
        for (const int id : Friends::Of(author)) {
            Player& fan = Need(author.realm.Find(id));
            if (post && fan.IsInvented() && Presence::IsAbout(fan)) {
                Moments::SetLike(fan, *post, true);
                Moments::Write(fan, *post, { .text = "真不错" });
                return;
            }
        }
    });
}

ActionParam PostMoment(Call& call)
{
    const int count = call.Int("picture_count");
    const std::string text = Sayings::AsTyped(call.Text("content", kLongestMoment));
    // At most three pictures, and either a picture or some text must be there.
    Require(count <= kMostPictures && (count > 0 || !text.empty()));
    std::vector<std::string> pictures;
    for (int i = 0; i < count; ++i) {
        pictures.push_back(call.Text(Format("picture_{0}", i), kLongestMoment));
    }
    const Moments::Post& post = Moments::Publish(call.Who(), text, pictures, ServerTime::Now());
    ApplaudSoon(call.Who(), post.id);
    return Moments::Describe(call.Who(), post);
}

ActionParam DeleteMoment(Call& call)
{
    Board& board = call.realm.State<Board>();
    const Moments::Post& post = Need(board.Find(call.Int("ID")));
    Require(post.author == call.Who().id);
    // Described before it is erased, as `post` refers to the element itself.
    ActionParam deleted = Moments::Describe(call.Who(), post);
    // The id is copied into the lambda because erasing shifts the elements, and `post` might then
    // refer to another one.
    std::erase_if(board.posts, [id = post.id](const Moments::Post& each) { return each.id == id; });
    return deleted;
}

ActionParam FollowAuthor(Call& call)
{
    const int author = Need(call.realm.Find(call.Int("UserId"))).id;
    // 0 follows and any other number stops following. Repeating either changes nothing, since the
    // authors are a set.
    const bool follow = call.Int("handle") == 0;
    std::set<int>& authors = call.Who().State<Moments::Following>().authors;
    if (follow) {
        authors.insert(author);
    } else {
        authors.erase(author);
    }
    return { { "FriendStateId", call.Int("FriendStateId") }, { "FriendUserId", author },
        { "attentionUserId", follow ? author : 0 }, { "attentionCreateTime", ServerTime::Now() } };
}

ActionParam LikeMoment(Call& call)
{
    // An even number likes and an odd one takes the like back. `Handle` is added to the caller's
    // reply only; the push to the others has already gone out.
    ActionParam reply = Moments::SetLike(call.Who(), PostNamedIn(call), call.Int("handle") % 2 == 0);
    reply.Set("Handle", call.Int("handle"));
    return reply;
}

/// A comment, or a reply when the request names one.
ActionParam WriteUnderMoment(Call& call)
{
    constexpr size_t kMostLines = 200;
    Moments::Post& post = PostNamedIn(call);
    Response line { .text = Sayings::AsTyped(call.Text("content", kLongestMoment)) };
    Require(!line.text.empty() && post.lines.size() < kMostLines);
    if (call.Int("observerId") != 0) {
        // `observerId` names the comment and `replyId` the line that is answered, which may be the
        // comment itself. To answer reply 13 under comment 12 the request sends 12 and 13, and the
        // new line stands under 12 with the writer of 13 as its addressee.
        const Response comment = LineOf(post, call.Int("observerId")), answered = LineOf(post, call.Int("replyId"));
        // Replies go one level deep: what they stand under must itself be a comment.
        // `DescribeResponse` and `Erase` count on that.
        Require(comment.under == 0);
        line.under = comment.id;
        line.answersId = answered.id;
        line.addressee = answered.writer;
    }
    // Neither the author nor the one answered may have blocked the writer. A comment has no
    // addressee yet at this point; `Write` sets it to the author.
    for (const int reader : { post.author, line.addressee }) {
        const Maybe<Player> player = call.realm.Find(reader);
        Require(!player || !Channels::HasBlocked(*player, call.Who().id));
    }
    return Moments::Write(call.Who(), post, line);
}

ActionParam EraseUnderMoment(Call& call, std::string_view field)
{
    Moments::Post& post = PostNamedIn(call);
    const Response line = LineOf(post, call.Int(field));
    // Only the writer may erase a line, not the author of the post.
    Require(line.writer == call.Who().id);
    return Moments::Erase(call.Who(), post, line);
}

ActionParam MarkMomentsSeen(Call& call)
{
    for (Moments::Post& post : call.realm.State<Board>().posts) {
        for (std::vector<Response>* responses : { &post.likes, &post.lines }) {
            for (Response& response : *responses) {
                // With `|=` a response that was seen stays so, and those addressed to others keep
                // their state.
                response.seen |= response.addressee == call.Who().id;
            }
        }
    }
    return {};
}

}

void AddMomentAnswers(Answers& answers)
{
    // The numbers 5007, 5010 and 5012 are left out here because `Moments.cpp` pushes its news
    // under them.
    answers.Add(5001, ListMoments);
    answers.Add(5002, PostMoment);
    answers.Add(5003, DeleteMoment);
    answers.Add(5005, FollowAuthor);
    answers.Add(5006, LikeMoment);
    answers.Add(
        5008, [](Call& call) -> ActionParam { return { { "taken", PostNamedIn(call).author != call.Who().id } }; });
    answers.Add(5009, WriteUnderMoment);
    answers.Add(5011, WriteUnderMoment);
    // Both erase a line and differ only in the field that holds its id.
    answers.Add(5013, [](Call& call) { return EraseUnderMoment(call, "observerId"); });
    answers.Add(5014, [](Call& call) { return EraseUnderMoment(call, "subscriberId"); });
    answers.Add(5015, MarkMomentsSeen);
    answers.Add(5016, [](Call& call) -> ActionParam { return { { "success", call.Int("count") <= kMostPictures } }; });
    answers.onNewRealm += BeginFeed;
    // The client signs its uploads with this key, and `PhotoStorage` checks them against the same
    // one. It changes with every start of the server, so it is sent at each login.
    answers.onLogin += [](Player& player) {
        player.Push(6000,
            { { "Bucket", PhotoStorage::kBucket }, { "SecretId", PhotoStorage::kKeyId },
                { "SecretKey", PhotoStorage::SecretKey() } });
    };
}
