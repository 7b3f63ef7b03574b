/*
 * Connects the feed of moments with its store, CricleOfFriends. Posts differ in shape with their
 * flags, so the messages that carry whole posts decode them by hand with ParseData in
 * DecodePackage and keep them until Apply. Changes to likes, comments and replies go through
 * PostMessage, which finds the post in the store, edits it and refreshes the view. The player's
 * own actions and those of others come as separate messages but end in the same helpers. Requests
 * with a varying number of fields write their fixed part first and the numbered ones after it.
 */
#include "families/MomentMessages.h"
#include "core/events/Social.h"
#include "features/social/CricleOfFriends.h"
#include "features/social/feed/CosApi.h"
#include "net/NetReader.h"
#include "protocol/ActionFactory.h"
#include "protocol/FieldCodec.h"
#include "protocol/Message.h"
#include "protocol/social/feed/MomentFields.h"
#include "ui/kit/Boxes.h"

namespace {

using MF = MomentFields;
using Post = CricleOfFriendData;

CricleOfFriends& Moments() { return CricleOfFriends::Instance(); }

// Fills the part that likes, comments and replies have in common. The values are given by
// position, so their order has to match the members of MomentResponse.
MomentResponse ResponseFrom(const ActionResult& record)
{
    return { record.Get<int>("Id"), record.Get<int>("UserId"), record.Get<std::string>("Name"),
        record.Get<std::string>("Content"), record.Get<DateTime>("CreateTime"),
        record.Get<DateTime>("UpdateLastTime") };
}

Subscriber ParseSubscriber(const ActionResult& record)
{
    return { ResponseFrom(record), record.Get<int>("ReplyId"), record.Get<int>("ReplyUserId"),
        record.Get<std::string>("ReplyName") };
}

// The comment starts with an empty list of replies, which is then filled from the nested list of
// the record.
Observer ParseObserver(const ActionResult& record)
{
    Observer comment { ResponseFrom(record), {} };
    std::ranges::transform(record.GetList("replies"), std::back_inserter(comment.Subscribers), ParseSubscriber);
    return comment;
}

/// `named` when the page has told for all its posts whether they come with names.
Post ParseData(NetReader& reader, std::optional<bool> named = {})
{
    // Reads in exactly the order of the wire, part by part, because whether the next part exists
    // is known only from what has been read before.
    Post post;
    const ActionResult head = FieldCodec::Read(reader, MF::Head);
    post.Id = head.Get<int>("Id");
    post.UserId = head.Get<int>("UserId");
    post.CreateTime = head.Get<DateTime>("CreateTime");
    post.Content = head.Get<std::string>("Content");
    post.State = head.Get<int>("State");
    for (const ActionResult& picture : head.GetList("pictures")) {
        post.Pictures.push_back(picture.Get<std::string>("url"));
    }
    // With `named` given, no number is read here, because a page has no flag within its posts. For
    // a single post the flag is the next number and has to be consumed, or Author would start at
    // the wrong place.
    if (named ? *named : reader.getInt() > 0) {
        const ActionResult author = FieldCodec::Read(reader, MF::Author);
        post.PlayerName = author.Get<std::string>("PlayerName");
        post.sex = author.Get<int>("sex");
    }
    const ActionResult rest = FieldCodec::Read(reader, MF::Responses);
    std::ranges::transform(rest.GetList("likes"), std::back_inserter(post.giveALikes), ResponseFrom);
    std::ranges::transform(rest.GetList("comments"), std::back_inserter(post.observers), ParseObserver);
    // The order of the two conditions matters: Follow is on the wire only when hasFollow is above
    // 0. Reading it regardless would eat into the next post of a page.
    post.followed = rest.Get<int>("hasFollow") > 0 && FieldCodec::Read(reader, MF::Follow).Get<int>("followUserId") > 0;
    return post;
}

/// What comes twice is held once. True when that changes something.
template <class T> bool AddOrRemove(std::vector<T>& all, const T& one, bool add)
{
    // Id and UserId together identify an entry; other differences, such as the time, do not count.
    const auto held = std::ranges::find_if(all, [&](const T& each) { return each.Is(one.Id, one.UserId); });
    // True in two of four cases: adding what is not held, and removing what is. Adding twice gives
    // true == false, and removing something unknown gives false == true, so both leave the list
    // alone.
    const bool changes = add == (held == all.end());
    if (changes && add) {
        all.push_back(one);
    } else if (changes) {
        all.erase(held);
    }
    return changes;
}

/// Later replies of the same exchange go with a deleted one.
void DropFollowers(std::vector<Subscriber>& replies, const Subscriber& deleted)
{
    // Suppose the deleted reply has Id 5 and ReplyUserId 7. A later reply with ReplyId 5 and
    // ReplyUserId 7 goes too, and so does a later one whose own key is 5 and 7. Replies with the
    // same or an earlier time stay.
    std::erase_if(replies, [&](const Subscriber& each) {
        const bool answers = each.ReplyId == deleted.Id && each.ReplyUserId == deleted.ReplyUserId;
        return each.CreateTime > deleted.CreateTime && (answers || each.Is(deleted.Id, deleted.ReplyUserId));
    });
}

/// A message that changes one post, which it names as "FriendStateId" and "FriendUserId".
template <class Self, int Id> struct PostMessage : Message<Self, Id> {
    // The common way to edit a post: the store looks it up by its id and its author, and `change`
    // does the edit. The view is refreshed afterwards in any case, even if nothing was altered.
    void ChangePost(const ActionResult& reply, const std::function<void(Post&)>& change)
    {
        Moments().Change(reply.Get<int>("FriendStateId"), reply.Get<int>("FriendUserId"), change);
        // The base depends on the template's arguments, so `this->` is needed for the name to be
        // found.
        this->SendEvent(EID_refreshFriendView);
    }
    // Returns whether a like was really added or removed, which 5006 uses to decide on its
    // message.
    bool ChangeLike(const ActionResult& reply, bool add)
    {
        bool changed = false;
        ChangePost(reply, [&, like = ResponseFrom(reply)](Post& post) {
            // The |= keeps an earlier true in case the change is run on more than one copy of the
            // post.
            changed |= AddOrRemove(post.giveALikes, like, add);
            // Brings a like that was already held up to date with the new record. After a removal
            // nothing matches, so the call has no effect. The result stays false for a mere
            // update.
            std::ranges::replace_if(
                post.giveALikes, [&](const auto& each) { return each.Is(like.Id, like.UserId); }, like);
        });
        return changed;
    }
    void ChangeComment(const ActionResult& reply, bool add)
    {
        // The reply itself has the fields of the comment, so it is parsed like a record from a
        // list. For a removal, Id and UserId are what counts.
        ChangePost(reply, [&](Post& post) { AddOrRemove(post.observers, ParseObserver(reply), add); });
    }
    void ChangeReply(const ActionResult& reply, bool add)
    {
        ChangePost(reply, [&](Post& post) {
            // A reply belongs to a comment, which is looked up first by its id and its author. If
            // the post does not hold that comment, nothing is changed.
            if (const auto comment
                = post.FindObserver(reply.Get<int>("ObserverId"), reply.Get<int>("ObserverUserId"))) {
                AddOrRemove(comment->Subscribers, ParseSubscriber(reply), add);
                if (!add) {
                    // Runs after the reply itself is gone and clears away what was said in answer
                    // to it, without waiting for separate messages.
                    DropFollowers(comment->Subscribers, ParseSubscriber(reply));
                }
            }
        });
    }
};

bool Succeeded(const ActionResult& reply) { return reply.Get<int>("success") > 0; }

/// The fields "name0", "name1" … of a request follow the others.
void CopyNumbered(ActionParam& to, const ActionParam& from, const std::string& name, int count)
{
    // Missing numbers are skipped without closing the gap: with count 3 and no "picture_1",
    // "picture_0" and "picture_2" are copied. Integers are turned into text, so the copies are all
    // strings. A count of 0 or less copies nothing.
    for (int i = 0; i < count; ++i) {
        if (const ActionParam::Value* value = from.Find(name + ToText(i))) {
            to.Set(name + ToText(i),
                std::holds_alternative<int>(*value) ? ToText(std::get<int>(*value))
                                                    : from.Get<std::string>(name + ToText(i)));
        }
    }
}

constexpr Wire::Field kSuccess[] = { { "success", Wire::Int32 } };
// The names that ChangePost looks for. They differ from Id and UserId, so that a flat reply can
// hold the keys of the post and of the comment side by side.
constexpr Wire::Field kOfPost[] = { { "FriendStateId", Wire::Int32 }, { "FriendUserId", Wire::Int32 } };
constexpr Wire::Field kOfComment[] = { { "ObserverId", Wire::Int32 }, { "ObserverUserId", Wire::Int32 } };
// A post within a page, 14 fields in its fullest form.
constexpr auto kListedPost = JoinFields(MF::Head, MF::Author, MF::Responses, MF::Follow);
// A post that comes alone has the name flag in addition, which ParseData reads when it is called
// without `named`.
constexpr auto kSinglePost = JoinFields(MF::Head, MF::NameFlag, MF::Author, MF::Responses, MF::Follow);
constexpr auto kDeletedPost = JoinFields(kSuccess, kSinglePost.fields);
constexpr auto kOwnComment = JoinFields(kSuccess, kOfPost, MF::Comment);
constexpr auto kOwnReply = JoinFields(kSuccess, kOfPost, kOfComment, MF::Answer);

/// A page of the friends' or the hot moments.
struct Action5001 final : Message<Action5001, 5001> {
    static constexpr Field Request[] = { { "handle", Int32 }, { "start", Int32 } };
    static constexpr Field Reply[] = { { "clear", Int32 }, { "time", UnixTime }, { "updateType", Int32 },
        { "state", Int32 }, { "named", Int32 }, { "posts", PlainList, kListedPost.fields } };
    static constexpr int kMain = 0, kHot = 1;

