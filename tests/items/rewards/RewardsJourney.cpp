/*
 * Plays through what a player gains and lacks: shortages that lead to purchases, chests,
 * level-ups, shared results and the small frames that lie over other screens. The tests start as
 * veteran or newcomer, set up a state or push a result through OnServer, and then follow the
 * screens by taps and texts. Several of them push results together and check that these come up
 * one after another and leave the right screen behind. Calls such as Util::MoneyEnough and
 * Kit::CanPay are used for their effect as well as their answer, since a shortage opens the dialog
 * that the next tap expects.
 */
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/TalkRecords.h"
#include "core/player/UnitData.h"
#include "engine/host/Phone.h"
#include "engine/storage/Files.h"
#include "features/HowType.h"
#include "features/items/ResourceAllowance.h"
#include "net/NetHelper.h"
#include "net/requests/BattleRequests.h"
#include "net/requests/LoginRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/items/UI_ChestGet.h"
#include "screens/items/UI_TipsResources.h"
#include "screens/tips/UI_Tips.h"
#include "screens/tips/levelup/Shows.h"
#include "settings/GameDefines.h"
#include "standin/Rewards.h"
#include "standin/items/rewards/UnitChests.h"
#include "tests/journey/Journey.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/Progress.h"
#include "util/goods/Costs.h"

// Adds nothing to Journey; it gives the tests below a suite name of their own.
class RewardsJourney : public Journey { };

TEST(ResourceAllowanceTest, FreePurchasesComeFirstAndTheLastPriceRepeats)
{
    const int prices[] = { 10, 20, 50 };
    ResourceAllowance day { .done = 2, .free = 3, .total = 7, .prices = prices };
    // Two of the three free purchases are used, so the next five are one free, then 10, 20, 50 and
    // 50 again: 130.
    EXPECT_EQ(day.PriceOfNext(5), 130);
    // With 0 diamonds the free one remains. With 40 it is the free one and those for 10 and 20, as
    // the next would bring 30 to 80. With 9999 the limit decides: 7 less the 2 done.
    for (const auto& [diamonds, count] : { std::pair { 0, 1 }, { 40, 3 }, { 9999, 5 } }) {
        EXPECT_EQ(day.Affordable(diamonds), count);
    }
}

TEST_F(RewardsJourney, AShortageOfGoldLeadsToTheDaysAllowance)
{
    StartAsVeteran();
    PlayerWallet& player = PlayerWallet::Instance();
    const int64_t gold = player.Money, diamonds = player.RmbDiamond;
    // Asking for one coin too many returns false and also opens the dialog that is confirmed
    // below.
    EXPECT_FALSE(Util::MoneyEnough(gold + 1));
    Settle();
    Tap("Fr_OkayCancel/BT_Okay");
    Wait(1);
    Shot("resources");
    // The refused purchase must neither pay out nor use up an allowance; the total below counts
    // the second tap only.
    Refuse(3410);
    Tap("FR_ManyTimes/BT_Okay");
    AnswerAgain();
    Tap("FR_ManyTimes/BT_Okay");
    Tap("UI_Get/SP_BgMask");
    EXPECT_EQ(player.Money, gold + 60000);
    // Both purchases were free, so gold rises and the diamonds stay.
    EXPECT_EQ(player.RmbDiamond, diamonds);
    Tap("FR_One/BT_Okay");
    EXPECT_TRUE(Says("执照1级"));
    Restart();
    // The two purchases must still be counted after a restart, or the free ones could be had
    // again.
    EXPECT_EQ(PlayerPurchases::Instance().ResourceMoneyRechargeCount, 2);
    // A full day, 86400 seconds, brings the free purchases back.
    MoveClock(TimeSpan::FromSeconds(24 * 3600));
    UI_TipsResources::Show(1);
    EXPECT_EQ(Read("FR_One/LB_Free"), "免费 2 次");
    EXPECT_EQ(Read("FR_ManyTimes/LB_Free"), "免费 0 次");
}

