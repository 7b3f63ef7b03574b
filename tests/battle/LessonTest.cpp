/*
 * Plays the tutorial stages turn by turn, pulling each throw as a player might, and checks that it
 * still hurts the part the lesson names while the camera shows it. The lesson's row gives thrower
 * and target for the turn; `AttackManage` gets the thrower, makes the weapon and lets go, and
 * frames pass until the stone has landed.
 */
#include "engine/render/Camera.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/battle/BattleFixture.h"
#include "util/Random.h"

namespace {

class LessonTest : public BattleFixture, public testing::WithParamInterface<int> {
protected:
    static Node& Thrower(const DataStageNewbee& lesson)
    {
        for (const Ref<Node>& node : Battle().Animals(true)) {
            if (node && node->Get<ObjIndex>()->posID == lesson.attackerPosID) {
                return *node;
            }
        }
        throw std::out_of_range(Format("No animal {0}", lesson.attackerPosID));
    }
    // A part without hit points counts as missing, which ends the lessons of that stage.
    static Maybe<ATKAndDamage> Target(const DataStageNewbee& lesson)
    {
        for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
            if (part && part->ATKID == lesson.targetAtkID && part->Hp > 0) {
                return *part;
            }
        }
        return nullptr;
    }
};

}

TEST_P(LessonTest, WhicheverWayItIsPulledAThrowHitsWhatTheLessonSpeaksOf)
{
    const Util::RepeatableRandom chance(1);
    BeginStage(GetParam(), Formation());
    int shown = 0;
    while (StepUntil(GameState::WaitingForLeftInput)) {
        Step(1);
        const int turn = Battle().Turns();
        const auto lesson = TableStageNewbee::Instance().GetStageNewbeeData(GetParam(), turn);
        const Maybe<ATKAndDamage> target = lesson ? Target(*lesson) : nullptr;
        if (!target) {
            break; // from here on the player chooses
        }
        const Ref<ATKAndDamage> aimed = *target;
        const float before = target->Hp;
        AttackManage& arm = AttackManage::Instance();
        arm.AnimalAttacker = Thrower(*lesson);
        arm.InstantiteWeapon();
        // Pulls up and down by turns: y is 3 for the first throw, -3 for the second.
        arm.ReleaseStone({ 1, shown % 2 == 0 ? 3.f : -3.f });
        ASSERT_EQ(Battle().GameState(), GameState::StoneFlying);
        for (float time = 0; time < 20 && Battle().GameState() == GameState::StoneFlying; time += kFrame) {
            // Noted before the frame runs, so the camera is judged in the one frame where the
            // first damage falls. With a half height of 10, the target must be within 8.5 of the
            // middle.
            const bool unhurt = aimed && aimed->Hp == before;
            Step(kFrame);
            if (unhurt && aimed && aimed->Hp < before) {
                const Camera& camera = *Camera::Main();
                const float height = aimed->GetBodyTrans().WorldPosition().y - camera.GetNode().Position().y;
                EXPECT_LT(std::abs(height) / camera.HalfHeight(), 0.85f) << "the hit is seen, turn " << turn;
            }
        }
        // A target that is gone altogether counts as hit.
        EXPECT_TRUE(!aimed || aimed->Hp < before) << "turn " << turn;
        ++shown;
    }
    // Otherwise a stage whose first turn has no lesson would pass untested.
    EXPECT_GT(shown, 0);
}

INSTANTIATE_TEST_SUITE_P(All, LessonTest, testing::Values(100001, 100002, 100003, 100004));
