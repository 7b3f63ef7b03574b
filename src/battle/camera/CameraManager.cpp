/*
 * Moves the battle camera once per LateUpdate: zoom and slow motion first, then, unless the battle
 * is paused, the shake, the queue of things to look at, the choice of state and the movement of
 * that state. CheckState turns the battle's state into a camera state, and ChangeCameraState
 * stores the view it starts from, so that Ease can blend from there with _stateTimer as its clock.
 * _lookAtMons links the parts: callers or the queue set it, and CheckState drops it or lets it
 * override the battle's state. Init has to come first, because LateUpdate does nothing without a
 * camera.
 */
#include "battle/camera/CameraManager.h"

#include "app/GameRoot.h"
#include "battle/Shorthand.h"
#include "battle/camera/CameraViews.h"
#include "battle/field/ATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "core/player/PlayerScores.h"
#include "engine/object/Clock.h"
#include "engine/render/Camera.h"
#include "engine/widget/Interface.h"
#include "settings/BattleSettings.h"
#include "settings/CurveDefines.h"
#include "settings/GameConfige.h"
#include "tables/stages/StageTables.h"
#include "util/Shortcuts.h"

namespace {

constexpr float kBulletTimeScale = 0.06f;
// Counted in scaled time, so at a scale of 0.06 these 0.08 seconds last about 1.3 real ones.
constexpr float kBulletTime = 0.08f; // game seconds

/// States of the battle that say nothing leave the camera where it is.
CameraManager::CameraState ViewOf(const GameManager& battle, CameraManager::CameraState present)
{
    using View = CameraManager::CameraState;
    switch (battle.GameState()) {
    case GameState::PlayingStartAnimation:
        return View::PlayStartAnimation;
    case GameState::WaitingForEmReady:
    case GameState::Pause:
        return View::NULL_;
    case GameState::WaitingForLeftInput:
        return View::WaitForLeftInput;
    case GameState::WaitingForRightInput:
    case GameState::BossMove:
        return View::WaitForRightInput;
    case GameState::LeftPullingStone:
        return View::LeftPullingStone;
    case GameState::RightPullingStone:
        return View::RightPullingStone;
    case GameState::StoneFlying:
        return View::StoneMoving;
    case GameState::AnimalsLaugh:
        return View::AnimalsLaugh;
    // While damage is settled, the side whose move it is not gets the view: with the left to move,
    // that is the right side's waiting view.
    case GameState::DamageAccount:
        return battle.IsLeftToMove() ? View::WaitForRightInput : View::WaitForLeftInput;
    case GameState::InvisiableTransition:
        return View::InvisiableTransition;
    case GameState::FireRainTransition:
        return View::FireRainTransition;
    case GameState::FormationDestory:
        return View::FormationDestory;
    case GameState::PlayingPvPBattleInfo:
        return View::PlayingPvPBattleInfo;
    case GameState::P2VEBossAttack:
        return View::P2VEBossAttack;
    default:
        return present;
    }
}

}

CameraManager& CameraManager::Instance()
{
    Ptr<CameraManager>& camera = Battle()._cameraManager;
    if (!camera) {
        camera = MakePtr<CameraManager>();
    }
    return *camera;
}

// The fresh object resets timers, queue and flags to their defaults in one go, so it has to come
// before the lines that fill in cameras and sizes.
void CameraManager::Init()
{
    *this = CameraManager();
    _camera = Camera::Main().Get();
    const Maybe<Node> particles = _camera->GetNode().Find("particleCamera");
    _particleCamera = particles ? particles->Get<Camera>().Get() : nullptr;
    Show({ { _camera->GetNode().Position().x, CameraViews::StaticHeight }, CameraViews::MaxSize });
    _waitForInputSize = CameraViews::MinSize;
    _waitForInputHight = CameraViews::StaticHeight;
    // The check for a positive id comes before the cast, which would turn a negative one into a
    // huge unsigned number.
    const Maybe<const DataStage> stage = GameConfige::stageID > 0
        ? TableStage::Instance().GetData(static_cast<uint32_t>(GameConfige::stageID))
        : nullptr;
    if (stage && stage->play_start_animation != 1) {
        std::fill(std::begin(_startAnimationTimes), std::end(_startAnimationTimes), 0.f);
    }
}

void CameraManager::LateUpdate()
{
    if (!_camera) {
        return;
    }
    UpdateZoom();
    UpdateBulletTime();
    // Leaving before CheckState keeps the camera's state, its timer and _seen through a pause, so
    // the movement goes on where it stopped.
    if (Battle().GameState() == GameState::Pause) {
        return;
    }
    UpdateShake();
    // Runs before CheckState, so that an object taken from the queue is already followed in this
    // frame.
    UpdateLookAtList();
    CheckState();
    UpdateState();
    // Comes after UpdateState, which may change the size; earlier, the particles would be drawn
    // with the last frame's zoom.
    if (_particleCamera) {
        _particleCamera->SetHalfHeight(_camera->HalfHeight());
    }
}

