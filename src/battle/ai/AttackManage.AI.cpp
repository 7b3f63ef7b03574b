/*
 * Plays the computer's turn in a versus battle. On a fixed step UpdateAIAttack either forces a
 * shot when time runs short or waits for a field prop worth shooting at; both ways lead through
 * AIAttackCallBack to ShootForAI, which throws and reports the shot. The thrower comes from
 * AITacticManager, whose choice holds until ShootForAI resets it, so the arm shown early, the
 * trial shot and the real one concern the same animal. hasAttack and RandomGetPropState keep a
 * decision from being made again at the next step.
 */
#include "battle/ai/AttackManage.h"
#include "app/APP.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/ai/AITacticManager.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "battle/props/FieldProps.h"
#include "battle/props/PropItem.h"
#include "battle/props/PropKind.h"
#include "battle/sync/NetSync.h"
#include "battle/weapons/WeaponClasses.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "engine/object/Layers.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/battle/WeaponTables.h"
#include "util/LogManager.h"
#include "util/Random.h"
#include "util/battle/Aim.h"

namespace {

constexpr float kThink = 9.2f; // seconds left from which on the computer shoots
constexpr float kHurry = 5; // and from which it must

}

Routine AttackManage::Wait2DelayAttack()
{
    co_await Seconds(1.5f);
    DelayAttack();
}

bool AttackManage::IsAITurn()
{
    return GameConfige::_isPVP() && GameConfige::_isPlayWithAI && !GameConfige::isReplay() && !Battle().IsLocalTurn();
}

void AttackManage::UpdateAIAttack()
{
    const GameManager& battle = Battle();
    // Going by the turns compared here, _isPlayWithAIAtLeft is true when the human holds the left
    // side, so the computer then moves on the right's turn. UpdateWaitForPlayerAttack reads the
    // flag the same way.
    const bool itsState = GameConfige::_isPlayWithAIAtLeft ? battle._isRightTurn() : battle._isLeftTurn();
    if (GameModes::Current().war || !itsState || !IsAITurn()) {
        return;
    }
    if (battle._inputTimer < kHurry && battle._inputTimer > 0) {
        AIAttackCallBack(true);
        return;
    }
    // Runs out once: the step that takes it to zero or below sends the thrower's position, and
    // later steps no longer enter. Init starts it at 1 second, and a shot sets it to 0.
    if (startDragTime > 0) {
        startDragTime -= Clock::FixedStep();
        const Maybe<Node> attacker = startDragTime <= 0 ? AITacticManager::Instance().Attacker() : nullptr;
        if (attacker) {
            auto param = MakePtr<EventParamGetDragArmInfo>();
            param->posid = attacker->Get<AnimalATKAndDamage>()->GetObjIndex().posID;
            EventManager::Instance().SendEvent(EID_GetDargArmInfo, param);
        }
    }
    const FieldProps& props = battle.Props();
    const bool hasProp = props._propTimer > 0 || (!props.CurrentPropList.empty() && props.CurrentPropList.front());
    if (hasProp && !hasAttack && IsGetProp() && CheckCanShot()) {
        AIAttackCallBack(false);
    }
}

// isForce lifts only the canAttack condition; an animal already aiming, a shot already made or a
// turn that isn't the computer's still stop it. With 9.2 seconds or more left the shot goes to the
// delayed routine instead.
void AttackManage::AIAttackCallBack(bool isForce)
{
    GameManager& battle = Battle();
    if (battle._inputTimer >= kThink) {
        APP::StartRoutine(*this, Wait2DelayAttack());
        return;
    }
    if (pelko || hasAttack || !IsAITurn() || (!battle.canAttack && !isForce)) {
        return;
    }
    // Set before anything can fail, so that a turn without an attacker or a failed shot isn't
    // tried again at the next step.
    hasAttack = true;
    startDragTime = 0;
    const Maybe<Node> attacker = AITacticManager::Instance().Attacker();
    if (!attacker) {
        RandomGetPropState = PropChoice::Open;
        battle.ClientTurnOver(); // or the clock would take the turn for a lost connection
        return;
    }
    if (!Guarded("AttackManage", [&] { ShootForAI(*attacker); })) {
        pelko = nullptr;
        battle.SetGameState(GameState::StoneFlying);
    }
}

