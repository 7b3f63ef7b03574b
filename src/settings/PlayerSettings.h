#pragma once

#include "base/Lists.h"

/// The player: money, stamina, names, talk, friends and the guild.
namespace GameDefines {

inline int32_t MAX_MONEY_FROM_FIGHT = 3500; // most gold reported from one battle
inline int32_t MAX_DIAMOND_FROM_FIGHT = 500; // most diamonds from one battle
inline constexpr int32_t MAX_MONEY_FROM_FREEBATTLE = 1000; // most gold from free battles
inline constexpr int32_t BATTLE_GAIN_EXP = 10; // experience from a won battle

inline Ints VitPriceArr; // stamina purchase price by purchase count
inline int32_t VitBuyRecover = 0; // stamina gained per purchase
inline int32_t VitLevelRecover = 0; // stamina gained per level-up
inline Ints VitMaxLevelArr; // stamina maximum by level
inline Ints VitStageArr; // stamina cost of a stage: [normal cost, ...]
inline int32_t VitStageHangUp = 0; // stamina of a hang-up
inline int32_t VitAddSecond = 300; // seconds per stamina point regained

inline int32_t CHANGE_NAME_COST = 100; // renaming cost in diamonds
inline constexpr int32_t maxNameLength = 10; // longest player name accepted by renaming
inline bool OPEN_CUSTOM_AVATAR = false; // allow a custom profile picture
inline int32_t canWorldTalkLevel = 2; // player level needed to talk in world chat
inline Strings TalkBlackList; // words checked against world-chat messages of type 2
inline constexpr int32_t MAX_WORLD_TALK_COUNTS = 40; // most players on the chat ignore list
inline constexpr std::string_view SystemTalkBgIcon = "talk_00"; // background of system chat lines
inline constexpr int32_t NPC_FRIEND_ID = 100; // user id of the built-in friend
inline int32_t HonorLikeMaxCount = 0; // likes per day in the honour rank
inline int32_t FRIEND_PRACTICE_COST = 50; // friend practice cost

inline int32_t CHANGE_GUILD_COST = 300; // guild renaming cost
inline Ints CreateGuildFeeArr = { 80004, 200 }; // guild creation fee: [currency item id, amount]
inline int32_t guildWarMaxFightNum = 6; // guild-war fights per member
inline Strings studyAward; // guild skill study award multipliers
inline int32_t studyTime = 0; // guild skill study seconds
inline int32_t maxGoldStudyCount = 0; // guild skill studies paid with gold per day

inline Ints MainFastShowMeleeArr; // conditions of the quick entries on the main screen: melee
inline Ints MainFastShowRescueArr; // rescue
inline Ints MainFastShowTrialArr; // trial
inline Ints MainFastShowRankArr; // ranked fight
inline Ints MainFastShowAdventureArr; // adventure
inline Ints MainFastShowAdventureSweepArr; // adventure sweep

}
