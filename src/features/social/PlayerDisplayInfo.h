#pragma once

#include "core/player/FormationData.h"
#include "core/player/PlayerScores.h"

class Badge;
struct BeastInfo;
struct PropInfo;

/// All that a player's profile shows. The player's own shares its records with the model: readers change nothing.
struct PlayerDisplayInfo {
    bool isSelf = false;
    int role_id = 0;
    std::string role_name, role_icon;
    int head_frame_id = 0;
    int top_rank = 0;
    int role_sex = 0;
    int role_level = 0;
    int64_t role_exp = 0;
    int vipExp = 0, vipLevel = 0;
    int popularity = 0;
    int favorite_animal_id = 0;
    std::string curSectionName, curServerName;

    int guildId = 0; // 0: none
    std::string role_guild_name, guildContent;
    int guildIcon = 0, guildLevel = 0, guildMember = 0;

    int grade_id = 0, score_normal = 0, score_best = 0;
    int winStreak_max = 0, winStreak_cur = 0, sum_win = 0, sum_lose = 0;
    std::vector<Ptr<PlayerScores::SeasonData>> role_seasons;

    int talentStage = 0, talentStep = 0;
    int wearClothesId = 0, wearTitleId = 0;
    std::vector<int> clothesList;

    Ptr<FormationData> formationData;
    float bookCommonRatio = 0, bookSuperRatio = 0; // percent, with one decimal
    std::vector<Ptr<PropInfo>> propList;
    Dict<int, int> treasureSkillDic; // skill → level
    std::vector<Ptr<Treasure>> treasureList;
    std::vector<Ptr<BeastInfo>> beastList;
    Dict<int, std::vector<int>> WornBadges; // animal → keys of its badges
    Dict<int, Ptr<Badge>> Badges;
};
