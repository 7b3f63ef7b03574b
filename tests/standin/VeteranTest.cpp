/*
 * Checks what the veteran account starts with, as seen by the client's own managers and windows.
 * Each test calls StartAsVeteran before it reads any of them, because the singletons are filled
 * from that session.
 */
#include "core/player/PlayerData.h"
#include "features/events/EventData.h"
#include "features/missions/AchievementManager.h"
#include "features/modes/TrialTowerManager.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/ClientConfigTables.h"
#include "tables/room/UnitTables.h"
#include "tests/journey/Journey.h"
#include "util/goods/Items.h"

TEST_F(Journey, TheVeteranOwnsEveryAnimalAndFindsEverythingUnlocked)
{
    StartAsVeteran();
    // Leaves time for data that isn't part of the login answer, such as the seeds checked below.
    Wait(3);
    Shot("veteran-home");
    for (const auto& function : Rules::Rows<TableUnlockLevel>()) {
        EXPECT_TRUE(Util::IsUnlockFunction(static_cast<int>(function.id))) << function.id;
    }
    for (const DataAnimals& animal : Rules::Rows<TableAnimals>()) {
        // Only rows with an id below 20000 and an item of their own count as animals to be owned.
        if (animal.id < 20000 && animal.item_id > 0) {
            EXPECT_TRUE(PlayerData::Instance()._newActorDic.Contains(static_cast<int>(animal.id))) << animal.id;
        }
    }
    EXPECT_GT(PlayerData::Instance().Seed, 0) << "it comes by a push";
    Open(UIID_StageNew);
    Wait(1);
    Shot("veteran-map");
    EXPECT_EQ(Errors(), "");
}

TEST_F(Journey, TheVeteranHasTakenWhatHeReachedButForAFewThings)
{
    StartAsVeteran();
    EXPECT_GT(AchievementManager::Instance().GetStanding().points, 100);
    EXPECT_EQ(TrialTowerManager::Instance().giftGetedList.size(), 3u);
    const auto& ladder = EventData::Instance().rankStarList;
    // Exactly two steps of the ladder are left to take, so the veteran still has something to
    // collect.
    EXPECT_EQ(std::ranges::count_if(ladder, [](const auto& each) { return EventData::Instance().CanTake(each); }), 2);
    constexpr int kTwentyWins = 5;
    OnServer([](Player& him) { EXPECT_TRUE(him.Record("titles", "id", kTwentyWins)); });
    Open(UIID_StageNew);
    Wait(1);
    EXPECT_GT(PlayerData::Instance().GetHangUpGiftDic().Get(Rewards::kGold), 0);
}
