/*
 * Plays message boxes, purchase frames, rewards, level-ups, the loading curtain and the black fade
 * against the game's real screens. A test asks UI_Tips, UI_Get, Util or the server's Push for
 * something, lets time pass, touches the result and reads labels and visibility by path. Time
 * stands still except in Step and in the helpers that call it, so the seconds between two calls
 * are part of what is tested. TestClient sets the managers up and takes them down around each
 * test, but values changed in GameDefines or in the language are put back by the test itself.
 */
#include "engine/widget/DepthGroup.h"
#include "screens/account/UI_Get.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"
#include "ui/framework/UIFactory.h"
#include "util/Messages.h"

class TipsTest : public TestClient { };

// Both boxes carry the same two callbacks, so one yes and one no at the end mean that each click
// ran a single callback and that the second box didn't repeat the first one's answer.
TEST_F(TipsTest, MessageBoxAnswersOnce)
{
    int yes = 0, no = 0;
    const auto ask = [&] {
        Util::ShowMessageYesNo(
            TipType::OkayAndCancel, "走吗？", {}, Callback<>([&] { ++yes; }), {}, Callback<>([&] { ++no; }));
        Step(0.3f); // a touch that opened it can't close it too
    };
    ask();
    EXPECT_TRUE(Text("UI_Tips/AN_CENTER/Fr_OkayCancel/LB_Content").ends_with("走吗？"));
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Okay");
    EXPECT_FALSE(Visible("UI_Tips/AN_CENTER/Fr_OkayCancel"));
    ask();
    Click("UI_Tips/AN_CENTER/Fr_OkayCancel/BT_Cancel");
    EXPECT_EQ(yes, 1);
    EXPECT_EQ(no, 1);
}

/// A box that an answer opens stays open.
TEST_F(TipsTest, AnAnswerMayAskTheNextQuestion)
{
    // The second box is asked for inside the first one's answer, while that click is still being
    // handled, and both use Fr_Okay. Hiding the frame after the callback had run would take the
    // new question away with it.
    Util::ShowMessageYesNo(TipType::Okay, "一", {}, Callback<>([] { Util::ShowMessageYesNo(TipType::Okay, "二"); }));
    Step(0.6f);
    Click("UI_Tips/AN_CENTER/Fr_Okay/BT_Okay");
    EXPECT_TRUE(Visible("UI_Tips/AN_CENTER/Fr_Okay"));
    EXPECT_TRUE(Text("UI_Tips/AN_CENTER/Fr_Okay/LB_Content").ends_with("二"));
}

TEST_F(TipsTest, CountsStayWithinWhatCanBePaid)
{
    int bought = 0;
    MeetPlayer();
    // 100 coins at 30 each pay for 3: that costs 90, and a fourth would make it 120. So Max gives
    // 3 and Add leaves it there, while Minus stops at 1.
    UI_Tips::Instance()->ShowItemBuyParent({ .itemId = 80001, .itemCount = 1, .onePrice = 30, .coins = 100 },
        Callback<int>([&](int count) { bought = count; }));
    Step(0.1f);
    const std::string frame = "UI_Tips/AN_CENTER/FR_ItemBuyDeal(Clone)/";
    Click(frame + "FR_Buy/BT_Minus");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Input"), "1");
    Click(frame + "FR_Buy/BT_Max");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Input"), "3");
    Click(frame + "FR_Buy/BT_Add");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Input"), "3");
    Click(frame + "BT_Okay");
    EXPECT_EQ(bought, 3);
    UI_Tips::Instance()->ShowItemBuyParent({ .itemId = 80001, .itemCount = 1, .onePrice = 1, .coins = 12000 }, {});
    Step(0.1f);
    Click(frame + "FR_Buy/BT_Max");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Input"), "12000") << "the field reads it again";
}

TEST_F(TipsTest, RewardsComeFiveAtATime)
{
    MeetPlayer();
    UI_Get::Rewards rewards;
    for (const int item : { 80001, 80002, 80003, 80010, 80020, 80057, 81142 }) {
        rewards.push_back({ .item_id = item, .num = 5 });
    }
    UI_Get::Instance()->ShowReward(rewards);
    Step(3);
    EXPECT_TRUE(Visible("UI_Get"));
    // CurrentData is what still waits: 7 rewards less the 5 on show leave 2. The first tap brings
    // those two and the second closes the screen.
    EXPECT_EQ(UI_Get::Instance()->CurrentData().size(), 2U);
    Tap({ 0, -320 });
    Step(3);
    EXPECT_TRUE(Visible("UI_Get"));
    Tap({ 0, -320 });
    Step(1);
    EXPECT_FALSE(Visible("UI_Get"));
}

