/*
 * Shows the opponent's drag as an arm that grows, swings and shrinks. Incoming events change the
 * drag state and two IDs, that of the animal in hand and that of the one to follow;
 * DragManagerUpdate then moves the arm a little with each call. stateTimer starts afresh whenever
 * the state is set and drives growth, swing and shrinking alike. One arm has to be gone before the
 * next appears, because there is a single holder for both.
 */
#include "screens/battle/UI_BattleScene.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"

#include <numbers>

// In a versus battle the player sees which animal the opponent has taken, but not where it aims: its arm just swings.

namespace {

constexpr float DRAG_TIME = 0.1f; // seconds in which the arm grows or shrinks
constexpr int kBetweenSides = 100; // places above it are on the left

}

float UI_BattleScene::MaxMagnitude() { return GameDefines::WorldSizeCoe * 7.5f; }

void UI_BattleScene::EventGetDragArmInfo(Maybe<EventParam> param)
{
    if (!GameConfige::_isPVP()) {
        return;
    }
    const Maybe<EventParamGetDragArmInfo> arm = param.As<EventParamGetDragArmInfo>();
    if (arm->isCancel) {
        CancelDrag(false);
    } else {
        SetDragPos(arm->posid);
    }
}

void UI_BattleScene::CancelDrag(bool isAttack)
{
    // Forgetting the waiting animal first keeps the shrinking arm from being followed by a new
    // one.
    _nextDragAniID = 0;
    SetDragState(isAttack || _curDragAniID == 0 ? DragState::Null : DragState::Cancel);
}

void UI_BattleScene::SetDragPos(int PosID)
{
    const bool left = PosID > kBetweenSides;
    const bool awaited
        = Battle().GameState() == (left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput);
    // In a battle against the computer _isPlayWithAIAtLeft names the player's own side, whose arm
    // needs no imitation.
    const bool own = GameConfige::_isPlayWithAI && left == GameConfige::_isPlayWithAIAtLeft;
    // Without this, a repeated message for the animal in hand would make its arm shrink and grow
    // again.
    const bool shown = PosID == _curDragAniID && _dragState != DragState::Cancel;
    if (GameConfige::isReplay() || PosID == kBetweenSides || !awaited || own || shown) {
        return;
    }
    if (_curDragAniID != 0) {
        _nextDragAniID = PosID;
        SetDragState(DragState::Cancel);
    } else {
        _curDragAniID = PosID;
        SetDragState(DragState::Drag);
    }
}

void UI_BattleScene::SetDragState(DragState state)
{
    _dragState = state;
    stateTimer = 0;
    // UpdateCanelDrag still pulls the arm while it shrinks, so it must stay in hand here.
    if (state == DragState::Cancel) {
        return;
    }
    _curDragArm.Lower(Layers::Number("ArmHang"));
    _curDragArm.DropWeapon();
    _curDragArm = {};
    if (state == DragState::Null) {
        _curDragAniID = _nextDragAniID = 0;
        return;
    }
    const bool left = _curDragAniID > kBetweenSides;
    for (const Ref<Node>& animal : Battle().Animals(left)) {
        if (animal && animal->Get<AnimalATKAndDamage>()->GetObjIndex().posID == _curDragAniID) {
            _curDragArm.Hold(*animal, left ? "Left" : "Right");
            // A static body isn't moved by gravity or pushes, so the weapon stays where the arm
            // puts it.
            _curDragArm.weapon->Get<Body>()->SetType(Body::Type::Static);
            _curDragArm.TakeUp(false);
            return;
        }
    }
}

void UI_BattleScene::DragManagerUpdate()
{
    if (_dragState == DragState::Null) {
        return;
    }
    const GameState state = Battle().GameState();
    stateTimer += Clock::Delta();
    // Any other state, a pause included, drops the arm at once, without the shrinking.
    if (state != GameState::WaitingForLeftInput && state != GameState::WaitingForRightInput) {
        SetDragState(DragState::Null);
    } else if (_dragState == DragState::Drag) {
        UpdateDrag();
    } else {
        UpdateCanelDrag();
    }
}

void UI_BattleScene::UpdateDrag()
{
    constexpr float kLowest = 10, kSwing = 35; // degrees
    if (stateTimer < DRAG_TIME) {
        StretchArm(stateTimer / DRAG_TIME, 0);
    } else {
        // Swings between 10 and 45 degrees and back in two seconds: at 0.1 s the sine is 0 and
        // gives 10, at 1.1 s it is 1 and gives 45.
        StretchArm(1, kLowest + kSwing * std::abs(std::sin((stateTimer - DRAG_TIME) * std::numbers::pi_v<float> / 2)));
    }
}

void UI_BattleScene::UpdateCanelDrag()
{
    if (stateTimer < DRAG_TIME) {
        StretchArm(1 - stateTimer / DRAG_TIME, _curDragArm.armLong ? _curDragArm.armLong->Angle() : 0);
        return;
    }
    // SetDragState finds the animal by _curDragAniID, so the waiting ID has to move there first.
    _curDragAniID = std::exchange(_nextDragAniID, 0);
    SetDragState(_curDragAniID != 0 ? DragState::Drag : DragState::Null);
}

/// Backwards, so many degrees below the level.
void UI_BattleScene::StretchArm(float share, float degrees)
{
    if (!_curDragArm.pelkoBody) {
        return;
    }
    // Animals on the left pull towards negative x, those on the right towards positive x. 30
    // degrees on the left give about (-0.87, -0.5).
    const float back = _curDragAniID > kBetweenSides ? -1 : 1;
    const Vec2 way { back * std::cos(degrees / kDegrees), -std::sin(degrees / kDegrees) };
    _curDragArm.Pull(_curDragArm.pelkoBody->WorldPosition() + way * (MaxMagnitude() * share));
}
