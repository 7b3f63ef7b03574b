/*
 * Plays the badge windows, and a few others such as the book, the souls, the real name form and
 * the comic, by tapping nodes and then comparing what is shown with what the client's managers
 * hold. The tests read a count, level or power first, act, and compare with that reading. OnServer
 * changes the player on the server's side, so a Restart or a wait follows before the client is
 * expected to know. Refuse and Ignore change how requests of one action are answered, and
 * AnswerAgain must come before a success is expected.
 */
#include "core/player/PlayerPower.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/collections/BadgeManager.h"
#include "features/collections/souls/HeroSoul.h"
#include "net/requests/CollectionRequests.h"
#include "screens/collections/elves/UI_CatTemp.h"
#include "standin/Player.h"
#include "standin/Rewards.h"
#include "tables/room/UnitTables.h"
#include "tests/journey/Journey.h"
#include "ui/kit/Price.h"
#include "ui/widgets/FloatGoodsItemInstance.h"

namespace {

constexpr int kBadgeAction = 3413, kWishingCrystal = 81144;

int PowerNow() { return PlayerPower::Instance().GetPlayerPower(); }

class BadgeJourney : public Journey {
protected:
    /// The first animal of the formation in its golden suit, and the tip of its first badge.
    Ptr<Badge> WearSuitAndLookAtFirst()
    {
        // The badge's tip stays open on return, and callers go on from there with its buttons.
        // They use the result at once, so the veteran must own a suit to wear.
        Open(UIID_Badge);
        Tap("BT_QuickWear");
        Tap("FR_Runes1/FR_Badge");
        for (const auto& [id, animal] : BadgeManager::GetWornIDs()) {
            // The last two digits single out the first place: 86115 % 100 is 15, while 86125 gives
            // 25. With several animals dressed, the first match in the map's order wins.
            if (BadgeManager::Badges.Get(id)->TableID % 100 == 15) {
                return BadgeManager::Badges.Get(id);
            }
        }
        return nullptr;
    }

    /// Refused, a tap changes nothing; then it works.
    void TapRefusedAndAgain(int action, const Where& button)
    {
        const int power = PowerNow();
        const int asked = Asked(action);
        Refuse(action);
        Tap(button);
        EXPECT_EQ(PowerNow(), power);
        AnswerAgain();
        Tap(button);
        // Both taps must have sent a request, so a button that stays blocked after the refusal
        // fails here. Only power is compared in between; what else a refusal must spare is for the
        // caller to check.
        EXPECT_EQ(Asked(action), asked + 2);
    }
};

}

TEST_F(BadgeJourney, TenAreDrawnUntilTheDayIsUsedUp)
{
    StartAsVeteran();
    const size_t owned = BadgeManager::Badges.Size();
    const int64_t crystals = Kit::Owned(kWishingCrystal);
    Open(UIID_BadgePool);
    TapRefusedAndAgain(kBadgeAction, "BT_Ten");
    WaitFor("BT_Ok");
    EXPECT_EQ(Count("FR_Face"), 10);
    // Ten more and not twenty, since the refused draw before it must have given nothing. The
    // crystals below tell the same, at one for each badge.
    EXPECT_EQ(BadgeManager::Badges.Size(), owned + 10);
    EXPECT_EQ(Kit::Owned(kWishingCrystal), crystals - 10);
    EXPECT_FALSE(BadgeManager::Texts.empty());
    EXPECT_GT(Count("LB_Tv"), 0);
    Shot("badges-drawn");
    // With the ten already drawn, four of these taps reach the day's 50, and the fifth must add
    // nothing.
    for (int i = 0; i < 5; ++i) {
        Tap("BT_Again");
    }
    EXPECT_EQ(BadgeManager::RandPoolCount, 50);
    EXPECT_EQ(Top(), UIID_BadgePool);
    EXPECT_FALSE(Shows("FR_Hero")) << "nothing sticks out below the window";
    Tap("BT_Ok");
    EXPECT_TRUE(Shows("FR_Hero"));
    Shot("badges-wheel");
    // A whole day, so that midnight is passed whatever the hour at which the test began.
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    WaitUntil("a new day", [] { return BadgeManager::RandPoolCount == 0; });
}

