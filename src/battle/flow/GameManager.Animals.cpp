/*
 * Carries the animals' side of a turn: their laughter, transparency and star effects, the test for
 * who may attack, checks tied to the turn, and a delayed second shot. Several methods ask
 * IsLeftToMove() for the side to act on, so their result depends on whether they run before or
 * after the turn passes. Buffs are read from the ContinueDamageInfo entries on a part, each with a
 * type and a remaining count. The second shot runs as a coroutine and has to look at
 * _currentWeapon again after its wait.
 */
#include "battle/flow/GameManager.h"
#include "app/APP.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossParts.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/GameModes.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/Weapon.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/physics/Body.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "tables/modes/RescueTables.h"
#include "util/Random.h"
#include "util/battle/Aim.h"
#include "util/room/UnitPower.h"
#include "util/text/Language.h"

using PartLists::PartOf;

namespace {

// The list must not be empty, as there would be no valid index to draw; AnimalsLaugh tests both of
// its lists first.
template <class T> const T& AnyOf(const std::vector<T>& list)
{
    return list[static_cast<size_t>(Util::RandomRange(static_cast<int>(list.size())))];
}

}

// --- moods and looks

void GameManager::AnimalsLaugh()
{
    // With balloons in play there is laughter on the left's turn alone, because the side that
    // isn't moving does the laughing.
    if (IsOver() || _gameState == GameState::FormationDestory || (GameModes::Current().balloons && !IsLeftToMove())) {
        return;
    }
    std::vector<Ref<AnimalATKAndDamage>> talkers;
    for (const Ref<Node>& node : Animals(!IsLeftToMove())) {
        if (const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr) {
            animal->AnimalLaugh();
            // Animals that are dead, bound or in fear may still laugh, but none of them is picked
            // to speak.
            if (CanAniamlAttack(*node)) {
                talkers.push_back(*animal);
            }
        }
    }
    // Any damage above zero takes the low-damage lines; how low it was is not tested here, so that
    // is for the caller to decide.
    const Ints& texts
        = _sumDamageThisTurn <= 0 ? GameDefines::laughTalkIDArr_Miss : GameDefines::laughTalkIDArr_LowDamage;
    if (!talkers.empty() && !texts.empty()) {
        AnimalTalk(*AnyOf(talkers), Util::GetLanguageStr(AnyOf(texts)));
    }
}

void GameManager::CheckAphla()
{
    // Both sides are visited on each call, so a side whose turn has ended gets its full alpha
    // back. If an invisible left side is moving, its own player sees it at 0.5 and the opponent at
    // 0; in P2VE both players see 0.5.
    for (const bool left : { true, false }) {
        const bool vanished = left == IsLeftToMove() && _taken->IsInvisible(left);
        const bool friendly = left == IsLocalLeft() || GameConfige::_gameType == GameType::P2VE;
        const float alpha = !vanished ? 1 : friendly ? 0.5f : 0;
        for (const Ref<ATKAndDamage>& atk : Parts(left)) {
            if (atk) {
                atk->SetAlpha(alpha, true);
            }
        }
    }
}

void GameManager::CheckSaiYaEff(const NodeList& animals, int effId)
{
    constexpr int kSamurai = 11;
    for (const Ref<Node>& node : animals) {
        const Maybe<ATKAndDamage> animal = PartOf(node);
        if (!animal || animal->Hp <= 0) {
            continue;
        }
        animal->ShowParticelEffect(AnimalParticelType::赛亚, effId, false);
        const Maybe<Node> board = animal->_hangTrans ? animal->_hangTrans->Parent() : nullptr;
        const Maybe<Node> middle = board ? board->Find("woodM") : nullptr;
        const Maybe<knotATKAndDamage> knot = middle ? middle->Get<knotATKAndDamage>() : nullptr;
        // The remainder by kHeroOffset lets a hero form match the same kind as its plain form. The
        // flag set below keeps a repeated call from stacking another round of effects, one for
        // each star.
        if (!knot || knot->Stars < 1 || knot->bShowWuShiGunUpStarEff
            || knot->GetObjRealID() % kHeroOffset != kSamurai) {
            continue;
        }
        knot->bShowWuShiGunUpStarEff = true;
        for (int star = 0; star < knot->Stars; ++star) {
            ParticleManager::Instance().CreateParticleEffect(knot->GetBodyTrans(), 231, true, true, true);
        }
    }
}

// --- who may attack

bool GameManager::CanAniamlAttack(const Node& animal)
{
    const Maybe<AnimalATKAndDamage> atk = animal.Get<AnimalATKAndDamage>();
    const Maybe<BossATKAndDamage> ofBoss = atk.As<BossATKAndDamage>();
    // A boss part is judged by its parent, which must not hold a BombItem, and not by its Hp.
    // Other animals need Hp above zero and must be free of fear; being bound rules out both kinds.
    if (!atk || (ofBoss ? animal.Parent() && animal.Parent()->Get<BombItem>() : atk->Hp <= 0)) {
        return false;
    }
    return !PartLists::IsBound(animal) && (ofBoss || !IsObjGetBuff(animal, BuffType::恐惧));
}