    // Decodes the page in two steps: the fields ahead of the posts by their list, then the posts
    // one at a time. A plain read by the whole list would expect the optional parts in every post.
    void DecodePackage(NetReader& reader) override
    {
        constexpr size_t kSmallestPost = 48; // bytes
        // Everything but the last field, "posts", which is read by hand below.
        actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, Fields(Reply).first(std::size(Reply) - 1)));
        // The object keeps its posts between replies, so those of the last page have to go, also
        // when the return below is taken.
        _posts.clear();
        if (const int type = actionResult->Get<int>("updateType"); type != kMain && type != kHot) {
            return;
        }
        // A negative number of posts is treated as 0. CheckCount then gets the number together
        // with the least bytes and the fields of a post, before the loop relies on it.
        const int count = reader.CheckCount(std::max(reader.getInt(), 0), kSmallestPost, std::size(kListedPost.fields));
        // The test for a broken reader stops the loop early, so a damaged page does not yield a
        // long row of empty posts.
        for (int i = 0; i < count && !reader.Broken(); ++i) {
            _posts.push_back(ParseData(reader, actionResult->Get<int>("named") > 0));
        }
    }

    void Apply(const ActionResult& reply) override
    {
        CricleOfFriends& store = Moments();
        // Time and state are taken over even when the kind of page is unknown; just the lists are
        // left alone then.
        store.UpdateLastTime = reply.Get<DateTime>("time");
        store.state = reply.Get<int>("state");
        const int type = reply.Get<int>("updateType");
        if (type != kMain && type != kHot) {
            return;
        }
        // Clears the list that this page belongs to, friends or hot, before its posts are added.
        // Without the flag the page continues the list.
        if (reply.Get<int>("clear") > 0) {
            type == kHot ? store.ClearRedCricleOfFriends() : store.ClearCricleOfFriends();
        }
        for (Post& post : _posts) {
            // The posts are moved into the store, so _posts holds nothing useful after this loop
            // until the next reply is decoded.
            type == kHot ? store.AddRedCricleOfFriend(std::move(post)) : store.AddCricleOfFriend(std::move(post));
        }
        SendEvent(EID_refreshFriendView);
    }

    std::vector<Post> _posts;
};

