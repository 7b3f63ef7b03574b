#pragma once

/// What kind of battle is played or sought. The server and stored replays know the values.
enum class GameType : int {
    NotMatching = 0,
    Rank = 1,
    FriendBattle = 2,
    Arcade = 3,
    Stage_tree = 4,
    Stage_balloon = 5,
    Duel = 7,
    Relex = 10,
    FairBattle = 11,
    Stage_Boss = 12,
    Arcade_Invite = 13,
    GuildBattle = 14,
    Stage_Trial_Tower = 15,
    Stage_Rescue = 16,
    P2VE = 17,
    World_Boss = 18,
    Stage_Daily = 19,
    GVG = 20,
    Arena = 21,
};