TEST_F(RewardsJourney, APaidPurchaseCostsWhatItsLabelSays)
{
    StartAsVeteran();
    // Written to the server's player, so the restart is needed for the client to log in with the
    // new level.
    OnServer([](Player& him) { him.Set("VIPLevelNew", 1); });
    Restart();
    PlayerWallet& player = PlayerWallet::Instance();
    const int64_t gold = player.Money, diamonds = player.RmbDiamond;
    UI_TipsResources::Show(2);
    Tap("FR_List/FR_ListPrefab");
    EXPECT_EQ(Read("FR_ManyTimes/FR_Cost"), "40"); // two free ones and the first that is paid
    Tap("FR_ManyTimes/BT_Okay");
    Tap("UI_Get/SP_BgMask");
    // Three purchases in one tap: 90000 gold, against 60000 for two in the test before. Only the
    // third is paid, and the 40 on the label must be what is taken.
    EXPECT_EQ(player.Money, gold + 90000);
    EXPECT_EQ(player.RmbDiamond, diamonds - 40);
    EXPECT_FALSE(Shows("FR_ListPrefab/SP_Notice"));
}

TEST_F(RewardsJourney, EachRewardHasACellAndFiveMakeAPage)
{
    StartAsVeteran();
    // Twelve rewards, all alike, make pages of 5, 5 and 2. What counts is the number of cells, so
    // equal rewards must not be merged into one.
    UI_Get::Instance()->ShowReward(UI_Get::Rewards(12, { .item_id = 80003, .num = 5 }));
    for (const int cells : { 5, 5, 2 }) {
        Wait(1);
        // The tap on a cell must leave the page as it is; the tap on the mask turns it, and after
        // the last page closes the frame.
        Tap("UI_Get/Grid/[0]");
        EXPECT_EQ(Count("UI_Get/Grid/LB_Num"), cells) << "a tap on a cell only shows its tip";
        Tap("UI_Get/SP_BgMask");
    }
    Wait(1);
    EXPECT_FALSE(Shows("UI_Get"));
}

TEST_F(RewardsJourney, ShortagesOfStaminaAndDiamondsLeadOnAndBack)
{
    StartAsVeteran();
    const int stamina = PlayerHome::Instance().vitCount;
    // One more than he has fails and opens the offer that the tap below accepts.
    EXPECT_FALSE(Kit::CanPay({ Kit::kStamina, stamina + 1 }));
    Tap("BT_Okay");
    // The 60 arrive with the answer, so the test waits for the value itself.
    WaitUntil("the stamina", [&] { return PlayerHome::Instance().vitCount == stamina + 60; });
    GoHome();

    EXPECT_FALSE(Kit::CanPay({ Kit::kDiamonds, PlayerWallet::Instance().RmbDiamond + 1 }));
    Wait(1);
    Tap("Fr_OkayCancel/BT_Okay");
    // Diamonds cannot be topped up in a dialog, so this shortage leads to another screen, and the
    // way back must end at home.
    EXPECT_EQ(Top(), UIID_Event);
    Wait(1);
    Shot("short-of-diamonds");
    Tap("UI_Event/BT_Back");
    WaitUntil("home", [&] { return Top() == UIID_Main; });
}

TEST_F(RewardsJourney, TheGuideOpensOnWhatIsMissingAndLeadsThere)
{
    StartAsVeteran();
    auto param = MakePtr<HowOpenParam>();
    // The type passed in decides which row is selected when the guide opens.
    param->type = HowType::RoleTalent;
    Open(UIID_How, param);
    Wait(1);
    Shot("how");
    EXPECT_EQ(Read("FR_List/SP_Selected"), "天赋币");
    Tap("BT_BestGo");
    EXPECT_EQ(Top(), UIID_StageNew);
}

TEST_F(RewardsJourney, TheGuideLeavesOutWhatIsLocked)
{
    StartAsNewcomer();
    auto param = MakePtr<HowOpenParam>();
    param->type = HowType::TrialCoin;
    Open(UIID_How, param);
    // The trial coin asked for is locked for a newcomer, so the selection falls on another row and
    // the coin is not listed.
    EXPECT_EQ(Read("FR_List/SP_Selected"), "经验");
    EXPECT_FALSE(Says("试炼币"));
    EXPECT_EQ(Count("FR_Method/LB_Des"), 3) << "sweeping is always listed";
}

