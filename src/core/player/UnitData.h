#pragma once

#include "base/DateTime.h"
#include "core/player/GoodData.h"

#include <array>

class DataActorGrowthMission;

/// Units come in two forms: a hero has the type id of its base form plus this.
constexpr int kHeroOffset = 10000;

struct NewActorMissionInfo {
    int missionId = 0;
    int step = 0;
    bool isGetAward = false;

    Maybe<const ::DataActorGrowthMission> DataActorGrowthMission() const;
};

/// An animal or a board: owned by the player or standing in a formation.
struct NewUnitData {
    int typeId = 0;
    int level = 0;
    int star = 0;
    int pieceCount = 0;
    /// An owned unit shares this list with its places in the formations, which so wear what it wears. Always set.
    Ptr<GoodList> equipList = MakePtr<GoodList>();
    std::array<int, 2> HonorLevel = {};
    int posId = 0;
    std::array<int, 4> AbilityLevel = {};
    int UnitType = 0; // 1 animal, 2 board, 3 hero animal, 4 hero board
    int PowerCache = 0;
    int QualityCache = 0;

    bool IsHero() const;
    bool IsCanEquip() const;
};

struct NewActorData : NewUnitData {
    int growStep = 0;
    int satisfyCount = 0;
    DateTime waterRequsetTime;
    int foodCount = 0;
    std::vector<Ptr<NewActorMissionInfo>> actorMissionList;
};

struct NewBoardData : NewUnitData { };
