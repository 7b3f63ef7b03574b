/*
 * Plays a scripted shot for the left side. StartScriptedPull looks up thrower and target in the
 * lesson's table and takes the weapon; UpdateDrag then draws the arm back over 0.8 seconds, and
 * CheckPeakFightShot throws and cleans up. PeakFightAttacker marks the script as running, and
 * PeackFightLockInput, cleared after the throw, makes UpdateWaitForPlayerAttack stop calling it.
 */
#include "battle/ai/AttackManage.h"
#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/stages/TutorialStageTables.h"
#include "util/battle/Aim.h"

namespace {

constexpr float DRAG_TIME = 0.8f;

}

/// Shows a player who waits too long in the first turn how it is done.
void AttackManage::UpdatePeakFightAttack()
{
    if (!PeakFightAttacker) {
        StartScriptedPull();
    }
    if (PeakFightAttacker && weapon) {
        UpdateDrag();
        EventManager::Instance().SendEvent(EID_PeakFightDialog);
    }
}

void AttackManage::UpdateDrag()
{
    stateTimer += Clock::FixedStep();
    // At 0.4 seconds half the full length is drawn; from 0.8 on min holds it there while the shot
    // is checked.
    const Vec2 dragDir { MaxMagnitude() * std::min(stateTimer / DRAG_TIME, 1.f), 0 };
    Pull(pelkoBody->WorldPosition() - dragDir);
    if (stateTimer > DRAG_TIME) {
        CheckPeakFightShot(dragDir);
    }
}

void AttackManage::CheckPeakFightShot(Vec2 dragDir)
{
    constexpr float kWidest = 100; // degrees between the arm and the shot
    const Vec2 direction = peakFightTarget ? Util::GetAttackDir(*weapon->Get<Weapon>(), *pelko, *peakFightTarget, false)
                                           : dragDir.Normalized();
    // The cosine of 100 degrees is about -0.17, so even a slightly backward direction passes. A
    // wider angle throws nothing, and the next step asks again.
    if (Vec2::Dot(direction, dragDir.Normalized()) <= std::cos(kWidest / kDegrees)) {
        return;
    }
    Lower(Layers::Number("ArmHang"));
    Throw(direction);
    AITacticManager::Instance().SetPlayerLastAttacker(*pelko);
    // Has to come before the state changes and before EndAim: CountShot looks for the pulling
    // state and asks the thrower for its type.
    CountShot();
    Battle().SetGameState(GameState::StoneFlying);
    EndAim();
    PeakFightAttacker = nullptr;
    stateTimer = PeackFightAutoRelaseTimer = 0;
    alphaChangeHpCoe = -1;
    PeackFightLockInput = false;
    EventManager::Instance().SendEvent(EID_CancelNewbeeLockOnlight);
}

void AttackManage::StartScriptedPull()
{
    GameManager& battle = Battle();
    const Maybe<const DataStageNewbee> row
        = TableStageNewbee::Instance().GetStageNewbeeData(GameDefines::PeakFightStageId, battle.Turns());
    // Without a row or a matching thrower PeakFightAttacker stays empty, and the next step looks
    // again.
    if (!row) {
        return;
    }
    for (const Ref<Node>& node : battle._leftAnimalList) {
        if (node && node->Get<AnimalATKAndDamage>()->GetObjIndex().posID == row->attackerPosID) {
            PeakFightAttacker = node;
            break;
        }
    }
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