// --- the view

void CameraManager::Show(const View& view)
{
    _camera->GetNode().SetPosition(view.center);
    _camera->SetHalfHeight(view.size);
}

CameraManager::View CameraManager::Current() const { return { _camera->GetNode().Position(), _camera->HalfHeight() }; }

// Blends from the stored start, not from the present view, so progress depends on _stateTimer
// alone: 0.5 of 2 seconds gives a way of 0.25. A duration of 0 arrives at once.
bool CameraManager::Ease(const View& to, float duration)
{
    const float way = duration > 0 ? _stateTimer / duration : 1;
    Show({ Util::LerpEaseInV3(_last.center, to.center, way), Util::LerpEaseIn(_last.size, to.size, way) });
    return way >= 1;
}

/// Lessons stop the game's time, but not the camera.
float CameraManager::Step() const { return Battle().teachMode ? Clock::UnscaledDelta() : Clock::Delta(); }

void CameraManager::ChangeCameraState(CameraState state, bool forceRefresh)
{
    // CheckState calls this every frame; without this exit the movement would start again each
    // time.
    if (state == _cameraState && !forceRefresh) {
        return;
    }
    _stateTimer = 0;
    _cameraState = state;
    _last = _camera ? Current() : View();
    _lastWeaponPosX = 0;
    const bool waits = state == CameraState::WaitForLeftInput || state == CameraState::WaitForRightInput;
    // A waiting state names its own side; any other takes the side that is not to move, so a stone
    // shot by the left looks at the right's animals. It is measured once here and does not follow
    // animals that drop later in the state.
    _lowest = LowestOf(waits ? state == CameraState::WaitForLeftInput : !Battle().IsLeftToMove());
}

/// Never lower than the far view.
float CameraManager::LowestOf(bool left)
{
    using namespace CameraViews;
    float lowest = StaticHeight; // which every view shows
    if (!left && (GameModes::Current().balloons || GameConfige::_gameType == GameType::Stage_Boss)) {
        return lowest; // they fly in from below
    }
    constexpr float kAnimal = 0.45f; // from its middle down, with some room
    for (const Ref<Node>& animal : Battle().Animals(left)) {
        const Maybe<ATKAndDamage> part = animal ? animal->Get<ATKAndDamage>() : nullptr;
        if (part && part->Hp > 0) {
            lowest = std::min(lowest, part->GetBodyTrans().WorldPosition().y - kAnimal);
        }
    }
    return std::max(lowest, StaticHeightFar - MaxSize);
}

// A view reaches down to its centre minus Shown(size). With _lowest at 1 and a reach of 5, the
// centre may be at most 6.
float CameraManager::LowEnough(float height, float size) const { return std::min(height, _lowest + Shown(size)); }

float CameraManager::HighEnough(float top) const
{
    using namespace CameraViews;
    constexpr float kRoom = 0.6f, kMostRise = 1.2f;
    // Rises by what top plus its room sticks out above the far view: 0.4 below the upper edge
    // gives 0.2, and 0.6 or more above it gives the full 1.2.
    return StaticHeightFar + std::clamp(top + kRoom - StaticHeightFar - Shown(MaxSize), 0.f, kMostRise);
}

float CameraManager::Shown(float size) const
{
    // Scales by what the display really shows: if a half height of 5 makes 12 units visible, a
    // size of 10 reaches 12 up and down.
    return size * _camera->VisibleWorld().Size().y / 2 / _camera->HalfHeight();
}

void CameraManager::CheckState()
{
    const GameManager& battle = Battle();
    // Catches a battle that left its state and came back between two looks, which comparing states
    // alone would miss. The flag is cleared either way.
    const bool again = std::exchange(_stateLeft, false) && battle.GameState() == _seen;
    _seen = battle.GameState();
    ChangeCameraState(ViewOf(battle, _cameraState), again);
    if (!_lockWeaponFlyCam && _bulletTime <= 0) {
        _lookAtMons = nullptr;
    }
    if (_lookAtMons) {
        // If the battle's state has a view of its own, the call above switches to it and the one
        // below switches back, which zeroes _stateTimer each frame. The look therefore has its own
        // timer, reset here for a new target only.
        const bool isNew = _lookAtMons != _lastLookAtMons;
        _lookAtMonsTimer = isNew ? 0 : _lookAtMonsTimer;
        _lastLookAtMons = _lookAtMons;
        ChangeCameraState(CameraState::LookAtMons, isNew);
    } else if (_cameraState == CameraState::LookAtMons) {
        ChangeCameraState(CameraState::StoneMoving, false);
    }
    // Stands last so that the end of the battle overrides both the battle's view and a target.
    if (battle.GameState() == GameState::GameOver || battle.GameState() == GameState::Victory) {
        ChangeCameraState(CameraState::NULL_, false);
    }
}