TEST_F(BadgeJourney, WhoHasNoBadgeIsLedToTheFirst)
{
    StartAsNewcomer();
    // The level is set on the server only; the restart lets the client load it before the window
    // is opened.
    OnServer([](Player& him) { him.Set("level", 28); });
    Restart();
    Open(UIID_Badge);
    Tap("BT_Goto");
    ASSERT_EQ(Top(), UIID_BadgePool);
    // Without a crystal the draw leads to the window that tells where to get one, and from there
    // to the shop.
    Tap("BT_One");
    EXPECT_TRUE(Shows("UI_How"));
    Wait(1);
    Shot("badges-no-crystal");
    Tap("BT_BestGo");
    ASSERT_EQ(Top(), UIID_BadgeShop);
    Tap("FR_Shop/[0]/BT_Click");
    EXPECT_EQ(Kit::Owned(kWishingCrystal), 1);
}

TEST_F(BadgeJourney, ASuitIsWornRaisedAndRevertedAndThePowerFollows)
{
    StartAsVeteran();
    // Three readings of power, bare, suited and levelled, form a ladder: each step up must exceed
    // the one before, and the revert must land exactly on the suited one.
    const int bare = PowerNow();
    const Ptr<Badge> badge = WearSuitAndLookAtFirst();
    const int suited = PowerNow();
    EXPECT_GT(suited, bare);
    EXPECT_TRUE(Says("(4/4)"));
    EXPECT_TRUE(At("FR_Runes1/FR_Badge").GetBelow<FloatGoodsItemInstance>()) << "a held one tells what it is";
    Shot("badges-tip");

    Tap("BT_Update");
    // The box starts unticked: the first tap ticks it and the second clears it, so the upgrade
    // below runs without the restriction.
    for (const bool onlyCheapOnes : { true, false }) {
        Tap("BT_Refuse");
        EXPECT_EQ(Shows("SP_Gou"), onlyCheapOnes);
    }
    // This request gets no answer at all. After the long wait no success may be shown, and the
    // button must work again, which the next tap proves.
    Ignore(kBadgeAction);
    Tap("BT_OneKeyUpGrade");
    Wait(21);
    AnswerAgain();
    EXPECT_FALSE(Shows("LB_UpSuccess"));
    Tap("BT_OneKeyUpGrade");
    // The pointer was taken before the upgrade, so the client has to change the badge it holds and
    // not put a new object in its place.
    EXPECT_EQ(badge->Level(), 2);
    EXPECT_TRUE(Shows("LB_UpSuccess") && Shows("particle_RuneLevelUp"));
    const int levelled = PowerNow();
    EXPECT_GT(levelled, suited);
    Tap("Materials/3");
    Shot("badges-level");

    Tap("BT_Star");
    Tap("Materials/0");
    Shot("badges-star");
    TapRefusedAndAgain(kBadgeAction, "BT_StarUp");
    EXPECT_EQ(badge->Stars, 1);
    EXPECT_GT(PowerNow(), levelled);

    Tap("FR_DevelopView/BT_Close");
    Wait(3);
    Shot("badges-suit");
    Tap("FR_Runes1/FR_Badge");
    Tap("BT_Reborn");
    Shot("badges-revert");
    EXPECT_EQ(Count("Returned/SP_Icon"), 2);
    TapRefusedAndAgain(kBadgeAction, "FR_Reborn/BT_Reborn");
    // Equal, not merely lower: the revert takes back level and star in full but leaves the suit
    // on. The same check after the restart shows that the server's data agree.
    EXPECT_EQ(PowerNow(), suited);
    Restart();
    EXPECT_EQ(PowerNow(), suited);
}

TEST_F(BadgeJourney, WhoBecomesAHeroKeepsItsBadges)
{
    StartAsVeteran();
    Open(UIID_Badge);
    Tap("BT_QuickWear");
    // The pair is copied, since the map changes when the animal becomes a hero. At least one badge
    // must be worn for there to be a first entry.
    const auto [badge, animal] = *BadgeManager::GetWornIDs().begin();
    const int suited = PowerNow(), hero = animal + kHeroOffset;
    const int item = TableAnimals::Instance().GetData(hero)->item_id;
    OnServer([=](Player& him) { Rewards::Give(him, { { item, 1 } }); });
    // The item alone makes the hero, and the news has to reach the running client without a
    // restart. Only then are the four badges looked up under the hero's id.
    WaitUntil("a hero", [=] { return PlayerUnits::Instance()._newActorDic.Contains(hero); });
    EXPECT_EQ(BadgeManager::WornBadges.Get(hero).size(), 4);
    // The window that was open during the change shows no crown yet; opened anew after the
    // restart, it does.
    EXPECT_FALSE(Shows("SP_WeaponIcon/SP_Crown"));
    Restart();
    Open(UIID_Badge);
    EXPECT_TRUE(Shows("SP_WeaponIcon/SP_Crown"));
    Shot("badges-hero");
    EXPECT_GE(PowerNow(), suited);
}