/// The player posts.
struct Action5002 final : Message<Action5002, 5002> {
    static constexpr Field Request[] = { { "picture_count", Int32 }, { "content", String } };
    static constexpr auto& Reply = kSinglePost.fields;

    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        ActionParam pictures;
        // The pictures are gathered separately, since the Request list has a fixed length and
        // cannot name them. The count, which is part of the fixed fields, goes out first.
        CopyNumbered(pictures, actionParam, "picture_", actionParam.Get<int>("picture_count"));
        Message::SendParameter(writer, actionParam);
        FieldCodec::WriteAll(writer, pictures);
    }

    void DecodePackage(NetReader& reader) override
    {
        // The result is built by hand and holds the single value "posted"; the post itself stays
        // in _post.
        actionResult = MakePtr<ActionResult>();
        _post = ParseData(reader);
        actionResult->Set("posted", _post.UserId > 0);
    }

    void Apply(const ActionResult&) override
    {
        // A post without an author's id marks a failure: nothing is added, yet the view is still
        // refreshed.
        if (_post.UserId > 0) {
            Moments().AddCricleOfFriend(_post);
        }
        SendEvent(EID_refreshFriendView);
    }

    Post _post;
};

/// The player deletes a post of his.
struct Action5003 final : Message<Action5003, 5003> {
    static constexpr Field Request[] = { { "ID", Int32 } };
    static constexpr auto& Reply = kDeletedPost.fields;

