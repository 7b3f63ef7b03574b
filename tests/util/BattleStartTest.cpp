/*
 * Covers the way into a battle and the reports that follow it. Starting a battle writes shared
 * settings in GameConfige and PlayerBattle, so the tests begin one and then read those settings,
 * or the numbers and fields of the messages sent. Since the settings outlive a battle, several
 * tests first fill them with other values and check that the next start replaces them. Stage data
 * has to be initialised after the player is set up and before stages are used.
 */
#include "util/battle/BattleStart.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerStages.h"
#include "features/guild/GVGManager.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleResultRequests.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/HelpTables.h"
#include "tables/modes/TrialTables.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "tutorial/GuideScript.h"
#include "util/Jumps.h"

class BattleStartTest : public TestClient { };

TEST_F(BattleStartTest, AStageIsEasierAtItsFirstTries)
{
    MeetPlayer(3);
    PlayerStages::Instance().InitStageInfo();
    EXPECT_EQ(Util::StageAllowed(9000), 6); // the last that level 3 opens
    // The elite stages are limited on their own scale: a request for 9005 comes back as 9001.
    EXPECT_EQ(Util::StageAllowed(9005), 9001);
    // Each call counts as one more try. The bonus shrinks by about 0.033 a time, 1.1, 1.067,
    // 1.034, and is gone from the fourth try on.
    for (const float ratio : { 1.1f, 1.067f, 1.034f, 1.f, 1.f }) {
        Util::SetPVEBumpsRatio(2);
        EXPECT_FLOAT_EQ(Util::GetPVEBumpsRatio(2), ratio);
    }
    // A stage that was never tried has no bonus.
    EXPECT_EQ(Util::GetPVEBumpsRatio(9001), 1);

    Util::LoadPVEBattleScene(4);
    EXPECT_EQ(GameConfige::_gameType, GameType::Stage_tree);
    EXPECT_EQ(GameConfige::_analysisStageID, 4);
    EXPECT_GT(GameConfige::enemyPower, 0);
    // Loading the stage has itself counted the first try.
    EXPECT_FLOAT_EQ(Util::GetPVEBumpsRatio(4), 1.1f);
}

/// A guild's war sets the opponent's skill and strength.
TEST_F(BattleStartTest, NothingComesOverFromTheLastFight)
{
    MeetPlayer();
    PlayerStages::Instance().InitStageInfo();
    const std::function<void()> kWays[] = { [] { Util::LoadPVEBattleScene(4); }, [] { Util::LoadDailyChallenge(4); },
        [] { Util::LoadWorldBossScene(1); }, [] { GuideScript::LoadStage(GameDefines::_newbeeStageStartID); } };
    for (const auto& begin : kWays) {
        // Every round starts from a guild battle and dirty values, so a setting that a start
        // forgets to reset shows up here. The assertion makes sure that the guild battle really
        // left its mark.
        Util::LoadGuildBattle(1.5f);
        ASSERT_EQ(GameConfige::AI_IQ_COE, 100);
        PlayerBattle::Instance().enemyLevel = 60;
        GameConfige::_isRevenge = true;
        GameConfige::ReplayTimeScaleRate = 1.5f;
        // From here on the values must be the neutral ones: 50 for the AI, no rate, normal replay
        // speed, no key, no enemy level.
        begin();
        EXPECT_EQ(GameConfige::AI_IQ_COE, 50);
        EXPECT_EQ(GameConfige::GuildWarEnemyRate, 0);
        EXPECT_EQ(GameConfige::ReplayTimeScaleRate, 1);
        EXPECT_EQ(GameConfige::BattleKey(), "");
        EXPECT_EQ(PlayerBattle::Instance().enemyLevel, 0);
        EXPECT_FALSE(GameConfige::_isPlayWithAI || GameConfige::_isRevenge);
    }
}

TEST_F(BattleStartTest, ACityBattleFillsInMissingBoardsAndAsksTheServer)
{
    MeetPlayer();
    const auto team = [] {
        // A fresh formation without any boards, so that what is found later was filled in by the
        // load.
        return MakePtr<GVGMineInfo>(GVGMineInfo { .name = {}, .guildName = {}, .formation = MakePtr<FormationData>() });
    };
    const Ptr<GVGMineInfo> own = team(), enemy = team();
    // One board is chosen beforehand; it must survive as 10006, while the enemy's empty place 3
    // gets 10001 and place 16 gets 10010.
    own->formation->boardsDic.Set(3, MakePtr<NewBoardData>());
    own->formation->boardsDic.Get(3)->typeId = 10006;
    Util::LoadGVGBattle(1, 2, 3, 4, own, enemy);
    EXPECT_EQ(own->formation->boardsDic.Get(3)->typeId, 10006);
    EXPECT_EQ(own->formation->boardsDic.Get(16)->typeId, 10010);
    EXPECT_EQ(enemy->formation->boardsDic.Get(3)->typeId, 10001);
    EXPECT_EQ(GameConfige::_gameType, GameType::GVG);
    EXPECT_EQ(Sent(), std::vector { 2671 });
}

