/*
 * Each fixed step hands the arm to one driver: the replay, the computer or the shot of another
 * player. The computer runs on `_timer`: it thinks, takes up a weapon in `Prepare`, pulls in `Aim`
 * and throws in `Release`. A received shot is stored and armed by `AttackNetSet`, then thrown by
 * `UpdatePvP`. A set `pelko` means that an animal has its arm up, so each path that ends a shot
 * clears it.
 */
#include "battle/ai/EnemyAI.h"

#include "app/APP.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/ai/AttackManage.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/sync/NetSync.h"
#include "battle/sync/SideState.h"
#include "battle/weapons/Weapon.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "util/Shortcuts.h"
#include "util/battle/Aim.h"
#include "util/text/Language.h"

namespace {

bool IsMode(GameType mode) { return GameConfige::_gameType == mode; }
bool IsWar() { return GameModes::Current().war; }
bool IsBoss() { return IsMode(GameType::Stage_Boss) || IsMode(GameType::World_Boss); }

/// Only the side to move can shoot.
Node& ShooterAt(int posID)
{
    for (const Ref<Node>& node : Battle().Animals(Battle().IsLeftToMove())) {
        if (node && node->Get<AnimalATKAndDamage>()->GetObjIndex().posID == posID) {
            return *node;
        }
    }
    throw std::invalid_argument(Format("no animal {0} for the other side's shot", posID));
}

}

EnemyAI& EnemyAI::Instance() { return Battle().GetNode().GetOrAdd<EnemyAI>(); }

void EnemyAI::Init()
{
    _timer = 0;
    _dir = {};
    netInfoList.clear();
    netInfoList2.clear();
    // Also undoes the closing by `StrikeWithLightning`, after which no step does anything.
    OPEN_COMPONENT = true;
}

void EnemyAI::OnFixedStep()
{
    const GameManager& battle = Battle();
    const GameState state = battle.GameState();
    if (!OPEN_COMPONENT || state == GameState::Pause) {
        return;
    }
    if (GameConfige::isReplay()) {
        UpdateReplay();
    } else if (IsMode(GameType::P2VE) && state == GameState::P2VEBossAttack) {
        CheckBossFaceTo();
        UpdateAI();
    } else if (GameConfige::_isClient ? battle._isRightTurn() : battle._isLeftTurn()) {
        // The other side is the right one on a client and the left one otherwise. A war counts as
        // played by the computer even when the mode is PvP.
        if (GameConfige::_isPVP() && !IsWar()) {
            UpdatePvP();
        } else if (!GameModes::Current().balloons) {
            UpdateAI();
        }
    } else {
        // Each turn of the other side thus starts with the full thinking time and no arm left
        // raised from before.
        _timer = 0;
        GiveUpShot();
    }
}

void EnemyAI::GiveUpShot()
{
    if (pelko) {
        Lower(Layers::Number("ArmHang"));
        DropWeapon();
        pelko = nullptr;
    }
}

// --- the computer

void EnemyAI::UpdateAI()
{
    if (StrikeWithLightning()) {
        return;
    }
    _timer += Clock::FixedStep();
    // The order matters. `WaitForProp` comes first because it may move `_timer` past the thinking
    // time, and `Prepare` runs only after that time and only while no arm is up, so one shot takes
    // up one weapon.
    if (WaitForProp() || _timer < _AIThinkTime || (!pelko && !Prepare())) {
        return;
    }
    // With the default times the arm goes up at 1 s, is fully pulled at 1.8 s and lets go at 2.6
    // s.
    if (_timer >= _AIThinkTime + _pullingStringTransitionTime + _waitTime) {
        Release();
        return;
    }
    Aim(_timer - _AIThinkTime);
    EventManager::Instance().SendEvent(EID_PeakFightDialog);
}

