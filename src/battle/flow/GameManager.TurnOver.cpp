/*
 * Ends a turn and prepares the next one. ClientTurnOver goes through what may still be due in a
 * fixed order: fire rain, beast, coop boss, other effects, laughter. The first that applies sets
 * its game state and returns, and the method is entered again once that has played. When nothing
 * is left, the turn closes by the replay, by exchange of state with the other client, or locally
 * through CloseTurn. The rest sets the AI's clock, decides whether a side can attack and restores
 * the last known formation.
 */
#include "battle/flow/GameManager.h"
#include "app/GameRoot.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/abilities/TurnAbilities.h"
#include "battle/ai/AttackManage.h"
#include "battle/ai/LocalAIManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/ModeEffects.h"
#include "battle/flow/PartLists.h"
#include "battle/flow/TurnEnd.h"
#include "battle/modes/GameModes.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/props/FieldProps.h"
#include "battle/props/TakenProps.h"
#include "battle/sync/NetSync.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/Random.h"

namespace {

bool IsWar() { return GameModes::Current().war; }

}

// --- the end of a turn

void GameManager::ClientTurnOver()
{
    Tell(EID_EndTurn);
    if (_taken->_getFireRainThisRound) {
        SetGameState(GameState::FireRainTransition);
        _effectsDue = true;
        return;
    }
    if (CheckBeastAttack()) {
        SetGameState(GameState::Null);
        BeastBattleManager::Instance().EventBeastAttack();
        return;
    }
    if (GameConfige::_gameType == GameType::P2VE && CoopBossActs()) {
        return;
    }
    // Reached only after rain, beast and boss are through, so these buffs still hold while those
    // act.
    _abilities->CancelShanYangBuff();
    if (const Maybe<AnimalATKAndDamage> thrower = _lastAttacker ? _lastAttacker->Get<AnimalATKAndDamage>() : nullptr) {
        thrower->CancelAnimalBuff(BuffType::猩猩之力); // it was for one throw
    }
    if (TurnEnd::IsAnythingDue(*this)) {
        SetGameState(GameState::InvisiableTransition);
        _effectsDue = true;
        return;
    }
    // A negative sum means that nothing was counted this turn; a sum of exactly 0 is no miss.
    const bool missed = _sumDamageThisTurn < 0 && !GameConfige::HasSpecialType(SpecialGameType::燃烧);
    if (GameConfige::_gameType != GameType::P2VE && (_canAnimalsLaugh || missed)) {
        SetGameState(GameState::AnimalsLaugh);
        CheckAphla();
        AnimalsLaugh();
        _canAnimalsLaugh = false;
        // Lifts a negative sum to 0, and the flag above is cleared as well. Otherwise the next
        // pass would find the same miss and the animals would laugh without end.
        _sumDamageThisTurn = std::max(_sumDamageThisTurn, 0.f);
        return;
    }
    if (GameConfige::isReplay()) {
        RefreshAbilityState();
        RePlayAttackOver();
    } else if (GameConfige::_isPVP() && !IsWar()) {
        HandTurnOver();
    } else {
        // In a war the state is sent, but the turn closes at once without waiting for an answer.
        if (IsWar()) {
            NetSync::Instance().SendSyncOnAttackOver();
        }
        RefreshAbilityState();
        CloseTurn();
    }
}

void GameManager::RefreshAbilityState()
{
    _abilities->RefreshAbilityState();
    _effects->Refresh();
}

/// The boss acts once in each turn. False when it has, and all its strikes have landed.
bool GameManager::CoopBossActs()
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    // True from the second visit in the same turn on: the boss has had his action, and what
    // remains is to wait until skills and strikes are finished.
    if (coop.LastAttackTurns == turns) {
        if (!coop.CatchUpOnSkills() || coop.IsStriking()) {
            SetGameState(GameState::StoneFlying); // which asks again
            return true;
        }
        coop.CheckFaceTo(false);
        if (coop.turnAttacker) { // what his side does now depends on who of it has thrown
            _lastAttacker = coop.turnAttacker;
        }
        return false;
    }
    coop.AccountBossContinueDamage();
    // Set before the boss acts, so that the next call for this turn goes to the waiting branch
    // above and he does not act twice.
    coop.LastAttackTurns = turns;
    // Kept because the boss's own action can change `_lastAttacker`; the branch above puts it back
    // once he is done.
    coop.turnAttacker = _lastAttacker;
    SetGameState(GameState::P2VEBossAttack);
    _turnTimer = 0;
    _stoneFlyingTimer = 0;
    DisStoneTimer = -1;
    const int alive = IsLeftToMove() ? LeftAliveAnimalCount : RightAliveAnimalCount;
    const Maybe<Node> boss = coop.Boss();
    const Maybe<AnimalATKAndDamage> animal = boss ? boss->GetBelow<AnimalATKAndDamage>() : nullptr;
    // With nobody alive on the side to move, or a boss who is missing or cannot attack, his skills
    // are checked right here instead of after an attack.
    if (alive == 0 || !animal || !CanAniamlAttack(animal->GetNode())) {
        coop.CheckSkill();
    }
    return true;
}

