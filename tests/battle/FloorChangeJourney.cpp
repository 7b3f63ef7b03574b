#include "battle/Shorthand.h"
#include "battle/field/ATKAndDamage.h"
#include "features/modes/TrialTowerManager.h"
#include "net/requests/BattleResultRequests.h"
#include "tests/journey/Journey.h"

namespace {

constexpr int kFloorWon = 2442;

/// How the last opponent of a floor dies by what lasts on it, and how late the server's answer to that comes.
struct LastFall {
    bool frozen; // and so falls in the turn that it misses
    float delay; // seconds
};

void PrintTo(const LastFall& fall, std::ostream* out) { *out << (fall.frozen ? "frozen " : "free ") << fall.delay; }

class FloorChangeJourney : public Journey {
protected:
    void Begin()
    {
        Open(UIID_TrialTower);
        Tap("BT_Challenge");
        AwaitTurn();
    }
    /// One opponent is left, and dies of a poison in its own turn.
    static void PoisonTheLast(bool frozen)
    {
        const NodeList& animals = Battle()._rightAnimalList;
        for (const Ref<Node>& animal : animals) {
            animal->Get<ATKAndDamage>()->Hp = animal == animals.front() ? 1.f : 0;
        }
        ATKAndDamage& last = *animals.front()->Get<ATKAndDamage>();
        last.AddContinueDamage(
            { ._buffType = BuffType::毒蛇武器, ._damage = 1e6, ._damageCounts = 2, ._waitTurns = frozen ? 1 : 0 },
            false);
        if (frozen) {
            last.AddContinueDamage({ ._buffType = BuffType::冰块, ._damageCounts = 9 }, false);
        }
        Battle()._inputTimer = 0.1f; // nobody throws
    }
};

class LateAnswer : public FloorChangeJourney, public testing::WithParamInterface<LastFall> { };

TEST_P(LateAnswer, FindsTheOldFloorAtAnEnd)
{
    StartAsVeteran();
    Begin();
    const int floor = TrialTowerManager::Instance().currentPass;
    PoisonTheLast(GetParam().frozen);
    Deliver(Delivery::Late);
    WaitUntil("the floor's result", [this] { return Asked(kFloorWon) > 0; }, 60);
    Wait(GetParam().delay);
    MoveClock(TimeSpan::FromSeconds(15)); // all that is held back arrives
    Deliver(Delivery::Sound);
    WaitFor("LB_Contine");
    Wait(3);
    Tap("LB_Contine");
    AwaitTurn();
    EXPECT_EQ(Battle().Turns(), 0);
    EXPECT_EQ(Asked(kFloorWon), 1);
    EXPECT_EQ(TrialTowerManager::Instance().currentPass, floor + 1);
}
INSTANTIATE_TEST_SUITE_P(Floors, LateAnswer,
    testing::Values(LastFall { false, 0 }, LastFall { false, 0.3f }, LastFall { false, 2 }, LastFall { true, 0 },
        LastFall { true, 1 }));

TEST_F(FloorChangeJourney, TheTopFloorIsWonOnce)
{
    constexpr int kTop = 30;
    StartAsVeteran();
    while (TrialTowerManager::Instance().currentPass < kTop - 1) {
        NetManager::RequestTrialTowerResult(TrialTowerManager::Instance().currentPass + 1, true);
        Settle();
    }
    const int told = Asked(kFloorWon);
    Begin();
    PoisonTheLast(false);
    WaitFor("WinTrialTower", 60);
    Wait(12);
    EXPECT_EQ(Asked(kFloorWon), told + 1);
    EXPECT_FALSE(Shows("8_Replay"));
    EXPECT_TRUE(CanTap("5_BUTTONS/5"));
}

}
