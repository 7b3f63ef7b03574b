/*
 * Answers what the player has in the bag and what can be done with it. Two stores feed it:
 * goodList with the items themselves and goodsCountDic with counts by item id. PrepareGoodDataList
 * sorts the equipment of goodList by wearer and kind into GoodDataList, which GetGoodDataList
 * reads, so the first has to run before the second and again after goodList changes. The UnitWear
 * methods look through goodList directly and share one search, so their answers agree.
 */
#include "core/player/PlayerBag.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "features/collections/BadgeManager.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/EquipmentUpgradeTables.h"

namespace {

constexpr int kSummonXRCoin = 81134;
constexpr int kSummonSSRCoin = 81133;
constexpr int kDiceCoin = 81147;
constexpr int kGoldCatCoin = 81148;
constexpr int kSilverCatCoin = 81149;
constexpr int kCopperCatCoin = 81150;
constexpr int kRenameCard = 190001;
constexpr int kSweepingTicket = 9999999;
constexpr int kFirstBoardPart = 5;

/// How many the first stack of an item holds.
int CountOfFirstStack(const GoodList& goods, int itemId)
{
    const auto good = std::find_if(goods.begin(), goods.end(), [=](const auto& g) { return g->itemId == itemId; });
    return good == goods.end() ? 0 : (*good)->count;
}

/// The first part that the unit doesn't wear and that nobody else wears either, as the free item itself.
Ptr<GoodData> FindFreeEquip(const PlayerBag& bag, bool isActor, const GoodList& wearList)
{
    const int firstPart = isActor ? 1 : 5;
    for (int part = firstPart; part < firstPart + 4; ++part) {
        const auto isPart = [=](const auto& good) { return good->part() == part; };
        if (std::any_of(wearList.begin(), wearList.end(), isPart)) {
            continue;
        }
        // Takes the first free item in bag order and doesn't compare quality or level; a
        // unitTypeId of 0 means that nobody wears it.
        for (const auto& good : bag.GetEquipListByPart(GameDefines::DataEquipType, part)) {
            if (good->unitTypeId == 0) {
                return good;
            }
        }
    }
    return nullptr;
}

template <class Places> int CountFirstLevels(const Places& places, int typeId)
{
    return static_cast<int>(std::count_if(places.begin(), places.end(),
        [=](const auto& place) { return place.value->typeId == typeId && place.value->level == 1; }));
}

}

// Creates both records at once, so the pointers are set before any data has been filled in.
PlayerBag::PlayerBag()
    : myPropData(MakePtr<UserPropData>())
    , majorData(MakePtr<MajorData>())
{
}

// Hands out BadgeManager's own dictionary by reference; the bag keeps no copy of it.
const Dict<int, Ptr<Badge>>& PlayerBag::Badges() const { return BadgeManager::Badges; }
int PlayerBag::CatCoin() const { return goodsCountDic.Get(GameDefines::CatCoin); }
// EquipStoneIdArr is read by position, here and in WashStone; reordering it would swap the two
// counts.
int PlayerBag::StrongStone() const { return goodsCountDic.Get(GameDefines::EquipStoneIdArr[0]); }
int PlayerBag::WashStone() const { return goodsCountDic.Get(GameDefines::EquipStoneIdArr[1]); }
int PlayerBag::SummonXRCoin() const { return goodsCountDic.Get(kSummonXRCoin); }
int PlayerBag::SummonSSRCoin() const { return goodsCountDic.Get(kSummonSSRCoin); }
int PlayerBag::DiceCoin() const { return goodsCountDic.Get(kDiceCoin); }
int PlayerBag::GoldCatCoin() const { return goodsCountDic.Get(kGoldCatCoin); }
int PlayerBag::SilverCatCoin() const { return goodsCountDic.Get(kSilverCatCoin); }
int PlayerBag::CopperCatCoin() const { return goodsCountDic.Get(kCopperCatCoin); }
int PlayerBag::RenameCards() const { return CountOfFirstStack(goodList, kRenameCard); }
int PlayerBag::SweepingTickets() const { return CountOfFirstStack(goodList, kSweepingTicket); }