TEST_F(RewardsJourney, AWonChestWaitsAndOpensCardByCard)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        // Empties the four chest slots and their times, so the award finds a place and the chest
        // is the one at index 0.
        him.Set("chest_id_data_str", "0,0,0,0");
        him.Set("chest_time_data_str", "0,0,0,0");
        EXPECT_TRUE(UnitChests::Award(him, 1003));
    });
    // Adds up the pieces of animals and boards alike, because the cards of a chest may go to
    // either. It reads live data, so a second call after the chest gives the gain.
    const auto pieces = [] {
        int sum = 0;
        for (const auto& [type, animal] : PlayerUnits::Instance()._newActorDic) {
            sum += animal->pieceCount;
        }
        for (const auto& [type, board] : PlayerUnits::Instance()._newBoardDic) {
            sum += board->pieceCount;
        }
        return sum;
    };
    const int before = pieces();
    Tap("BT_Wait");
    Tap("BT_Unlock");
    // Read only after the unlocking has begun, since that sets the end; it is kept to measure what
    // the item takes off.
    const int64_t end = PlayerShops::Instance().UnitChestFinishedTimeDataList[0];
    Tap("BT_Openning");
    Tap("BT_UseItem");
    // One item moves the end forward by exactly ten minutes, compared in ticks.
    EXPECT_EQ(PlayerShops::Instance().UnitChestFinishedTimeDataList[0], DateTime(end).AddMinutes(-10).Ticks());
    Tap("Fr_OpenChest/BT_Close");
    MoveClock(TimeSpan::FromSeconds(9 * 3600));
    Tap("BT_Opened");
    // Goes on until the summary appears. The limit of 8 ends the loop if it does not, and the tap
    // that follows then fails instead of the test hanging.
    for (int card = 0; !Shows("FR_1xSum") && card < 8; ++card) {
        WaitFor("LB_Tip");
        Shot("chest-card-" + ToText(card));
        TapAt({ 0, 0 });
    }
    Tap("收下");
    // 2 + 6 + 20 makes 28, and the tolerance lets 26 to 30 pass.
    EXPECT_NEAR(pieces() - before, 2 + 6 + 20, 2) << "as the shop says of it";
    EXPECT_EQ(Count("BT_Opened"), 0);
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(RewardsJourney, TheLastLevelIsReachedAndSaysSo)
{
    constexpr int kMoreThanAll = 1000000, kLast = 100;
    StartAsVeteran();
    OnServer([](Player& him) { Rewards::Give(him, { { Rewards::kExperience, kMoreThanAll } }); });
    Settle();
    EXPECT_EQ(PlayerLevel::Instance().Level, kLast);
    // The experience stays while the level is put back to 98, so the restart has to work the level
    // out again from it.
    OnServer([](Player& him) { him.Set("level", kLast - 2); }); // as older saves have it
    Restart();
    EXPECT_EQ(PlayerLevel::Instance().Level, kLast);
    EXPECT_EQ(Read("FR_Head/LB_Exp"), "已满级");
    // CurrentLevel lags one behind Level, 99 against 100, and the last level must be announced
    // like any other.
    PlayerLevel::Instance().CurrentLevel = kLast - 1; // reached in a fight
    EXPECT_TRUE(Util::CheckLevelup());
}

