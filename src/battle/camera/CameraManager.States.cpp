/*
 * In each frame the battle camera is steered by the method that belongs to its state. These
 * methods advance `_stateTimer`, choose a view and pass it to Ease with the length of the move, so
 * the timer must be at 0 when a state begins. Several of them also drive the battle: the end of a
 * move may start the game, let the stone fly, set off effects due at the turn's end or declare the
 * result.
 */
#include "battle/camera/CameraManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/camera/CameraViews.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "core/player/TreasureData.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "features/modes/P2VEData.h"
#include "features/modes/RescueModeManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/role/TreasureTables.h"

using namespace CameraViews;

namespace {

constexpr float kPull = 0.8f; // seconds until the far view shows

float Border(bool left) { return left ? LeftBorder : RightBorder; }

/// It rains on those who don't play, but a rescuer's meteors fall on his opponents in anybody's turn.
bool RainsOnLeft()
{
    const bool rescuers = GameConfige::_gameType == GameType::Stage_Rescue
        && RescueModeManager::Instance().FireRainTurns == Battle().Turns();
    // False means the right side: for a rescuer's meteors whoever is to move, otherwise when the
    // left side is playing.
    return !rescuers && !Battle().IsLeftToMove();
}

}

void CameraManager::UpdateState()
{
    const bool left = Battle().IsLeftToMove();
    switch (_cameraState) {
    case CameraState::NULL_:
        break;
    case CameraState::PlayStartAnimation:
        UpdateStartAnimation();
        break;
    case CameraState::LeftPullingStone:
    case CameraState::RightPullingStone:
        UpdatePulling(_cameraState == CameraState::LeftPullingStone);
        break;
    case CameraState::StoneMoving:
        UpdateStoneMoving();
        break;
    case CameraState::AnimalsLaugh:
        UpdateAnimalsLaugh();
        break;
    case CameraState::WaitForLeftInput:
    case CameraState::WaitForRightInput:
        UpdateWaiting(_cameraState == CameraState::WaitForLeftInput);
        break;
    case CameraState::InvisiableTransition:
        // The camera goes to the side whose turn it is, within a second, and what is due follows
        // without a pause.
        UpdateEffects(left, 1, 0);
        break;
    case CameraState::FireRainTransition:
        // Half a second of travel and two of holding: effects that are due wait 2.5 seconds.
        UpdateEffects(RainsOnLeft(), 0.5f, 2);
        break;
    case CameraState::LookAtMons:
        UpdateLookAt();
        break;
    case CameraState::FormationDestory:
        UpdateFormationDestory();
        break;
    case CameraState::PlayingPvPBattleInfo:
        Show({ Start, MaxSize });
        break;
    case CameraState::P2VEBossAttack:
        _stateTimer += Clock::UnscaledDelta();
        Ease({ { GameDefines::_centerLineX, StaticHeightFar }, MaxSize }, kPull);
        break;
    }
}

bool CameraManager::_手指到动物长度大于阈值允许镜头移() const { return Battle().armLongLocalScaleCurPulling.x > 1; }
bool CameraManager::_手指到动物长度大于阈值允许镜头移_min() const
{
    return Battle().armLongLocalScaleCurPulling.x > 0.5f;
}

/// A short pull doesn't move the view.
void CameraManager::UpdatePulling(bool left)
{
    // While the pull is too short the timer stands still as well, so a pan already begun stops
    // midway and later goes on from there.
    if (_手指到动物长度大于阈值允许镜头移() && (Battle().teachMode || _手指到动物长度大于阈值允许镜头移_min())) {
        _stateTimer += Step();
        Ease({ { left ? LeftBorderFar : RightBorderFar, StaticHeightFar }, MaxSize }, kPull);
    }
}