void AttackManage::ShootForAI(Node& animal)
{
    GameManager& battle = Battle();
    const bool left = GameConfige::_isClient;
    Weapon& held = TakeWeapon(animal, left ? "LeftStone" : "RightStone");
    battle.SetGameState(left ? GameState::LeftPullingStone : GameState::RightPullingStone);
    // The rounded direction is both thrown and sent, so the message carries the very value that
    // was used here.
    const Vec2 direction = Util::RoundedDir(Util::GetAttackSpeed(held, animal, battle.IsSniping()));
    Throw(direction);
    battle.SetGameState(GameState::StoneFlying);
    NetSync::Instance().SendSyncOnAttack(held, battle.Objects(!left), animal, direction, MaxMagnitude());
    pelko = nullptr;
    LocalAIManager::getInstance().AI攻击开始();
    RandomGetPropState = PropChoice::Open;
    for (const Ref<Node>& prop : battle.Props().CurrentPropList) {
        if (prop) {
            prop->SetLayer(Layers::Number("Default"), true); // unseen until now
            battle.CreatePropEff(*prop, static_cast<int>(prop->Get<PropItem>()->type));
        }
    }
    AITacticManager::Instance().ResetAttacker();
}

// --- field props

bool AttackManage::IsGetProp()
{
    const std::vector<PropInfo>& due = Battle().Props()._propIDList;
    if (GameConfige::_gameType == GameType::Stage_Boss && !due.empty()) {
        return true;
    }
    // The draw is kept, since UpdateAIAttack asks step after step: drawing anew each time would
    // make a yes almost certain in the end, even at a low skill. The refusals further down record
    // nothing, so they are judged afresh.
    if (RandomGetPropState != PropChoice::Open) {
        return RandomGetPropState == PropChoice::Take;
    }
    if (due.empty() || !TableProps::Instance().ContainsKey(static_cast<uint32_t>(due.front().propId))) {
        return false;
    }
    const GameManager& battle = Battle();
    const bool left = GameConfige::_isClient;
    const PropKind::Animals animals { .own = left ? battle.LeftAliveAnimalCount : battle.RightAliveAnimalCount,
        .others = left ? battle.RightAliveAnimalCount : battle.LeftAliveAnimalCount };
    const PropKind kind = PropKind::Of(static_cast<PropType>(due.front().propId));
    if (kind.type == PropType::反弹 && animals.own < 1) {
        return false;
    }
    const float skill = GameConfige::AI_IQ_Finial(battle.Turns()) * kind.appeal(animals);
    // A skill of 100 always takes the prop and a negative one never does; 0 still takes it when 0
    // is drawn.
    const bool take = static_cast<float>(Util::RandomRange(0, 100)) <= skill;
    RandomGetPropState = take ? PropChoice::Take : PropChoice::Leave;
    return take;
}

// Above 10 seconds left the answer is no, below 6 it is yes; between them the shot and the falling
// prop have to meet at the centre line. A missing prop or one without a body means waiting for the
// 6 seconds.
bool AttackManage::CheckCanShot()
{
    constexpr float kTooEarly = 10;
    constexpr float kLate = 6;
    constexpr float kNear = 0.5f;
    const GameManager& battle = Battle();
    if (battle._inputTimer > kTooEarly) {
        return false;
    }
    if (battle._inputTimer < kLate) {
        return true;
    }
    const NodeList& props = battle.Props().CurrentPropList;
    const Maybe<Node> prop = props.empty() ? nullptr : props.front().Get();
    const Maybe<Body> falling = prop ? prop->Get<Body>() : nullptr;
    if (!falling) {
        return false;
    }
    const Maybe<Node> attacker = AITacticManager::Instance().Attacker();
    if (!attacker) {
        LogManager::LogError("没有找到Attacker！");
        return false;
    }
    AnimalATKAndDamage& animal = *attacker->Get<AnimalATKAndDamage>();
    const Vec2 from = animal.GetBodyTrans().WorldPosition();
    // A weapon made only to learn its speed and gravity scale; both are read before it is
    // destroyed again.
    Weapon& trial = MakeWeapon(animal, from);
    trial.InitWeaponData(animal.WeaponID(), *attacker, *attacker, false, false);
    const Vec2 velocity
        = Util::RoundedDir(Util::GetAttackSpeed(trial, *attacker, battle.IsSniping())) * trial.velocityCOE();
    const float gravity = Physics::Gravity().y;
    const float scale = trial.GetNode().Get<Body>()->GravityScale();
    trial.GetNode().Destroy();
    if (velocity.x == 0) {
        return false;
    }
    // Say the thrower stands 6 from the centre line and velocity.x is 12: time is 0.5. With a
    // gravity of -10 and both scales 1, each height loses 0.5 * 10 * 0.25 = 1.25. Less than 0.5
    // between the two counts as a meeting, if the prop is already falling.
    const float time = std::abs((from.x - GameDefines::_centerLineX) / velocity.x);
    const float own = from.y + time * std::abs(velocity.y) + 0.5f * gravity * scale * time * time;
    const float its = prop->WorldPosition().y + time * falling->Velocity().y
        + 0.5f * gravity * falling->GravityScale() * time * time;
    return std::abs(own - its) < kNear && falling->Velocity().y < 0;
}
