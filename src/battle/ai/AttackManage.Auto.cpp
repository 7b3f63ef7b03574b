#include "battle/ai/AttackManage.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/object/Clock.h"
#include "net/requests/BattleRequests.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "util/Random.h"

namespace {

constexpr float kBegin = 0.5f; // seconds into the automatic shot
constexpr float kRelease = 1.5f;

}

void AttackManage::UpdateWaitForPlayerAttack()
{
    const GameManager& battle = Battle();
    const bool left = battle._isLeftTurn();
    const bool ownTurn = (left || battle._isRightTurn()) && left == GameConfige::_isClient
        && (!GameConfige::_isPlayWithAI || left == GameConfige::_isPlayWithAIAtLeft);
    if (!ownTurn) {
        return;
    }
    if (PeackFightLockInput && GameConfige::stageID == GameDefines::PeakFightStageId && !GameConfige::_isPVP()) {
        UpdatePeakFightAttack();
        return;
    }
    if (!battle.isTuoGuan && !isTuoGuanActive) {
        tuoGuanTimer = 0;
        return;
    }
    tuoGuanTimer += Clock::FixedStep();
    if (tuoGuanTimer > kRelease && pelko) {
        ReleaseStone(tuoGuanDir);
        tuoGuanTimer = 0;
        isTuoGuanActive = false;
    } else if (tuoGuanTimer > kBegin && tuoGuanTimer < kRelease) {
        const Maybe<Node> animal = pelko ? nullptr : GetTuoGuanAttacker(left);
        if (animal) {
            StartAutomaticPull(*animal, left);
        }
        if (pelko) {
            Pull(pelkoBody->WorldPosition() - tuoGuanDir * (MaxMagnitude() * (tuoGuanTimer - kBegin)));
        }
    }
}

void AttackManage::StartAutomaticPull(Node& animal, bool left)
{
    isTuoGuanActive = true;
    TakeWeapon(animal, left ? "LeftStone" : "RightStone");
    TakeUp(false);
    NetManager::SendBattleDargArmFormation(Thrower()->GetObjIndex().posID, false);
    GameManager& battle = Battle();
    battle.SetGameState(left ? GameState::LeftPullingStone : GameState::RightPullingStone);
    const auto angle = static_cast<float>(battle.IsSniping() ? Util::RandomRange(5, 15) : Util::RandomRange(25, 40));
    tuoGuanDir = Rotate({ 1, 0 }, angle) * Vec2 { left ? 1.f : -1.f, 1 };
}

Maybe<Node> AttackManage::GetTuoGuanAttacker(bool isLeft)
{
    for (const Ref<Node>& node : Battle().Animals(isLeft)) {
        if (node && Battle().CanAniamlAttack(*node)) {
            return *node;
        }
    }
    return nullptr;
}
