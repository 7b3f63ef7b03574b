/*
 * Turns guild actions into numbered messages: each function puts its arguments under named fields
 * and hands them to Request, then returns without waiting for an answer. A caller that wants to
 * act on the outcome passes a callback where the function takes one. Several actions share a
 * number and are told apart by a field's value, so 2161 both lists and judges applicants, 2301
 * both lists and sets gifts, and 2303 both thanks and hides. Nothing is checked here; ids and
 * flags go out as the caller gave them.
 */
#include "net/requests/GuildRequests.h"

#include "core/player/PlayerSocial.h"
#include "net/requests/Request.h"
#include "platform/QoDataAnalyticsManager.h"

// Guild list, creation and applications

void NetManager::RequestGuildRank(int type) { Request(2168, { { "type", type } }); }

void NetManager::RequestCreateGuild(std::string_view name) { Request(2164, { { "guild_name", name } }); }

// The application is sent first and then reported to analytics together with the place it came
// from. That place isn't a parameter: it is read from PlayerSocial's addGuildType, which has to be
// set before this call.
void NetManager::RequestApplyGuild(int guildId, int bSyncMsg)
{
    Request(2160, { { "guild_id", guildId }, { "bSyncMsg", bSyncMsg } });
    static constexpr const char* kFrom[] = { "Null", "公会", "聊天" };
    // The value is used directly as an index into kFrom, so 1 is reported as "公会" and 2 as "聊天". A
    // new value of addGuildType needs its own entry in the array, at the same position.
    const auto from = static_cast<size_t>(PlayerSocial::Instance().addGuildType);
    QoDataAnalyticsManager::Instance().OnTAEvent(
        "apply_club", { { "club_id", guildId }, { "apply_location", kFrom[from] } });
}

void NetManager::RequsetGuildApplyListSimple(int guildID) { Request(2167, { { "guild_id", guildID } }); }

// Shares 2161 with RequestAppvoreApply. An apply_user_id of 0 names no applicant and so marks this
// as the request for the list.
void NetManager::RequestGuildApplyerDetailList(int guildID)
{
    Request(2161, { { "guild_id", guildID }, { "apply_user_id", 0 }, { "is_allowed", 0 } });
}

// Needs a real applicant's id: with applyerID 0 and isAllowed 0 the message would be identical to
// RequestGuildApplyerDetailList.
void NetManager::RequestAppvoreApply(int guildID, int applyerID, int isAllowed)
{
    Request(2161, { { "guild_id", guildID }, { "apply_user_id", applyerID }, { "is_allowed", isAllowed } });
}

// Members, settings and share card

void NetManager::RequsetGuildMemberInfo(int guildID) { Request(2165, { { "guild_id", guildID } }); }

void NetManager::RequestChangeRolePostionLevel(int guildID, int userId, int level)
{
    Request(2162, { { "guild_id", guildID }, { "user_id", userId }, { "pos_level", level } });
}

void NetManager::RequestRemoveMember(int guildID, int executorId, int userId)
{
    Request(2163, { { "guild_id", guildID }, { "executor_id", executorId }, { "user_id", userId } });
}

// All seven fields go out together even if just one setting was edited, so the caller passes the
// current values for the rest. The field for medalID is spelled "madel_id"; the spelling is part
// of the message.
void NetManager::RequestChangeGuildInfo(int guildID, std::string_view guildName, int medalID,
    std::string_view guildNotice, int minApplyGrade, int bAutoApprove, std::string_view positionNameStr)
{
    Request(2158,
        { { "guild_id", guildID }, { "guild_name", guildName }, { "madel_id", medalID },
            { "guild_notice", guildNotice }, { "min_apply_grade", minApplyGrade },
            { "auto_approve_apply", bAutoApprove }, { "position_name_str", positionNameStr } });
}

void NetManager::RequestSendGuildCard(std::string_view contents, ActionCallback callback)
{
    Request(6018, { { "contents", contents } }, std::move(callback));
}

// Gifts among members

void NetManager::RequestGuildGiftList(int guildID) { Request(2301, { { "guild_id", guildID }, { "item_id", 0 } }); }

// Uses the same message as RequestGuildGiftList, which sends item 0. The itemID must therefore not
// be 0, or this becomes a plain request for the list.
void NetManager::RequestSetTodayGuildGift(int guildID, int itemID)
{
    Request(2301, { { "guild_id", guildID }, { "item_id", itemID } });
}

void NetManager::RequestGiveGuildGift(int guildID, int targetRoleID)
{
    Request(2302, { { "guild_id", guildID }, { "target_role_id", targetRoleID } });
}

// The last field separates the two uses of 2303: 0 thanks the member, 1 in
// RequestIgnoreShowRoleGift hides the gift.
void NetManager::RequestThankGuildGift(int guildID, int targetRoleID, ActionCallback callback)
{
    Request(2303, { { "guild_id", guildID }, { "target_role_id", targetRoleID }, { "thank_or_ignoreshow", 0 } },
        ForReply(std::move(callback)));
}

void NetManager::RequestIgnoreShowRoleGift(int guildID, int targetRoleID)
{
    Request(2303, { { "guild_id", guildID }, { "target_role_id", targetRoleID }, { "thank_or_ignoreshow", 1 } });
}

// Buildings, shop and tasks

void NetManager::RequestGuildBuildData(int guildID) { Request(2207, { { "guild_id", guildID } }); }

void NetManager::RequestGuildBuild_Build(int index) { Request(2208, { { "index", index } }); }

void NetManager::RequestGuildBuild_BuyHammer(int idx) { Request(2209, { { "index", idx } }); }

void NetManager::RequestGuildShopInfo(int guildID) { Request(2210, { { "guild_id", guildID } }); }

void NetManager::RequestGuildShopBuy(int itemId, int count)
{
    Request(2211, { { "item_id", itemId }, { "count", count } });
}

void NetManager::RequestGuildTaskData(int guildID) { Request(2212, { { "guild_id", guildID } }); }

void NetManager::RequestGuildTaskOpenChest(int taskID) { Request(2213, { { "taskID", taskID } }); }

// Skills

void NetManager::RequestGuildSkillStudy(int skillId, int studyType)
{
    Request(2602, { { "skillId", skillId }, { "studyType", studyType } });
}

void NetManager::RequestGuildSkillTimeInfo(ActionCallback callback) { Request(2603, {}, std::move(callback)); }

// Guild boss

void NetManager::RequestBossBattleInfo(int guildID, ActionCallback callback)
{
    // As in RequestThankGuildGift, the callback is wrapped by ForReply, whereas
    // RequestSendGuildCard passes its own on unwrapped.
    Request(2169, { { "guild_id", guildID } }, ForReply(std::move(callback)));
}

void NetManager::RequestStartGuildBossBattle(int guildID, bool isReplay)
{
    Request(2171, { { "guild_id", guildID }, { "is_replay", isReplay } });
}

// Settles the boss without numbers from a fight: the damage and the actor are fixed, and bOneKey 1
// marks the message as this kind.
void NetManager::RequestBossBattleOneKeyAccount(int guildID)
{
    Request(2170, { { "guild_id", guildID }, { "sum_damage", 0 }, { "mvpActorId", 10001 }, { "bOneKey", 1 } });
}
