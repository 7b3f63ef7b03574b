#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

#include <string>
#include <vector>

/// What a like, a comment and a reply have in common.
struct MomentResponse {
    int Id = 0; // of a like: 0
    int UserId = 0;
    std::string Name, Content;
    DateTime CreateTime, UpdateLastTime;

    bool Unseen() const { return UpdateLastTime <= CreateTime; }
    bool Is(int id, int userId) const { return Id == id && UserId == userId; }
};

using GiveALike = MomentResponse;

/// A reply under a comment.
struct Subscriber : MomentResponse {
    int ReplyId = 0, ReplyUserId = 0; // the comment or reply that it answers
    std::string ReplyName;
};

/// A comment on a post.
struct Observer : MomentResponse {
    std::vector<Subscriber> Subscribers;
};

/// Names a post, a comment on it, or a reply under that.
struct FriendObserverData {
    int Id = 0, UserId = 0;
    int ObserverId = 0, ObserverUserId = 0;
    int SubscriberId = 0, SubscriberUserId = 0;

    int Writer() const { return SubscriberId > 0 ? SubscriberUserId : ObserverId > 0 ? ObserverUserId : UserId; }
};

/// A comment or reply as the feed lists it.
struct MomentLine {
    FriendObserverData Data;
    std::string Name, ReplyName, Content;
};

/// A post in the feed of the friends' moments. Its id is unique only among its author's.
struct CricleOfFriendData {
    static constexpr int kDeleted = -100;

    int Id = 0, UserId = 0;
    DateTime CreateTime;
    std::string Content, PlayerName;
    int sex = 0;
    int State = 0;
    std::vector<std::string> Pictures; // addresses
    std::vector<GiveALike> giveALikes;
    std::vector<Observer> observers;
    bool followed = false; // the player follows its author

    Maybe<Observer> FindObserver(int id, int userId);
    bool IsLikedBy(int userId) const;
    /// The first ones.
    std::string GetGiveALikeNames() const;
    /// Each comment, followed by its replies.
    std::vector<MomentLine> ReadChatDatas() const;
};

/// A like, comment or reply for the player that he hasn't seen.
struct QuicklyData {
    FriendObserverData Data;
    bool isLike = false;
    MomentResponse response;
    std::string PictureIcon, Content1; // the post's first picture and its text
};
