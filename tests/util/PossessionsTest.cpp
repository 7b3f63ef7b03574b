/*
 * Checks what the bag can take from mails, how rewards are merged and how idle income grows. Mails
 * are built by hand, and an animal's start is set back in time, so that the real clock yields the
 * elapsed seconds. The Util functions read their state from singletons and static lists.
 */
#include "core/player/PetRecords.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "tables/shops/VipTables.h"
#include "tests/core/PlayerFixture.h"
#include "util/Time.h"
#include "util/goods/Awards.h"
#include "util/goods/IdleIncome.h"
#include "util/goods/ItemLook.h"
#include "util/room/Bag.h"

namespace {

class PossessionsTest : public PlayerFixture {
protected:
    static Ptr<PlayerSocial::MailData> Mail(int id, int item, int count)
    {
        auto mail = MakePtr<PlayerSocial::MailData>();
        mail->mailID = id;
        mail->mailRewards = { { item, count } };
        return mail;
    }
    /// An animal that earns since so many seconds, paid every 100 seconds.
    static void Earn(int coinsAnHour, int seconds)
    {
        const DateTime start = Util::GetCurrentDateTime().AddSeconds(-seconds);
        PlayerHome::Instance().actorHangupMoneyDic.Set(
            10001, { MakePtr<HuangUpMoneyInfo>(start, 100.f, coinsAnHour, 0, 0.f, start.AddSeconds(seconds).Ticks()) });
    }
};

TEST_F(PossessionsTest, MailsShareTheFreeSlots)
{
    PlayerBag::Instance().OwnEquipmentGrid = 3;
    PlayerBag::Instance().OwnStoneGrid = 1;
    AddGood(1, 701);
    bool bones = true;
    // One of three slots is taken, so mail 1 fills the other two and mail 2 finds none. Nine
    // pieces of 801 share the single stone slot, which leaves none for mail 4. 999 needs no slot.
    const auto taken = Util::IsCanGetMailRewards(
        { Mail(1, 702, 2), Mail(2, 702, 1), Mail(3, 801, 9), Mail(4, 801, 1), Mail(5, 999, 1) }, bones);
    EXPECT_EQ(taken, (std::vector { 1, 3, 5 }));
    EXPECT_FALSE(bones);
}

TEST_F(PossessionsTest, RewardsOfOneItemAddUp)
{
    const auto rewards = Util::GetRewards({ { 505, 2 }, { 701, 1 }, { 505, 3 }, { 999, 4 } });
    // Both lots of 505 become one entry of 5, and 999 gets none.
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].item->id, 505u);
    EXPECT_EQ(rewards[0].num, 5);
}

TEST_F(PossessionsTest, IdleIncomeComesInStepsAndEndsAtTheCap)
{
    LoadRows(TableVIPNew::Instance(), { { { 0, "100" }, { 25, "2" } } }); // two hours at most
    // 1800 an hour is 0.5 a second: 250 seconds hold two full steps of 100, thus 100 coins, and
    // half a step. Ten hours are cut to 7200 seconds, thus 3600 coins.
    for (const auto& [seconds, coins, share] : { std::tuple { 250, 100, 0.5f }, { 36000, 3600, 0.f } }) {
        Earn(1800, seconds);
        int64_t money = 0;
        float progress = 0;
        Util::GetAnimalHangUpMoneyProgress(10001, money, progress);
        EXPECT_EQ(money, coins);
        EXPECT_FLOAT_EQ(progress, share);
    }
    Earn(2520, 0); // 0.7 a second, which no binary number is
    EXPECT_EQ(Util::CoinsOfAMinute(Util::GetAnimalHangUpMoneyPerSec(10001)), 42);
}

TEST_F(PossessionsTest, MoneySandIsWorthMinutesOfIncome)
{
    const IntLists former = std::exchange(GameDefines::MoneySandList, { { 280001, 1, 60 } });
    Earn(1800, 0); // less than a coin a second
    // 60 minutes at 0.5 a second. Rounding the rate to whole coins first would give 0 or 3600.
    EXPECT_EQ(Util::GetMoneySandParam(280001), 1800);
    EXPECT_EQ(Util::GetMoneySandParam(280006), 0);
    GameDefines::MoneySandList = former;
}

}