/// Only the side that has played sends its state; the other one waits for it.
void GameManager::HandTurnOver()
{
    // If the left side has moved and `_isClient` is false, the throw was the other client's: this
    // one only reports that the turn has been shown and sends no state.
    if (IsLeftToMove() != GameConfige::_isClient) {
        NetSync::Instance().OnTurnShown();
        return;
    }
    NetSync::Instance().SendSyncOnAttackOver();
    _netDelayTimer = 0;
    SetGameState(GameState::CheckGotoNextTurn);
    if (!GameConfige::_isPlayWithAI) {
        return;
    }
    if (IsLocalTurn()) {
        LocalAIManager::getInstance().玩家攻击结束();
    } else {
        LocalAIManager::getInstance().AI攻击结束();
    }
}

/// Counts what lasts; then the turn goes on to the other side.
void GameManager::CloseTurn()
{
    SetGameState(GameState::DamageAccount);
    CheckContinueDamage();
    if (_currentWeapon) {
        _currentWeapon->Destroy();
        _currentWeapon = nullptr;
    }
    // Both timers go back to their starting values, so that the next throw is not measured with
    // what this one left.
    _stoneFlyingTimer = 0;
    DisStoneTimer = -1;
    Start(IEContinueDamageAccountOver());
}

Routine GameManager::IEClientTurnOver(float delay)
{
    // Remembered before the wait. If turn 4 has become turn 5 by the time the delay is over, the
    // call is dropped; otherwise it would end turn 5 as soon as it began.
    const int turn = turns;
    co_await Seconds(delay);
    if (turns == turn && _gameState != GameState::CheckGotoNextTurn) { // the server may have been faster
        ClientTurnOver();
    }
}

void GameManager::NetSelfTurnOver()
{
    RefreshAbilityState();
    CloseTurn();
}

// Closes a turn that the other client has played. The coop boss is brought up to date first, and
// the time scale is back at 1 before CloseTurn starts its routine.
void GameManager::NetEnemyTurnOver()
{
    if (GameConfige::_gameType == GameType::P2VE) {
        P2VEBattleManager::Instance().CheckFaceTo(false);
        P2VEBattleManager::Instance().CheckSkill();
    }
    RefreshAbilityState();
    ClearAllContinueDamage();
    GameRoot::SetTimeScale(1);
    CloseTurn();
}

// --- what shows at the end of a turn

void GameManager::CheckProp() { TurnEnd::Play(*this); }

void GameManager::CheckPropWhenCamLookAt()
{
    CheckProp();
    const bool othersTurn
        = GameConfige::_isPVP() && !GameConfige::isReplay() && !IsWar() && IsLeftToMove() != GameConfige::_isClient;
    constexpr float kEffects = 1; // seconds
    // Watching the other one's turn, this client does not go on by itself: it hands the one second
    // of effects to NetSync and leaves the state alone.
    if (othersTurn && _gameState != GameState::FireRainTransition) { // after the rain comes what else is due
        NetSync::Instance().OnTurnShown(kEffects);
        return;
    }
    const auto goOn = [this, turn = turns] {
        // StoneFlying leads back to ClientTurnOver, which then looks for the next thing due. The
        // captured turn number keeps a late timer from disturbing a turn that has already moved
        // on.
        if (turns == turn && _gameState != GameState::CheckGotoNextTurn) { // the server may have been faster
            SetGameState(GameState::StoneFlying);
        }
    };
    TimeEventManager::Instance().InitTimeEvent(Self_Increase, kEffects, { this, goOn })->Start();
}

// --- the next turn

