#include "app/BattleScene.h"
#include "engine/render/Camera.h"
#include "tests/battle/HeadlessBattle.h"
#include "tests/ui/SamplePlayer.h"
#include "tests/ui/TestClient.h"

/// A stage's battle with its screen.
class BattleScreenTest : public TestClient {
protected:
    void Begin()
    {
        Physics::Install();
        InstallDrawables();
        MeetPlayer();
        GameConfige::_gameType = GameType::Stage_tree;
        GameConfige::_isPlayWithAI = false;
        GameConfige::_isClient = true;
        GameConfige::_replayType = ReplayType::NotReplay;
        GameConfige::stageID = GameConfige::_analysisStageID = 1;
        PlayerData& player = PlayerData::Instance();
        player.playerFormationsList = { MakePtr<FormationData>(HeadlessBattle::Formation()) };
        player.playerSelectMapID = 1;
        const Ref<Operation> load = World::Instance().LoadScene("BattleScene");
        while (load && !load->Done()) {
            Step();
        }
        MakePtr<BattleScene>()->EnterScene();
    }
    static GameManager& Battle() { return *GameManager::Instance(); }
    static bool StepUntil(GameState state)
    {
        for (float time = 0; time < 30 && Battle().GameState() != state; time += 0.1f) {
            Step(0.1f);
        }
        return Battle().GameState() == state;
    }
    static void ShotOfAll(const std::string& file)
    {
        const char* folder = std::getenv("SHOTS");
        if (!folder) {
            return;
        }
        Device& device = Device::Instance();
        device.BeginFrame(Color::Hex(0x8FD3F4));
        Camera::DrawAll();
        Interface::Draw();
        device.EndFrame();
        const std::vector<uint8_t> png = device.Capture().ToPng();
        Files::Write(std::string(folder) + "/" + file, { reinterpret_cast<const char*>(png.data()), png.size() });
    }
};

TEST_F(BattleScreenTest, DraggingAnAnimalBackwardsThrows)
{
    Begin();
    ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
    Step(1.5f);
    ShotOfAll("duel-turn.png");
    EXPECT_TRUE(Visible("an_top/InputTimer"));

    const Vec2 animal
        = Camera::Main()->ToScreen(Battle()._leftAnimalList[0]->Get<ATKAndDamage>()->GetBodyTrans().WorldPosition());
    const auto drag = [&](Vec2 way) {
        Input::FingerDown(0, animal);
        Step();
        Input::FingerMove(0, animal + way);
        Step(0.1f);
    };
    drag({ 60, 0 }); // towards the other side: nothing
    EXPECT_EQ(Battle().GameState(), GameState::WaitingForLeftInput);
    Input::FingerUp(0, animal);
    Step();

    drag({ -120, 60 });
    EXPECT_EQ(Battle().GameState(), GameState::LeftPullingStone);
    ShotOfAll("duel-pull.png");
    Input::FingerUp(0, animal + Vec2 { -120, 60 });
    Step(0.3f);
    EXPECT_EQ(Battle().GameState(), GameState::StoneFlying);
    ShotOfAll("duel-flight.png");
}
