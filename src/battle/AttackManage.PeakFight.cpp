/*
 * Plays a scripted shot over several calls. UpdatePeakFightAttack gets the attacker and target
 * from StartScriptedPull, draws the arm back a little further on each call, then throws and clears
 * the state. PeakFightAttacker and stateTimer carry the progress between calls.
 */
#include "battle/AttackManage.h"
#include "app/GameConfige.h"
#include "app/ModeSettings.h"
#include "battle/AITacticManager.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/GameManager.h"
#include "battle/Weapon.h"
#include "core/EventManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "tables/TutorialStageTables.h"
#include "util/Aim.h"

namespace {

// Seconds for a full pull; the throw follows once they have passed.
constexpr float DRAG_TIME = 0.8f;

GameManager& Battle() { return *GameManager::Instance(); }

}

/// Shows a player who waits too long in the first turn how it is done.
void AttackManage::UpdatePeakFightAttack()
{
    // A set attacker marks a pull in progress. While it is null, each call tries to start one.
    if (!PeakFightAttacker) {
        StartScriptedPull();
    }
    if (!PeakFightAttacker || !weapon) {
        return;
    }
    EventManager::Instance().SendEvent(EID_PeakFightDialog);
    // Adds one fixed step per call, so it must be called once in each to keep time.
    stateTimer += Clock::FixedStep();
    const Maybe<Node> target = peakFightTarget.Get();
    const Vec2 direction
        = target ? Util::GetAttackDir(*weapon->Get<Weapon>(), *pelko, *target, false) : Vec2 { 1, 1 }.Normalized();
    // The arm moves away from the target in proportion to time: after 0.4 s it is at half of
    // MaxMagnitude(). The cap holds the last step, which runs past 0.8 s, at the full pull.
    Pull(pelkoBody->WorldPosition() - direction * (MaxMagnitude() * std::min(stateTimer / DRAG_TIME, 1.f)));
    Battle().armLongLocalScaleCurPulling = armLong->Scale();
    if (stateTimer > DRAG_TIME) {
        Lower(Layers::Number("ArmHang"));
        Throw(direction);
        AITacticManager::Instance().SetPlayerLastAttacker(*pelko);
        CountShot();
        Battle().SetGameState(GameState::StoneFlying);
        EndAim();
        // Without this the next call would go on pulling instead of starting afresh.
        PeakFightAttacker = nullptr;
        stateTimer = PeackFightAutoRelaseTimer = 0;
        alphaChangeHpCoe = -1;
        PeackFightLockInput = false;
        EventManager::Instance().SendEvent(EID_CancelNewbeeLockOnlight);
    }
}

void AttackManage::StartScriptedPull()
{
    GameManager& battle = Battle();
    const Maybe<const DataStageNewbee> row
        = TableStageNewbee::Instance().GetStageNewbeeData(GameDefines::PeakFightStageId, battle.Turns());
    // A turn without a row has no scripted shot.
    if (!row) {
        return;
    }
    for (const Ref<Node>& node : battle._leftAnimalList) {
        if (node && node->Get<AnimalATKAndDamage>()->GetObjIndex().posID == row->attackerPosID) {
            PeakFightAttacker = node;
            break;
        }
    }
    // The last part with the ID wins, unlike the attacker, where the first match ends the search.
    for (const Ref<ATKAndDamage>& part : battle.RightATKList()) {
        if (part && part->ATKID == row->targetAtkID) {
            peakFightTarget = part->GetBodyTrans();
        }
    }
    if (PeakFightAttacker) {
        TakeWeapon(*PeakFightAttacker, "LeftStone");
        TakeUp(false);
        battle.SetGameState(GameState::LeftPullingStone);
    }
}
