#pragma once

#include "core/player/UnitData.h"
#include "util/DataCache.h"

#include <vector>

/// Ways to grow that the result screens recommend.
enum class TobeStrongType : int {
    None = 0,
    Level = 1,
    Star = 2,
    EquipGet = 3,
    EquipStrong = 4,
    EquipWash = 5,
    MagicStone = 6,
    OnlyCheckInfo = 7,
};

/// Red points: is there something to do behind a button?
namespace Util {

// --- costly ones about the whole formation; their answers are kept in `DataCache`

bool GetBagGemIsComposition();
bool FormationNullWearRedPoint();
bool IsUnitLevelUp();
bool IsUnitAbility();
bool IsUnitStarOrChange();
bool IsUnitEquipStrong();
bool IsShowEquipBreakRedPoint();
bool IsActorBadge();
bool IsCanMakeStone();
bool IsCanLevelStone();
bool IsCanStarProp();

// --- units

bool CanUpgrade(int typeID, int level, bool isActor);
bool CanOneKeyUpgrade(int typeID, int level, bool isActor); // two levels at once
bool CanObjUpStar(int typeID, int star, int level, bool isActor);
bool CanChange(int typeID, int level, bool isActor); // into its hero form
bool IsUnitMaxStar(bool isActor, int typeId);
/// The ability at a position from 1 on, or any of them with -1.
bool CanObjAbility(bool isActor, int typeID, int pos);
bool CanLevelAbility(const std::vector<int>& arr, int itemCount, int pos, bool isActor);
/// The unit to which a soul from the bag gives a level; a board is given as its type id + 10000, -1: none.
int GetCanSoulUseUnitId();
bool IsUnitLevel5();
bool GetRedNoticeById(int typeId); // growth missions of an animal
bool IsActorInFormation(int typeID);
bool IsBoardInFormation(int typeID);

// --- equipment and magic stones

bool IsUnitEquipGet();
bool IsUnitEquipWash();
bool CheckEquipWear(int part, const GoodList& wearList);
bool CanStrongEquip(const Ptr<GoodData>& equip);
bool CheckEquipWash(const GoodData& equip);
bool IsShowUnitEquipBreakRedPoint(const NewUnitData& unit);
bool IsEnoughBreakWear(const GoodData& equip);
bool IsEnoughBreakCost(const GoodData& equip);
/// What a break-through of the item may use up.
GoodList GetBreakEquipList(const GoodData& equip);
/// Whether a better gem than the one in the slot is there; 0: the slot is empty.
bool GetShowGemRed(int id, const GoodList& canInlayGemList);
bool CheckBetterMagicStone();

// --- recommendations

bool CanToBeStrong(TobeStrongType type);
/// The way at a place of the priority list, 1 to 6, when there is something to gain there.
TobeStrongType GetStrongTypeBest(int position);

// --- stages; kind 1 is normal, 2 elite

/// The eight chapters of a difficulty that have an award to claim.
std::vector<int> GetNoGetChapterIdList(int curDifficultyID, int stageType);
bool BHaveNoGetChapterIdList(int stageType);

// --- the rest

bool IsPassSilverOne();
bool IsUnLockHeroCall();
bool IsGuildTaskRed();
bool IsEmotionUnlock(int id);
bool IsEmotionUnlock(int id, int playerGrade, int playerAcheveLevel); // for another player
/// Whether the player may use a function; if not, the player is told what opens it.
bool IsUnlockFunctionAndTips(int type, bool isShowUnlockUI);
bool BGuidingType(int type);
bool IsReadAnnouncement();
void SetNewAnnouncement(int flag);
bool IsRedNotcie(int id);

}