void CameraManager::UpdateStoneMoving()
{
    constexpr float kTransition = 1.5f;
    const Maybe<Node> weapon = Battle().CurrentWeapon();
    if (!weapon) {
        return;
    }
    // A timer of 0 marks the first frame of a flight, when the far view left by the previous shot
    // is dropped.
    if (_stateTimer == 0) {
        _farShare = _stayFar = 0;
    }
    _stateTimer += Step();
    float x = std::clamp(weapon->WorldPosition().x, LeftBorder, RightBorder);
    if (_lastWeaponPosX != 0 && _lockWeaponFlyCam) {
        // With the lock on, the view doesn't turn back: if it has reached 15 on a left player's
        // shot and the weapon bounces back to 14, x stays 15. For the right player it is mirrored.
        // 0 means there is no earlier position.
        x = Battle().IsLeftToMove() ? std::max(x, _lastWeaponPosX) : std::min(x, _lastWeaponPosX);
    }
    // What flies high, or hits the top rope, would be hidden by the names. The view stays there until the hit's numbers
    // have been read, and comes near slowly.
    constexpr float kHigh = 0.4f * MinSize, kHighest = 0.85f * MinSize, kNearing = 0.6f, kRead = 1.2f;
    const float height = weapon->WorldPosition().y - StaticHeight;
    // The share is 0 up to 0.4 of MinSize above StaticHeight and 1 from 0.85 on; at 0.625 it is
    // 0.5.
    const float high = std::clamp((height - kHigh) / (kHighest - kHigh), 0.f, 1.f);
    const float near = LowEnough(StaticHeight, MinSize);
    // Going far is immediate, and every new or equal height renews the 1.2 seconds of rest. After
    // that the share falls by 0.6 a second, so a full return takes about 1.7 seconds, but never
    // below what the present height needs.
    if (high >= _farShare) {
        _farShare = high;
        _stayFar = kRead;
    } else if ((_stayFar -= Step()) <= 0) {
        _farShare = std::max(high, _farShare - Step() * kNearing);
    }
    const float far = HighEnough(weapon->WorldPosition().y);
    Ease({ { x, std::lerp(near, far, _farShare) }, std::lerp(MinSize, MaxSize, _farShare) }, kTransition);
    // What is kept is where the camera got to, not where the weapon is.
    _lastWeaponPosX = _camera->GetNode().Position().x;
    if (GameConfige::HasSpecialType(SpecialGameType::狙击)) { // flat shots
        _camera->GetNode().SetPosition({ _lastWeaponPosX, near });
    }
}

void CameraManager::UpdateAnimalsLaugh()
{
    // Once the time is up this returns at once, so the switch to StoneFlying isn't repeated.
    if (_stateTimer >= GameDefines::animalsLaughTime) {
        return;
    }
    _stateTimer += Step();
    const View view { { Border(!Battle().IsLeftToMove()), LowEnough(StaticHeight, MinSize) }, MinSize };
    if (Ease(view, GameDefines::animalsLaughTime)) {
        Battle().SetGameState(GameState::StoneFlying);
    }
}

void CameraManager::UpdateWaiting(bool left)
{
    constexpr int kExperienced = 8;
    constexpr float kFollowing = 3; // a second; slower than what swings or falls
    _stateTimer += Step();
    // The value closes in on its target gradually: a step of 0.02 seconds takes 6 percent of the
    // gap. The cap prevents overshooting on long steps.
    _lowest += (LowestOf(left) - _lowest) * std::min(1.f, kFollowing * Step());
    View view { { Border(left), LowEnough(_waitForInputHight, _waitForInputSize) }, _waitForInputSize };
    if (IsNarrowDisplay(kExperienced)) { // near by, the outermost animal would have no room to be pulled
        // The wider the view, the further its center moves from the near border to the far one.
        view.center.x = std::lerp(view.center.x, left ? LeftBorderFar : RightBorderFar, FarShare(view.size));
    }
    Ease(view, _waitForInputTransitionTime);
}

/// What is due at the turn's end takes place once the camera is there. It may come here again after a look at
/// something.
void CameraManager::UpdateEffects(bool left, float transition, float hold)
{
    const bool due = Battle()._effectsDue;
    // Both conditions are needed: if something becomes due after the time has run out, the method
    // goes on and deals with it in that same frame.
    if (_stateTimer >= transition + hold && !due) {
        return;
    }
    _stateTimer += Step();
    Ease({ { Border(left), StaticHeight }, MinSize }, transition);
    if (_stateTimer >= transition + hold && due) {
        Battle().CheckPropWhenCamLookAt();
    }
}

void CameraManager::UpdateLookAt()
{
    constexpr float kTransition = 0.06f;
    constexpr float kLowest = 16.65f;
    _stateTimer += Step();
    // Two clocks run here: Step drives the approach, while the length of the stay is measured in
    // game time.
    _lookAtMonsTimer += Clock::Delta();
    Ease({ _lookAtMons->WorldPosition(), LookAtMonsSize }, kTransition);
    const Vec2 center = _camera->GetNode().Position();
    // The floor is applied after the move, so a low target may sit below the middle of the view.
    _camera->GetNode().SetPosition({ center.x, std::max(center.y, kLowest) });
    if (_lookAtMonsTimer >= GameDefines::_lookAtMonsTime) {
        _lookAtMons = nullptr;
        _lookAtMonsTimer = 0;
    }
}

// --- the opening pass