TEST_F(TipsTest, EachOfSeveralLevelsIsConfirmedByItself)
{
    const std::string frame = "UI_Tips/AN_CENTER/FR_LevelUp(Clone)/LevelUp/";
    MeetPlayer(8);
    PlayerData::Instance().CurrentLevel = 5;
    UI_Tips::Instance()->ShowLevelUp();
    Step(1);
    // With the tap's own 0.42 s the first check comes 1.42 s after the start. The grid is there by
    // 3.02 s and the button by 5.02 s, so this early tap confirms nothing.
    Tap({ 0, 0 });
    EXPECT_FALSE(Visible(frame + "UnlockScrollView/Grid"));
    Step(1.6f);
    EXPECT_TRUE(Visible(frame + "UnlockScrollView/Grid"));
    EXPECT_FALSE(Visible(frame + "BT_OK")) << "it doesn't count yet";
    Step(2);
    const std::string powers[] = { "275 → 428", "322 → 428", "373 → 428" };
    // Only the left side moves on with each click: 5 to 8 with 275 → 428, then 6 to 8 with 322 →
    // 428, then 7 to 8 with 373 → 428.
    for (int level = 5; level < 8; ++level) {
        EXPECT_EQ(Text(frame + "FR_Level_Last/LB_LevelLast"), ToText(level));
        EXPECT_EQ(Text(frame + "FR_Level_Now/LB_LevelNow"), "8");
        EXPECT_EQ(Text(frame + "FR_TeamAttack/LV_Value"), "进攻 " + powers[level - 5]);
        EXPECT_EQ(Text(frame + "FR_TeamDefence/LV_Value"), "防守 " + powers[level - 5]);
        Click(frame + "BT_OK");
    }
    EXPECT_FALSE(Visible(frame + "BT_OK"));
    EXPECT_EQ(PlayerData::Instance().CurrentLevel, 8);
}

TEST_F(TipsTest, OutsideABattleTheLastOfSeveralLevelsIsTold)
{
    constexpr int kLevel = 2072;
    const std::string frame = "UI_LevelUp/an_center/FR_Shows/PlayerLevelShow/FR_Board/LevelUp/";
    MeetPlayer(5);
    PlayerData::Instance().CurrentLevel = 5;
    // A jump from 5 to 8 makes one box here, 7 to 8, and a single click ends it, where the box of
    // UI_Tips goes through 5, 6 and 7.
    Push(kLevel, { { "level", 8 } });
    Step(6);
    EXPECT_EQ(Text(frame + "FR_Level_Last/LB_LevelLast"), "7");
    EXPECT_EQ(Text(frame + "FR_Level_Now/LB_LevelNow"), "8");
    Click(frame + "BT_OK");
    EXPECT_FALSE(Visible(frame + "BT_OK"));
}

TEST_F(TipsTest, ALockHoldsRewardsBack)
{
    UI_Get& rewards = *UI_Get::Instance();
    rewards.Lock();
    // No frame runs between these calls, so the reward is kept while locked and UnLock itself
    // opens the screen.
    rewards.ShowReward(80001, 5);
    EXPECT_FALSE(Visible("UI_Get"));
    rewards.UnLock();
    EXPECT_TRUE(Visible("UI_Get"));
}

TEST_F(TipsTest, TheCurtainOfASecondSceneChangeStays)
{
    const auto blocks = [] { return Input::HitAt({}) == Maybe<Node>(At("UI_Tips/AN_CENTER/FR_Loading")); };
    UI_Tips& tips = *UI_Tips::Instance();
    tips.PlayLoadingAnimation();
    tips.CloseLoadingAnimation();
    Step(1);
    tips.PlayLoadingAnimation();
    // A closing is over within 2.1 s, as the end of this test shows. Here 1 + 1.5 = 2.5 s have
    // passed since the first one began, so if it were still running it would have lifted the
    // second curtain by now.
    Step(1.5f);
    EXPECT_TRUE(blocks());
    tips.CloseLoadingAnimation();
    Step(1.9f);
    EXPECT_TRUE(blocks());
    Step(0.2f);
    EXPECT_FALSE(blocks()) << "the clouds are gone";
}

TEST_F(TipsTest, TheCloudsHideTheOldSceneBeforeItGoesAtEachChange)
{
    constexpr float kUntilItGoes = 0.5f;
    UI_Tips& tips = *UI_Tips::Instance();
    for (int change = 0; change < 5; ++change) { // in two pictures by turns of chance
        tips.PlayLoadingAnimation();
        Step(0.1f + kUntilItGoes);
        const std::string shown = Visible("UI_Tips/AN_CENTER/FR_Loading/0") ? "0" : "1";
        EXPECT_EQ(At("UI_Tips/AN_CENTER/FR_Loading/" + shown + "/part2").Get<DepthGroup>()->Alpha(), 1);
        // The closing gets its full 2.1 s, so that each round starts without a curtain.
        tips.CloseLoadingAnimation();
        Step(2.1f);
    }
}