TEST_F(BadgeJourney, LevelsPassToTheBadgeThatTakesThePlace)
{
    StartAsVeteran();
    const Ptr<Badge> old = WearSuitAndLookAtFirst();
    Tap("BT_Update");
    Tap("BT_OneKeyUpGrade");
    Tap("FR_DevelopView/BT_Close");
    Tap("Badges/0");
    Tap("BT_Change");
    Tap("BT_Okay");
    // The label reads level 2: the newcomer takes over the level that was paid for, and the old
    // badge falls back to 1 and is no longer worn.
    EXPECT_EQ(Read("FR_Runes1/LB_Level"), "2级");
    EXPECT_EQ(old->Level(), 1);
    EXPECT_FALSE(BadgeManager::GetWornIDs().Contains(old->ID));
}

TEST_F(BadgeJourney, ABrokenBadgePaysInTheShops)
{
    constexpr int kMoonCoins = 112001;
    StartAsVeteran();
    const size_t owned = BadgeManager::Badges.Size();
    Open(UIID_Badge);
    Tap("BT_RunesResolution");
    Tap("Breakable/0");
    TapRefusedAndAgain(kBadgeAction, "BT_Resolution");
    EXPECT_EQ(BadgeManager::Badges.Size(), owned - 1);
    // A fixed sum, so it rests on the veteran's starting coins as well as on what the broken badge
    // pays. The good costs 5 in both shops: 520 stays after the refusal, then 515, then 510.
    EXPECT_EQ(Kit::Owned(kMoonCoins), 520);
    Restart();
    Open(UIID_BadgeShop);
    Refuse(kBadgeAction);
    Tap("丝线团/BT_Click");
    AnswerAgain();
    EXPECT_EQ(Kit::Owned(kMoonCoins), 520);
    Tap("丝线团/BT_Click");
    EXPECT_EQ(Kit::Owned(kMoonCoins), 515);
    EXPECT_TRUE(Says("9/10"));
    GoHome();

    Open(UIID_Badge); // which leads to the war's shop
    Tap("BT_RunesShop");
    Tap("丝线团");
    Tap("BT_Okay");
    EXPECT_EQ(Kit::Owned(kMoonCoins), 510);
}

TEST_F(BadgeJourney, AWeeklyGoodIsBackOnMondayOnWhicheverDayOneLooks)
{
    constexpr int kWeekly = 3;
    StartAsVeteran({ .clock = "2027-01-09 12:00" }); // a Saturday
    NetManager::RequestBadgeBuy(kWeekly);
    Wait(1);
    EXPECT_EQ(BadgeManager::ShopItems.Get(kWeekly), 1);
    SetClock("2027-01-10 12:00");
    Wait(1);
    EXPECT_EQ(BadgeManager::ShopItems.Get(kWeekly), 1);
    // Again a Saturday. The Monday between was never seen by the client, so the count has to be
    // cleared by comparing weeks and not by asking whether today is Monday.
    SetClock("2027-01-16 12:00");
    Wait(1);
    EXPECT_EQ(BadgeManager::ShopItems.Get(kWeekly), 0);
}

TEST_F(BadgeJourney, AnotherPlayersSumsFollowLevelStarsAndSuit)
{
    StartAsVeteran();
    const auto animal = MakePtr<NewActorData>();
    animal->typeId = 10001;
    // Badge 1 is raised and the others are plain, so its share can be told apart in the sum.
    const BadgeManager::Owned owned { { 1, MakePtr<Badge>(1, 86115, 150, 1) }, { 2, MakePtr<Badge>(2, 86125) },
        { 3, MakePtr<Badge>(3, 86135) }, { 4, MakePtr<Badge>(4, 86145) } };
    // 12 raised once for the level and once for the star, which makes 17.28.
    const float raised = 12 * 1.2f * 1.2f;
    const struct {
        std::vector<int> worn;
        // Badge 99 isn't owned and must be passed over. Three pieces lift the first sum to 17.28 *
        // 1.1 = 19.008 and leave the other at 12; the fourth piece lifts that one to 12 * 1.15 =
        // 13.8.
        float pierce, boardDefence;
    } cases[] = { { { 1, 99 }, raised, 0 }, { { 1, 2, 3 }, raised * 1.1f, 12 },
        { { 1, 2, 3, 4 }, raised * 1.1f, 12 * 1.15f } };
    for (const auto& each : cases) {
        const AttributeDic sum = BadgeManager::GetBadgeAttrDic({ animal }, owned, { { 10001, each.worn } });
        EXPECT_NEAR(sum.Get(14), each.pierce, 0.001);
        EXPECT_NEAR(sum.Get(12), each.boardDefence, 0.001);
        EXPECT_FALSE(sum.Contains(38));
    }
    EXPECT_TRUE(BadgeManager::GetBadgeAttrDic({ animal }).Empty());
}