void CameraManager::UpdateStartAnimation()
{
    GameManager& battle = Battle();
    _stateTimer += Step();
    if (ShowTreasureSkills()) {
        return;
    }
    const auto& [toRight, there, toLeft] = _startAnimationTimes;
    if (_stateTimer < toRight && GameConfige::_gameType == GameType::P2VE && P2VEData::Instance().SubPlayerID() == 0) {
        // Without a partner the timer jumps to the end, so the last branch starts the game in this
        // same frame.
        _stateTimer = toRight + there + toLeft; // nobody to show
    }
    const View right { { RightBorder, StaticHeight }, MinSize };
    if (_stateTimer < toRight) {
        // The starting view is set anew in each frame, so the first leg always sets out from the
        // wide view.
        _last = { Start, MaxSize };
        Ease(right, toRight);
    } else if (_stateTimer < toRight + there) {
        if (showStarState == 0) {
            showStarState = 1;
            battle.CheckAnimation_英雄乱斗(false, true);
        }
    } else if (_stateTimer < toRight + there + toLeft) {
        const float time = _stateTimer;
        _last = toRight != 0 ? right : _last;
        // Ease measures from the start of a move, so the timer is lent to it as the time within
        // this leg and restored afterwards. With legs of 2, 1 and 2 seconds, 3.5 becomes 0.5.
        _stateTimer -= toRight + there;
        Ease({ { LeftBorder, StaticHeight }, MinSize }, toLeft);
        _stateTimer = time;
    } else {
        // The left side's animation follows only if the stop on the right has played its own.
        if (showStarState == 1) {
            showStarState = 2;
            battle.CheckAnimation_英雄乱斗(true, true);
        }
        battle.OnGameStart();
        _startAnimationTimes[0] = _startAnimationTimes[1] = 0; // another pass only goes to the left side
        skillState = 0;
        treasureSkillAniTime1 = treasureSkillAniTime2 = 0;
    }
}

bool CameraManager::HasTreasureSkills(bool active)
{
    const PlayerBattle& player = PlayerBattle::Instance();
    for (const Ptr<FormationData>& formation : { player.GetLeftFormationData(), player.GetRightFormationData() }) {
        for (const int id : formation ? formation->treasureSkillList : std::vector<int>()) {
            const Maybe<const DataTreasureSkill> row
                = TableTreasureSkill::Instance().GetData(static_cast<uint32_t>(id));
            // For `active` false any listed skill is enough, even one without a table row;
            // otherwise the row must exist and be marked active. A missing formation counts as an
            // empty list.
            if (!active || (row && row->isActiveSkill)) {
                return true;
            }
        }
    }
    return false;
}

/// True while the pass waits for them.
bool CameraManager::ShowTreasureSkills()
{
    constexpr int kOver = 3;
    if (skillState >= kOver || !TreasureData::Instance().TreasureSkillInBattle() || !HasTreasureSkills(false)) {
        return false;
    }
    const auto tell = [](int state) {
        auto param = MakePtr<EventShowTreasureSkill>();
        param->state = state;
        EventManager::Instance().SendEvent(EID_ShowTreasureSkill, param);
    };
    // On another pass both times are 0. No view is forced then, and the steps below run through in
    // a single call, as they aren't exclusive.
    if (treasureSkillAniTime1 != 0) {
        Show({ Start, MaxSize });
    }
    if (skillState == 0) {
        skillState = 1;
        tell(0);
        tell(1);
    }
    if (skillState == 1 && _stateTimer >= treasureSkillAniTime1) {
        skillState = 2;
        tell(2);
        Battle().CheckTreasureActiveSkill();
        // Without an active skill there is nothing more to watch, so the second wait is added to
        // the timer at once and the next condition holds in this very call.
        _stateTimer += HasTreasureSkills(true) ? 0 : treasureSkillAniTime2;
    }
    if (skillState == 2 && _stateTimer >= treasureSkillAniTime1 + treasureSkillAniTime2) {
        // The pass to the two sides starts from 0 in the next frame; this call still returns true.
        _stateTimer = 0;
        skillState = kOver;
        tell(kOver);
    }
    return true;
}

// --- the last pan

void CameraManager::UpdateFormationDestory()
{
    _stateTimer += Clock::Delta();
    _waitForInputTransitionTime = showLeftBoarder ? 2 : _waitForInputTransitionTime;
    // Unless the left border is asked for, the camera shows the side that lost.
    const bool left = showLeftBoarder || !Battle().isLeftWinGame;
    const bool there = Ease({ { Border(left), _waitForInputHight }, _waitForInputSize }, _waitForInputTransitionTime);
    if (there && !showLeftBoarder) {
        EndBattle();
    }
}

void CameraManager::EndBattle() const
{
    GameManager& battle = Battle();
    const bool versus = GameConfige::_isPVP();
    if (versus && GameConfige::isReplay()) {
        return;
    }
    // Against another player the winner must be the local side: a player on the right wins when
    // isLeftWinGame is false. In other modes the local player is on the left, so isLeftWinGame
    // decides alone.
    const bool won = battle.isLeftWinGame == (!versus || GameManager::IsLocalLeft());
    if (won) {
        battle.OnVictory();
    } else {
        battle.OnGameOver();
    }
}
