/*
 * Plays the beast windows from hatching to duels and checks power, levels, stocks and the requests
 * sent. Most tests start as a veteran, change the stocks on the server where a shortage or a
 * certain draw is needed, and then tap through the pages. Placing, levelling and starring build on
 * one another, so the order of taps within a test matters. The duel at the end uses the search and
 * the turns that come with DuelJourney.
 */
#include "battle/flow/GameManager.h"
#include "core/player/PlayerPower.h"
#include "engine/input/Input.h"
#include "engine/widget/Interface.h"
#include "features/collections/BeastManager.h"
#include "features/collections/beasts/BeastShelf.h"
#include "features/missions/Handbook.h"
#include "settings/UnitSettings.h"
#include "standin/Rewards.h"
#include "tests/journey/Sight.h"
#include "tests/versus/duel/DuelJourney.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Price.h"

namespace {

constexpr int kFeedingTask = 141; // of the handbook
constexpr int kCloudBeast = 32001, kFishBeast = 32002, kDeerBeast = 32003, kDragonBeast = 32004;

class BeastJourney : public DuelJourney {
protected:
    static int Power() { return PlayerPower::Instance().GetPlayerPower(); }
    // Gives a copy as of now, so it has to be called again after each change. The beast must be
    // owned, as the result is dereferenced unchecked.
    static BeastInfo Beast(int typeId) { return *BeastManager::Instance().GetBeastInfo(typeId); }

    /// Refused, a tap changes nothing; then it works.
    void TapTwice(int action, const Where& button)
    {
        const int power = Power(), asked = Asked(action);
        Refuse(action);
        Tap(button);
        EXPECT_EQ(Power(), power);
        AnswerAgain();
        Tap(button);
        // One request for each tap: the refused one must not leave the button blocked.
        EXPECT_EQ(Asked(action), asked + 2);
    }
};

}

TEST_F(BeastJourney, TenEggsOpenInTurnAndPauseForNewBeasts)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        constexpr int kDrawsBeforeNewBeasts = 11;
        // Moves the server's draws forward to where new beasts lie ahead. If the number no longer
        // fits, the check that at least one was presented fails.
        for (int i = 0; i < kDrawsBeforeNewBeasts; ++i) {
            him.realm.Draw(0, 1);
        }
    });
    Open(UIID_Beast);
    Tap("BT_Hatch");
    const int64_t tickets = Kit::Owned(Beasts::TicketOf(Beasts::kSuperEgg));
    TapTwice(2682, "FR_Super/FR_Ten/BT_One");
    // Ten and not twenty tickets, as the refused draw must cost nothing.
    EXPECT_EQ(Kit::Owned(Beasts::TicketOf(Beasts::kSuperEgg)), tickets - 10);
    EXPECT_EQ(Count("FR_GetTen/SP_Egg"), 10);

    size_t presented = 0;
    Tap("BT_Skip");
    for (int draw = 1; draw <= 3; ++draw) {
        while (true) {
            // A round can halt several times, once for each new beast, before the button for the
            // next ten can be tapped. The inner loop therefore clears every presentation first.
            WaitUntil("the eggs", [this] { return Shows("LB_Continue") || CanTap("FR_Get/BT_Go"); });
            if (!Shows("LB_Continue")) {
                break;
            }
            Wait(0.5f);
            Shot("beast-new");
            Tap("LB_Continue");
            ++presented;
        }
        Wait(0.5f);
        Shot("beast-eggs");
        // The first two rounds go straight on to another ten, and the third leaves: thirty eggs in
        // all.
        Tap(draw < 3 ? "FR_Get/BT_Go" : "BT_Leave");
    }
    EXPECT_GT(presented, 0u);
    // The veteran starts with three beasts, and one joins them for each presentation.
    EXPECT_EQ(BeastManager::Instance().beastInfoList.size(), 3 + presented);
    EXPECT_EQ(Read("FR_Up/FR_Progress"), "60/50");
    Shot("beast-hatch");
    TapTwice(2681, "FR_Up/FR_Item");
    // The reward takes 50 of the 60 points and keeps the rest, and the refused try takes none.
    EXPECT_EQ(BeastManager::Instance().lotteryScore, 10);
}

