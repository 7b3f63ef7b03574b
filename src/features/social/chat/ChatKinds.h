#pragma once

enum class EChatChannel : int { System = 1, Local, World, Guild, Team, PVE, GuildBattle, GVG, Arena };

/// What a line of the chat is; it tells which fields follow on the wire.
enum class EChatType : int {
    System = 0,
    GM = 1,
    PlayerTalk = 2,
    PlayerTalkEmotion = 3,
    Cooperate = 10,
    P2VE = 11,
    P2VEEmotion = 12,
    Replay = 20,
    RedPacket = 21,
    Challenge = 22,
    Guild = 30,
    GuildEmotion = 31,
    GuildSystem = 32,
    GuildBanner = 33,
    GuildBattleResult = 34,
    GuildBattle = 35,
    GuildBattleEmotion = 36,
    GuildCard = 37,
    FriendOnlineNotice = 40,
    GVG = 50,
    GVGEmotion = 51,
    GVGSystem = 52,
    GVGBanner = 53,
    Arena = 60,
    ArenaEmotion = 61,
    ArenaSystem = 62,
    ArenaBanner = 63,
    SystemDianZan = 70,
    SystemMoWang = 71,
};

/// The function codes of the chat's service, action 3499. The server sends 100, 101 and 200.
namespace ChatFunctions {
enum : int {
    SubmitMessage = 1,
    SubmitEmotion = 2,
    SendRedPacket = 10,
    SendCooperateInvite = 11,
    SendReplay = 12,
    SendChallenge = 20,
    SendSystem = 30,
    SendSystemDianZan = 31,
    SendGuildNotice = 40,
    SyncMessages = 100,
    ClearChannel = 101,
    SyncSpeakers = 200,
    BuySpeakers = 201,
};
}
