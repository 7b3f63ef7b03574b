/*
 * Runs the turn clock of a battle against the computer. `StartTurn` resets it, `onUpdate` compares
 * the elapsed time with the limits and sends requests through `Ask`, and `onReceivePackage` turns
 * the matching answer into a callback. One question at most is open at a time. `_lastStep` marks
 * the latest progress, from which `IsStuck` measures; a stuck battle stops the clock until `init`
 * makes a new instance.
 */
#include "battle/ai/LocalAIManager.h"

#include "engine/object/Clock.h"
#include "features/modes/P2VEData.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "util/LogManager.h"

#include <algorithm>
#include <limits>
#include <optional>
#include <utility>

namespace {

constexpr float kFrame = 1 / 60.f;
constexpr double _客户端发送跳回合时间 = 11; // seconds into the player's turn
std::optional<LocalAIManager> instance;

}

void LocalAIManager::init(ILocalAI& localAI, bool isLocalAI)
{
    instance.emplace();
    instance->_localAI = localAI;
    _isLocalAI = isLocalAI;
}

LocalAIManager& LocalAIManager::getInstance()
{
    if (!instance) {
        LogManager::LogError("LocalAIManager 没有初始化");
        instance.emplace();
    }
    return *instance;
}

void LocalAIManager::StartTurn(TurnType type, float f)
{
    if (!_isLocalAI) {
        return;
    }
    // Only the first turn can start the clock. Once `onUpdate` has stopped it, later turns return
    // below.
    _isRunning |= _首次调用Turn;
    _首次调用Turn = false;
    if (!_isRunning) {
        return;
    }
    _currTrun = type;
    // -1 means that no shot is to be asked for, so the time is put out of reach.
    _f机器人攻击时间 = f == -1 ? std::numeric_limits<float>::max() : f;
    _turnBeginTime = Clock::UnscaledNow();
    _计时器_随home暂停 = 0;
    _lastStep = 0;
    _openQuestion = 0;
    _切回合中 = _AI攻击中 = _玩家攻击中 = false;
    _b机器人本回合发过攻击请求 = _b发过请求跳回合 = _b出过道具在本回合 = false;
    onUpdate(kFrame);
}

/// Neither a shot nor a change of turn for too long. A silent server has the longer time.
bool LocalAIManager::IsStuck() const
{
    constexpr double _max回合时间 = 16;
    constexpr double _max最大回合时间 = 25;
    constexpr double kRobotPartner = 8; // it takes its time
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    const int partner = coop ? P2VEData::Instance().SubPlayerID() : 0;
    // Without a partner a coop battle is never taken for stuck.
    if (coop && partner == 0) {
        return false;
    }
    // With nothing under way the limit is 16 s, or 24 s beside the robot. A question first asked
    // at 11 s may stay open until 36 s.
    const double time = _客户端计时 - _lastStep - (partner == GameDefines::P2VERobotID ? kRobotPartner : 0);
    const bool goesOn = _切回合中 || _AI攻击中 || _玩家攻击中 || _openQuestion != 0;
    return goesOn ? time > _max最大回合时间 : time >= _max回合时间;
}

void LocalAIManager::onUpdate(float deltaTime)
{
    constexpr double kProps = 1;
    constexpr double kPatience = 1; // the server answers at once
    if (!_isLocalAI) {
        return;
    }
    // Set before the checks, so `GetTime` goes on even when the clock has stopped.
    _客户端计时 = Clock::UnscaledNow() - _turnBeginTime;
    if (!_isRunning || !_localAI) {
        return;
    }
    if (IsStuck()) {
        _isRunning = false;
        _localAI->cb网络异常();
        return;
    }
    // This sum grows by frames, so time away, which `onResume` adds to the turn, doesn't count
    // towards the props.
    _计时器_随home暂停 += static_cast<double>(deltaTime);
    if (_计时器_随home暂停 >= kProps && !_b出过道具在本回合) {
        _b出过道具在本回合 = true;
        _localAI->cb出道具();
    }
    const bool ai = _currTrun == TurnType::AI;
    if (ai && _客户端计时 > static_cast<double>(_f机器人攻击时间) && !_b机器人本回合发过攻击请求
        && !_b发过请求跳回合) { // a side that can't throw is done before it has thought
        _b机器人本回合发过攻击请求 = true;
        Ask(ILocalAI::LetAIAttack);
    }
    if (!ai && _客户端计时 > _客户端发送跳回合时间 && !_AI攻击中 && !_玩家攻击中) {
        _发请求跳回合(true);
    }
    if (_openQuestion != 0 && _客户端计时 >= _askedAt + kPatience) {
        Ask(_openQuestion); // it or its answer was lost
    }
}

double LocalAIManager::GetTime() const
{
    constexpr double kNoClock = 5;
    return _isLocalAI ? _客户端计时 : kNoClock;
}

void LocalAIManager::SkipTurn()
{
    if (!_玩家攻击中) {
        // Makes the turn at least 11 s old, so the next update of a player's turn asks for the
        // change. At 4 s the start moves back by 7 s; at 12 s `min` leaves it alone.
        _turnBeginTime = std::min(_turnBeginTime, Clock::UnscaledNow() - _客户端发送跳回合时间);
    }
}

void LocalAIManager::onResume(double away)
{
    _turnBeginTime -= std::max(away, 0.0); // the calendar may have been set back
    onUpdate(kFrame);
}

void LocalAIManager::onReceivePackage(int type)
{
    // Only the answer to the open question counts; a second answer to a repeated request finds
    // none open.
    if (!_isLocalAI || !_isRunning || !_localAI || type != _openQuestion) {
        return;
    }
    // Closed before the callbacks, so that a question asked from within one stays open.
    _openQuestion = 0;
    switch (type) {
    case ILocalAI::SwitchTurn:
        Begin(_切回合中);
        _localAI->cb切回合();
        break;
    case ILocalAI::LetAIAttack:
        _localAI->cbAI攻击();
        break;
    case ILocalAI::SwitchTurnByCountdown:
        Begin(_切回合中);
        _localAI->cb倒计时为0的切回合();
        break;
    default:
        break;
    }
}

void LocalAIManager::AskForNextTurn()
{
    if (_isLocalAI) {
        // Lets this request out even if the countdown has already asked in this turn; it then
        // replaces the open question.
        _b发过请求跳回合 = false;
        _发请求跳回合(false);
    }
}

void LocalAIManager::_发请求跳回合(bool countdownEnded)
{
    if (!_b发过请求跳回合 && _localAI) {
        _b发过请求跳回合 = true;
        Ask(countdownEnded ? ILocalAI::SwitchTurnByCountdown : ILocalAI::SwitchTurn);
    }
}

void LocalAIManager::Ask(int type)
{
    // A repeat of the same question doesn't count as progress; otherwise the repeats, one a
    // second, would keep `IsStuck` from ever being true.
    if (std::exchange(_openQuestion, type) != type) {
        _lastStep = _客户端计时;
    }
    _askedAt = _客户端计时;
    _localAI->cbSend(type);
}

void LocalAIManager::Begin(bool& step)
{
    step = _isLocalAI;
    _lastStep = _客户端计时;
}

void LocalAIManager::BeginShot(bool& shot)
{
    Begin(shot);
    _openQuestion = 0; // its flight ends the turn
}