/// A boss that isn't beaten in time ends the battle.
bool EnemyAI::StrikeWithLightning()
{
    // With 10 rounds this is turn 19, as each round has a turn for either side.
    constexpr int kLastTurn = 2 * kBossRounds - 1;
    constexpr int kLightning = 201;
    constexpr int kText = 20614;
    if (!IsBoss() || Battle().Turns() < kLastTurn) {
        return false;
    }
    Maybe<AnimalATKAndDamage> foremost;
    // The loop runs over a copy, so deadly damage that changes the battle's list can't upset it.
    for (const Ref<Node>& node : NodeList(Battle()._leftAnimalList)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (!animal || animal->Hp <= 0) {
            continue;
        }
        animal->TakeLeiDianDamage({ DamageInfo::Direct(DamageInfo::kDeadly) });
        ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), kLightning, true, false, true);
        // The camera goes to the struck animal furthest to the right; when none was alive it stays
        // where it is.
        if (!foremost || node->WorldPosition().x > foremost->GetNode().WorldPosition().x) {
            foremost = animal;
        }
    }
    if (foremost) {
        CameraManager::Instance().SetLookAtPos(foremost->GetBodyTrans());
    }
    auto param = MakePtr<EventPlayBattleEvent>();
    param->content = Util::GetLanguageStr(kText);
    param->iconName = "雷击";
    EventManager::Instance().SendEvent(EID_PlayBattleEvent, param);
    // Stops later steps, so the lightning strikes once.
    OPEN_COMPONENT = false;
    return true;
}

/// A boss keeps its arm pulled until a shot meets the falling prop.
bool EnemyAI::WaitForProp()
{
    constexpr float kNow = 10;
    if (!IsBoss() || Battle().Props().CurrentPropList.empty()) {
        return false;
    }
    if (AttackManage::Instance().CheckCanShot()) {
        // Ten seconds lie beyond the 2.6 s at which the arm lets go, so `UpdateAI` releases in
        // this same step, after preparing first if no arm is up yet.
        _timer = kNow;
        return false;
    }
    if (pelko || Prepare()) {
        // Takes `_timer` whole, without the thinking time, as the arm goes up at once here.
        Aim(_timer);
    }
    return true;
}

/// False when nobody shoots.
bool EnemyAI::Prepare()
{
    GameManager& battle = Battle();
    AITacticManager& tactics = AITacticManager::Instance();
    const Maybe<Node> attacker = tactics.Attacker();
    // Read before the state can change below; the choice of weapon and of the next state rests on
    // it.
    const bool isBossShot = battle.GameState() == GameState::P2VEBossAttack;
    if (IsMode(GameType::P2VE) && !tactics.AimTarget()) {
        battle.SetGameState(GameState::StoneFlying);
    }
    if (!attacker) {
        return false;
    }
    Weapon& held = TakeWeapon(*attacker, isBossShot ? "StageStoneCenter" : "RightStone");
    TakeUp(false);
    if (!isBossShot) {
        // A boss's shot keeps its own state, because `OnFixedStep` recognises the boss's phase by
        // it and would otherwise choose another branch.
        battle.SetGameState(GameState::RightPullingStone);
    }
    // A first aim, good enough for the pull. It needs the weapon in hand, and `Release` works it
    // out again.
    direction = Util::GetAttackSpeed(held, *pelko, battle.IsSniping());
    return true;
}

void EnemyAI::Aim(float seconds)
{
    constexpr float kBossSize = 1.3f;
    const Vec2 body = pelkoBody->WorldPosition();
    // The pull goes against the throw: for direction (0.6, 0.8) and a magnitude of 8 the end lies
    // 4.8 left of the body and 6.4 below it. The body is read anew each step, so the pull follows
    // it when it moves.
    const Vec2 pulled = body - direction * AttackManage::Instance().MaxMagnitude();
    Pull(Util::LerpEaseInV3(body, pulled, seconds / _pullingStringTransitionTime));
    if (armLong && Battle().GameState() == GameState::P2VEBossAttack) {
        armLong->SetScale(armLong->Scale() * (1 / kBossSize));
    }
}

void EnemyAI::Release()
{
    GameManager& battle = Battle();
    Lower(Layers::Number("ArmHang"));
    // The weapon may be gone by now. Then nothing is thrown, but the arm still goes down and the
    // shot is over.
    if (weapon) {
        Weapon& held = *weapon->Get<Weapon>();
        direction = Util::GetAttackSpeed(held, *pelko, battle.IsSniping()); // the target has moved meanwhile
        if (IsWar()) {
            // Rounded before the throw, so that the direction flown and the one sent below are the
            // same.
            direction = Util::RoundedDir(direction); // as its replay will have it
        }
        Throw(direction);
        battle.SetGameState(GameState::StoneFlying);
        if (IsWar()) {
            NetSync::Instance().SendSyncOnAttack(
                held, battle._leftList, *pelko, direction, AttackManage::Instance().MaxMagnitude());
        }
    }
    if (IsMode(GameType::P2VE) && battle.CanAniamlAttack(*pelko)) {
        APP::StartRoutine(*this, Wait2SendBossSkill());
    }
    // Cleared last, as the sending and the check for the boss's skill still need the animal.
    pelko = nullptr;
    _timer = 0;
}