    void DecodePackage(NetReader& reader) override
    {
        actionResult = MakePtr<ActionResult>(FieldCodec::Read(reader, kSuccess));
        // The post follows on the wire only after a success. Otherwise _post is reset, so that it
        // does not keep the one from an earlier deletion.
        _post = Succeeded(*actionResult) ? ParseData(reader) : Post();
    }

    void Apply(const ActionResult& reply) override
    {
        constexpr int kDeleted = 3080006;
        if (Succeeded(reply)) {
            // Id and UserId are all that is used of the post sent back.
            Moments().RemoveCricleOfFriend(_post.Id, _post.UserId);
            Kit::Say(Kit::Words(kDeleted));
        }
        SendEvent(EID_refreshFriendView);
    }

    Post _post;
};

/// Whether there are hot moments.
struct Action5004 final : Message<Action5004, 5004> {
    static constexpr Field Reply[] = { { "state", Int32 } };

    // Writes the same value that a page of 5001 carries, so the later of the two holds.
    void Apply(const ActionResult& reply) override { Moments().state = reply.Get<int>("state"); }
};

/// The player follows an author, or stops.
struct Action5005 final : Message<Action5005, 5005> {
    static constexpr Field Request[] = { { "handle", Int32 }, { "UserId", Int32 }, { "FriendStateId", Int32 } };
    static constexpr Field Reply[] = { { "FriendStateId", Int32 }, { "FriendUserId", Int32 },
        { "attentionUserId", Int32 }, { "attentionCreateTime", UnixTime } };

    void Apply(const ActionResult& reply) override
    {
        // The mark is set by author and not by post, although the reply names both. An
        // attentionUserId above 0 means that the player follows.
        Moments().SetFollowed(reply.Get<int>("FriendUserId"), reply.Get<int>("attentionUserId") > 0);
        SendEvent(EID_refreshFriendView);
    }
};

/// The player likes a post; an odd handle takes that back.
struct Action5006 final : PostMessage<Action5006, 5006> {
    static constexpr Field Request[] = { { "handle", Int32 }, { "FriendStateID", Int32 }, { "userId", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 }, { "Handle", Int32 }, { "FriendStateId", Int32 },
        { "FriendUserId", Int32 }, { "UserId", Int32 }, { "UpdateLastTime", UnixTime }, { "CreateTime", UnixTime },
        { "HasPoint", Int32 }, { "name", String } };

    void Apply(const ActionResult& reply) override
    {
        constexpr int kLiked = 3080002, kUnliked = 3080003, kLastHandle = 3;
        // Handles from 0 to 3 are acted on: 0 and 2 like, 1 and 3 take back. With any other
        // handle, or without success, the store and the view stay as they are.
        if (const int handle = reply.Get<int>("Handle"); Succeeded(reply) && handle >= 0 && handle <= kLastHandle) {
            // The player is told only of a real change; a like that was already held is updated
            // without a word.
            if (ChangeLike(reply, handle % 2 == 0)) {
                Kit::Say(Kit::Words(handle % 2 == 0 ? kLiked : kUnliked));
            }
        }
    }
};

