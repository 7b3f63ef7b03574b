#pragma once

#include "ui/framework/UIPanelOpenParamter.h"

#include <string>
#include <vector>

// What screens are told when others open them. Those that only their own corner of the game opens have it there.

struct PlayerDisplayInfo;

/// The home screen.
struct OpenMainParam : UIPanelOpenParamter {
    bool isOpenRedPacket = false;
    std::string privateTalkRoleName;
    bool openChooseMode = false;
};

/// Any player's profile.
struct OpenPlayerInfoParam : UIPanelOpenParamter {
    Ptr<PlayerDisplayInfo> info;
};

/// The new elf.
struct OpenElfGetPanelParamter : UIPanelOpenParamter {
    int selfincreaseID = 0;
};

struct OpenUIShopNewParam : UIPanelOpenParamter {
    int tag = 0;
    bool isOpenHeroCallBuy = false;
};

struct OpenParamEventPanel : UIPanelOpenParamter {
    int target_frame = 0;
    int subParam = -1; // -1: no choice within the page
};

struct OpenParamEventCandy : UIPanelOpenParamter {
    bool openTie = false; // after the share page
    bool openShare = false;
};

/// The guide that tells where to get something; the magic stones take it too.
struct HowOpenParam : UIPanelOpenParamter {
    int type = 0; // a `HowType`
    bool isOpenDetail = false;
};

struct OpenGuildParam : UIPanelOpenParamter {
    int type = 0; // the page
};

struct UIStageNewOpenParam : UIPanelOpenParamter {
    bool showEliteType = false;
    bool showSweepFinger = false;
    bool skipToSweep = false;
    bool battleToOld = false; // back from a battle: stay where it was fought
};

/// The bag.
struct PackEventParam : UIPanelOpenParamter {
    int type = 0; // the page
};

struct MissionOrAndAchievePram : UIPanelOpenParamter {
    int type = 0; // 1 daily missions, 2 achievements, 3 main missions
};

struct AllShopsParam : UIPanelOpenParamter {
    int ViewID = 0; // an `AllShopView`
};

struct FriendEventParam : UIPanelOpenParamter {
    std::vector<int> paramArr; // page and sub page
};

struct OpenReplayUIPanel : UIPanelOpenParamter {
    bool isWorldReplay = false;
};

/// What the level-up screen shows, by `showType`.
struct LevelUpOpenParam : UIPanelOpenParamter {
    int showType = 1;
    int grade_before = 0, grade_after = 0; // 2 a new grade, 9 a new guild level
    int gain_frame_id = 0; // 2, 3: the head frame that comes with it
    int score_last_season = 0; // 4: the end of a season
    int unlock_type = 0, unlock_item_id = 0;
    int score_add = 0, score_win_streak = 0, score_cur = 0, show_super_rating = 0; // 8: a ranked score
};

/// A city of the guilds' war.
struct UIGVGOpenParamter : UIPanelOpenParamter {
    int cityId = 0;
    int mineId = 0; // to be brought into view; 0: none
};

/// The opponent, for the battle screen.
struct OpenParamterBattleEnemyInfo : UIPanelOpenParamter {
    int score = 0;
    std::string name, icon;
    int id = 0;
    int headframeid = 0;
    int enemy_rank = 0, enemy_toprank = 0;
    int grade_id = 0;
    std::string _myProvince, _enemyProvince;
    int enemy_level = 0;
    std::string _enemyguildName;
    int _enemyguildmedalid = 0;
};

struct OpenPanelParam_Evaluate : UIPanelOpenParamter {
    int judgeType = 0; // 2: feedback
};
