#pragma once

#include "core/EventParam.h"

#include <cstdint>
#include <string>
#include <string_view>

enum class WorldTalkType : int {
    Null = 0,
    NormalTalk_other = 1,
    NormalTalk_self = 2,
    Replay = 3,
    Notice = 4,
    RelexBattle = 5,
    FireBattle = 6,
    RedPacket = 7,
    PelkoSpeaker = 8,
    Emotion = 9,
    ArcadeBattle = 10,
    Join2VE = 11,
    WorldOrGuildSpeaker = 12,
    WorldPvBoss = 13,
    ArenaPromotion = 14,
    系统消息_获得英雄 = 101,
    系统消息_获得SSR = 102,
    系统消息_提升VIP等级 = 103,
    系统消息_完成成就 = 104,
    系统消息_战斗结果 = 105,
};

enum class WorldTalkGroupType : int;

/// Whose messages the public chat keeps.
struct TalkGroup {
    static inline WorldTalkGroupType isGuildTalkMode {};
};

/// One message of the public talk.
struct WorldTalkInfo {
    std::string content;
    WorldTalkType type = WorldTalkType::Null;
    std::string replayKey; // of a shared replay or battle
    std::string roleName;
    int64_t timeData = 0; // ticks
    int talkID = 0;
    int roleID = 0;
    int headID = 0;
    int isSystem = 0;
    std::string talkBgIcon;
    int speakerSex = 0;
    int BlockId = 0; // the sender's server group
};

/// New public talk has come in.
struct Event_GetAWorldTalk : EventParam {
    bool goToButton = false; // jump to the newest line
};

/// One message of a private conversation.
struct PrivateTalkInfo {
    enum class ChatType : int { Chat, Emotion, Fight, Thank };

    int id = 0; // the conversation partner
    std::string name;
    int64_t timeData = 0; // ticks; tells messages of one conversation apart
    std::string content; // plain text, an emotion's or item's id, or for a fight "day's ticks|receiver"
    bool isSelf = false;
    bool isNew = false;
    ChatType content_type = ChatType::Chat;

    /// Of an invitation to fight: the day it was made on and whom it went to.
    void GetFightID(int64_t& dayTicks, std::string& receiver) const;
    int GetEmotionID() const;
    int GetThankItemId() const;
    static std::string GetFightContent(std::string_view receiver);
};
