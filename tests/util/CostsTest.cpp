/*
 * Tests how prices are written and paid: short forms of large amounts, a price list held against
 * the wallet, and the buying of stamina. A purchase passes through dialogs, so the helpers step
 * time until a dialog is up, then read or click it by path. What was really bought is judged by
 * the messages sent, and a refusal by their absence and by the question on screen.
 */
#include "util/goods/Costs.h"

#include "core/player/PlayerHome.h"
#include "core/player/PlayerWallet.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "util/text/Language.h"

namespace {

const std::string kQuestion = "UI_Tips/AN_CENTER/Fr_OkayCancel";
const std::string kExchange = "UI_Tips/AN_CENTER/Fr_Exchange";

class CostsTest : public TestClient {
protected:
    CostsTest() { MeetPlayer(); }

    static bool Asks(int text)
    {
        Step(0.3f);
        // Only the end of the text is compared, so something may stand before it.
        return Visible(kQuestion) && Text(kQuestion + "/LB_Content").ends_with(Util::GetLanguageStr(text));
    }
    std::vector<int> BuyStamina()
    {
        Util::CheckAndBuyVit();
        Step(0.3f);
        Click(kExchange + "/BT_Okay");
        // Returns what was sent since the last look, so older messages have to be cleared before
        // the first purchase.
        return Sent();
    }
};

TEST_F(CostsTest, LargeAmountsAreShort)
{
    // Amounts are cut, never rounded up: 19,999 is 19k. Thousands run up to 9999k, and millions
    // begin at 10,000,000.
    const std::pair<int64_t, const char*> cases[] = { { -5, "-5" }, { 9999, "9999" }, { 10000, "10k" },
        { 19999, "19k" }, { 9999999, "9999k" }, { 10000000, "10m" }, { 12'345'678'901, "12345m" } };
    for (const auto& [amount, text] : cases) {
        EXPECT_EQ(Util::PetMoneyConvert(amount), text);
    }
}

TEST_F(CostsTest, APriceListStopsAtWhatIsShort)
{
    const PlayerWallet& player = PlayerWallet::Instance();
    const int money = static_cast<int>(player.Money);
    // Spending the balance to the last coin is allowed.
    EXPECT_TRUE(Util::CanBuy({ { 80001, money }, { 80004, player.RmbDiamond } }));
    // Both prices are one too high, but the diamonds come first, so the question is about them.
    EXPECT_FALSE(Util::CanBuy({ { 80004, player.RmbDiamond + 1 }, { 80001, money + 1 } }));
    ASSERT_TRUE(Asks(530167));
    Click(kQuestion + "/BT_Okay"); // leads on without an error, whether that screen is there or not
}

TEST_F(CostsTest, StaminaIsBoughtOnlyWithinTheDaysLimitAndTheBalance)
{
    constexpr int kBuyStamina = 2606;
    // Exactly the price of the day's first purchase.
    PlayerWallet::Instance().RmbDiamond = GameDefines::VitPriceArr[0];
    Sent();
    EXPECT_EQ(BuyStamina(), std::vector { kBuyStamina });

    PlayerHome::Instance().vitBoughtCount = 1; // the second one costs more
    EXPECT_TRUE(BuyStamina().empty());
    ASSERT_TRUE(Asks(530167));
    Click(kQuestion + "/BT_Cancel");

    // With plenty of diamonds, only the daily limit can stop the purchase.
    PlayerWallet::Instance().RmbDiamond = 9999;
    PlayerHome::Instance().vitBoughtCount = GameDefines::VitBuyMax();
    EXPECT_TRUE(BuyStamina().empty());
    EXPECT_TRUE(Visible(kQuestion)) << "a higher VIP level is offered";
}

}
