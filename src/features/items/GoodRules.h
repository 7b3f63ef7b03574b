#pragma once

#include "core/player/GoodData.h"
#include "util/room/Bag.h"

/// What the bag, its tips and the equipment pages agree on.
namespace GoodRules {

inline constexpr int kWhetstone = 81112, kWashStone = 81113; // item ids
inline constexpr int kSelectableGift = 43, kEquipBox = 54, kHinted = 65, kTreasurePiece = 87; // item types
inline constexpr int kPartsPerUnit = 4, kTopGemGrade = 10;

bool IsIn(PackType tab, int itemType);
/// The goods of a tab in the order of one of its sort entries.
GoodList SortedGoods(PackType tab, int sortIndex);
/// The order in which valuable pieces are shown before they are decomposed.
void SortValuables(GoodList& goods, int sortIndex);
Ptr<GoodData> FindByUid(int uid);

/// How many of an item one use takes; 0 for what is used one by one.
int NeededCount(const DataItem& item);
/// Tells the player where equipment is that he has won and that found no cell.
void TellOfFullCells(const Ints& won);
/// A gift that waits for the treasures to open.
bool IsLockedGift(int itemId);
/// Its cell has a red point.
bool InvitesUse(const GoodData& good);
/// Whetstones for decomposing these.
int DecomposeReturn(const GoodList& goods);

Ptr<GoodData> GetEquipByPart(const GoodList& worn, int part);
/// The uids of `worn`, with `piece` in place of what it has at that part. Without a piece the part is bare.
std::vector<std::string> UidsWith(const GoodList& worn, int part, const Ptr<GoodData>& piece = nullptr);

}
