#include "tests/versus/duel/DuelJourney.h"

#include "battle/flow/BattleMissions.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Node.h"
#include "features/missions/MeleeMissionManager.h"
#include "net/requests/Request.h"
#include "settings/GameConfige.h"
#include "standin/Deeds.h"
#include "standin/Player.h"
#include "standin/shops/paying/Payments.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/modes/RescueTables.h"
#include "util/Jumps.h"

class ArcadeJourney : public DuelJourney, public testing::WithParamInterface<int> { };

TEST_P(ArcadeJourney, TheDaysRuleIsPlayedAndAWinUsesARewardedBattle)
{
    // The parameter is added to the 11th, a Monday, so the seven runs cover the 11th to the 17th,
    // a whole week.
    StartAsVeteran({ .clock = Format("2027-01-{0} 10:00", 11 + GetParam()) });
    Open(UIID_ArcadeMode);
    const int left = PlayerScores::Instance().TodayOtherModeBattleCounts;
    // Week/1 isn't today's tile: tapping it must not ask for a battle, while Week/0 does.
    Tap("Week/1");
    EXPECT_EQ(Asked(2001), 0);
    Tap("Week/0");
    AwaitTurn();
    // Exactly one rule may be in force; one left over from an earlier battle would make two.
    ASSERT_EQ(GameConfige::_specialTypeList.size(), 1);
    EXPECT_EQ(static_cast<int>(GameConfige::_specialTypeList[0]), Util::GetTodayGameType()->typeid_) << "as announced";
    EXPECT_EQ(At("ModeParent/LB_ModeName").Scale().x, 0) << "the rule has been named";
    Shot("arcade");
    WinBattle();
    AwaitSettlement();
    EXPECT_TRUE(Shows("FR_BananaMode"));
    EXPECT_EQ(Read("FR_ItemPrefab/LB_Num"), "x50");
    EXPECT_EQ(PlayerScores::Instance().TodayOtherModeBattleCounts, left - 1);
}

// The end of the range is excluded: 0 to 6.
INSTANTIATE_TEST_SUITE_P(Weekdays, ArcadeJourney, testing::Range(0, 7));

TEST_F(Journey, TheVipLevelAddsRewardedBattlesAtOnceAndEachDay)
{
    StartAsVeteran({ .clock = "2027-01-11 10:00" });
    Open(UIID_ArcadeMode);
    EXPECT_EQ(Read("Week/0/LB_TimeCount"), "5/5");
    OnServer([](Player& him) { Payments::AddVipExp(him, 6480); });
    Wait(1);
    // The page is left and opened again so that it shows the new limit.
    GoHome();
    Open(UIID_ArcadeMode);
    EXPECT_EQ(Read("Week/0/LB_TimeCount"), "7/7");
    // On the next day the limit must again be 7, not the 5 that holds without the VIP level.
    SetClock("2027-01-12 05:01");
    Restart();
    Open(UIID_ArcadeMode);
    EXPECT_EQ(Read("Week/0/LB_TimeCount"), "7/7");
}

TEST_F(Journey, AnArcadeMissionIsRedrawnAndAnotherCollected)
{
    StartAsVeteran();
    const std::vector<MeleeMissionInfo>& missions = MeleeMissionManager::Instance().missionList;
    Open(UIID_ArcadeMode);
    Tap("BT_Mission");
    // The list is a reference to the manager's own and changes in place, so the old id has to be
    // copied before the tap.
    const int first = missions.at(0).missionId;
    Tap("Missions/0/BT_Rerandom");
    EXPECT_NE(missions[0].missionId, first);
    EXPECT_FALSE(Shows("Missions/0/BT_Rerandom"));
    // Reports 99 steps for the second mission, so that its reward can be collected without
    // playing.
    Request(2611, { { "missionInfoStr", Format("{0},99,0;", missions[1].missionId) } });
    Tap("Missions/1/BT_Get");
    EXPECT_TRUE(missions[1].isGet);
}

TEST_F(Journey, TheServerAloneCountsForTheArcadeMissions)
{
    StartAsVeteran();
    const std::vector<MeleeMissionInfo>& missions = MeleeMissionManager::Instance().missionList;
    // Puts the client into the arcade mode without a battle; even there its own report must not be
    // sent as 2611.
    GameConfige::_gameType = GameType::Arcade;
    BattleMissions::Report({ { MissionType::WinBattle, 1, 1 }, { MissionType::完成战斗, 1, 1 } });
    Wait(3);
    EXPECT_EQ(Asked(2611), 0);
    // The ranked duel comes first because steps add up: it must leave 0, and the arcade duel must
    // then move each mission by one.
    for (const auto& [type, steps] : { std::pair(GameType::Rank, 0), std::pair(GameType::Arcade, 1) }) {
        OnServer([type = static_cast<int>(type)](Player& him) {
            him.Did(Deeds::kDuelFought, 1, type);
            him.Did(Deeds::kDuelWon, 1, type);
        });
        Wait(0.2f);
        for (const MeleeMissionInfo& mission : missions) {
            EXPECT_EQ(mission.step, steps) << mission.missionId;
        }
    }
}
