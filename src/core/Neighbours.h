#pragma once

#include "core/AttributeDic.h"
#include "core/PlayerData.h"

struct BeastInfo;

/// What the player's model asks of features that aren't written yet, each under the name that it will have there. An
/// operation goes from here, with its callers, once its owner is there.
namespace Neighbours {

// managers
bool GetIsAchievementFinish(int id); // AchievementManager
bool GetCanAchievementGetAward(int id); // AchievementManager
const Dict<int, Ptr<Badge>>& Badges(); // BadgeManager
AttributeDic GetBadgeAttrDic(const std::vector<Ptr<NewActorData>>& animals); // BadgeManager
Dict<int, int> GetHonorAttributeDic(); // BookManager
AttributeDic GetRoleAttributeDic(); // LeadManager, with talents, clothes and titles
std::vector<int> GetRoleSkillList(); // LeadManager
AttributeDic GuildSkillAttributeDic(); // GuildSkillManager
AttributeDic GetBeastAttrDic(); // BeastManager, in battle and on watch
Dict<int, Ptr<BeastInfo>> GetBeastSkillDic(); // BeastManager
/// The damage that a formation deals more and takes less.
struct BattleBonus {
    float add = 0;
    float reduce = 0;
};
BattleBonus GetBattleAddOrReduce(const FormationData& formation); // GVGManager
bool IsHaveNewMsg(int friendId); // FriendSystemManager
void AddRecentMan(int friendId); // FriendSystemManager
void OnEvent(std::string_view name); // QoDataAnalyticsManager
void SetSuperProperties(std::string_view name, float value); // QoDataAnalyticsManager

// screens and battles
std::vector<int> GetAnimalRealIDs(bool isLeftTree); // GameManager
bool IsStarDivinationOpen(); // UI_EventZhanXing::IsOpened
void ShowReward(const std::vector<PlayerData::RewardData>& rewards); // UI_Get on the reward panel

}