/// Somebody else's like.
struct Action5007 final : PostMessage<Action5007, 5007> {
    static constexpr Field Reply[]
        = { { "isremove", Int32 }, { "FriendStateId", Int32 }, { "FriendUserId", Int32 }, { "UserId", Int32 },
              { "HasPoint", Int32 }, { "UpdateLastTime", UnixTime }, { "CreateTime", UnixTime }, { "name", String } };

    // The same edit as for the player's own like, but without a message, so the result is not
    // used.
    void Apply(const ActionResult& reply) override { ChangeLike(reply, reply.Get<int>("isremove") < 1); }
};

/// The player reports a post.
struct Action5008 final : Message<Action5008, 5008> {
    static constexpr Field Request[] = { { "FriendStateID", Int32 }, { "userId", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "taken", Bool } };

    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        ActionParam rest;
        // Tags and content are not in the Request list and are written after it. The receiver
        // learns from "count" how many tags to expect.
        CopyNumbered(rest, actionParam, "Tag", actionParam.Get<int>("count"));
        rest.Set("content", actionParam.Get<std::string>("content"));
        Message::SendParameter(writer, actionParam);
        FieldCodec::WriteAll(writer, rest);
    }

    void Apply(const ActionResult& reply) override
    {
        constexpr int kThanks = 3080005;
        if (reply.Get<bool>("taken")) {
            Kit::Say(Kit::Words(kThanks));
        }
    }
};

/// The player comments.
struct Action5009 final : PostMessage<Action5009, 5009> {
    static constexpr Field Request[] = { { "userId", Int32 }, { "FriendStateID", Int32 }, { "content", String } };
    static constexpr auto& Reply = kOwnComment.fields;

    void Apply(const ActionResult& reply) override
    {
        if (Succeeded(reply)) {
            ChangeComment(reply, true);
        }
    }
};

// The two kinds that 5010 and 5012 act on; any other number is ignored rather than taken for a
// removal.
constexpr int kAdded = 0, kRemoved = 1;

/// Somebody else's comment.
struct Action5010 final : PostMessage<Action5010, 5010> {
    static constexpr Field Reply[] = { { "isAddOrDelete", Int32 }, { "FriendStateId", Int32 },
        { "FriendUserId", Int32 }, { "Id", Int32 }, { "UserId", Int32 }, { "content", String },
        { "CreateTime", UnixTime }, { "UpdateLastTime", UnixTime }, { "name", String } };

    void Apply(const ActionResult& reply) override
    {
        // The kind is checked before the call because ChangeComment knows just adding and
        // removing, and would treat a third kind as one of these.
        if (const int kind = reply.Get<int>("isAddOrDelete"); kind == kAdded || kind == kRemoved) {
            ChangeComment(reply, kind == kAdded);
        }
    }
};

/// The player replies.
struct Action5011 final : PostMessage<Action5011, 5011> {
    static constexpr Field Request[] = { { "FriendStateID", Int32 }, { "userId", Int32 }, { "content", String },
        { "observerId", Int32 }, { "observerUserId", Int32 }, { "replyId", Int32 }, { "replyUserId", Int32 } };
    // Carries the keys of the post and of the comment ahead of the reply, which ChangePost and
    // ChangeReply need to find the place.
    static constexpr auto& Reply = kOwnReply.fields;

    void Apply(const ActionResult& reply) override
    {
        if (Succeeded(reply)) {
            ChangeReply(reply, true);
        }
    }
};

/// Somebody else's reply.
struct Action5012 final : PostMessage<Action5012, 5012> {
    static constexpr Field Reply[] = { { "isAddOrDelete", Int32 }, { "FriendStateId", Int32 },
        { "FriendUserId", Int32 }, { "ObserverId", Int32 }, { "ObserverUserId", Int32 }, { "ID", Int32 },
        { "UserId", Int32 }, { "Content", String }, { "CreateTime", UnixTime }, { "UpdateLastTime", UnixTime },
        { "ReplyID", Int32 }, { "ReplyUserId", Int32 }, { "name", String }, { "replyname", String } };