TEST_F(BattleStartTest, ATowerFloorWithoutARuleIsFoughtLikeAnyOther)
{
    MeetPlayer();
    // Floor 1 has no rule; floor 2 carries rule 4 with the number 20.
    LoadText(TableTrial::Instance(), "1\n2\t\t\t\t\t\t\t4,20");
    // The floor with a rule comes first, so the plain floor also proves that the old rule and
    // number are cleared.
    for (const auto& [floor, rule, number] :
        { std::tuple(2, BattleSpecialType::敌人绳子减伤, 20.f), std::tuple(1, BattleSpecialType::None, 0.f) }) {
        TrialTowerManager::Instance().CurrentBatttleID = floor;
        // A different type is set each time, so the check below cannot pass on the value of the
        // round before.
        GameConfige::_gameType = GameType::NotMatching;
        Util::LoadTrialTowerBattle();
        EXPECT_EQ(GameConfige::_gameType, GameType::Stage_Trial_Tower);
        EXPECT_EQ(GameConfige::battleSpecialType, rule);
        EXPECT_EQ(GameConfige::battleSpecialParam, number);
    }
}

TEST_F(BattleStartTest, ResultsAreFollowedByTheirSummary)
{
    constexpr int kSummary = 2216;
    MeetPlayer();
    NetManager::RequestStageEnd(9001, 101, 10, 0);
    EXPECT_EQ(Sent(), (std::vector { 2035, kSummary }));
    EXPECT_EQ(Fields(2035).Get<int>("stageType"), 2);
    // With a second argument 200 above the player's own power, the summary says the fight was
    // lost.
    NetManager::RequestTrialTowerResult(12, PlayerPower::Instance().GetPlayerPower() + 200);
    EXPECT_EQ(Fields(kSummary).Get<std::string>("isWin"), "false");
    NetManager::RequestRescueFightResult(3, 5, 0, 1, { 7, 9 }, 0);
    EXPECT_EQ(Fields(2472).Get<std::string>("hurtStr"), "7,9");
    // The score packs two numbers into one: 3 × 1000 + 5 = 3005.
    EXPECT_EQ(Fields(kSummary).Get<int>("score"), 3005);

    // Reading the sent messages also empties the list, so only what follows is compared below.
    Sent();
    GameConfige::_gameType = GameType::Stage_Boss;
    // The amount is stored together with its day of the year, so both are written to make the 500
    // count as today's.
    Preferences::SetInt("money_got_today_date", DateTime::LocalNow().DayOfYear());
    Preferences::SetInt("money_got_today", 500);
    NetManager::SendBattleResult(true, 900, 3, "", "", 0);
    // This result goes out alone, without the summary that followed the others.
    EXPECT_EQ(Sent(), std::vector { 1005 });
    EXPECT_EQ(Fields(1005).Get<int>("money_get"), 500);
}

TEST_F(BattleStartTest, AJumpToTheEliteStagesWaitsForTheLastNormalOne)
{
    MeetPlayer();
    PlayerStages::Instance().InitStageInfo();
    // Row 1 leads to the elite stages, row 2 to a screen that does not exist.
    LoadText(TableJumpUIConfig::Instance(), "1\tUIID_StageNew,1\n2\tUIID_Nowhere");
    Util::SkipCommonFunction(1);
    Util::SkipCommonFunction(2);
    // Neither jump opens a panel: the first is still locked, the second has no target.
    EXPECT_FALSE(UIFactory::Instance().GetTopPanel());
    // One star in the last normal stage is enough to unlock the same jump.
    PlayerStages::Instance().UpdateStage(GameDefines::OpenEliteStageId, { 1, 0, 0 }, 0, 0, 0);
    Util::SkipCommonFunction(1);
    EXPECT_EQ(Top(), UIID_StageNew);
    EXPECT_EQ(Fields(2034).Get<int>("hangUpStageID"), 9001);
}