void GameManager::AITurnChangeSend()
{
    // Only a live battle against the AI needs this clock; stages, replays and battles between two
    // people leave here.
    if (!GameConfige::_isPVP() || !GameConfige::_isPlayWithAI || GameConfige::isReplay()) {
        return;
    }
    LocalAIManager& clock = LocalAIManager::getInstance();
    if (IsLocalTurn()) {
        clock.StartTurn(LocalAIManager::TurnType::Player, 0);
        return;
    }
    auto param = MakePtr<EventAITalk>();
    param->eventID = EventAITalk::ItsTurnBegins;
    Tell(EID_AITalk, param);
    AttackManage& attack = AttackManage::Instance();
    attack.hasAttack = false;
    const auto draw
        = [](int from, int to, float unit) { return static_cast<float>(Util::RandomRange(from, to)) / unit; };
    if (_props->_propTimer > 0 && attack.IsGetProp()) {
        clock.StartTurn(LocalAIManager::TurnType::AI, -1);
        attack.startDragTime = draw(500, 1000, 1000);
    } else {
        AIThinkTime = draw(200, 500, 100);
        // With a think time of 3, a factor of 0.5 starts the drag at 1.5, while 0.1 would give 0.3
        // and is raised to 0.7. As the think time is at least 2 and the factor at most 0.8, the
        // drag starts before the think time is over.
        attack.startDragTime = std::max(AIThinkTime * draw(100, 800, 1000), 0.7f);
        clock.StartTurn(LocalAIManager::TurnType::AI, AIThinkTime);
    }
}

/// In the guild boss's stage fear may not stop a whole side: of the animals that nothing else holds, the least afraid
/// recovers.
void GameManager::RelieveFear(const NodeList& animals)
{
    Maybe<ATKAndDamage> calmest;
    int least = 0;
    for (const Ref<Node>& node : animals) {
        const Maybe<ATKAndDamage> animal = node ? node->Get<ATKAndDamage>() : nullptr;
        // Freeing a bound animal from fear would not let it act, so it is no candidate.
        if (!animal || animal->Hp <= 0 || PartLists::IsBound(*node)) {
            continue;
        }
        const int fear = GetBuffRest(*node, BuffType::恐惧);
        // With fears of 3, 1 and 2 the second animal recovers; among equals the first one does.
        if (!calmest || fear < least) {
            calmest = animal;
            least = fear;
        }
        // An animal without fear can act already. The search ends with it, and no other animal
        // loses its fear.
        if (fear == 0) {
            break;
        }
    }
    if (calmest) {
        calmest->CancelBuff(BuffType::恐惧);
    }
}

bool GameManager::CheckCanAttack(const NodeList& animals)
{
    if (GameConfige::_gameType == GameType::Stage_Boss) {
        constexpr int kLastBossTurn = 18;
        RelieveFear(_leftAnimalList);
        // From turn 19 on the answer is yes even if no animal could act, and `canAttack` is not
        // updated.
        if (turns > kLastBossTurn) {
            return true;
        }
    }
    // In a practice stage the right side sits out its turns unless the enemy's attacks are
    // switched on.
    if (GameConfige::IsPricticeStage() && !GameConfige::_practiceCanEnemyAttack && !IsLeftToMove()) {
        return false;
    }
    canAttack = std::any_of(
        animals.begin(), animals.end(), [this](const Ref<Node>& node) { return node && CanAniamlAttack(*node); });
    return canAttack;
}

void GameManager::CheckAITalk()
{
    if (!GameConfige::_isPlayWithAI || GameConfige::_gameType == GameType::P2VE) {
        return;
    }
    auto param = MakePtr<EventAITalk>();
    param->eventID = IsLocalTurn() ? (_isWeaponAttackedSth ? EventAITalk::PlayerHit : EventAITalk::PlayerMissed)
                                   : (_isWeaponAttackedSth ? EventAITalk::ItHit : EventAITalk::ItMissed);
    Tell(EID_AITalk, param);
}

void GameManager::AnimalTalk(Maybe<AnimalATKAndDamage> animal, const std::string& text)
{
    if (animal && animal->_face) {
        animal->_face->Talk(text, 2);
    }
}

void GameManager::ReSetFormation()
{
    // At most one restoration per turn, and none before a state has been stored. The turn is
    // marked before the state is applied, so a further call during it ends here.
    if (lastCrashTurn == turns || LastNetInfoStr_Self.empty()) {
        return;
    }
    lastCrashTurn = turns;
    Tell(EID_ShowSyncLabel);
    NetSync::Instance().AttackOverNetSet(LastNetInfoStr_Self, "", true);
}
