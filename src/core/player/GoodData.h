#pragma once

#include "base/Maybe.h"

#include <cstdint>
#include <vector>

class DataEquipment;
class DataGemProperty;
class DataItem;
class DataPetItem;

/// One attribute of an equipment item.
struct PropertyData {
    int id = 0;
    float value = 0;
    bool isLock = false;
    int subId = 0;
};

/// One owned item of the bag. What the tables say of it is looked up at every call.
struct GoodData {
    int uid = 0; // of this very item; equipment lists name it
    int itemId = 0;
    int count = 0;
    int strongLevel = 0, breakLevel = 0;
    int unitTypeId = 0; // the animal or board that wears it, 0 for nobody
    int score = 0;
    int64_t buyTime = 0; // ticks, for a traded item
    std::vector<PropertyData> baseProperty;
    std::vector<PropertyData> proWashProperty;
    std::vector<int> gemList;
    bool isEquipWash = false;
    bool isFullPiece = false;

    Maybe<const DataItem> ItemData() const;
    /// 0 when the item table doesn't know the item.
    int type() const;
    int eItemId() const;
    int pItemId() const { return eItemId(); }

    /// Nothing for an item that isn't equipment.
    Maybe<const DataEquipment> Equipment() const;
    /// 1 to 4 on an animal, 5 to 8 on a board, 0 when it isn't equipment.
    int part() const;
    int suitId() const;
    int Level() const;
    int Quality() const;

    Maybe<const DataPetItem> PetItemData() const;
    Maybe<const DataGemProperty> GemPropertyData() const;
    int gemKind() const;
};

using GoodList = std::vector<Ptr<GoodData>>;
