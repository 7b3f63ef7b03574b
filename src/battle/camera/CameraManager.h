#pragma once

#include "base/Geometry.h"
#include "battle/GameState.h"
#include "engine/object/Node.h"

class Camera;
class GameManager;

/// The battle's camera. It follows the state of the battle and also moves it on: the opening pass leads to the first
/// turn, effects and lasting damage take place when it has come to them, and the last pan shows the result. So it runs
/// without a window too.
class CameraManager : public Tracked {
public:
    enum class CameraState : int {
        NULL_ = 0,
        PlayStartAnimation = 1,
        LeftPullingStone = 2,
        RightPullingStone = 3,
        StoneMoving = 4,
        AnimalsLaugh = 5,
        WaitForLeftInput = 6,
        WaitForRightInput = 7,
        InvisiableTransition = 8,
        FireRainTransition = 9,
        LookAtMons = 10,
        FormationDestory = 11,
        PlayingPvPBattleInfo = 12,
        P2VEBossAttack = 13,
    };

    /// The present battle's.
    static CameraManager& Instance();
    void Init();
    void LateUpdate();

    /// Each state begins its way where the camera stands.
    void ChangeCameraState(CameraState state, bool forceRefresh);
    CameraState GetCurrentState() const { return _cameraState; }
    void ResetStateTimer() { _stateTimer = 0; }
    /// The battle leaves a state. When it is back in it at the next look, the state begins anew.
    void OnStateLeft() { _stateLeft = true; }
    void SetLookAtPos(Node& target) { _lookAtMons = target; }
    /// Looks at it for a moment, each object once.
    void AddLookAtList(Node& target);
    void GoToBulletTime();
    void ShakeCamera() { _shakeCameratime = 0; }
    /// Zooms the view of those who wait for their turn: out when negative.
    void SetWaitForInputSize(float delta);
    /// The player's turn begins in the far view: near by, a narrow display shows too little.
    static bool AimsFromAfar();
    /// The arm is pulled far enough for the view to follow.
    bool _手指到动物长度大于阈值允许镜头移() const;
    bool _手指到动物长度大于阈值允许镜头移_min() const;

    Maybe<Camera> MainCamera() const { return _camera.Get(); }
    /// From a widget to the battle behind it, and back.
    Vec2 GetWorldPosByWguiPos(const Node& t) const;
    Vec2 GetWorldPosToWguiWorldPos(Vec2 p) const;
    /// A widget's point on the display.
    static Vec2 GetWorldPosition(Vec2 p);

    Ref<Node> _lookAtMons; // what it follows
    std::vector<Ref<Node>> _lookAtList;
    float _bulletTime = -1;
    bool _lockWeaponFlyCam = true; // it follows a weapon only forwards
    bool showLeftBoarder = false; // the last pan shows the left side and ends nothing

private:
    struct View {
        Vec2 center;
        float size = 0; // half the height
    };

    // --- CameraManager.cpp
    void UpdateZoom();
    void UpdateBulletTime();
    void UpdateShake();
    void UpdateLookAtList();
    void CheckState();
    static bool IsNarrowDisplay(int afterBattles);
    void Show(const View& view);
    View Current() const;
    /// From where the state began towards `to`; true once it is there.
    bool Ease(const View& to, float duration);
    float Step() const;
    /// Where a view of that side has to end below to show the animal that hangs lowest.
    static float LowestOf(bool left);
    /// A view's height, or less if that animal would hang below it.
    float LowEnough(float height, float size) const;
    /// The far view's height, or more if what is up there would hang above it.
    float HighEnough(float top) const;
    /// How far a view of that size reaches up and down; narrow displays show more.
    float Shown(float size) const;

    // --- CameraManager.States.cpp
    void UpdateState();
    void UpdatePulling(bool left);
    void UpdateStoneMoving();
    void UpdateAnimalsLaugh();
    void UpdateWaiting(bool left);
    void UpdateEffects(bool left, float transition, float hold);
    void UpdateLookAt();
    void UpdateStartAnimation();
    bool ShowTreasureSkills();
    static bool HasTreasureSkills(bool active);
    void UpdateFormationDestory();
    void EndBattle() const;

    Ref<Camera> _camera;
    Ref<Camera> _particleCamera; // shows as much as the other
    CameraState _cameraState = CameraState::NULL_;
    GameState _seen {}; // the battle's state at the last look
    bool _stateLeft = false; // since then
    float _stateTimer = 0;
    View _last; // where the state began
    float _lowest = 0; // of the side that it shows
    float _lastWeaponPosX = 0; // 0: none yet
    float _farShare = 0; // of the view that follows a weapon: 0 near, 1 far
    float _stayFar = 0; // seconds until it comes nearer

    float _startAnimationTimes[3] = { 1, 1.5f, 1.5f }; // to the right side, there, to the left side
    float treasureSkillAniTime1 = 2, treasureSkillAniTime2 = 3;
    int skillState = 0; // steps of the treasures' show that are over
    int showStarState = 0; // sides that the opening pass has shown

    float _waitForInputSize = 0, _waitForInputHight = 0;
    float TargetSize = -1, TargetHight = 0;
    float cameraSizeTimer = 0; // seconds left to zoom

    float _shakeCameratime = 100; // since the shake began
    Ref<Node> _lastLookAtMons;
    float _lookAtMonsTimer = 0;
    float _checkLookListTimer = 0; // until it looks at the next one
    float _waitForInputTransitionTime = 0.5f;
};
