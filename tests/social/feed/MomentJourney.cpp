/*
 * Plays through the feed of posts: writing, uploading pictures, liking, commenting, following,
 * reporting, deleting and paging. The player acts by taps or NetManager requests, an OtherPlayer
 * asks the same server by request number, and OnServer reaches into the server's state directly.
 * Results are read from the screen or from CricleOfFriends, which holds the client's lists.
 * Requests are answered later, so Wait, WaitUntil or Settle stands between many of them and their
 * checks. The last test needs no journey and checks only which addresses CosApi accepts.
 */
#include "engine/storage/Variables.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/PhotoCache.h"
#include "features/social/feed/CosApi.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "standin/Realm.h"
#include "standin/social/feed/Moments.h"
#include "standin/social/feed/PhotoStorage.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"

class MomentJourney : public Journey {
protected:
    // Looks up the front of the list at each call, so it means another post as soon as a newer one
    // arrives. On an empty list at(0) throws.
    static const CricleOfFriendData& Newest() { return CricleOfFriends::Instance().GetList().at(0); }
    void OpenFeed(const char* tab)
    {
        StartAsVeteran();
        Tap("BT_Friend");
        Tap(tab);
    }
    // Fills in a post but doesn't send it; the caller taps FR_Send/BT_Okay. Picture slots count
    // from 1, and 0 pictures gives a post of text only.
    void Draft(std::string_view text, int pictures)
    {
        Tap("BT_Send");
        Type("FR_Send/Bg_Content", text);
        for (int slot = 1; slot <= pictures; ++slot) {
            Tap("BT_LocalPhoto_" + ToText(slot));
        }
    }
};

TEST_F(MomentJourney, PostThreePicturesGetACommentReplyAndDelete)
{
    OpenFeed("BT_Moments");
    Draft("三个新朋友", 3);
    Shot("feed-send");
    Tap("FR_Send/BT_Okay");
    // Waits for the third picture, not just the post. The content is compared first, so at(2) is
    // never tried on an older post that has fewer pictures.
    WaitUntil("the pictures", [] {
        return Newest().Content == "三个新朋友" && !PhotoCache::Instance().Get(Newest().Pictures.at(2)).empty();
    });

    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(5009, { { "FriendStateID", Newest().Id }, { "content", "[url=1]nice[/url]" } }));
    EXPECT_FALSE(bob.Ask(5003, { { "ID", Newest().Id } })) << "it isn't his";
    Wait(6); // an invented friend likes and comments
    // Bob's comment plus the invented friend's like and comment make three.
    EXPECT_EQ(Read("SP_Information"), "3条新消息");
    Tap("SP_Information");
    Shot("feed-news");
    // The tags in Bob's comment must show as plain text and not be taken for markup.
    Tap("评论了你：[url=1]nice[/url]");
    Type("FR_Reply/Bg_Content", "thanks");
    Shot("feed-reply");
    Tap("FR_Reply/BT_Okay");
    EXPECT_EQ(bob.Heard(5012).at(0).Get<std::string>("Content"), "thanks");
    Tap("FR_QuickReply/BT_Close");
    DragBy("三个新朋友", { 0, -150 });
    EXPECT_FALSE(Shows("SP_Information"));
    Shot("feed-lines");

    Tap("三个新朋友/expanded");
    Shot("feed-detail");
    ASSERT_EQ(Newest().ReadChatDatas().size(), 3u);
    // One copy serves both the search and begin(), as iterators from two separate calls needn't
    // belong to the same container. The distance between them is the row to tap.
    const auto lines = Newest().ReadChatDatas();
    Tap("Lines/" + ToText(std::ranges::find(lines, "thanks", &MomentLine::Content) - lines.begin()));
    Tap("确定");
    // Bob's and the invented friend's comments remain. Both lists of the post must have dropped
    // the player's own line.
    EXPECT_EQ(Newest().ReadChatDatas().size(), 2u);
    EXPECT_EQ(Newest().observers.size(), 2u);
    Tap("BT_Report");
    Tap("确定");
    EXPECT_FALSE(Says("三个新朋友"));
}

TEST_F(MomentJourney, ARefusedUploadSaysSoPostsNothingAndKeepsTheDraft)
{
    OpenFeed("BT_MyMoments");
    CosApi::Instance().SetConfig({ "moments", "stand-in", "a wrong key" });
    Draft("look", 2);
    Tap("FR_Send/BT_Okay");
    WaitUntil("the refusal", [&] { return Says("图片上传失败"); });
    // The pictures are uploaded before the post is requested, so a refused upload means that 5002
    // was never asked.
    EXPECT_EQ(Asked(5002), 0);
    Wait(10); // between two posts

    CosApi::Instance().SetConfig({ "moments", "stand-in", PhotoStorage::SecretKey() });
    // Nothing is typed or picked again: this sends the draft that the refusal left behind, so its
    // text and both pictures must have survived.
    Tap("FR_Send/BT_Okay");
    WaitUntil("the post", [&] { return Newest().Content == "look"; });
    EXPECT_EQ(Newest().Pictures.size(), 2u);
}

