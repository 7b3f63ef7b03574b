/*
 * Describes the part of a ranking reply whose layout depends on its type: a list of rows, followed
 * for players and guilds by an own score. Of turns the type into the matching layout.
 */
#pragma once

#include "net/Wire.h"

/// What follows the type of a ranking in action 2666.
struct CityRankFields : Wire {
    static constexpr Field PlayerRow[]
        = { { "id", Int32 }, { "name", String }, { "score", Int32 }, { "likeCount", Int32 }, { "serverId", Int32 } };
    static constexpr Field GuildRow[] = { { "id", Int32 }, { "extraparam", Int32 }, { "name", String },
        { "score", Int32 }, { "likeCount", Int32 }, { "serverId", Int32 } };
    static constexpr Field GroupRow[] = { { "id", Int32 }, { "score", Int32 } };

    static constexpr Field Players[] = { { "rows", List, PlayerRow }, { "ownScore", Int32 } };
    static constexpr Field Guilds[] = { { "rows", List, GuildRow }, { "ownScore", Int32 } };
    static constexpr Field Groups[] = { { "rows", List, GroupRow } };

    /// Nothing for an unknown type.
    static constexpr Fields Of(int type)
    {
        constexpr Fields all[] = { Players, Guilds, Groups };
        // Types count from 1, so type 2 picks all[1], the guilds; 0 and 4 get empty Fields without
        // touching the array.
        return type >= 1 && type <= 3 ? all[type - 1] : Fields();
    }
};
