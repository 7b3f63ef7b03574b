/*
 * Describes how the records of the moments feed lie on the wire, and offers JoinFields to chain
 * such descriptions at compile time. A post is cut into Head, Author, Responses and Follow, so
 * that a reader can stop between the parts and decide from a flag whether the next one is present.
 */
#pragma once

#include "net/Wire.h"

#include <initializer_list>
#include <utility>

/// The records of the feed. They follow one another without their sizes. A post is listed in its fullest form: its
/// author's name and the follow are there only when their flags are above 0.
struct MomentFields : Wire {
    static constexpr Field Picture[] = { { "url", String } };
    // A like has neither an Id nor a Content of its own; UserId is what tells the likes of one
    // post apart.
    static constexpr Field Like[] = { { "UserId", Int32 }, { "CreateTime", UnixTime }, { "HasPoint", Int32 },
        { "UpdateLastTime", UnixTime }, { "Name", String } };
    static constexpr Field Answer[] = { { "Id", Int32 }, { "UserId", Int32 }, { "CreateTime", UnixTime },
        { "Content", String }, { "UpdateLastTime", UnixTime }, { "ReplyId", Int32 }, { "ReplyUserId", Int32 },
        { "Name", String }, { "ReplyName", String } };
    static constexpr Field Comment[] = { { "Id", Int32 }, { "UserId", Int32 }, { "CreateTime", UnixTime },
        { "Content", String }, { "UpdateLastTime", UnixTime }, { "Name", String }, { "replies", PlainList, Answer } };

    // Since no sizes are sent, every field has to be listed and read in its place, even one that
    // nobody uses. Leaving one out would shift all that follows.
    static constexpr Field Head[] = { { "Id", Int32 }, { "UserId", Int32 }, { "CreateTime", UnixTime },
        { "Content", String }, { "UpdateLastTime", UnixTime }, { "State", Int32 }, { "pictures", PlainList, Picture } };
    static constexpr Field Author[] = { { "PlayerName", String }, { "sex", Int32 } };
    static constexpr Field Responses[]
        = { { "likes", PlainList, Like }, { "comments", PlainList, Comment }, { "hasFollow", Int32 } };
    static constexpr Field Follow[] = { { "followUserId", Int32 }, { "followTime", UnixTime } };
    // Stands between Head and Author in a post that comes alone. In a page, one flag ahead of the
    // posts serves for all of them.
    static constexpr Field NameFlag[] = { { "named", Int32 } };
};

/// Several lists of fields as one.
template <size_t... N> constexpr auto JoinFields(const Wire::Field (&... lists)[N])
{
    // An array cannot be returned by value, so it is wrapped in a struct.
    struct Joined {
        Wire::Field fields[(N + ...)];
    };
    // Finds the field at a position in the joined list by walking through the parts. With Head (7
    // fields) and Author (2), index 8 passes Head, becomes 1 and yields "sex".
    const auto at = [&](size_t index) {
        for (const Wire::Fields list : { Wire::Fields(lists)... }) {
            if (index < list.size()) {
                return list[index];
            }
            index -= list.size();
        }
        // Not reached for the indexes used below, which stay under the sum of the sizes, but the
        // lambda needs a result on this path too.
        return Wire::Field("", Wire::Int32);
    };
    return [&]<size_t... I>(std::index_sequence<I...>) { return Joined { { at(I)... } }; }(
               std::make_index_sequence<(N + ...)>());
}