TEST_F(BeastJourney, WhoHasNoBeastHatchesTheFirst)
{
    StartAsNewcomer();
    OnServer([](Player& him) {
        him.Set("level", 26);
        // One ticket is enough for the single egg below, which must hold the first beast.
        Rewards::Give(him, { { Beasts::TicketOf(Beasts::kCommonEgg), 1 } });
    });
    Restart();
    Open(UIID_Beast);
    Tap("FR_GoToWar/1/SP_Add");
    Shot("beast-none");
    EXPECT_TRUE(Says("还没有神兽"));
    Tap("FR_ChangeBeast/BT_Close");
    Tap("BT_Bag");
    Wait(1);
    Shot("beast-list-none");
    EXPECT_FALSE(Shows("FR_LineTop"));
    Tap("BT_Back");
    Tap("BT_Hatch");
    Tap("FR_Common/FR_One/BT_One");
    Tap("BT_Skip");
    Tap("LB_Continue");
    Tap("BT_Leave");
    EXPECT_EQ(BeastManager::Instance().beastInfoList.size(), 1u);
}

TEST_F(BeastJourney, LeavingWhileEggsOpenBlocksNothing)
{
    StartAsVeteran();
    Open(UIID_Beast);
    Tap("BT_Hatch");
    Tap("FR_Common/FR_Ten/BT_One");
    Tap("BT_Skip");
    // Leaves while the eggs are still opening; the block on taps that belongs to them must go too,
    // or the next window couldn't be used.
    GoHome();
    EXPECT_FALSE(ClickBlock::Any());
}

TEST_F(BeastJourney, OneIsPlacedLevelledStarredAndAnotherWards)
{
    StartAsVeteran();
    Open(UIID_Beast);
    int power = Power();
    // Compares the power now with the one remembered, then remembers the new one, so each call
    // demands a gain since the call before.
    const auto expectStronger = [&] { EXPECT_GT(Power(), std::exchange(power, Power())); };
    Refuse(2676);
    Tap("FR_GoToWar/2/SP_Add");
    Shot("beast-chooser");
    Tap("灯笼鱼/BT_Go");
    EXPECT_FALSE(Says("已出战"));
    AnswerAgain();
    Tap("FR_GoToWar/2/SP_Add");
    Tap("灯笼鱼/BT_Go");
    expectStronger();
    Wait(3);
    Shot("beast-main");

    Tap("FR_GoToWar/2/SP_Beast");
    Shot("beast-info");
    Tap("BT_UpGrade");
    BeastInfo& neighbour = *BeastManager::Instance().GetBeastInfo(kCloudBeast);
    // Changed in the client alone, to show the page of a beast one level below the limit. It is
    // put back before the next comparison of power.
    const int level = std::exchange(neighbour.level, BeastShelf::MaxLevel() - 1);
    Tap("UI_Beast/BT_Left");
    EXPECT_TRUE(Shows("BT_One") && !Shows("BT_Five")) << "it has but one level to go";
    neighbour.level = level;
    Tap("UI_Beast/BT_Right");
    TapTwice(2677, "BT_Five");
    // Five levels up from 1. The handbook counts this as one feeding, and the refused try as none.
    EXPECT_EQ(Beast(kFishBeast).level, 6);
    EXPECT_EQ(Handbook::StateOfTask(kFeedingTask).Step, 1);
    expectStronger();
    Wait(3);
    Shot("beast-level");
    Tap("FR_Buttons/BT_UpStar");
    Shot("beast-star");
    TapTwice(2678, "FR_UpStar/BT_UpStar");
    EXPECT_EQ(Beast(kFishBeast).star, 1);
    expectStronger();
    Wait(3);
    Tap("FR_UpstarTween/SP_BgMask");

    Tap("UI_Beast/BT_Back");
    Tap("BT_Enchant");
    Tap("FR_Grid/11/SP_Add");
    Tap("摇铃鹿/BT_Go");
    expectStronger();
    Wait(3);
    Shot("beast-wards");
    Tap("UI_Beast/BT_Back");
    Tap("UI_Beast/BT_Back");
    EXPECT_EQ(Top(), UIID_Main);
    Restart();
    // The place is the one tapped in the grid, and after the restart it comes from the server. The
    // power must equal the last one remembered.
    EXPECT_EQ(Beast(kDeerBeast).battleSubId, 11);
    EXPECT_EQ(Power(), power);
}

