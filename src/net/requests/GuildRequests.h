/*
 * Declares the guild's requests as free functions in the NetManager namespace, which other request
 * headers extend too, so names have to stay unique among them unless the parameters differ. The
 * functions return nothing; an outcome reaches the caller through the callback where one is
 * offered, and leaving it out passes an empty one.
 */
#pragma once

#include <string_view>

#include "net/Forward.h"

/// The guild, its buildings, tasks, shop and boss.
namespace NetManager {

// Guild list, creation and applications
void RequestGuildRank(int type);
void RequestCreateGuild(std::string_view name);
void RequestApplyGuild(int guildId, int bSyncMsg);
void RequsetGuildApplyListSimple(int guildID);
void RequestGuildApplyerDetailList(int guildID);
void RequestAppvoreApply(int guildID, int applyerID, int isAllowed);

// Members, settings and share card
void RequsetGuildMemberInfo(int guildID);
void RequestChangeRolePostionLevel(int guildID, int userId, int level);
void RequestRemoveMember(int guildID, int executorId, int userId);
void RequestChangeGuildInfo(int guildID, std::string_view guildName, int medalID, std::string_view guildNotice,
    int minApplyGrade, int bAutoApprove, std::string_view positionNameStr);
void RequestSendGuildCard(std::string_view contents, ActionCallback callback = {});

// Gifts among members
void RequestGuildGiftList(int guildID);
// An itemID of 0 asks for the list of gifts instead of setting one.
void RequestSetTodayGuildGift(int guildID, int itemID);
void RequestGiveGuildGift(int guildID, int targetRoleID);
void RequestThankGuildGift(int guildID, int targetRoleID, ActionCallback callback = {});
// The counterpart of RequestThankGuildGift: same message, opposite flag, and no callback.
void RequestIgnoreShowRoleGift(int guildID, int targetRoleID);

// Buildings, shop and tasks
void RequestGuildBuildData(int guildID);
void RequestGuildBuild_Build(int index);
void RequestGuildBuild_BuyHammer(int idx);
void RequestGuildShopInfo(int guildID);
void RequestGuildShopBuy(int itemId, int count);
void RequestGuildTaskData(int guildID);
void RequestGuildTaskOpenChest(int taskID);

// Skills
void RequestGuildSkillStudy(int skillId, int studyType);
void RequestGuildSkillTimeInfo(ActionCallback callback = {});

// Guild boss
void RequestBossBattleInfo(int guildID, ActionCallback callback = {});
void RequestStartGuildBossBattle(int guildID, bool isReplay);
void RequestBossBattleAccount(int guildID);
/// Until the fight has ended: see `FightReport::Expect`.
void KeepBossBattleResult(int guildID);
// Takes no damage or result from the caller, since the values sent are fixed.
void RequestBossBattleOneKeyAccount(int guildID);

}
