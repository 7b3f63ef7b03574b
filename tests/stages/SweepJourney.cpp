/*
 * Checks sweeping, which brings a won stage's rewards without a fight: in what order its screens
 * follow each other, when the finger points to it, and whether the promised goods arrive. The
 * fixture prepares the player on the server, restarts the client to read him, and opens the map
 * with skipToSweep set.
 */
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerTutorial.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/ClientConfigTables.h"
#include "tests/journey/Journey.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/Shortcuts.h"

/// One experience short of a level, on the map at a stage won by all its stars.
class SweepJourney : public Journey {
protected:
    static constexpr int kStageWithSoul = 11, kExperience = 1800;

    void StandBeforeALevel()
    {
        StartAsNewcomer();
        OnServer([](Player& him) {
            Rewards::Give(him, { { Rewards::kExperience, kExperience } });
            // Comes after the experience is given, because that may raise the level and so change
            // the row to look up. If the next level needs 500, he now has 499.
            him.Set("exp", Need(Rules::Find<TableExp>(him.Level() + 1)).upgrade_exp - 1);
            // Stage 11 is included, as it can't be swept before it is won with all its stars.
            for (int stage = 1; stage <= kStageWithSoul; ++stage) {
                him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
            }
        });
        Restart();
        OpenMap();
    }
    // Also used without StandBeforeALevel, by a veteran who has his stages already.
    void OpenMap()
    {
        const auto param = MakePtr<UIStageNewOpenParam>();
        param->skipToSweep = true;
        Open(UIID_StageNew, param);
        Wait(4); // the clouds part
    }
};

TEST_F(SweepJourney, RewardSoulPieceAndLevelComeOneByOneAndLeaveThePlayerOnTheMap)
{
    StandBeforeALevel();
    constexpr int kStarChest = 3250; // a lesson of the map that is due
    const int level = PlayerLevel::Instance().Level;
    Tap("FR_Bottom/BT_QuickBattle");
    // The lesson falls due with the page already open, so that it must wait until reward, soul and
    // level have been seen.
    std::erase(PlayerTutorial::Instance().ended_newbee_list, kStarChest);
    Tap("FR_Detail/BT_QuickBattle");
    WaitFor("UI_Get");
    Wait(3);
    Shot("sweep-1-reward");
    // The soul's text must not show yet: each screen waits until the one before it is closed.
    EXPECT_FALSE(Says("找到了兽魂碎片"));

    Tap("UI_Get/SP_BgMask");
    WaitFor("LB_Continue");
    Wait(3);
    Shot("sweep-2-soul");

    Tap("LB_Continue");
    WaitFor("UI_LevelUp/BT_OK");
    Wait(5);
    Shot("sweep-3-level");
    // Five seconds have passed and the lesson still holds back, because the level's message is
    // open.
    EXPECT_FALSE(Util::IsGuiding());
    Tap("UI_LevelUp/BT_OK");
    EXPECT_EQ(PlayerLevel::Instance().Level, level + 1);
    WaitUntil("the lesson", Util::IsGuiding);
    EXPECT_EQ(Top(), UIID_StageNew);
}

TEST_F(SweepJourney, AFingerPointsToSweepingOnlyOnceAStageHasAllItsStars)
{
    // The same parameter serves both rounds; what differs is the stars on the server, 1,1,0 and
    // then 1,1,1.
    const auto way = MakePtr<UIStageNewOpenParam>();
    way->showSweepFinger = true;
    StartAsNewcomer();
    for (const bool all : { false, true }) {
        OnServer([=](Player& him) {
            Rewards::Give(him, { { Rewards::kExperience, kExperience } });
            // Replaces the whole list, so the second round has one record of stage 1 and not a
            // second one beside the first.
            him.Records("stages").assign(1, { { "stage_id", 1 }, { "stars", all ? "1,1,1" : "1,1,0" } });
        });
        Restart();
        Open(UIID_StageNew, way);
        EXPECT_EQ(Shows("BT_QuickBattle/Finger"), all);
    }
}

TEST_F(SweepJourney, TenSweepsBringAllThatThePageOfTheStageShows)
{
    constexpr int kExperienceBook = 100001;
    StartAsVeteran();
    OpenMap();
    Tap("FR_Bottom/BT_QuickBattle");
    std::map<int, int64_t> shown;
    // Notes what he owns of each item on the page before the sweep. An item in two cells is noted
    // once.
    for (const auto& cell : At("FR_Detail/SP_Area_2").AllBelow<FloatGoodsItemInstance>(false)) {
        shown[cell->Item()] = Kit::Owned(cell->Item());
    }
    EXPECT_GT(shown.size(), 2u);
    // Left out of the comparison below, which demands that each item noted has grown in number.
    shown.erase(kExperienceBook);
    Shot("sweep-page");
    Tap("FR_Detail/BT_QuickBattleAll");
    WaitFor("UI_Get");
    for (const auto& [item, before] : shown) {
        EXPECT_GT(Kit::Owned(item), before) << item;
    }
}
