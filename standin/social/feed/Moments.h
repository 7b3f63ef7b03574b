#pragma once

#include "standin/Realm.h"

#include <set>

/// The posts of all players, which are asked for, and what is said about them, which is pushed to everybody.
namespace Moments {

/// A like, a comment, or a reply under the comment `under`.
struct Response {
    void Keep(Keeper& keep) { keep(id, writer, text, time, seen, under, answersId, addressee); }

    int id = 0, writer = 0;
    std::string text {};
    DateTime time {};
    bool seen = false; // by the addressee
    int under = 0, answersId = 0;
    int addressee = 0;
};

struct Post {
    void Keep(Keeper& keep) { keep(id, author, text, time, pictures, likes, lines); }

    int id = 0, author = 0;
    std::string text {};
    DateTime time {};
    std::vector<std::string> pictures {};
    std::vector<Response> likes {}, lines {};
};

struct Board {
    static constexpr auto kSavedAs = "moments";
    void Keep(Keeper& keep) { keep(posts, lastId); }

    Maybe<Post> Find(int id);

    std::vector<Post> posts; // the newest first
    int lastId = 0; // of posts, comments and replies
};

struct Following {
    static constexpr auto kSavedAs = "following";
    void Keep(Keeper& keep) { keep(authors); }

    std::set<int> authors;
};

Post& Publish(Player& author, std::string text, std::vector<std::string> pictures, DateTime time);
/// These three return what replies and pushes tell of it.
ActionParam SetLike(Player& player, Post& post, bool liked);
ActionParam Write(Player& writer, Post& post, Response line);
ActionParam Erase(Player& writer, Post& post, Response line);
ActionParam Describe(const Player& reader, const Post& post);

}