TEST_F(RewardsJourney, ResultsWaitTheirTurnAndRecruitsArePaged)
{
    StartAsVeteran();
    // Both results are pushed at once; the second must wait until the first has been closed.
    OnServer([](Player& him) {
        const auto animals
            = [](const Rewards::Items& items) { return Rewards::Listed(items, "animal_type_id", "animal_count"); };
        him.Push(2130,
            { { "Children_1", animals({ { 10019, 1 }, { 20001, 1 } }) },
                { "Children_3", Rewards::Listed({ { 10011, 5 } }) }, { "money", 5000 }, { "awardRate", 3 },
                { "isDouble", 1 }, { "chestID", 1004 } });
        // 11 and 2 recruits make 13, which the pages below show as 10 and 3.
        him.Push(2130, { { "Children_1", animals({ { 10001, 11 }, { 20019, 2 } }) }, { "multiple", 4 } });
    });
    WaitFor("LB_Tip");
    Shot("chest-rare");
    Tap("跳过");
    Wait(1);
    Shot("chest-summary");
    EXPECT_EQ(Count("LB_Hero"), 1);
    EXPECT_TRUE(Says("x5000"));
    // Switched on before the second result opens, whose page has to offer the button tapped below.
    GameDefines::OPEN_SHARE = true;
    Tap("收下");
    Tap("跳过");
    Wait(1.5f);
    Shot("chest-recruits");
    EXPECT_EQ(Count("FR_Pop"), 10);
    Tap("下一页");
    EXPECT_EQ(Count("FR_Pop"), 3);
    bool shared = false;
    // Stands in for the phone's share call and notes whether the picture named by the second
    // argument could be read at that moment. The flag is captured by reference, so it must live
    // until the wait below is over.
    Phone::Instance().Answer("NativeShare", [&](const Phone::Arguments& share) {
        shared = Files::Read(share.at(1)).has_value();
        return std::string();
    });
    Tap("BT_Share");
    WaitUntil("the picture for the phone", [&] { return shared; });
    Tap("收下");
    EXPECT_EQ(Top(), UIID_Main);
}

TEST_F(RewardsJourney, ResultsThatWaitOutliveTheirScreen)
{
    StartAsVeteran();
    // Different sums tell the two results apart: x700 can only come from the second.
    OnServer([](Player& him) {
        for (const int money : { 600, 700 }) {
            him.Push(2130, { { "Children_3", Rewards::Listed({ { 10011, 5 } }) }, { "money", money } });
        }
    });
    WaitFor("LB_Tip");
    // Closes the screen while the first result is still on its cards; the second must come up all
    // the same.
    UIFactory::Instance().PopTopUI();
    Tap("跳过");
    Wait(1);
    EXPECT_TRUE(Says("x700"));
    UIFactory::Instance().PopTopUI();
    // Closing takes a moment, so its text can still be read right after the call and is gone with
    // the page a second later.
    EXPECT_TRUE(Says("x700")) << "it darkens with its page";
    Wait(1);
    EXPECT_EQ(Top(), UIID_Main);
    // Here the results come one by one, each sent after the last was closed. A closed panel is
    // used again, so nothing of an interrupted card may remain on it.
    for (const int money : { 800, 900 }) { // each closes on its first card
        OnServer([=](Player& him) {
            him.Push(2130, { { "Children_3", Rewards::Listed({ { 10011, 5 } }) }, { "money", money } });
        });
        WaitFor("LB_Tip");
        UIFactory::Instance().PopTopUI();
        Wait(1);
        // Looks into the panel itself, because it is no longer the top screen but can still be
        // fetched.
        EXPECT_FALSE(View(UIFactory::Instance().GetUiPanel(UIID_ChestGet)->GetNode())["FR_Reveal"].Shown());
    }
}

TEST_F(RewardsJourney, NewsOfARedPacketLeavesTheResultsThatWaitOnTop)
{
    StartAsVeteran();
    PlayerScores::Instance().SumWin = 7;
    const ActionParam packet { { "content", "x" }, { "type", static_cast<int>(WorldTalkType::RedPacket) },
        { "roleName", "Bob" }, { "role_id", 501 }, { "needFloatWorld", 1 } };
    OnServer([&](Player& him) {
        for (const int money : { 600, 700 }) {
            him.Push(2130, { { "Children_3", Rewards::Listed({ { 10011, 5 } }) }, { "money", money } });
        }
        // Sent behind the two results, so the news arrives while the chest screen is open.
        him.Push(2038, { { "Children_1", ActionParam::List { packet } } });
    });
    WaitFor("LB_Tip");
    Tap("Bob发了一个红包！");
    Wait(1);
    // The tap on the news must not put another screen above the chest, and the second result must
    // still follow.
    EXPECT_EQ(Top(), UIID_ChestGet);
    Tap("跳过");
    Wait(1);
    EXPECT_TRUE(Says("x700"));
}