TEST_F(MomentJourney, AHotPostIsLikedFollowedAndReported)
{
    OpenFeed("BT_Hot");
    Wait(1);
    Shot("feed-hot");
    EXPECT_FALSE(CricleOfFriends::Instance().HasRedPoint());
    Tap("View1/0/GiveALike");
    EXPECT_EQ(Read("View1/0/GiveALike"), "6");
    Tap("View1/0/Photo_0");
    Shot("feed-picture");
    Tap("ScalePic/BT_Close");
    Tap("View1/1/focus");
    Tap("View1/1/BT_Report");
    Tap("Reason_2");
    Shot("feed-report");
    Tap("FR_Report/BT_Okay");
    EXPECT_TRUE(Says("举报已收到"));
    Tap("BT_Moments");
    // The author of the second hot post, 525, was followed above, so his post now appears among
    // the friends' posts, and only once.
    EXPECT_EQ(std::ranges::count(CricleOfFriends::Instance().GetList(), 525, &CricleOfFriendData::UserId), 1);
}

TEST_F(MomentJourney, ACommentThatCanReachNobodyIsRefusedAloud)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    // Following is set on the server before the feed is opened, so that Bob's post is in the list
    // when it loads.
    OnServer([&](Player& me) { me.State<Moments::Following>().authors.insert(bob.Id()); });
    const int post = bob.Ask(5002, { { "content", "soon gone" } })->Get<int>("Id");
    Tap("BT_Friend");
    Tap("BT_Moments");
    Tap("soon gone/observer");
    Type("FR_Reply/Bg_Content", "nice");
    // Deleted while the reply box is already open, so the comment is sent to a post that no longer
    // exists.
    ASSERT_TRUE(bob.Ask(5003, { { "ID", post } }));
    Tap("FR_Reply/BT_Okay");
    EXPECT_TRUE(Says("没能发出去，再试一次吧"));

    NetManager::RequestSendFriendDy("my own", {});
    NetManager::RequestAddBlackList(bob.Id(), "");
    // Both requests must be through first: Newest has to be the player's own post, and Bob has to
    // be on the blacklist before he comments.
    Settle();
    EXPECT_FALSE(bob.Ask(5009, { { "FriendStateID", Newest().Id }, { "content", "spam" } }));
}

TEST_F(MomentJourney, AnOwnPostShowsAtOnceHoweverFarTheListWasScrolled)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    OnServer([&](Player& me) { me.State<Moments::Following>().authors.insert(bob.Id()); });
    for (int i = 0; i < 8; ++i) {
        bob.Ask(5002, { { "content", "post " + ToText(i) } });
    }
    Tap("BT_Friend");
    Tap("BT_Moments");
    // "post 0" is the oldest of Bob's eight, so the list is far from its top when the new post is
    // sent. CanTap then asks for it to be in view, not merely loaded.
    ScrollTo("View1", "post 0");
    Draft("三个新朋友", 0);
    Tap("FR_Send/BT_Okay");
    Wait(0.5f);
    EXPECT_TRUE(CanTap("三个新朋友"));
}

TEST_F(MomentJourney, OthersGoOnPosting)
{
    OpenFeed("BT_Hot");
    const auto& posts = CricleOfFriends::Instance().GetRedList();
    WaitUntil("the posts", [&] { return !posts.empty(); });
    // A copy of the time, because posts refers to the live list, which changes on reloading. That
    // list may be empty for a while, hence the check before front() below.
    const DateTime before = posts.front().CreateTime;
    MoveClock(TimeSpan::FromSeconds(86400));
    Tap("BT_Moments");
    Tap("BT_Hot");
    WaitUntil("something new", [&] { return !posts.empty() && posts.front().CreateTime > before; });
}

TEST_F(MomentJourney, TheInventedPushOutOnlyEachOthersPosts)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        Moments::Publish(him, "my own", {}, ServerTime::Now());
        // With 400 posts from one invented author, fewer than 50 may stay on the board, yet the
        // player's single older post must not be the one to go.
        for (int i = 0; i < 400; ++i) {
            Moments::Publish(*him.realm.Find(503), "theirs", {}, ServerTime::Now());
        }
        const auto& posts = him.realm.State<Moments::Board>().posts;
        EXPECT_EQ(std::ranges::count(posts, him.id, &Moments::Post::author), 1);
        EXPECT_LT(posts.size(), 50u);
    });
}

