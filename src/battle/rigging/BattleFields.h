#pragma once

#include "battle/Forward.h"
#include "battle/GameState.h"
#include "battle/Lists.h"
#include "battle/ai/ILocalAI.h"
#include "battle/field/ATKDic.h"
#include "battle/field/BoardMassManage.h"
#include "battle/field/ObjIndex.h"
#include "battle/props/PropType.h"
#include "core/player/FormationData.h"
#include "util/SeededRandom.h"

#include <array>

/// What starts afresh with every floor of the trial tower and every other battle. Values that differ from 0 are the
/// ones to start with.
///
/// A number that counts up or down holds -1 while it is idle.
struct BattleState {
    // the turn
    int turns = 0; // even ones belong to the left side
    float _turnTimer = 0; // seconds of a versus turn
    float _inputTimer = 10; // seconds left to shoot
    bool _canStartGame = false; // both sides are ready
    bool _canGoToNextTurn = false; // the turn has been passed on, to turn `_nextGoToTurn`
    int _nextGoToTurn = 0;
    float _netDelayTimer = -1; // since the turn's state was sent
    float _forcePushAccountTimer = -1; // since the result was sent; -2: shown without an answer
    bool canAttack = true; // the side to move has an animal that can
    int freamsAfterInitTree = -1; // frames since the formations were built

    // sides: roots of all boards, ropes and animals
    NodeList _leftList, _rightList;
    NodeList _leftAnimalList, _rightAnimalList;
    int _stageInitDeathAnimal = 0; // animals that the stage's side lacked from the start

    // the shot
    Ref<Node> _currentWeapon;
    std::vector<Ref<Weapon>> weaponList; // with its copies
    Vec2 armLongLocalScaleCurPulling;
    bool _effectsDue = false; // at the turn's end, once the camera is there
    float _stoneFlyingTimer = 0;
    float DisStoneTimer = -1; // since the weapon left the field
    Ref<Node> _lastAttacker, _lastLastAttacker; // of this turn and the one before
    int _lastWeaponID = 0; // what the attacker has thrown
    bool _isWeaponAttackedSth = false;
    float _sumDamageThisTurn = 0;
    ATKDic<float> curTurnHitDic;
    bool _canAnimalsLaugh = true;
    Ref<Node> _chaiQuanHuDun; // a shield and its turns
    int _chaiQuanHuDunTurns = 0;
    int _AILeiDianCd = 0;
    bool bForceLeiDian = false;
    Dict<PropType, Dict<int, float>> delayPropDamageDic;

    // draws that both sides and a replay share
    std::array<int, 20> _leftHaiYangStr = {}, _rightHaiYangStr = {};
    std::array<int, 10> _laoShuStr = {}, _shanYangStr = {};

    // results
    int _currentBattleAddMoney = 0;
    bool _capture_pic_next_frame = false;
    bool isLeftWinGame = false;
    bool bInitAnimalFace = false;
    int _myPower = 0, _enemyPower = 0; // 0: not worked out yet
    float _damageFontSizeCOE = -1;
    float gxg_x_ = 0;
    bool _getGVGX = false;

    int lastCheckBeastAttackTurn = -1;
    std::vector<int> rescueModeBuffList;
};

/// What a battle holds. `GameManager` adds what it can do.
class BattleFields : public ILocalAI, public BattleState {
public:
    static constexpr float PvPInfoOpenTime = 1.1f;
    static constexpr float PvPInfoCloseTime = 4;

    // the scene
    bool OPEN_COMPONENT = false; // set up once
    bool READY = false;
    Ref<Node> _leftRoot, _rightRoot; // the formations hang from them
    Ref<Node> _backgroundParent;
    Vec2 leftGrassPoint { 21.67f, 16.735f }, rightGrassPoint { 35.02f, 16.735f };
    Ptr<HPBar> _HPBar;
    Ptr<CameraManager> _cameraManager;
    Ptr<GroupWeapon> _groupWeapon;
    bool teachMode = false;
    int _bgID = 0;
    Ref<Node> _gBackground, _bg_cameraChild;
    Ref<Node> newbee_points;

    // the turn
    float PvPInfoTimer = 0;
    bool bEnemyRun = false, IRunAway = false;
    bool isTuoGuan = false; // the player lets the computer play
    float AIThinkTime = 0;
    std::string LastNetInfoStr_Self; // this side after the other one's last turn
    int lastCrashTurn = 0;

    // sides
    int RightAliveAnimalCount = 0, LeftAliveAnimalCount = 0;
    int currentGameLeftMinAniCount = 6, currentGameRightMinAniCount = 6; // at the start

    // the hero brawl, and what treasures have left of their charges
    std::optional<SeededRandom> 英雄乱斗seed;
    Ptr<FormationData> leftInitFormationForHeroArcade, rightInitFormationForHeroArcade;
    std::vector<float> leftTianZhaoZhiLiArr, rightTianZhaoZhiLiArr, leftJingHuaShuiYueArr, rightJingHuaShuiYueArr,
        leftJiLeJingXuArr, rightJiLeJingXuArr, leftYiShiTongLingArr, rightYiShiTongLingArr;

    // results
    int64_t _battleStartMoney = 0, _battleStartExp = 0;
    int _battleStartDiamond = 0;
    int _currentBattleAddExp = 0, _currentBattleAddExtMoney = 0, _currentBattleAddDiamond = 0;

protected:
    ::GameState _gameState = ::GameState::Null;
    ::GameState _lastState = ::GameState::Null; // while paused
    ATKList leftATKList_, rightATKList_;
};
