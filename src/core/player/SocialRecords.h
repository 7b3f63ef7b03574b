#pragma once

#include "core/player/PetRecords.h"
#include "core/player/PlayerSocial.h"

struct PlayerSocial::FriendData {
    bool online = false;
    std::string name;
    int id = 0;
    int win = 0, lose = 0, win_total = 0;
    int level = 0;
    int score = 0; // ranked
    int score_sniper = 0, score_wizzle = 0, score_prop = 0;
    int score_Camp = 0;
    bool fighting = false;
    std::string Icon;
    int ChampionshipGradeID = 0;
    int Popularity = 0;
    int headframeID = 0;
    int top_player_rank = 0;
    int64_t LastOnlineTimeData = 0; // ticks
    int Power = 0;
    float boneRatio = 0;
    int boneSurplusCount = 0;
    int boneFlag = 0;
    std::vector<Ptr<PetPassivityInfo>> petPassivityList;

    /// Friends without a bone market come last.
    float tempBoneSortParam() const { return boneRatio <= 0 ? 999 : boneRatio; }
    /// 0 offline, 1 online, 2 in a battle.
    int GetOnlineState() const { return !online ? 0 : fighting ? 2 : 1; }
    bool bHaveNewMsg() const;
};

struct PlayerSocial::MailData {
    struct MailReward {
        int itemID = 0;
        int count = 0;
    };

    bool HoldsRewards() const { return !mailRewards.empty() && HasGetAward <= 0; }

    int mailID = 0;
    std::vector<MailReward> mailRewards;
    int64_t mailSendTime = 0; // ticks
    bool mailReaded = false;
    std::string mailTitle, mailMsg, mailFrom;
    int HasGetAward = 0; // 1 once the attachment was taken
};

struct PlayerSocial::ChatRoom {
    int sectionID = 0; // of the chat server
    int channelID = 0;
    std::string name;
    int count = 0; // members

    /// "section,channel"
    std::string PrefabName() const;
};

struct PlayerSocial::RedPacketData {
    int id = 0;
    int logic_id = 0;
};

struct PlayerSocial::PacketUser {
    int userid = 0;
    std::string username;
    int gotmoney = 0;
};

/// A red packet that was opened, and what everybody got from it.
struct PlayerSocial::OnePacketInfo {
    int logicId = 0;
    std::string from_userName;
    std::vector<PacketUser> users;
};
