/*
 * Plays the dice board by tapping its buttons, then compares what is on the screen with the
 * player's data. The helpers of the fixture are the steps of one turn: open the board, wait until
 * the walk has ended, tap through the rewards. RollOnto joins these steps to reach a chosen
 * square, and returns with that square's game still open, so a test goes on from there. Coins and
 * dice are read before the tap that changes them, since the tests check differences and not
 * totals.
 */
#include "core/player/PlayerBag.h"
#include "core/player/PlayerEvents.h"
#include "engine/input/ClickListener.h"
#include "engine/object/Node.h"
#include "standin/Rewards.h"
#include "standin/events/dice/DiceFigure.h"
#include "tests/journey/tour/TourHint.h"

const TourHint kDiceHint(UUID_Zillionaire, { .day = 52 });
const TourHint kDiceShopHint(UUID_ZillionaireShop, { .day = 52 });

class DiceJourney : public Journey {
protected:
    // Adds up the three kinds, so that a test can expect two more coins whatever kind the game
    // pays them in.
    static int CatCoins()
    {
        return PlayerBag::Instance().GoldCatCoin() + PlayerBag::Instance().SilverCatCoin()
            + PlayerBag::Instance().CopperCatCoin();
    }

    void OpenBoard()
    {
        StartAsVeteran({ .day = 52 });
        Tap("BT_Forest");
    }
    void AwaitArrival()
    {
        // A walk can end in a reward, in the hand game or in a question, so whichever of the three
        // comes first will do.
        WaitUntil(
            "the end of the walk",
            [&] { return Shows("UI_Get/LB_Num") || Shows("FR_Mora/FR_PK") || Shows("LB_Question"); }, 20);
    }
    void TakeRewards()
    {
        WaitFor("UI_Get/LB_Num");
        constexpr int kMostPages = 3;
        Wait(1);
        // Stops as soon as the display is gone, after one page or two. A display that is still
        // there after the third tap is left alone, without a failure.
        for (int page = 0; page < kMostPages && Shows("UI_Get/LB_Num"); ++page) {
            TapAt({ 0, -240 });
            Wait(1.5f);
        }
    }
    void ExpectFigureOnItsSquare()
    {
        // A start point of 0 is drawn on square 16: for 0 the figure is compared with Grid_16, for
        // 5 with Grid_5.
        const int square = PlayerEvents::Instance().DiceStartPoint == 0 ? 16 : PlayerEvents::Instance().DiceStartPoint;
        const Vec2 off = At("people").WorldPosition() - At(Format("Grid_{0}", square)).WorldPosition();
        // The distances along both axes are added, and may come to less than one unit together;
        // this leaves room for rounding but not for a neighbouring square.
        EXPECT_LT(std::abs(off.x) + std::abs(off.y), 1) << square;
    }
    /// Sets the figure down three squares before a game until a roll ends there.
    void RollOnto(int square)
    {
        // Only a roll of three ends on the wanted square: for 12 the figure starts from 9, for 4
        // from 1. After another roll its rewards are taken and the figure is set back. The square
        // must be 3 or more, or the start would be negative.
        for (int tries = 0; tries < 40; ++tries) {
            OnServer([=](Player& him) {
                him.State<DiceFigure>().square = square - 3;
                // The square is set in the server's state and also sent out as a message, so that
                // the roll starts from the same place on both sides.
                him.Push(5047, { { "step", square - 3 } });
            });
            Tap("BT_One");
            AwaitArrival();
            if (PlayerEvents::Instance().DiceStartPoint == square) {
                // Returns before TakeRewards, because the caller wants to play the game that has
                // just opened.
                return;
            }
            TakeRewards();
        }
        // FAIL returns from this helper only, which is also why the helper must be void.
        FAIL() << "never rolled a three";
    }
};

TEST_F(DiceJourney, TheFigureWalksToWhereTheServerPutItAlsoAfterARefusal)
{
    OpenBoard();
    ExpectFigureOnItsSquare();
    Shot("dice-board");
    const int dice = PlayerBag::Instance().DiceCoin();
    Refuse(5046);
    Tap("BT_Ten");
    // A refused roll must start no walk, so there is nothing to skip, and must cost no dice.
    EXPECT_FALSE(Shows("BT_QuickPlay"));
    EXPECT_EQ(PlayerBag::Instance().DiceCoin(), dice);
    AnswerAgain();

    Tap("BT_Ten");
    Wait(1.2f);
    Shot("dice-ten");
    EXPECT_LT(PlayerBag::Instance().DiceCoin(), dice);
    Tap("SP_BackIcon");
    // Going back in the middle of the walk must not leave the board.
    EXPECT_EQ(Top(), UUID_Zillionaire);
    Wait(1);
    Tap("BT_QuickPlay");
    WaitFor("UI_Get/LB_Num", 2);
    TakeRewards();
    ExpectFigureOnItsSquare();
    // After a restart no walk has moved the figure, so its place comes from the square that was
    // kept.
    Restart();
    Tap("BT_Forest");
    ExpectFigureOnItsSquare();
}