// --- the boss of two players

void EnemyAI::CheckBossFaceTo() { P2VEBattleManager::Instance().CheckFaceTo(true); }
void EnemyAI::SendBossSkill() { P2VEBattleManager::Instance().CheckSkill(); }

Routine EnemyAI::Wait2SendBossSkill()
{
    const int turn = Battle().Turns();
    co_await Seconds(1);
    if (Battle().Turns() == turn) { // else the turn's end has seen to it
        SendBossSkill();
    }
}

// --- another player, and replays

void EnemyAI::AttackNetSet(
    int pelkoID, Vec2 dir, float magnitude, Vec2 stonePos, const States& info, const States& info2)
{
    // Looked up first: when there is no such animal it throws before any field has changed.
    Node& animal = ShooterAt(pelkoID);
    _magnitude = magnitude;
    _dir = dir;
    _netStonePos = stonePos;
    netInfoList = info;
    netInfoList2 = info2;
    GiveUpShot(); // the boss may hold one already
    const bool right = GameConfige::_isClient;
    Battle().ResetCurWeapon(TakeWeapon(animal, right ? "RightStone" : "LeftStone").GetNode());
    TakeUp(false);
    Battle().SetGameState(right ? GameState::RightPullingStone : GameState::LeftPullingStone);
}

void EnemyAI::UpdatePvP()
{
    // Nothing has arrived yet, or the shot has already been thrown.
    if (!pelko || !weapon) {
        return;
    }
    GameManager& battle = Battle();
    Lower(Layers::Number("ArmHang"));
    const float fullPull = TwoDecimals(AttackManage::Instance().MaxMagnitude()); // as the sender has rounded it
    // The received pull scales the throw: with a full pull of 8, a magnitude of 4 gives half of
    // `_dir`, and 9 is cut to the whole. The stone starts where the sender had it.
    Weapon& thrown = Throw(_dir * std::min(_magnitude / fullPull, 1.f), _netStonePos);
    battle.SetGameState(GameState::StoneFlying);
    if (IsMode(GameType::P2VE)) {
        P2VEBattleManager& coop = P2VEBattleManager::Instance();
        (battle.IsLeftToMove() ? coop.lastLeftAttacker : coop.lastRightAttacker) = *Thrower();
    }
    pelko = nullptr;
    _timer = 0;
    SideState::SetInfo(netInfoList, true);
    SideState::SetInfo(netInfoList2, true);
    SideState::StartAlike();
    thrown.OnFixedStep(); // the physics step that runs doesn't know it yet
}

void EnemyAI::UpdateReplay()
{
    constexpr float kPause = 1;
    GameManager& battle = Battle();
    if (!battle._isLeftTurn() && !battle._isRightTurn()) {
        // Between turns the count goes back, so each replayed shot waits its full second.
        rePlayTimer = 0;
        return;
    }
    const Dict<int, std::string> turn = PlayerBattle::Instance()._rePlayBattleDataDic.Get(battle.Turns());
    const std::string stored = turn.Get(NetSync::Shot);
    // A turn recorded without a shot ends at once, without the pause.
    if (!pelko && stored.empty()) {
        battle.ClientTurnOver();
        return;
    }
    rePlayTimer += Clock::FixedStep();
    if (rePlayTimer < kPause) {
        return;
    }
    // The record may hold one part or two, split at "&"; a missing second part is passed on as
    // empty text.
    const std::vector<std::string> sides = Text::Split(stored, "&");
    if (!Guarded("Replay", [&] { NetSync::Instance().PlayShot(sides[0], sides.size() > 1 ? sides[1] : ""); })) {
        battle.SetGameState(GameState::StoneFlying); // without a weapon the turn ends
    }
}
