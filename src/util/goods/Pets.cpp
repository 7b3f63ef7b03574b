/*
 * Decides what a pet's bubble shows, from its water time in `PlayerUnits` and its feeding time in
 * `PlayerHome`. `GetShowPetGoodType` asks for water first, then food, and falls back to money.
 * These questions are not plain reads: the water check may restart the clock and send a request,
 * and the food check may draw a new feeding time and store it. The other methods add up the pets
 * or pick a picture for the water tank.
 */
#include "util/goods/Pets.h"

#include "core/player/PlayerHome.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "net/requests/MissionRequests.h"
#include "settings/PetSettings.h"
#include "util/Random.h"
#include "util/Time.h"
#include "util/room/FormationRules.h"

#include <algorithm>

namespace {

constexpr double kPause = 25; // between two feedings: this many seconds for each unit of the drawn range

/// Those of the player's animals that don't have their hero form too: each pet once.
std::vector<Ptr<NewActorData>> Pets()
{
    std::vector<Ptr<NewActorData>> pets;
    for (const auto& [typeId, unit] : PlayerUnits::Instance()._newActorDic) {
        if (!Util::IsHaveHeroType(typeId)) {
            pets.push_back(unit);
        }
    }
    return pets;
}

}

namespace Util {

double GetPetWaterTime(int typeId, Callback<> closed)
{
    const Ptr<NewActorData> unit = PlayerUnits::Instance()._newActorDic.Get(typeId);
    if (!unit) {
        return 0;
    }
    const DateTime now = GetCurrentDateTime();
    const double left = (unit->waterRequsetTime - now).TotalSeconds();
    // `left` turns negative when the pet begins to ask, so this is true once the whole show time
    // has gone by.
    if (left < -GameDefines::PetWaterShowTime) {
        // Restarted before the request goes out, so that calls made while it is under way don't
        // send another. The old, overdue `left` is still returned, which keeps the water bubble
        // away this time.
        unit->waterRequsetTime = now;
        NetManager::RequestGetWaterRequestAward(
            typeId, [closed = std::move(closed)](const Ptr<ActionResult>&) { closed(); });
    }
    return left;
}

bool GetPetFoodTime(int typeId)
{
    const Ptr<NewActorData> unit = PlayerUnits::Instance()._newActorDic.Get(typeId);
    if (!unit || unit->foodCount >= GameDefines::PetFoodDisposeCount) {
        return false;
    }
    return std::any_of(PlayerHome::Instance().petFoodTimeList.begin(), PlayerHome::Instance().petFoodTimeList.end(),
        [&](const Ptr<PetFoodTime>& food) {
            if (food->typeId != typeId) {
                return false;
            }
            const double ahead = (CheckPetFoodRangeTime(*food) - GetCurrentDateTime()).TotalSeconds();
            // The pet asks during the last stretch before its feeding time: with a show time of
            // 60, 59 seconds ahead counts and 60 doesn't.
            return ahead >= 0 && ahead < GameDefines::PetFoodShowTime;
        });
}

DateTime GetPetFoodTime(PetFoodTime& petFoodTime)
{
    const int min = GameDefines::PetFoodRangeMinTime;
    const int max = GameDefines::PetFoodRangeMaxTime;
    if (petFoodTime.foodTime.Ticks() != 0) {
        // With a show time of 60 and a draw of 200 the pause is 60 + 25 * 200 = 5060 seconds.
        const double pause = GameDefines::PetFoodShowTime + kPause * RandomRange(min * 100, max * 100);
        petFoodTime.foodTime = petFoodTime.foodTime.AddSeconds(pause);
        if (petFoodTime.foodTime > GetCurrentDateTime()) {
            return petFoodTime.foodTime;
        }
    }
    // Reached when the stored time is unset or still past after the step above. This pause is
    // drawn from a smaller range and only returned; `CheckPetFoodRangeTime` stores it.
    return petFoodTime.foodTime.AddSeconds(GameDefines::PetFoodShowTime + kPause * RandomRange(min, max));
}

DateTime CheckPetFoodRangeTime(PetFoodTime& petFoodTime)
{
    // A time still ahead is returned without a draw, so repeated calls agree until it has passed.
    if (petFoodTime.foodTime < GetCurrentDateTime()) {
        petFoodTime.foodTime = GetPetFoodTime(petFoodTime);
    }
    return petFoodTime.foodTime;
}

PetShowGoodType GetShowPetGoodType(int typeId, Callback<> closed)
{
    // Asked even if food wins below, because this call also reports an overdue water request.
    const double water = GetPetWaterTime(typeId, std::move(closed));
    if (GetPetFoodTime(typeId)) {
        return PetShowGoodType::Food;
    }
    // An unknown pet has 0 here, which is not below 0, and so shows money.
    return water < 0 && water > -GameDefines::PetWaterShowTime ? PetShowGoodType::Water : PetShowGoodType::Money;
}

void AddPetFoodTimeList(int typeID)
{
    auto& list = PlayerHome::Instance().petFoodTimeList;
    // One entry for each type: adding a pet again keeps the feeding time it has. A new entry
    // starts at the present, so a later check draws its first real time.
    if (std::ranges::find(list, typeID, &PetFoodTime::typeId) == list.end()) {
        list.push_back(MakePtr<PetFoodTime>(PetFoodTime { typeID, GetCurrentDateTime() }));
    }
}

int AllPetGrowLevel()
{
    int level = 0;
    for (const auto& pet : Pets()) {
        level += pet->growStep;
    }
    return level;
}

int GetAllShowPets() { return static_cast<int>(Pets().size()); }

bool IsPetHavePassivity()
{
    const auto pets = Pets();
    return std::any_of(pets.begin(), pets.end(),
        [](const auto& pet) { return pet->satisfyCount < GameDefines::PassivitySatisfyMaxNum; });
}

std::string GetPetWaterMoney()
{
    struct Level {
        int upTo;
        const char* picture;
    };
    static constexpr Level kLevels[] = { { 0, "" }, { 100, "10000" }, { 500, "banana01" }, { 2000, "banana02" },
        { 6000, "banana03" }, { 20000, "banana04" } };
    const auto& container = PlayerHome::Instance().waterContainer;
    const int money = container ? container->saveMoney : 0;
    // The first level that holds the amount wins, so the limits must rise: 100 gives "10000", 101
    // "banana01", and anything above 20000 "banana05". A missing tank counts as 0 and has no
    // picture.
    const auto level
        = std::find_if(std::begin(kLevels), std::end(kLevels), [=](const Level& each) { return money <= each.upTo; });
    return level == std::end(kLevels) ? "banana05" : level->picture;
}

bool IsInteractiveGood(int itemType)
{
    return itemType == GameDefines::PetItemToyType || itemType == GameDefines::PetItemCleanType
        || itemType == GameDefines::PetItemMedicalType;
}

}