TEST_F(RewardsJourney, AChestOffersACardUntilItIsBought)
{
    StartAsVeteran();
    OnServer(
        [](Player& him) { him.Push(2130, { { "Children_3", Rewards::Listed({ { 10011, 5 } }) }, { "money", 600 } }); });
    Tap("跳过");
    Tap("BT_BattleVip");
    Tap("支付");
    Wait(2);
    // After the payment the player is back at the same summary, now without the offer he has
    // taken.
    EXPECT_EQ(Top(), UIID_ChestGet);
    EXPECT_FALSE(Shows("BT_BattleVip"));
}

TEST_F(RewardsJourney, CelebrationsFollowEachOther)
{
    StartAsNewcomer();
    GameDefines::OPEN_SHARE = true;
    // Experience for a level and a head frame come from the server, the guild level and the
    // achievement from opens in the client. Four celebrations are thus asked for before the first
    // is closed, and they must show in that order.
    OnServer([](Player& him) {
        Rewards::Give(him, { { Rewards::kExperience, 80 } });
        him.Push(2088, { { "url_short", "http://localhost/s" } });
        him.Push(2066, { { "Children_1", ActionParam::List { { { "id", 1025 } } } }, { "show_gain", 1 } });
    });
    auto guild = MakePtr<LevelUpOpenParam>();
    guild->showType = 9;
    guild->grade_before = 2;
    guild->grade_after = 3;
    Open(UIID_LevelUp, guild);
    auto achieved = MakePtr<AchieveFinishOpenParam>();
    achieved->AchieveName = "剪绳高手";
    achieved->AchieveIcon = "icon-cup";
    Open(UIID_LevelUp, achieved);
    Wait(4);
    Shot("level-up");
    // Compared with the player's own level, because the guild's level uses the same label further
    // down.
    EXPECT_EQ(Read("LB_LevelNow"), ToText(PlayerLevel::Instance().Level));
    Tap("BT_OK");
    Wait(1);
    Shot("head-frame");
    EXPECT_TRUE(Says("获得头像框"));
    TapAt({ 0, 0 });
    Wait(2);
    Shot("guild-level");
    // The label now has the guild's grade_after, so this is the next celebration and not the first
    // one again.
    EXPECT_EQ(Read("LB_LevelNow"), "3");
    Tap("BT_OK");
    Wait(1);
    Shot("achievement");
    EXPECT_TRUE(Shows("TextureQR"));
    auto unlock = MakePtr<LevelUpOpenParam>();
    unlock->showType = 5;
    // Opened while the achievement is still on screen, so it has to wait for the tap that closes
    // that one.
    Open(UIID_LevelUp, unlock);
    Tap("BT_OK");
    Wait(1);
    Shot("unlock");
    EXPECT_TRUE(Says("有新东西"));
    Tap("BT_OK");
    EXPECT_EQ(Top(), UIID_Main);
    // The switch is global and outlives the test, so it is put back.
    GameDefines::OPEN_SHARE = false;
}

TEST_F(RewardsJourney, TheSharedFormationHangsOnTheDrawnTree)
{
    StartAsVeteran();
    // The frame is shown without opening the tips page around it, and the same one is filled again
    // for each case.
    const View frame = Kit::PageNode(UI_Tips::Instance()->GetNode(), "BananaModeShow").Show();
    // "2312;0" must lead to the third tree, "0" and "2319" to the first. The text on failure is
    // the drawn string, which names the case.
    for (const auto& [drawn, tree] :
        { std::pair { "2312;0", "FR_Tree_3" }, { "0", "FR_Tree_1" }, { "2319", "FR_Tree_1" } }) {
        PlayerUnits::Instance().LastRandomFormation = drawn;
        BananaModeShow::FillInTree(frame);
        EXPECT_TRUE(frame[tree].Shown()) << drawn;
    }
}

TEST_F(RewardsJourney, OnlyAMarkedAccountHasTheGameMastersStrip)
{
    StartAsVeteran();
    const int64_t gold = PlayerWallet::Instance().Money;
    // Sent by an account without the mark. The gold was noted before this, so the sum at the end
    // also shows that the command gave nothing here.
    NetManager::RequstGM(Format("money;{0}", PlayerProfile::Instance().ID));
    Settle();
    EXPECT_FALSE(Shows("FR_FastButtonList"));
    OnServer([](Player& him) { him.Set("gameMaster", 1); });
    // The mark is set on the server, and the strip appears once the client has logged in again.
    Restart();
    Wait(2);
    Tap("FR_FastButtonList/BT_money");
    Shot("game-master");
    EXPECT_EQ(PlayerWallet::Instance().Money, gold + 100000);
}

