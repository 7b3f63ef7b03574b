#include "tests/versus/duel/DuelJourney.h"

#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerWallet.h"
#include "engine/object/Node.h"
#include "features/collections/stones/TreasureMaps.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/ranks/GradeRules.h"
#include "features/shops/stores/ShopPrices.h"
#include "net/FunctionalSetter.h"
#include "net/requests/Request.h"
#include "net/requests/ServiceRequests.h"
#include "standin/Rewards.h"
#include "standin/ranks/grade/GradeRights.h"
#include "standin/ranks/season/Seasons.h"
#include "standin/shops/paying/Payments.h"
#include "tables/ranks/GradeRightTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/UIPanelOpenParamter.h"
#include "ui/kit/Price.h"
#include "util/goods/Costs.h"

class GradeJourney : public DuelJourney {
protected:
    // Raises the rights that belong to grades below the given one up to their maximum, one request
    // per step, starting from what the player has. RaiseTo(3) would thus complete the rights of
    // grades 1 and 2 and leave those of grade 3 alone. Each step is settled before the next is
    // sent.
    void RaiseTo(int level)
    {
        for (const DataGradeRight& right : TableGradeRight::Instance().Values()) {
            const auto id = static_cast<int>(right.ID);
            for (int step = PlayerLevel::Instance().GradeRightLevels.Get(id);
                right.LevelID < level && step < right.MaxLevel(); ++step) {
                Request(3453, FunctionalSetter(GradeRules::Upgrade, id));
                Settle();
            }
        }
    }

    // --- where rights are used. Those that return a number give the price on the button

    void OpenShop(int tag, bool tickets = false)
    {
        const auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = tag;
        param->isOpenHeroCallBuy = tickets;
        Open(UIID_ShopNew, param);
        Wait(2.1f); // until the next chest may be asked for
    }
    // Reads the price before the tap, since the tap may change or close the page. A button without
    // a price label counts as 0, which is how a free use appears.
    int Pay(const std::string& button)
    {
        const int shown = Shows(button + "/LB_Price") ? NumberOr(Read(button + "/LB_Price")) : 0;
        Tap(button);
        return shown;
    }
    int BuyChest(int cell)
    {
        OpenShop(3);
        Tap(Format("FR_ChestPerfab_{0}", cell));
        const int shown = Pay("Details/BT_Buy_1");
        // The purchase is complete for the caller only once the chest's page is up; the balance is
        // read right after this.
        WaitFor("UI_ChestGet");
        return shown;
    }
    int BuyHeroTicket()
    {
        OpenShop(1, true);
        return Pay("购买召唤券/BT_Buy_1");
    }
    int BuyHuntTickets()
    {
        Open(UIID_WeaponXunBao);
        Tap("23SP_XunBaoTickets/BT_how");
        return Pay("BT_Buy_2");
    }
    int Sweep()
    {
        Open(UIID_DailyChallenge);
        Tap("FR_LeftButton/3");
        // Takes the free button as long as it is offered and the one for diamonds after that, so
        // the caller needn't know which use is free.
        return Pay(Shows("Stages/0/BT_6_SwapFree") ? "Stages/0/BT_6_SwapFree" : "Stages/0/BT_7_SwapDiamond");
    }
    void SkipMaps()
    {
        // At the goal or beyond it there is nothing to skip, so maps are found until the index is
        // below it again. This helper returns no price, so only the change in the balance counts.
        while (PlayerEvents::Instance().MagicStoneMapIndex >= TreasureMaps::kSkipGoal) {
            NetManager::FindMagicMap(false, 0);
            Settle();
        }
        Open(UIID_Prop);
        Tap("BT_MainTarget");
        Tap("BT_SkipTo");
    }
};

