#pragma once

#include "base/Dict.h"
#include "base/Maybe.h"

#include <vector>

class Badge;
struct GoodData;

/// Items, currencies among them; equipment, magic stones and hero souls.
class PlayerBag {
public:
    /// Of the current `PlayerData`.
    static PlayerBag& Instance();

    struct ChipItem;
    struct MajorData;
    struct UserPropData;

    static constexpr int kAnimalEquipment = 1; // kinds of `GoodDataList`
    static constexpr int kBoardEquipment = 2;

    const Dict<int, Ptr<Badge>>& Badges() const;
    int CatCoin() const;
    int StrongStone() const;
    int WashStone() const;
    int SummonXRCoin() const;
    int SummonSSRCoin() const;
    int RenameCards() const;
    int SweepingTickets() const;
    int DiceCoin() const;
    int GoldCatCoin() const;
    int SilverCatCoin() const;
    int CopperCatCoin() const;
    /// Indexes the worn and free equipment of `goodList`.
    void PrepareGoodDataList();
    /// Of one of the two kinds; unit 0 is nobody.
    std::vector<Ptr<GoodData>> GetGoodDataList(int unitTypeId, int kind) const;
    std::vector<Ptr<GoodData>> GetEquipListByPart(int type, int part) const;
    bool UnitCanWearEquip(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    int UnitWearEquipPart(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    int UnitWearEquipChoose(bool isActor, const std::vector<Ptr<GoodData>>& wearList) const;
    bool CanStrongEquip(const Ptr<GoodData>& equip) const;
    /// Washing is never offered.
    bool CanWashEquip(const Ptr<GoodData>&) const { return false; }
    Ptr<GoodData> CopyEquipData(const GoodData& goodData) const;
    int GetSumCountsLevel1(int id, bool isActor) const;
    int GetObjOwnCountsInformation(int id, bool isActor) const;

    std::vector<Ptr<GoodData>> goodList;
    Dict<int, int> goodsCountDic;
    Dict<int, Dict<int, std::vector<Ptr<GoodData>>>> GoodDataList;
    std::vector<int> decorationList;
    int OwnEquipmentGrid = 0, OwnStoneGrid = 0, OwnConsumptionGrid = 0, OwnMaterialGrid = 0;
    Ptr<UserPropData> myPropData;
    Ptr<MajorData> majorData;

protected:
    PlayerBag();
    ~PlayerBag() = default;
};
