/*
 * Throws for a local player whose shot is left to the automatic. UpdateWaitForPlayerAttack runs a
 * timer on the player's own turn: after 0.5 seconds StartAutomaticPull picks a thrower and a
 * random angle, the arm is drawn back until 1.5, then ReleaseStone finishes as for a shot by hand.
 * A locked peak fight goes to the scripted pull instead.
 */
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
    // isTuoGuanActive lets a shot already begun run to its end even if the battle's own switch
    // goes off meanwhile.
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
        if (pelko || StartAutomaticPull(left)) {
            // Full length takes one second: at 1.0 on the timer the arm is half drawn. The pull
            // goes against the shot, hence the minus.
            Pull(pelkoBody->WorldPosition() - tuoGuanDir * (MaxMagnitude() * (tuoGuanTimer - kBegin)));
        }
    }
}

Maybe<Node> AttackManage::GetTuoGuanAttacker(bool isLeft)
{
    const NodeList& animals = Battle().Animals(isLeft);
    const auto able = std::ranges::find_if(
        animals, [](const Ref<Node>& animal) { return animal && Battle().CanAniamlAttack(*animal); });
    return able == animals.end() ? nullptr : able->Get();
}

/// Whoever aims himself should do better. False when nobody can throw.
bool AttackManage::StartAutomaticPull(bool left)
{
    const Maybe<Node> thrower = GetTuoGuanAttacker(left);
    if (!thrower) {
        return false;
    }
    isTuoGuanActive = true;
    TakeWeapon(*thrower, left ? "LeftStone" : "RightStone");
    TakeUp(false);
    NetManager::SendBattleDargArmFormation(Thrower()->GetObjIndex().posID, false);
    Battle().SetGameState(left ? GameState::LeftPullingStone : GameState::RightPullingStone);
    const int angle = Battle().IsSniping() ? Util::RandomRange(5, 15) : Util::RandomRange(25, 40);
    // Mirrored for the right side, as ReleaseStone cancels a shot that points backwards: 30
    // degrees gives an x of 0.87 on the left and -0.87 on the right.
    tuoGuanDir = Rotate({ 1, 0 }, static_cast<float>(angle)) * Vec2 { left ? 1.f : -1.f, 1 };
    return true;
}