TEST_F(DiceJourney, AHeldSquareTellsWhatItIs)
{
    OpenBoard();
    for (const auto& [square, tip] : { std::pair { 5, "FR_Info/FR_Normal" }, { 12, "FR_Info/FR_Mora" } }) {
        Node& ground = At(Format("Grid_{0}/SP_Deep", square));
        // Press and release are sent separately, so that time can pass while the square is held.
        // The tip must be missing after 0.3 and there after 0.3 + 0.5 = 0.8, and must go with the
        // release.
        ClickListener::On(ground).onPress(ground, true);
        Wait(0.3f);
        EXPECT_FALSE(Shows(tip));
        Wait(0.5f);
        EXPECT_TRUE(Shows(tip));
        Shot("dice-tip");
        ClickListener::On(ground).onPress(ground, false);
        EXPECT_FALSE(Shows(tip));
    }
}

TEST_F(DiceJourney, WhoHesitatesPlaysTheFirstHand)
{
    OpenBoard();
    RollOnto(12);
    Shot("dice-mora");
    const int coins = CatCoins();
    TapAt({ -600, -300 });
    // The second hand is chosen but refused, so the choice must not count. When the time is up the
    // first hand is played by itself, which makes two requests: the refused one and the automatic
    // one.
    Refuse(5043);
    Tap("BT_Hand_2");
    AnswerAgain();
    WaitFor("FR_OtherSide/SP_Result", 12);
    Shot("dice-mora-played");
    EXPECT_TRUE(Shows("BT_Hand_1/SP_Chosen"));
    EXPECT_EQ(Asked(5043), 2);
    EXPECT_EQ(CatCoins(), coins + 2);
    TakeRewards();
    Tap("FR_Mora/BT_Close/Sprite");
    EXPECT_FALSE(Shows("FR_PK"));
}

TEST_F(DiceJourney, AGameThatWasLeftIsPaidWithTheNextRoll)
{
    OpenBoard();
    RollOnto(12);
    // The game is left unplayed. Its two gold coins must come with the next roll, so the gold is
    // read after the restart and just before that roll.
    Restart();
    Tap("BT_Forest");
    const int coins = PlayerBag::Instance().GoldCatCoin();
    Tap("BT_One");
    EXPECT_EQ(PlayerBag::Instance().GoldCatCoin(), coins + 2);
}

TEST_F(DiceJourney, TheQuizsMarkAgreesWithItsReward)
{
    OpenBoard();
    // The test needn't know the right answer: it tries all three and checks that mark and reward
    // agree. The right mark must come with more gold and the wrong mark with none, exactly one of
    // the marks may show, and the sum over all kinds grows by two either way.
    for (const char* answer : { "BT_Answer_1", "BT_Answer_2", "BT_Answer_3" }) {
        RollOnto(4);
        const int gold = PlayerBag::Instance().GoldCatCoin(), coins = CatCoins();
        Tap(answer);
        Shot("dice-quiz");
        EXPECT_EQ(Shows("SP_Ture"), PlayerBag::Instance().GoldCatCoin() > gold);
        EXPECT_NE(Shows("SP_Ture"), Shows("SP_False"));
        EXPECT_EQ(CatCoins(), coins + 2);
        TakeRewards();
        Tap("FR_Q&A/BT_Close/Sprite");
    }
}

TEST_F(DiceJourney, TheShopWaitsForTheCoinsOfTheRanking)
{
    StartAsVeteran({ .day = 57 }); // the board shows its results
    Tap("BT_Forest");
    Tap("FR_Right/BT_Shop");
    // Goods with a price prove that the shop still sells while the board is already closed to a
    // results page.
    EXPECT_GT(Count("FR_Goods/grid/[1]/FR_Price"), 0);
}

TEST_F(DiceJourney, APackIsChosenOnceAndThenBought)
{
    OpenBoard();
    Tap("FR_Right/BT_Shop");
    Tap("未选择奖励/FR_ItemNull");
    // Confirming with nothing chosen must only bring the message that asks for a choice; the
    // window stays open for the choice that follows.
    Tap("BT_OK");
    EXPECT_TRUE(Says("请先选择奖励"));
    Tap("FR_Choices/grid/[1]/LB_Name");
    Shot("dice-pack");
    Tap("BT_OK");
    Tap("UI_Tips/确定");
    EXPECT_FALSE(Shows("未选择奖励"));

    const int coins = PlayerBag::Instance().CopperCatCoin(), stones = PlayerBag::Instance().goodsCountDic.Get(81118);
    Tap("FR_Goods/grid/[1]/FR_Price");
    Shot("dice-buy");
    EXPECT_EQ(Read("UI_Tips/FR_Item/LB_Num"), "x15"); // what one purchase gives
    Tap("UI_Tips/BT_Okay");
    TakeRewards();
    EXPECT_EQ(PlayerBag::Instance().CopperCatCoin(), coins - 20);
    EXPECT_EQ(PlayerBag::Instance().goodsCountDic.Get(81118), stones + 15);
    // The purchase must outlast a restart: one of five is used, so four are left.
    Restart();
    Open(UUID_ZillionaireShop);
    EXPECT_EQ(Read("FR_Goods/grid/[1]/LB_Times"), "4/5");
}
