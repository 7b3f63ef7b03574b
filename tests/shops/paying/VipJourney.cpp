/*
 * Holds the licence page against the server, and checks that the page keeps its state while things
 * change around it. For each level the veteran's client shows the page, and the number behind a
 * phrase is read from its text. A second player of that level then asks the server directly,
 * without screens, until it refuses him or stops charging. The number of paid attempts has to
 * equal the number told.
 */
#include "standin/Rewards.h"
#include "standin/StandIn.h"
#include "tests/journey/Journey.h"
#include "tests/journey/OtherPlayer.h"
#include "ui/framework/EUIResID.h"

namespace {

/// What the page of a VIP level promises by a number is what the server then grants.
class VipJourney : public Journey {
protected:
    /// How often he can do it today for diamonds or coins, after what is free.
    int TimesPaid(OtherPlayer& player, int action, const ActionParam& fields)
    {
        // Ends the loop for an action that goes on succeeding without charge. Three free ones are
        // enough to stop asking.
        constexpr int kMostFree = 3;
        int paid = 0;
        // Folds both balances into one number in which a diamond weighs a million coins. Paying 60
        // diamonds for 36000 coins changes it by -60000000 + 36000, which is still a loss and so
        // counts as paid.
        const auto money = [&] {
            int64_t all = 0;
            StandIn::Current()->With([&](Realm& realm) {
                Player& his = *realm.Find(player.Id());
                all = Rewards::Count(his, Rewards::kPaidDiamonds) * 1'000'000 + Rewards::Count(his, Rewards::kGold);
            });
            return all;
        };
        for (int free = 0; free < kMostFree;) {
            const int64_t before = money();
            if (!player.Ask(action, fields)) {
                break;
            }
            (money() < before ? paid : free)++;
        }
        return paid;
    }
};

TEST_F(VipJourney, EachLevelSellsAsOftenADayAsItsPageTells)
{
    const struct {
        std::string_view line; // before the number
        int action;
        ActionParam fields;
    } cases[] = {
        { "每天可买体力", 2606, {} },
        { "精英关每天可多买", 2623, { { "stageId", 9001 } } },
        { "联合作战每天可多买", 2789, { { "type", 2 } } },
        { "寻宝券每天可买", 3407, { { "v_1", 3 }, { "v_2", 1 } } },
        { "召唤券每天可买", 2641, { { "count", 1 } } },
        { "每日挑战每种可多扫", 2646, { { "stageType", 1 }, { "type", 2 }, { "param", 101 } } },
        { "金币可多买", 3410, { { "v_1", 1 }, { "v_2", 1 }, { "v_3", 1 } } },
        { "资源可多买", 3410, { { "v_1", 1 }, { "v_2", 6 }, { "v_3", 1 } } },
    };
    StartAsVeteran({ .clock = "2027-01-04 10:00" });
    for (int level = 1; level <= 6; ++level) {
        // A new player for each level, so that no daily count is carried over from the level
        // before.
        OtherPlayer bob(*this, "bob" + std::to_string(level));
        StandIn::Current()->With([&](Realm& realm) {
            Player& his = *realm.Find(bob.Id());
            his.Set("VIPLevelNew", level);
            Rewards::Give(his, { { Rewards::kPaidDiamonds, 100'000 } });
        });
        Open(UIID_VipNew);
        // Moves to the right alone, which is enough because the levels are gone through in rising
        // order.
        while (Read("FR_Function/LB_PackLevel") != Format("执照{0}级", level)) {
            Tap("BT_Right");
        }
        const std::string page = Read("FR_Function/Lines");
        for (const auto& each : cases) {
            const size_t at = page.find(each.line);
            // atoi reads the digits right behind the phrase and stops at the first other
            // character. A phrase missing from the page counts as 0, so the server must then
            // refuse any paid attempt.
            const int told = at == std::string::npos ? 0 : std::atoi(page.c_str() + at + each.line.size());
            EXPECT_EQ(TimesPaid(bob, each.action, each.fields), told) << level << ": " << each.line;
        }
        GoHome();
    }
}

TEST_F(VipJourney, ChosenMedalsStayWhileTheirBoxIsClosed)
{
    constexpr int kMedal = 90001;
    StartAsVeteran();
    OnServer([](Player& him) { Rewards::Give(him, { { kMedal, 3 } }); });
    Open(UIID_VipNew);
    Tap("BT_UpGrade");
    // Moves the choice away from what the box starts with, so that a reset on reopening would
    // show.
    Tap("FR_Use/BT_Minus");
    const std::string chosen = Read("FR_Use/LB_Chosen");
    Shot("vip-medals");
    Tap("FR_Use/BT_Close");
    Shot("vip");
    Tap("BT_UpGrade");
    EXPECT_EQ(Read("FR_Use/LB_Chosen"), chosen);
}

TEST_F(VipJourney, NewItemsLeaveThePrivilegesWhereTheyAre)
{
    constexpr int kMedal = 90001;
    StartAsVeteran();
    Open(UIID_VipNew);
    Wait(1);
    DragBy("Lines/grid/2", { 0, 150 });
    Wait(2);
    const float scrolled = At("Lines/grid/5").WorldPosition().y;
    OnServer([](Player& him) { Rewards::Give(him, { { kMedal, 3 } }); });
    Wait(1);
    EXPECT_FLOAT_EQ(At("Lines/grid/5").WorldPosition().y, scrolled);
    // The dot proves that the news of the medals reached the page. Without it, an unmoved list
    // could just mean that nothing had been refreshed.
    EXPECT_TRUE(Shows("BT_UpGrade/SP_RedNotice"));
}

}