TEST_F(RewardsJourney, AGuestsCodeIsPhotographedForHim)
{
    StartAsVeteran();
    Wait(2);
    std::string saved;
    // Takes the place of the phone's saving and keeps the file name, which also ends the wait
    // below.
    Phone::Instance().Answer("savePng", [&](const Phone::Arguments& name) { return saved = name.at(0); });
    UI_Tips::Instance()->ShowGuestIDScreenShot();
    // The comparison holds because the code is the same each time it is asked for.
    EXPECT_EQ(Read("FR_GuestPrintScreen/LB_Code"), NetHelper::GenerateGUID());
    Shot("guest-code");
    WaitUntil("the photo", [&] { return !saved.empty(); });
    EXPECT_FALSE(Shows("FR_GuestPrintScreen"));
    // The name comes without folder or ending, so both are added to find the picture itself.
    EXPECT_TRUE(Files::Read(Files::DataRoot() + "/" + saved + ".png"));
}

TEST_F(RewardsJourney, TheOverlaysSmallFramesComeAndGo)
{
    StartAsVeteran();
    Wait(2);
    UI_Tips& tips = *UI_Tips::Instance();
    // Each callback adds its word, so the one string checked below shows which were called, how
    // often and in what order.
    std::string heard;
    tips.ShowIntroPanel(EIntroDes::chest_des, [&] { heard += "help "; });
    Wait(1);
    Shot("help");
    // Neither a drag nor a tap on the text may close the help, as both are needed for reading it;
    // only the button does.
    DragAt({}, { 0, 60 });
    EXPECT_TRUE(Shows("LB_IntroDes"));
    TapAt({}); // on its words
    EXPECT_TRUE(Shows("LB_IntroDes"));
    Tap("FR_Cover/BT_Close");
    // The choice to ignore calls the second callback and then the third, which gives "no closed"
    // and leaves "yes" out.
    Util::ShowNewBeeYesNo(
        "有新的关卡等着你", [&] { heard += "yes "; }, [&] { heard += "no "; }, [&] { heard += "closed "; });
    Wait(1);
    Shot("rabbit");
    Tap("忽略");
    tips.ChoosePayWay([&] { heard += "wechat"; }, {});
    Tap("BT_Wechat");
    EXPECT_EQ(heard, "help no closed wechat");

    tips.SendHorseRaceLamp("咩咩抽到了一位英雄", 0, false);
    tips.ShowFightPowerChange(1200, 1300, false);
    Wait(2);
    Shot("floaters");
    EXPECT_TRUE(Says("抽到了"));
    EXPECT_EQ(Read("FR_Banner/LB_Power"), "1300");
    // Adds 80 to the experience, and the label must then begin with 80: the veteran stands at the
    // very start of his level.
    NetManager::ReceivePlayerExp(PlayerLevel::Instance().Exp + 80); // as after a duel
    Open(PackView);
    EXPECT_FALSE(Shows("FR_Banner")) << "it has left with the screen below it";
    EXPECT_TRUE(Read("FR_Level/LB_EXP").starts_with("80 / "));
    Tap("FR_Level");
    EXPECT_EQ(Read("LB_Des_3"), "0/690");
    GoHome();
    Wait(3);
    EXPECT_FALSE(Shows("LB_Des_3"));
    // The strip runs on over the changes of screen; it must be gone before the next messages are
    // sent, or they would be mixed up with it.
    WaitUntil("the end of the strip", [&] { return !Says("抽到了"); }, 30);
    tips.SendHorseRaceLamp("第一条", 0, false);
    // Sent right behind the first one, so it has to be kept until its turn and not dropped.
    tips.SendHorseRaceLamp("来晚的一条", 20, false);
    WaitUntil("the late message", [&] { return Says("来晚的"); }, 25);
}