bool GameManager::IsObjGetBuff(const Node& obj, BuffType buff)
{
    const Maybe<ATKAndDamage> atk = obj.Get<ATKAndDamage>();
    if (!atk) {
        return false;
    }
    const std::vector<ContinueDamageInfo>& infos = atk->GetContinueDamageInfoList();
    // An entry may still be listed with its count used up, so finding the type is not enough.
    return std::any_of(infos.begin(), infos.end(),
        [buff](const ContinueDamageInfo& info) { return info._buffType == buff && info._damageCounts > 0; });
}

int GameManager::GetBuffRest(const Node& animal, BuffType buff)
{
    const Maybe<ATKAndDamage> atk = animal.Get<ATKAndDamage>();
    // The conditional yields a temporary copy of the list, which lives until the loop ends;
    // changes to an info here would not reach the animal.
    for (const ContinueDamageInfo& info : atk ? atk->GetContinueDamageInfoList() : std::vector<ContinueDamageInfo>()) {
        if (info._buffType == buff) {
            return info._damageCounts;
        }
    }
    return 0;
}

// --- the turn's end and start

bool GameManager::CheckBeastAttack()
{
    constexpr int kMainBeast = 1;
    // Answers true at most once per turn number. The turn is marked before the formation is looked
    // at, so a second call in turn 4 gives false whatever the first one found.
    if (lastCheckBeastAttackTurn >= turns) {
        return false;
    }
    lastCheckBeastAttackTurn = turns;
    const PlayerBattle& player = PlayerBattle::Instance();
    const Ptr<FormationData> formation
        = IsLeftToMove() ? player.GetLeftFormationData() : player.GetRightFormationData();
    return formation && formation->beastSkillDic.Contains(kMainBeast);
}

float GameManager::GetRecoverRate(Node& attacker)
{
    const Maybe<ATKAndDamage> atk = attacker.Get<ATKAndDamage>();
    if (!atk) {
        return 0;
    }
    // A level value of 1, an attack of 2000 and a tree coefficient of 1.5 give (1 + 2) * 1.5 =
    // 4.5.
    return (Util::GetObjLevelValue(atk->GetObjRealID(), atk->Level, true) + atk->Get动物攻击() / 1000)
        * Util::GetTreeLayerDamageCOE(attacker, atk->_atkLayer);
}

void GameManager::CheckTianZhaoShenYu()
{
    const bool left = IsLeftToMove();
    std::vector<float>& charge = left ? leftTianZhaoZhiLiArr : rightTianZhaoZhiLiArr;
    if (charge.size() < 3) {
        return;
    }
    // Slot 0 holds the stacks and slot 2 their cap. With 2 stacks and a cap of 3 this gives 3; the
    // next call gets 3 again, sees no change and shows no effect.
    const float stacks = std::min(charge[0] + 1, charge[2]);
    if (stacks == charge[0]) {
        return;
    }
    charge[0] = stacks;
    for (const Ref<Node>& node : Animals(left)) {
        if (const Maybe<ATKAndDamage> animal = PartOf(node)) {
            ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), 290, true, true, false);
        }
    }
}

// --- double shots

void GameManager::Shuangji()
{
    const bool pounding
        = std::find(rescueModeBuffList.begin(), rescueModeBuffList.end(), static_cast<int>(RescueBuffType::Pounding))
        != rescueModeBuffList.end();
    Start(DelayShuangJi(1, pounding ? 0.5f : 0.3f));
}

Routine GameManager::DelayShuangJi(float damageCoe, float delay)
{
    if (!_currentWeapon) {
        co_return;
    }
    // Read before the wait, since the first shot flies on meanwhile and the second has to start
    // from where the first was at this moment.
    const Vec2 place = _currentWeapon->WorldPosition();
    const float angle = _currentWeapon->WorldAngle();
    const Vec2 velocity = _currentWeapon->Get<Body>()->Velocity();
    const float flown = _currentWeapon->Get<Weapon>()->desTimer;
    co_await Seconds(delay);
    if (!_currentWeapon) {
        co_return; // it is over
    }
    Weapon& second = _currentWeapon->Get<Weapon>()->Clone(place, angle);
    second.SetBase伤害倍数(damageCoe);
    second.SetVelocity(velocity);
    // The copy takes over the flight time noted before the wait, to match its place and velocity.
    second.SetTimeFlown(flown);
    ParticleManager::Instance().CreateParticleEffect(_currentWeapon->WorldPosition(), 0, 204, false, true, false);
}
