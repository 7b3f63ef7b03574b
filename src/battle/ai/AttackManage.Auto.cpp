#include "battle/ai/AttackManage.h"
#include "battle/Shorthand.h"
#include "battle/ai/BestThrow.h"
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
        if (pelko || StartAutomaticPull(left)) {
            Pull(pelkoBody->WorldPosition() - tuoGuanDir * (MaxMagnitude() * (tuoGuanTimer - kBegin)));
        }
    }
}

/// Plays decently, not perfectly: whoever aims himself should do better. False when nobody can throw.
bool AttackManage::StartAutomaticPull(bool left)
{
    constexpr int kMiss = 40; // tenths of a degree to either side
    const std::vector<BestThrow> throws = BestThrow::OfEach(left);
    if (throws.empty()) {
        return false;
    }
    const int count = static_cast<int>(throws.size());
    const BestThrow& chosen = throws[static_cast<size_t>(Util::RandomRange(0, count - count / 3))]; // no poor one
    isTuoGuanActive = true;
    TakeWeapon(*chosen.animal, left ? "LeftStone" : "RightStone");
    TakeUp(false);
    NetManager::SendBattleDargArmFormation(Thrower()->GetObjIndex().posID, false);
    Battle().SetGameState(left ? GameState::LeftPullingStone : GameState::RightPullingStone);
    tuoGuanDir = Rotate(chosen.direction, static_cast<float>(Util::RandomRange(-kMiss, kMiss + 1)) / 10);
    return true;
}