// --- zoom, slow motion, shaking

bool CameraManager::IsNarrowDisplay(int afterBattles)
{
    constexpr float kNarrow = 1.4f;
    const Vec2 screen = Interface::Screen();
    // 4:3 (1.33) counts as narrow, 16:9 (1.78) does not.
    return screen.x < screen.y * kNarrow && PlayerScores::Instance().SumBattleTimesFromBeginning() >= afterBattles;
}

bool CameraManager::AimsFromAfar()
{
    constexpr int kExperienced = 9;
    return IsNarrowDisplay(kExperienced);
}

void CameraManager::SetWaitForInputSize(float delta)
{
    using namespace CameraViews;
    TargetSize = std::clamp(_waitForInputSize - 0.5f * delta, MinSize, MaxSize);
    // Height follows size: halfway between MinSize and MaxSize, the share is 0.5 and the view
    // stands midway between the near and the far height.
    TargetHight = StaticHeight + FarShare(TargetSize) * (StaticHeightFar - StaticHeight);
    cameraSizeTimer = GameDefines::Camera_Size_Change_Time;
}

void CameraManager::UpdateZoom()
{
    if (cameraSizeTimer <= 0) {
        return;
    }
    cameraSizeTimer -= Clock::Delta();
    const float way = 1 - cameraSizeTimer / GameDefines::Camera_Size_Change_Time;
    // Each step starts from the present value, not from where the zoom began, so the gap closes
    // faster than way alone suggests.
    _waitForInputSize = Util::LerpEaseIn(_waitForInputSize, TargetSize, way);
    _waitForInputHight = Util::LerpEaseIn(_waitForInputHight, TargetHight, way);
}

void CameraManager::GoToBulletTime() { _bulletTime = kBulletTime; }

void CameraManager::UpdateBulletTime()
{
    // The frame that takes the timer below zero still gets in and restores the scale to 1; after
    // that the time scale is left alone.
    if (_bulletTime >= 0 && Battle().GameState() != GameState::Pause) {
        _bulletTime -= Clock::Delta();
        GameRoot::SetTimeScale(_bulletTime < 0 || GameConfige::TIME_SCALE_ALWAYS_1 ? 1 : kBulletTimeScale);
    }
}

void CameraManager::UpdateShake()
{
    constexpr float kShake = 1; // seconds
    if (_shakeCameratime >= kShake) {
        return;
    }
    _shakeCameratime += Clock::Delta();
    // Shaking the parent keeps the shake apart from the position that Show gives the camera
    // itself.
    if (const Maybe<Node> parent = _camera->GetNode().Parent()) {
        const float height = CurveDefines::ShakeCameraCurve.Evaluate(_shakeCameratime) * GameDefines::WorldSizeCoe;
        parent->SetWorldPosition({ parent->WorldPosition().x, height });
    }
}

// --- looking at things

void CameraManager::AddLookAtList(Node& target)
{
    // Only a target still waiting counts as a duplicate; once taken out, it can be queued again.
    if (std::find(_lookAtList.begin(), _lookAtList.end(), &target) == _lookAtList.end()) {
        _lookAtList.push_back(target);
    }
}

void CameraManager::UpdateLookAtList()
{
    if (_checkLookListTimer > 0) {
        _checkLookListTimer -= Clock::Delta();
        return;
    }
    if (_lookAtList.empty()) {
        return;
    }
    const Ref<Node> next = _lookAtList.front();
    _lookAtList.erase(_lookAtList.begin());
    // An entry that is gone or has no ATKAndDamage is dropped without starting the timer, so the
    // next one gets its chance in the following frame.
    if (const Maybe<ATKAndDamage> part = next ? next->Get<ATKAndDamage>() : nullptr) {
        _checkLookListTimer = GameDefines::_lookAtMonsTime;
        _lookAtMons = part->GetBodyTrans();
        part->CheckWhenCameraLookAt();
    }
}

// --- between the battle and the interface

Vec2 CameraManager::GetWorldPosByWguiPos(const Node& t) const
{
    return _camera->ToWorld(Interface::ToScreen(t.WorldPosition()));
}

Vec2 CameraManager::GetWorldPosToWguiWorldPos(Vec2 p) const { return Interface::FromScreen(_camera->ToScreen(p)); }

Vec2 CameraManager::GetWorldPosition(Vec2 p) { return Interface::ToScreen(p); }