    // Since a removal goes through ChangeReply as well, the later replies of the exchange vanish
    // here just as they do on the client of the one who deleted.
    void Apply(const ActionResult& reply) override
    {
        if (const int kind = reply.Get<int>("isAddOrDelete"); kind == kAdded || kind == kRemoved) {
            ChangeReply(reply, kind == kAdded);
        }
    }
};

/// The player deletes a comment of his.
struct Action5013 final : PostMessage<Action5013, 5013> {
    static constexpr Field Request[]
        = { { "FriendStateID", Int32 }, { "userId", Int32 }, { "observerId", Int32 }, { "observerUserId", Int32 } };
    // The same shape as the reply to a new comment, so the deleted comment comes back in full and
    // can be parsed by the same code.
    static constexpr auto& Reply = kOwnComment.fields;

    void Apply(const ActionResult& reply) override
    {
        if (Succeeded(reply)) {
            ChangeComment(reply, false);
        }
    }
};

/// The player deletes a reply of his.
struct Action5014 final : PostMessage<Action5014, 5014> {
    static constexpr Field Request[] = { { "FriendStateID", Int32 }, { "userId", Int32 }, { "observerId", Int32 },
        { "observerUserId", Int32 }, { "subscriberId", Int32 }, { "subscriberUserId", Int32 } };
    static constexpr auto& Reply = kOwnReply.fields;

    void Apply(const ActionResult& reply) override
    {
        if (Succeeded(reply)) {
            // With false the replies that followed the deleted one are dropped too.
            ChangeReply(reply, false);
        }
    }
};

/// The player has seen his news.
struct Action5015 final : Message<Action5015, 5015> {
    // Has neither a Reply list nor an Apply of its own: nothing in the store changes.
    static constexpr Field Request[] = { { "userId", Int32 } };
};

/// Small copies of a post's pictures are checked before these are uploaded.
struct Action5016 final : Message<Action5016, 5016> {
    static constexpr Field Request[] = { { "userId", Int32 }, { "count", Int32 } };
    static constexpr Field Reply[] = { { "success", Int32 } };

    void SendParameter(NetWriter& writer, const ActionParam& actionParam) override
    {
        ActionParam pictures;
        // The numbered addresses follow the fixed fields, whose "count" says how many there are.
        CopyNumbered(pictures, actionParam, "url_picture_", actionParam.Get<int>("count"));
        Message::SendParameter(writer, actionParam);
        FieldCodec::WriteAll(writer, pictures);
    }

    void Apply(const ActionResult& reply) override
    {
        // Speaks up on failure alone, with a fixed text saying that a picture's address is not
        // valid. On success the store and the view are left untouched here.
        if (!Succeeded(reply)) {
            Kit::Say(Kit::Words("图片地址不合法！"));
        }
    }
};

/// A notice is praised.
struct Action5024 final : Message<Action5024, 5024> {
    static constexpr Field Request[] = { { "RoleId", Int32 } };
    // There is no Apply of its own here, so "reset" changes nothing in the store.
    static constexpr Field Reply[] = { { "reset", Int32 } };
};

/// The credentials of the pictures' storage. The message object outlives the login, so it keeps nothing of them.
struct Action6000 final : Message<Action6000, 6000> {
    static constexpr Field Reply[] = { { "Bucket", String }, { "SecretId", String }, { "SecretKey", String } };

    void Apply(const ActionResult& reply) override
    {
        // The three texts are handed on before the result is emptied below. In the reverse order,
        // blanks could reach CosApi.
        CosApi::Instance().SetConfig({ reply.Get<std::string>("Bucket"), reply.Get<std::string>("SecretId"),
            reply.Get<std::string>("SecretKey") });
        *actionResult = {};
    }
};

}

void AddMomentMessages(ActionFactory& all)
{
    all.Add<Action5001, Action5002, Action5003, Action5004, Action5005, Action5006, Action5007, Action5008, Action5009,
        Action5010, Action5011, Action5012, Action5013, Action5014, Action5015, Action5016, Action5024, Action6000>();
}
