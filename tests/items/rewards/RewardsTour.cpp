/*
 * Holds the steps that bring two screens up for the tour: one is pushed with contents made here,
 * the other is set off by experience given to the player on the server.
 */
#include "screens/items/UI_ChestGet.h"
#include "standin/Rewards.h"
#include "tests/journey/tour/TourHint.h"

namespace {

const TourHint kChestGetHint(UIID_ChestGet, { .open = [](Journey& journey) {
    auto result = MakePtr<OpenUIChestGetParam>();
    result->animalDic[10001] = 3;
    result->boardDic[10006] = 1;
    result->money = 600;
    journey.Open(UIID_ChestGet, result);
    journey.WaitFor("LB_Tip");
} });

const TourHint kLevelUpHint(UIID_LevelUp, { .open = [](Journey& journey) {
    constexpr float kUntilItTakesTaps = 4;
    journey.OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, 10000 } }); });
    journey.WaitFor("UI_LevelUp");
    journey.Wait(kUntilItTakesTaps);
} });

}
