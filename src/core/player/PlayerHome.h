/*
 * Holds the state as public fields that other code can read and write directly. The one
 * calculation declared here, `GetHangUpGiftDic`, changes nothing and caches nothing, so each call
 * walks through the records again.
 */
#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Maybe.h"

#include <cstdint>
#include <string>
#include <vector>

struct FoodContainerInfo;
struct HangUpInfo;
struct HuangUpMoneyInfo;
struct PetFoodTime;
struct PetPassivityInfo;
struct WaterContainerInfo;

/// Pets, energy and idle income.
class PlayerHome {
public:
    /// Of the current `PlayerData`.
    static PlayerHome& Instance();

    /// Item id → what the pets have collected so far.
    Dict<int, float> GetHangUpGiftDic() const;

    // `GetHangUpGiftDic` looks at the last decimal digit only.
    int froceAwardEquipState = 0;
    int64_t LastRefreshMachineEnergyTime = 0, LastGetMachineAwardTime = 0;
    int LastMachineEnergy = 0, LastAward = 0;
    std::string ExtraEnergyStr;
    Ptr<WaterContainerInfo> waterContainer;
    Ptr<FoodContainerInfo> foodContainer;
    std::vector<Ptr<PetFoodTime>> petFoodTimeList;
    std::vector<Ptr<PetPassivityInfo>> petPassivityList;
    Dict<int, DateTime> animalHealthDic;
    Dict<int, std::vector<Ptr<HuangUpMoneyInfo>>> actorHangupMoneyDic;
    // `GetHangUpGiftDic` reads `hangUpEquipList` alone and dereferences its entries unchecked, so
    // don't put null pointers there.
    std::vector<Ptr<HangUpInfo>> hangUpEquipList, hangUpInfos;
    DateTime LastGetHairTime, lastVitTime;
    int vitCount = 0, vitBoughtCount = 0, passivityCheckTime = 0;
    std::vector<int> EveryDayVitGiftState;

protected:
    PlayerHome();
    ~PlayerHome() = default;
};