TEST_F(MomentJourney, WhatOthersSayOfAPostShowsToWhoeverHasItOpen)
{
    OpenFeed("BT_Hot");
    WaitFor("View1/0");
    const CricleOfFriendData& post = CricleOfFriends::Instance().GetRedList().at(0);
    // Taken before anyone acts, since post is live data. Bob's like and the player's own make
    // likes + 2, while only Bob comments.
    const size_t likes = post.giveALikes.size(), comments = post.observers.size();
    OtherPlayer bob(*this, "bob");
    ASSERT_TRUE(bob.Ask(5006, { { "FriendStateID", post.Id } }));
    ASSERT_TRUE(bob.Ask(5009, { { "FriendStateID", post.Id }, { "content", "nice" } }));
    Tap("View1/0/GiveALike");
    EXPECT_EQ(Read("View1/0/GiveALike"), ToText(likes + 2));
    EXPECT_EQ(Read("View1/0/observer"), ToText(comments + 1));
}

TEST_F(MomentJourney, FurtherPagesComeAtTheListsEnd)
{
    StartAsVeteran();
    OtherPlayer bob(*this, "bob");
    NetManager::RequestSendFriendDy("my own", {});
    Settle();
    for (int i = 0; i < 14; ++i) {
        bob.Ask(5002, { { "content", "post " + ToText(i) } });
        // Two seconds between posts give each its own time, so their order is certain.
        MoveClock(DateTime(2027, 1, 1).AddSeconds(2) - DateTime(2027, 1, 1));
    }
    OnServer([&](Player& me) { me.State<Moments::Following>().authors.insert(bob.Id()); });
    Tap("BT_Friend");
    Tap("BT_Moments");
    EXPECT_EQ(CricleOfFriends::Instance().GetList().size(), 10u);
    // Ten posts to a page puts "post 13" to "post 4" on the first, so the pull has to start from
    // "post 4". The second page brings eight more: "post 3" to "post 0", "my own" and three older
    // ones.
    ScrollTo("View1", "post 4");
    DragBy("post 4", { 0, 150 });
    ScrollTo("View1", "post 0");
    EXPECT_EQ(CricleOfFriends::Instance().GetList().size(), 18u);

    Restart();
    Tap("BT_Friend");
    Tap("BT_MyMoments");
    Wait(1);
    // Fourteen newer posts of Bob's lie before it, so a first page of ten taken from the whole
    // feed wouldn't reach it.
    EXPECT_TRUE(Says("my own")) << "although friends' posts fill the first page";

    NetManager::RequestSendFriendDy("my newest", {});
    Restart();
    Tap("BT_Friend");
    Tap("BT_MyMoments");
    Wait(1);
    EXPECT_EQ(CricleOfFriends::Instance().GetList().size(), 10u);
    // This time the first page does hold an own post, with nine of Bob's behind it. "my own" is
    // sixteenth and comes only with the next page.
    DragBy("my newest", { 0, 150 });
    Wait(1);
    EXPECT_TRUE(Says("my own")) << "he has pulled for more";
}

TEST(CosApi, OnlyTheStorageIsAsked)
{
    Variables::Set("storage_host", ".store.example");
    CosApi& storage = CosApi::Instance();
    storage.SetConfig({ "b", "id", "key" });
    // The host has to be the bucket followed by storage_host, here "b" and ".store.example". Plain
    // http is accepted but turned into https.
    EXPECT_EQ(storage.Locate("http://b.store.example/g/1/a.png"), "https://b.store.example/g/1/a.png");
    // Each breaks one rule: a longer host, a host after "@", another bucket, another scheme, a
    // step up in the path, a query, and no address at all.
    for (const char* foreign : { "https://b.store.example.evil.example/a.png", "https://b.store.example@evil.example/a",
             "https://c.store.example/a.png", "file:///etc/passwd", "https://b.store.example/../a",
             "https://b.store.example/a?to=b", "" }) {
        EXPECT_EQ(storage.Locate(foreign), "") << foreign;
    }
    // The slash would end the host early, so even an address that GetUrl built itself must be
    // turned down.
    storage.SetConfig({ "evil.example/", "id", "key" });
    EXPECT_EQ(storage.Locate(storage.GetUrl({ 1, "m", "a.png", {} })), "");
    // Variables outlives this test, so the host is cleared for those that run after it.
    Variables::Set("storage_host", "");
}
