#pragma once

#include "core/EventParam.h"

#include <string>
#include <vector>

/// A currency or what the player shows of himself has changed.
struct Event_RefreshPlayerDataUI : EventParam {
    enum Type { Money = 0, OtherCurrency = 1, Name = 2, Icon = 3 };

    explicit Event_RefreshPlayerDataUI(int type)
        : type(type)
    {
    }

    int type;
};

/// A unit or board rose by several levels at once.
struct EventQuaickLevel : EventParam {
    int oldLevel = 0;
    int newLevel = 0;
};

/// The pieces of equipment that were strengthened.
struct EventEquipStrongUid : EventParam {
    std::vector<int> uidList;
};

/// A piece of equipment was broken through.
struct EventEquipBreak : EventParam {
    int breakUid = 0;
    int returnStrongStone = 0; // given back
};
struct EventEquipBreakNew : EventEquipBreak { };

struct Event_GemMake : EventParam {
    int succeedNum = 0;
    int failNum = 0;
    int itemId = 0;
};

/// A pet's wish was granted.
struct EventPassivityGet : EventParam {
    int itemId = 0;
    int count = 0;
    int typeId = 0;
};

/// A pet dropped money.
struct EventMainMoneyGet : EventParam {
    int getMoney = 0;
    int getType = 0;
    int actorId = 0;
};

struct FriendPassivityParam : EventParam {
    int userId = 0;
};

/// Whose bones or ratio have changed.
struct BoneInfoEventParam : EventParam {
    int userid = 0;
};

struct BeastUpBeastParam : EventParam {
    int succeed = 0;
    int typeId = 0;
    int curParam = 0; // the level or star reached
};

struct EventTreasureStarProChangeParam : EventParam {
    std::string rate;
    int addPro = 0;
};

/// What the player can still get back of earlier days.
struct EventResourceReturn : EventParam {
    int exp_can_gain = 0;
    int banana_can_gain = 0;
    int state_byte = 0;
};

/// One award of a hero-chest draw.
struct HeroChestAward {
    int typeID = 0;
    int count = 0;
    int bAnimal = 0; // above 0: an animal, else a board
};

struct EventHeroGetInfoChanged : EventParam {
    std::vector<HeroChestAward> list;
};

struct ChestLevelUpParam : EventParam {
    int chestID = 0;
};

/// `EID_GetMachineAward`.
struct Event_GetMachineAward : EventParam {
    int award = 0;
};

struct HeroCallBuyParam : EventParam {
    bool isOpen = false;
};

/// The sweeps that a stage has left were changed.
struct EventFightSweepParam : EventParam {
    int stageId = 0;
};

struct GoodData;

/// The bag has changed.
struct UpdateGoodDataParam : EventParam {
    int ret = 0;
    Ptr<GoodData> good;
};
