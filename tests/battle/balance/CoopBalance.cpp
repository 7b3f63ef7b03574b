/*
 * Plays the bosses for two through the game's own screens and scores the fights, once alone and
 * once with a robot as partner. Enter() prepares the player on the server and in the client,
 * restarts, and taps through to the room; Fight() then waits for the player's turns, shoots once
 * in each and adds the outcome to the score.
 */
#include "battle/modes/P2VEBattleManager.h"
#include "features/modes/P2VEData.h"
#include "net/requests/CoopRequests.h"
#include "standin/modes/coop/CoopProgress.h"
#include "standin/room/Units.h"
#include "tables/modes/CoopBossTables.h"
#include "tests/battle/balance/Marksman.h"
#include "tests/journey/Journey.h"

namespace {

/// The bosses of two players, alone and with a partner who is as strong.
class BalanceJourney : public Journey {
protected:
    void Enter(uint32_t id, bool alone, int seed)
    {
        StartAsVeteran({ .seed = seed });
        const Data2VEBattleStage row = *Table2VEBattleStage::Instance()[id];
        const int level = RaiseTo(*PlayerData::Instance().GetCurrentPlayerFormation(), row.power);
        // The server's records must allow the fight as well: the three stages count as passed, and
        // power and unit levels match the row.
        OnServer([&](Player& him) {
            for (const int stage : { 1001, 1002, 1003 }) {
                him.State<CoopProgress>().passed[stage] = 3;
            }
            him.Set("maxPower", row.power);
            for (const std::string_view kind : { Units::kAnimals, Units::kBoards }) {
                for (ActionParam& unit : him.Records(kind)) {
                    unit.Set("level", level);
                }
            }
        });
        Restart();
        // The first raising gave the level for the server's records; this one raises the formation
        // that the client holds after the restart.
        RaiseTo(*PlayerData::Instance().GetCurrentPlayerFormation(), row.power);
        Open(UIID_CoopeationBoss);
        // The buttons count from 0: stage 1001 is choice 0 and 1003 is choice 2.
        Tap(Format("FR_Choose/{0}/BT_Enter", row.stageID - 1001));
        Tap(Format("BT_Difficult_{0}", row.difficulty));
        Tap("BT_CreateRoom");
        if (alone) {
            Tap("FR_Prograss"); // a private room
            Tap("BT_Quickly");
            Tap("确定");
        } else {
            NetManager::RequestRobotJoinRoom(P2VEData::Instance().my2VERoomData->roomID);
            Settle();
            NetManager::RequestChangeRoomInfo(row.difficulty, true, true, false);
            Settle();
            Tap("BT_Quickly");
        }
    }
    void Fight(BalanceScore& score)
    {
        AwaitTurn();
        const bool left = GameManager::IsLocalLeft();
        int shot = -1;
        for (float time = 0; time < 1500 && !Battle().IsOver(); time += 0.1f) {
            const bool own
                = Battle().GameState() == (left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
            // The input state lasts several steps, but only one throw is wanted. exchange() stores
            // the current turn and returns the one last shot in: -1 at first, so turn 0 gets its
            // throw, and the next step finds both equal.
            if (own && std::exchange(shot, Battle().Turns()) != Battle().Turns()) {
                Shoot(Battle().Animals(left));
            }
            Wait(0.1f);
        }
        score.Add(Battle().GameState() == GameState::Victory, Battle().Turns() / 2 + 1);
    }
    static void Shoot(NodeList animals)
    {
        std::erase_if(animals, [](const Ref<Node>& animal) { return !animal || !Battle().CanAniamlAttack(*animal); });
        if (!animals.empty()) {
            Node& animal = *animals[static_cast<size_t>(Battle().Turns() / 2) % animals.size()];
            ShootAt(animal, AITacticManager::Instance().Get2VEAIAimTarget(animal));
        }
    }
};

}

TEST_F(BalanceJourney, OfTheBosses)
{
    std::vector<uint32_t> bosses { 10011 };
    if (BalanceScore::OfAll()) {
        bosses = { 10011, 10012, 10013, 10021, 10022, 10023, 10031, 10032, 10033 };
    }
    for (const uint32_t boss : bosses) {
        for (const bool alone : { true, false }) {
            BalanceScore score;
            // Without OfAll() a single fight is played for each case, whatever Times() says.
            for (int seed = 1; seed <= (BalanceScore::OfAll() ? BalanceScore::Times() : 1); ++seed) {
                Enter(boss, alone, seed);
                Fight(score);
            }
            score.Judge(Format("boss {0} {1}", boss, alone ? "alone" : "with a partner"));
        }
    }
}