TEST_F(GradeJourney, AWinPaysForRightsThatRaiseTheGradeAndItsAwardComesOnceADay)
{
    StartAsVeteran();
    OnServer([](Player& him) { Rewards::Take(him, { { GradeRules::kCoins, 49'950 } }); });
    Search();
    WinBattle();
    AwaitSettlement();
    // Logging in again reads the wallet anew from the server.
    Restart();
    // The 60 coins are just what the six raises below need; a seventh attempt lacks resources.
    ASSERT_EQ(PlayerWallet::Instance().GradeCoins, 60);

    const int64_t gold = Kit::Owned(Kit::kGold);
    Open(UIID_Grade);
    Wait(2);
    Shot("grade-daily");
    Tap("FR_GoldenTips/BT_Award");
    EXPECT_EQ(Kit::Owned(Kit::kGold), gold + 2000);
    GoHome();
    // Opened again on the same day, the page no longer offers the award.
    Open(UIID_Grade);
    EXPECT_FALSE(Shows("FR_GoldenTips"));
    EXPECT_FALSE(Shows("Rights/1/BT_Up"));
    Shot("grade");
    // The grade is checked before each raise, so it is still 1 before the sixth and only that one
    // lifts it to 2.
    for (int step = 0; step < 6; ++step) {
        EXPECT_EQ(PlayerLevel::Instance().GradeLevel, 1);
        Tap("Rights/BT_Up");
        Shot("grade-raise");
        Tap("FR_UpTips/BT_Up");
        if (step == 0) {
            EXPECT_EQ(Read("Rights/0/LB_FunctionDes"), "每日任务经验多10%");
        }
    }
    EXPECT_EQ(PlayerLevel::Instance().GradeLevel, 2);
    // The celebration covers the page and must be closed before the next button can be tapped.
    Wait(2);
    Tap("Celebration/SP_BgMask");
    Tap("Rights/BT_Up");
    EXPECT_TRUE(Says("资源不足"));

    MoveClock(TimeSpan::FromSeconds(86400));
    GoHome();
    Open(UIID_Grade);
    EXPECT_TRUE(Shows("FR_GoldenTips"));
}

TEST_F(GradeJourney, TheServerGrantsWhatTheClientOffers)
{
    StartAsVeteran();
    RaiseTo(GradeRules::kTopLevel);
    ASSERT_EQ(PlayerLevel::Instance().GradeLevel, GradeRules::kTopLevel);
    OnServer([](Player& him) {
        // Client and server each work out the value of a right on their own. Comparing them type
        // by type shows a difference that would make the client promise what the server refuses;
        // the tolerance allows for rounding.
        for (int type = 1; type <= static_cast<int>(GradeType::CommonStageTreeStar); ++type) {
            EXPECT_NEAR(GradeRights::Of(him, static_cast<GradeType>(type)),
                PlayerLevel::Instance().GetGradeParamByType(type), 1e-4)
                << type;
        }
    });

    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    for (int free = 0; free < 5; ++free) { // the grade's four, and the day's own
        Request(3410, FunctionalSetter(1, 1, 1));
        Settle();
    }
    EXPECT_EQ(PlayerPurchases::Instance().ResourceMoneyRechargeCount, 5);
    // The count proves that five uses went through, the unchanged diamonds that none of them was
    // paid for.
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds);

    // Uses one on the server directly: of three uses two are left on the client, and a day later
    // there are three again.
    OnServer([](Player& him) { EXPECT_TRUE(GradeRights::TryUse(him, GradeType::MagicFindFreeFour)); });
    Settle();
    EXPECT_EQ(Util::GetCanUseGradeParam(GradeType::MagicFindFreeFour), 2);
    MoveClock(TimeSpan::FromSeconds(86400));
    Settle();
    EXPECT_EQ(Util::GetCanUseGradeParam(GradeType::MagicFindFreeFour), 3);

    GoHome();
    Open(UIID_Grade);
    Tap("FR_GoldenTips/BT_Close");
    Tap("BT_Encourage");
    Shot("grade-encourage");
    Tap("Grid/1/BT_Award");
    // The grid's cells count from 0 and the awards from 1, so the second cell gives 2.
    EXPECT_EQ(PlayerLevel::Instance().GradeEncourages, std::set { 2 });
}

TEST_F(GradeJourney, RightsMakeTheFirstUsesOfADayFreeAndThenOneCheaper)
{
    StartAsVeteran();
    OnServer([](Player& him) { Payments::AddVipExp(him, 100'000); }); // for the limits of tickets and sweeps
    Open(UIID_DailyChallenge);
    Tap("FR_LeftButton/3");
    Tap("Stages/0/BT_5_Battle");
    WinBattle();
    WaitFor("WinDailyChallenge");
    Restart();
    // A negative number of paid sweeps means free ones that are left, so -1 gives 1. It has to be
    // read before the rights are raised, because the table below adds their 3 to it.
    const int usualSweeps = -DailyChallengeManager::Instance().PaidSweeps(3);
    RaiseTo(GradeRules::kTopLevel);

    // One row per right: what it costs, how many uses are free, the discount on the use after
    // those and the helper that performs one use. A helper without a visible price returns
    // nullopt.
    const struct {
        const char* name;
        int currency;
        int free; // uses
        double share; // of the price, for the next one; 0: no discount
        std::function<std::optional<int>()> use;
    } rights[] = {
        { "rare chest", ShopPrices::kSeeds, 2, 0, [this] { return BuyChest(2); } },
        { "legendary chest", Kit::kDiamonds, 2, 0.7, [this] { return BuyChest(3); } },
        { "epic chest", Kit::kDiamonds, 2, 0.7, [this] { return BuyChest(4); } },
        { "hero ticket", Kit::kDiamonds, 0, 0.7, [this] { return BuyHeroTicket(); } },
        { "hunt tickets", Kit::kDiamonds, 0, 0.7, [this] { return BuyHuntTickets(); } },
        { "sweep", Kit::kDiamonds, usualSweeps + 3, 0, [this] { return Sweep(); } },
        { "skip of the maps", TreasureMaps::kGoldenCoin, 3, 0, [this] { return SkipMaps(), std::nullopt; } },
    };
    for (const auto& right : rights) {
        SCOPED_TRACE(right.name);
        // Performs one use and returns what it really cost, taken from the balance. A price on the
        // button must agree with that; without one, value_or compares the cost with itself and the
        // check has no effect.
        const auto cost = [&] {
            // The pauses add up over the table: 23 uses besides the usual sweeps take a little
            // over four hours of the same day.
            MoveClock(TimeSpan::FromSeconds(11 * 60)); // a free chest has a pause
            GoHome();
            const int64_t before = Kit::Owned(right.currency);
            const std::optional<int> shown = right.use();
            const auto paid = static_cast<int>(before - Kit::Owned(right.currency));
            EXPECT_EQ(shown.value_or(paid), paid);
            return paid;
        };
        for (int use = 0; use < right.free; ++use) {
            EXPECT_EQ(cost(), 0) << use;
        }
        // The first use after the free ones must cost something, or the right would give more than
        // the table says.
        const int first = cost();
        EXPECT_GT(first, 0);
        if (right.share > 0) {
            // Calling cost() again buys once more, now at the full price. With a share of 0.7, a
            // full price of 100 must follow a first price of 70; the 1 allows for rounding.
            EXPECT_NEAR(first, right.share * cost(), 1);
        }
    }
}

TEST_F(GradeJourney, TheSeasonsReportComesUntilItsRewardIsTaken)
{
    StartAsVeteran();
    const int score = PlayerScores::Instance().Score_normal;
    MoveClock(TimeSpan::FromSeconds(Seasons::kDays * 86400));
    Settle();
    EXPECT_LT(PlayerScores::Instance().Score_normal, score);
    // Read before both attempts, so that the 100 below also shows that the refused one paid
    // nothing.
    const int64_t diamonds = Kit::Owned(Kit::kDiamonds);
    // In the first round the server refuses 2770, so the report must come back in the second,
    // where the request is answered and the reward is taken.
    for (const bool refused : { true, false }) {
        GoHome();
        Open(UIID_RankFight);
        Wait(1);
        Shot("season-report");
        refused ? Refuse(2770) : AnswerAgain();
        Tap("LB_Continue");
    }
    EXPECT_EQ(Kit::Owned(Kit::kDiamonds), diamonds + 100);
    Restart();
    Open(UIID_RankFight);
    EXPECT_FALSE(Shows("FR_GroupReset"));
}

TEST_F(GradeJourney, AYearIsReportedAtOneLogin)
{
    // The report opens by itself at a login, so this test needs the pop-ups.
    StartAsVeteran({ .popUps = true });
    const auto yearPasses = [this] {
        // The point after 86400 makes the whole product a double.
        MoveClock(TimeSpan::FromSeconds(Seasons::kInYear * Seasons::kDays * 86400.));
        Restart();
    };
    yearPasses();
    EXPECT_TRUE(Text::Contains(Read("LB_Defeat"), "击败了全世界"));
    EXPECT_EQ(Read("LB_SumRate/LB_Num"), "66%");
    Wait(2);
    Shot("season-annual");
    TapAt({ 0, 0 });
    EXPECT_FALSE(Shows("FR_AnnualReport"));
    // Another login in the same year must not bring the report back.
    Restart();
    EXPECT_FALSE(Shows("FR_AnnualReport"));
    yearPasses();
    EXPECT_EQ(Read("LB_SumWin/LB_Num"), "0") << "those of the year before don't count again";
}

TEST_F(GradeJourney, TheCarouselOpensOnTheOwnGroupOrOnItsTier)
{
    StartAsVeteran();
    Open(UIID_UIGroupDetail);
    Wait(1);
    Shot("groups");
    // The card in front has the scale 1, so the scale of a group's parent tells where the carousel
    // stands.
    EXPECT_NEAR(At("黄金段位一").Parent()->Scale().x, 1, 0.01);
    GoHome();
    // With a parameter, even an empty one, the page opens on the tier and not on the player's own
    // group: 四 instead of 一.
    Open(UIID_UIGroupDetail, MakePtr<UIPanelOpenParamter>());
    Wait(1);
    EXPECT_NEAR(At("黄金段位四").Parent()->Scale().x, 1, 0.01);
    // Dragging to the right goes back towards the lower groups. Each turn needs a pause to come to
    // rest before the next drag.
    for (int turn = 0; turn < 3; ++turn) {
        DragAt({ -400, 0 }, { 400, 0 });
        Wait(1);
    }
    Shot("groups-first");
    EXPECT_NEAR(At("木头段位三").Parent()->Scale().x, 1, 0.01);
}
