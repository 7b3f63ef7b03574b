/*
 * Starts a battle together with its screen and puts the shared battle settings back afterwards.
 * Enter() sets mode, side, stage and formations first, then loads the scene and enters it. The
 * other helpers work on the battle that is running, so one has to be entered before they are used.
 */
#pragma once

#include "app/BattleScene.h"
#include "engine/render/Camera.h"
#include "tests/battle/HeadlessBattle.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

/// A battle with its screen.
class BattleScreenFixture : public TestClient {
protected:
    ~BattleScreenFixture() override
    {
        // These settings are static and would otherwise carry over into the next test.
        GameConfige::_isPlayWithAI = false;
        GameConfige::_isClient = GameConfige::_isPlayWithAIAtLeft = true;
        BattleScene::my_formation_power = BattleScene::enemy_formation_power = 0;
    }

    /// Stage 1, up to the player's first turn.
    void BeginStage()
    {
        Enter(GameType::Stage_tree, true, {});
        // A failed ASSERT leaves just this helper; the calling test goes on.
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(1.2f);
    }
    static void Enter(
        GameType type, bool left, const BattleOpponent& opponent, bool computer = false, int layout = 1, int stage = 1)
    {
        UIFactory::Instance().Reset(); // each battle has a screen of its own
        Physics::Install();
        InstallDrawables();
        MeetPlayer();
        GameConfige::_gameType = type;
        GameConfige::_isPlayWithAI = computer;
        GameConfige::_isPlayWithAIAtLeft = left;
        GameConfige::_isClient = left || computer; // the left side begins
        GameConfige::_replayType = ReplayType::NotReplay;
        // A versus battle has no stage, so the argument is ignored there.
        GameConfige::stageID = GameConfige::_isPVP() ? 0 : stage;
        GameConfige::_analysisStageID = GameConfige::_isPVP() ? 0 : 1;
        GameConfige::SetBattleKey("4821");
        PlayerData& player = PlayerData::Instance();
        player.InitStageInfo();
        player.playerFormationsList = { MakePtr<FormationData>(HeadlessBattle::Formation(layout)) };
        player.enemyFormation = MakePtr<FormationData>(HeadlessBattle::Formation(layout));
        // At this point all three pointers share one formation object.
        player._leftFormation = player._rightFormation = player.enemyFormation;
        player.playerSelectMapID = 1;
        const Ref<Operation> load = World::Instance().LoadScene("BattleScene");
        while (load && !load->Done()) {
            Step();
        }
        MakePtr<BattleScene>(opponent)->EnterScene();
        Step(0.2f);
    }
    static GameManager& Battle() { return *GameManager::Instance(); }
    static bool StepUntil(GameState state)
    {
        // Gives up after 30 seconds of game time, so callers must check the result. A state that
        // comes and goes within one step goes unnoticed.
        for (float time = 0; time < 30 && Battle().GameState() != state; time += 0.1f) {
            Step(0.1f);
        }
        return Battle().GameState() == state;
    }
    static AnimalATKAndDamage& Animal(int place)
    {
        // Places above 100 are on the left: 108 is sought there, 8 on the right.
        for (const Ref<Node>& node : Battle().Animals(place > 100)) {
            if (node->Get<ObjIndex>()->posID == place) {
                return *node->Get<AnimalATKAndDamage>();
            }
        }
        throw std::out_of_range(Format("No animal at {0}", place));
    }
    static Vec2 PixelOf(ATKAndDamage& part) { return Camera::Main()->ToScreen(part.GetBodyTrans().WorldPosition()); }
};