void PlayerBag::PrepareGoodDataList()
{
    GoodDataList.Clear();
    for (const auto& good : goodList) {
        if (good->type() == GameDefines::DataEquipType) {
            // Equipment without a row in its table has part 0 and so lands among the animals'
            // equipment.
            const int kind = good->part() < kFirstBoardPart ? kAnimalEquipment : kBoardEquipment;
            // Equipment that nobody wears gathers under key 0, since that is its unitTypeId.
            GoodDataList[good->unitTypeId][kind].push_back(good);
        }
    }
}

// Returns a list of its own, so adding or removing entries leaves the index alone, though the
// entries still point to the bag's items. A unit without equipment gives an empty list.
std::vector<Ptr<GoodData>> PlayerBag::GetGoodDataList(int unitTypeId, int kind) const
{
    const auto kinds = GoodDataList.Find(unitTypeId);
    return kinds ? kinds->Get(kind) : GoodList();
}

std::vector<Ptr<GoodData>> PlayerBag::GetEquipListByPart(int type, int part) const
{
    GoodList found;
    std::copy_if(goodList.begin(), goodList.end(), std::back_inserter(found),
        [=](const auto& good) { return good->type() == type && good->part() == part; });
    return found;
}

bool PlayerBag::UnitCanWearEquip(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    return FindFreeEquip(*this, isActor, wearList) != nullptr;
}

int PlayerBag::UnitWearEquipPart(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    const auto good = FindFreeEquip(*this, isActor, wearList);
    return good ? good->part() : 0;
}

// Names the exact item by its uid, where UnitWearEquipPart gives only the part; 0 means that
// nothing fits.
int PlayerBag::UnitWearEquipChoose(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const
{
    const auto good = FindFreeEquip(*this, isActor, wearList);
    return good ? good->uid : 0;
}

// An item at strongLevel 4 with the player at level 5 reads upgrade row 5; with costs
// [[1,20],[2,1000]] it needs 20 stones and 1000 money, and exactly that much is enough. With the
// player at level 4 it is refused before the costs are read.
bool PlayerBag::CanStrongEquip(const Ptr<GoodData>& equip) const
{
    if (!equip || !TableEquipment::Instance().GetData(equip->eItemId())
        || equip->strongLevel >= PlayerLevel::Instance().Level) {
        return false;
    }
    // The first cost is in strengthening stones, the second in money.
    const auto upgrade = TableEquipmentUpgrade::Instance().GetData(equip->strongLevel + 1);
    // Both costs must be complete pairs before they are indexed below; a missing row or a short
    // list counts as not possible.
    if (!upgrade || upgrade->costList.size() < 2 || upgrade->costList[0].size() < 2
        || upgrade->costList[1].size() < 2) {
        return false;
    }
    return upgrade->costList[0][1] <= StrongStone() && upgrade->costList[1][1] <= PlayerWallet::Instance().Money;
}

// Carries over only identity and levels: count, wearer, properties and gems keep their defaults.
// The copy shares the original's uid, so a search by uid can't tell the two apart.
Ptr<GoodData> PlayerBag::CopyEquipData(const GoodData& goodData) const
{
    auto copy = MakePtr<GoodData>();
    copy->uid = goodData.uid;
    copy->itemId = goodData.itemId;
    copy->breakLevel = goodData.breakLevel;
    copy->strongLevel = goodData.strongLevel;
    return copy;
}

// The pieces are counted by PlayerUnits, not in goodList; isActor chooses between animals and
// boards, whose ids are looked up separately.
int PlayerBag::GetSumCountsLevel1(int id, bool isActor) const
{
    return isActor ? PlayerUnits::Instance().GetAnimalPieceCount(id) : PlayerUnits::Instance().GetBoardPieceCount(id);
}

// Counts only what stands in the current formation and is still at level 1; a unit of the same
// type at level 2 is left out.
int PlayerBag::GetObjOwnCountsInformation(int id, bool isActor) const
{
    const auto formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
    return isActor ? CountFirstLevels(formation->actorsDic, id) : CountFirstLevels(formation->boardsDic, id);
}