TEST_F(TipsTest, OnlyTheLastFadeActs)
{
    std::string acted;
    UI_Tips::Instance()->ShowBlackAlphaTransition(0.6f, [&] { acted += "first"; });
    Step(0.2f);
    // The first fade would end 0.4 s after this call. The mask still being there after 0.5 s shows
    // that the old end doesn't hide it; after 0.7 s the second fade is over too.
    UI_Tips::Instance()->ShowBlackAlphaTransition(0.6f, [&] { acted += "second"; });
    Step(0.5f);
    EXPECT_EQ(acted, "second");
    EXPECT_TRUE(Visible("UI_Tips/AN_CENTER/SP_BlackMask"));
    Step(0.2f);
    EXPECT_FALSE(Visible("UI_Tips/AN_CENTER/SP_BlackMask"));
}

TEST_F(TipsTest, NothingGoesDarkBehindTheLoadingScreen)
{
    bool acted = false;
    UI_Tips::Instance()->PlayLoadingAnimation();
    UI_Tips::Instance()->CloseLoadingAnimation();
    Step(1);
    // The curtain is still closing, so there is nothing to darken: the action runs inside the
    // call, before any frame, and no mask appears.
    UI_Tips::Instance()->ShowBlackAlphaTransition(0.6f, [&] { acted = true; });
    EXPECT_TRUE(acted);
    EXPECT_FALSE(Visible("UI_Tips/AN_CENTER/SP_BlackMask"));
    Step(0.6f); // the clouds are gone
    LoginCover::Cover(true);
    UI_Tips::Instance()->ShowBlackAlphaTransition(0.6f, {});
    EXPECT_FALSE(Visible("UI_Tips/AN_CENTER/SP_BlackMask"));
    LoginCover::Cover(false);
    Step(2);
    UI_Tips::Instance()->ShowBlackAlphaTransition(0.6f, {});
    EXPECT_TRUE(Visible("UI_Tips/AN_CENTER/SP_BlackMask"));
}

TEST_F(TipsTest, NothingGoesDarkForAScreenThatAnotherOneCoversAtOnce)
{
    const auto goesDark = [] { return Visible("UI_Tips/AN_CENTER/SP_BlackMask"); };
    // Pushed directly, since Open would let a second pass between the two screens and the first
    // would no longer be covered at once.
    UIFactory::Instance().PushGamePanel(UIID_DailyWins);
    UIFactory::Instance().PushGamePanel(UIID_Mail);
    Step(0.1f);
    EXPECT_FALSE(goesDark());
    UIFactory::Instance().PopGamePanel(UIID_Mail);
    Step(1);
    EXPECT_TRUE(Visible("UI_DailyWins"));
    EXPECT_EQ(At("UI_DailyWins").Get<DepthGroup>()->Alpha(), 1);
    // The counterpart: a screen opened alone does bring the mask, so the check above can fail.
    UIFactory::Instance().PushGamePanel(UIID_Piggy);
    Step(0.1f);
    EXPECT_TRUE(goesDark());
}

TEST_F(TipsTest, EachBattleOfTheCityWarCostsMore)
{
    const std::string frame = "UI_Tips/AN_CENTER/FR_GVGItemBuyDeal(Clone)/";
    const auto before = std::exchange(GameDefines::GVGBattlePriceList, { 20, 40, 80 });
    // 100 diamonds pay for two battles, 20 + 40 = 60; the third would bring the sum to 140.
    PlayerData::Instance().RmbDiamond = 100;
    UI_Tips::Instance()->RefreshBattleBuy();
    Step();
    Click(frame + "FR_Buy/BT_Max");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Input"), "2");
    EXPECT_EQ(Text(frame + "FR_Buy/LB_Count"), "60");
    GameDefines::GVGBattlePriceList = before;
}

TEST_F(TipsTest, ANewLanguageChangesTheLayoutsWordsOnly)
{
    const std::string box = "UI_Tips/AN_CENTER/Fr_Input/";
    Util::ShowMessageYesNo(TipType::Input, "码？", "走");
    Util::SetLanguage(static_cast<int>(LanguageType::ENGLISH));
    // The layout's words are written anew while the language is English, and the language goes
    // back before the checks. Cancel comes from the layout and turns English; 走 was given by the
    // caller and has to stay.
    UI_Tips::Instance()->ResetObj();
    Util::SetLanguage(static_cast<int>(LanguageType::中文简体));
    EXPECT_EQ(Text(box + "BT_Cancel/Label"), "Cancel");
    EXPECT_EQ(Text(box + "BT_Okay/Label"), "走");
}

TEST_F(TipsTest, TheLoginsCoverHasItsWordsThoughTheyCameAfterIt)
{
    const std::string cover = "UI_Tips/AN_CENTER/LoginAnimation";
    // The label starts with bare digits in place of words, and PlayLoginAni has to replace them.
    At(cover + "/LB_Content").Get<Label>()->SetText("812020");
    UI_Tips::Instance()->PlayLoginAni();
    EXPECT_TRUE(Visible(cover));
    EXPECT_EQ(Text(cover + "/LB_Content"), "正在爬绳子进游戏……");
}
