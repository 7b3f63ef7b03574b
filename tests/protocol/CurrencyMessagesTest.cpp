/*
 * Pushes currency, stamina and level messages that no request asked for, then looks at the
 * player's fields and at the events that were raised. The width of a currency's amount depends on
 * the code before it, so a wrong width would misread the body.
 */
#include "core/events/Player.h"
#include "core/events/Shops.h"
#include "protocol/account/LevelMessage.h"
#include "tests/net/MessageFixture.h"

namespace {

class CurrencyMessages : public MessageFixture { };

}

TEST_F(CurrencyMessages, GoldAloneHasSixtyFourBits)
{
    Listener shop(EID_UpdateRankShop);
    Listener shown(EID_RefreshPlayerDataUI);
    Push(2004, WireBytes().Int(10000).Long(5'000'000'000));
    Push(2004, WireBytes().Int(20000).Int(30));
    Push(2004, WireBytes().Int(12345).Int(1)); // no currency
    EXPECT_EQ(Player().Money, 5'000'000'000);
    EXPECT_EQ(Player().Diamond, 30);
    // The unknown code 12345 changes neither amount, yet it raises the refresh event like the
    // other two.
    EXPECT_EQ(shown.Count(), 3);
    Push(2004, WireBytes().Int(40000).Int(8));
    EXPECT_EQ(Player().RankScore, 8);
    EXPECT_EQ(shown.Count(), 3);
    EXPECT_EQ(shop.Count(), 1);
}

TEST_F(CurrencyMessages, StaminaAndLevelsComeUnasked)
{
    Push(2605, WireBytes().Int(90).Int(2).Long(77));
    EXPECT_EQ(Player().vitCount, 90);
    EXPECT_EQ(Player().vitBoughtCount, 2);
    EXPECT_EQ(Player().lastVitTime.Ticks(), 77);

    // This flag is static and outlasts a test, so it is cleared before and after.
    Action2072::LevelUpShow = false;
    Listener levels(EID_LevelUp);
    Player().Level = Player().CurrentLevel = 5;
    Push(2072, WireBytes().Int(8));
    EXPECT_EQ(Player().Level, 8);
    // From 5 to 8 the shown level jumps to 7, leaving one step to show.
    EXPECT_EQ(Player().CurrentLevel, 7) << "the last step is shown";
    Push(2072, WireBytes().Int(10)); // the level-up screen still shows
    EXPECT_EQ(Player().Level, 10);
    // With the screen still open, the shown level becomes 8, the level before this message, and no
    // second event is raised.
    EXPECT_EQ(Player().CurrentLevel, 8);
    EXPECT_EQ(levels.Count(), 1);
    Push(2072, WireBytes().Int(10)); // told again after an absence
    EXPECT_EQ(Player().CurrentLevel, 8) << "the level hasn't been shown yet";
    Action2072::LevelUpShow = false;
}