TEST_F(BadgeJourney, ABookEntryIsCollectedAndRaised)
{
    StartAsVeteran();
    const int power = PowerNow();
    Open(UIID_Book);
    Tap("Entries/1");
    TapRefusedAndAgain(2557, "BT_Free");
    // Read after the entry is collected, so that only the price of the raise is measured.
    const int64_t stones = Kit::Owned(81118);
    Tap("BT_Upgrade");
    EXPECT_EQ(Read("FR_Detail/LB_Level"), "图鉴2级");
    EXPECT_EQ(Kit::Owned(81118), stones - 5);
    EXPECT_GT(PowerNow(), power);
    // The window shows the gain of the entry as a whole, so the difference is taken from the power
    // before it was collected.
    EXPECT_EQ(Read("FR_power/LB_Power"), ToText(PowerNow() - power));
    Shot("book");
}

TEST_F(BadgeJourney, FourPiecesWakeASoulThatGrowsAndGives)
{
    StartAsNewcomer();
    // The second soul's pieces, so that the shelf's order isn't the table's.
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, 20000 }, { 81128, 10 } });
        for (int stage = 1; stage <= 18; ++stage) {
            him.Records("stages").push_back({ { "stage_id", stage }, { "stars", "1,1,1" } });
        }
        // These deeds count towards three of the soul's four pieces; the battle won below brings
        // the last, and with it the button that leads to the soul.
        for (const int stage : { 15, 16, 18 }) {
            him.Did(Deeds::kStageWon, 1, stage);
        }
    });
    Restart();
    Open(UIID_StageNew);
    Tap("BT_Battle");
    Tap("FR_Detail/BT_Start");
    Tap("BT_Okay"); // the other side is stronger
    WinBattle();
    WaitFor("去唤醒", 20);
    Shot("soul-piece");
    Tap("去唤醒");
    const int power = PowerNow();
    Tap("FR_HeroList/1");
    EXPECT_EQ(Read("FR_Power/LB_Name"), "吼吼的勇气");
    Shot("soul-missing");
    Tap("FR_HeroList/0");
    // The first round wakes the soul and the second raises it to level 2. The shelf shows it first
    // although it has index 1 in the table.
    TapRefusedAndAgain(2706, "BT_Upgrade");
    TapRefusedAndAgain(2706, "BT_Upgrade");
    EXPECT_EQ(HeroSoul::All()[1].level, 2);
    EXPECT_GT(PowerNow(), power);
    Shot("soul");
    TapRefusedAndAgain(2706, "BT_Gift");
    EXPECT_EQ(HeroSoul::All()[1].gift->stage, 2);
}

TEST_F(BadgeJourney, ARealNameIsCheckedBeforeItIsSent)
{
    StartAsVeteran();
    Open(UIID_Certificate);
    Type("FR_InputName", "柴柴");
    Type("FR_InputCHID", "110105194912310021");
    Tap("BT_OK");
    // The last character of the number is a check on the others, and 1 is wrong here where X is
    // right. The client must notice this itself and send nothing.
    EXPECT_EQ(Asked(2205), 0);
    Type("FR_InputCHID", "11010519491231002X");
    TapRefusedAndAgain(2205, "BT_OK");
    EXPECT_EQ(PlayerProfile::Instance().CentificateState, 1);
}

TEST_F(BadgeJourney, TheComicClosesAfterItsFifthPage)
{
    StartAsVeteran();
    const auto comic = MakePtr<OpenCatTempParamter>();
    comic->type = OpenCatTempParamter::Comic;
    Open(UIID_CatTemp, comic);
    // Each page is checked before the tap that leaves it, so the fifth tap finds no further page
    // and closes the comic.
    for (int page = 0; page < 5; ++page) {
        EXPECT_TRUE(Shows(Format("FR_Comic/{0}", page)));
        Tap("UI_CatTemp/SP_BgMask");
    }
    Wait(1);
    EXPECT_FALSE(Shows("FR_Comic"));
}