TEST_F(BeastJourney, FoodThatHeLacksTellsItsNameWhileItIsHeldAndThenWhereToFindIt)
{
    StartAsVeteran();
    const int food = GameDefines::BeastExpGetParam[1][0];
    // Takes exactly what he owns, so that the cell shows x0.
    OnServer([=](Player& him) { Rewards::Take(him, { { food, static_cast<int>(Kit::Owned(food)) } }); });
    Open(UIID_Beast);
    Tap("FR_GoToWar/1/SP_Beast");
    Tap("BT_UpGrade");
    Node& cell = At("Page_UpGrade/FR_Item/[1]");
    EXPECT_TRUE(Text::Contains(Read("Page_UpGrade/FR_Item/[1]"), "x0"));
    // The finger works in screen coordinates, so the middle of the cell is converted first. Down
    // and up are sent apart because holding shows the name and only letting go opens the window
    // with the sources.
    const Vec2 finger = Interface::ToScreen(Sight::Middle(cell));
    Input::FingerDown(0, finger);
    Wait(0.5f);
    EXPECT_TRUE(Says("露水包"));
    Input::FingerUp(0, finger);
    Settle();
    EXPECT_EQ(Top(), UIID_How);
}

TEST_F(BeastJourney, PiecesMakeABeastAndSpareOnesBecomeFood)
{
    StartAsVeteran();
    Open(UIID_Beast);
    Tap("BT_Bag");
    Shot("beast-list");
    TapTwice(2679, "Grid_Locked/32004");
    Tap("LB_Continue");
    EXPECT_EQ(Beast(kDragonBeast).level, 1);
    EXPECT_EQ(BeastShelf::Pieces(kDragonBeast), 15);

    Tap("FR_List/BT_Transform");
    Tap("BT_All");
    // The offer depends on the amount: all pieces give 9 of one food, and one step fewer gives 44
    // of another. That step is the one piece left at the end.
    EXPECT_EQ(Read("LB_StoneTips"), "可获得露水包 x9");
    Tap("BT_Reduce");
    EXPECT_EQ(Read("LB_StoneTips"), "可获得青草包 x44");
    Shot("beast-exchange");
    TapTwice(2680, "FR_Transform/BT_Transform");
    EXPECT_EQ(BeastShelf::Pieces(kCloudBeast), 1);
}

TEST_F(BeastJourney, TheLeadBeastFiresInADuel)
{
    StartAsVeteran();
    Search();
    AwaitTurn();
    GameManager& field = *GameManager::Instance();
    // From here on the test taps nothing and only waits for the beast's effect, on whichever side
    // the player was put.
    field.isTuoGuan = true;
    WaitFor(field.IsLocalLeft() ? "FR_BeastLeft/Particle_Skill" : "FR_BeastRight/Particle_Skill", 180);
    Wait(0.6f);
    Shot("beast-duel");
}

TEST_F(BeastJourney, WithoutFoodABeadIsAskedFor)
{
    StartAsVeteran();
    OnServer([](Player& him) {
        for (const int food : { 618101, 618102, 618103, 618104 }) {
            // Each food is counted on the server at the moment it is taken, so none is left
            // whatever the veteran started with.
            Rewards::Take(him, { { food, static_cast<int>(Rewards::Count(him, food)) } });
        }
    });
    Open(UIID_Beast);
    Tap("FR_GoToWar/2/SP_Add");
    Tap("灯笼鱼/BT_Go");
    Tap("FR_GoToWar/2/SP_Beast");
    Tap("BT_UpGrade");
    EXPECT_FALSE(Shows("BT_Five"));
    const int64_t beads = Kit::Owned(Beasts::kSoulBead);
    Tap("BT_One");
    // Without food the tap only asks whether to use a bead. The request goes out after the
    // confirmation, and costs one bead for one level.
    EXPECT_EQ(Asked(2677), 0);
    Tap("确定");
    EXPECT_EQ(Beast(kFishBeast).level, 2);
    EXPECT_EQ(Kit::Owned(Beasts::kSoulBead), beads - 1);
}
