/*
 * Runs what the boss sends against two players: entry, one further move, then an effect chosen by
 * type. `Spawn` subscribes to the boss's skill event, which drives `ApplyFlyWhenTurnsOver`, and
 * `ItemDisable` ends the subscription. Damage and healing first ask `NetSync` whether the turn is
 * already accounted, while flights and effects are shown regardless. `SetType` numbers the animal
 * by `index`, so the slot must be set before it.
 */
#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossParts.h"
#include "battle/bosses/MovingBomb.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/sync/NetSync.h"
#include "battle/sync/SideState.h"
#include "core/events/Battle.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "settings/BattleSettings.h"
#include "settings/GameDefines.h"
#include "tables/modes/CoopBossTables.h"

namespace {

Vec2 MiddleOfLiving(const NodeList& animals)
{
    Vec2 sum;
    float count = 0;
    for (const Ref<Node>& node : animals) {
        if (const Maybe<ATKAndDamage> animal = PartLists::PartOf(node); animal && animal->Hp > 0) {
            sum += animal->GetBodyTrans().WorldPosition();
            ++count;
        }
    }
    // The dead don't pull the middle: living animals at x 2 and 6 give 4, whatever lies at 10.
    // With none alive, the division by zero is avoided.
    return count > 0 ? sum / count : sum;
}

/// All that a blast reaches, but for the animals of the boss's side.
ATKList PartsInBlast(Vec2 place)
{
    constexpr float kReach = 0.8f;
    ATKList parts;
    for (const Ref<Collider>& collider : Physics::OverlapCircle(place, kReach)) {
        // The part may sit on the collider's node or on its parent, so both are tried.
        for (const Maybe<Node> node : { Maybe<Node>(collider->GetNode()), collider->GetNode().Parent() }) {
            const Maybe<ATKAndDamage> part = node ? node->Get<ATKAndDamage>() : nullptr;
            // A part with several colliders in reach is listed once, or it would take the blast
            // once for each of them.
            if (part && !part.As<BossATKAndDamage>()
                && std::find(parts.begin(), parts.end(), part.Get()) == parts.end()) {
                parts.push_back(*part);
            }
        }
    }
    return parts;
}

void FeedBoss()
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    AnimalATKAndDamage& animal = *coop.Boss()->GetBelow<AnimalATKAndDamage>(false);
    if (animal.Hp <= 0 || animal.DeathTurn >= 1) {
        return;
    }
    const Data2VEBattleStage& stage = *coop.BattleStageData();
    BossItem& boss = *coop.Boss()->Get<BossItem>();
    // Food heals by the stage's bomb damage but not beyond full: 950 of 1000 with a heal of 100
    // ends at 1000.
    boss.SetPool(std::min(boss.Hp + static_cast<float>(stage.bombDamage), static_cast<float>(stage.bossHp)));
}

}

// --- it comes

Vec2 BombItem_2VE::SlotPosition() const { return P2VEBattleManager::Instance().GetBombPos(index); }

void BombItem_2VE::Spawn(int slot)
{
    BombItem::Spawn(slot);
    EventManager::Instance().RegisterEvent(EID_BossSkill, EventCallBack::Of<&BombItem_2VE::EventBossSkill>(this));
    P2VEBattleManager::Instance().Join(*connectAnimal);
}

void BombItem_2VE::SetType(BombType type)
{
    constexpr int kSlots = 2, kTypes = 4;
    bombType = type;
    // Both clients number it alike, apart from all units and from the boss.
    Animal().ATKID = SideState::kCoopBossID - 1 - index
        - kSlots * (static_cast<int>(type) + kTypes * P2VEBattleManager::Instance().SkillTurn());
    StartOnApp(this, Wait2CheckGuardHuDun());
}

Routine BombItem_2VE::Wait2CheckGuardHuDun()
{
    co_await Seconds(0.1f);
    CheckGuardHuDun();
}

void BombItem_2VE::CheckGuardHuDun()
{
    constexpr int kTurns = 5;
    // Runs shortly after `SetType` and again with the later move; a guard that still has the buff
    // gets no second one.
    if (bombType == BombType::guard && !GameManager::IsObjGetBuff(*connectAnimal, BuffType::反弹)) {
        PartLists::Give(Animal(), { ._buffType = BuffType::反弹, ._damageCounts = kTurns });
    }
}

// --- it settles

void BombItem_2VE::ApplyFlyWhenTurnsOver()
{
    // `Spawn` has begun the first move, so the first skill event moves it on and the second
    // settles it.
    constexpr int kMoves = 2;
    if (aniDeath || _drift.Runs()) {
        return;
    }
    if (PosChangeCounts < kMoves) {
        MoveToSlot();
        CheckGuardHuDun();
        return;
    }
    // Must stay in the order of `BombType`, whose value is the index.
    constexpr void (BombItem_2VE::* kAccounts[])() = { &BombItem_2VE::BombAccount, &BombItem_2VE::FoodAccount,
        &BombItem_2VE::SeparationAccount, &BombItem_2VE::GuardAccount }; // by type
    (this->*kAccounts[static_cast<size_t>(bombType)])();
    // With no hit points left, the next `OnFixedStep` calls `GoOff` and thus `ItemDisable` a
    // second time, which is why that may be repeated.
    Animal().Hp = 0;
    ItemDisable();
}

void BombItem_2VE::SpawnMovingBomb_(Vec2 target, std::string_view path, Callback<> arrived)
{
    MovingBomb::Send(path, connectAnimal->WorldPosition(), target, std::move(arrived));
}

void BombItem_2VE::BombAccount()
{
    GameManager& battle = Battle();
    const bool bothLive = battle.LeftAliveAnimalCount > 0 && battle.RightAliveAnimalCount > 0;
    // While both sides live, the half of the field the bomb floats in decides who is hit;
    // otherwise it is the side with survivors.
    const bool left
        = bothLive ? GetNode().WorldPosition().x < GameDefines::_centerLineX : battle.LeftAliveAnimalCount > 0;
    const Vec2 target = MiddleOfLiving(battle.Animals(left));
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    const auto damage = static_cast<float>(coop.BattleStageData()->bombDamage);
    // The place and the turn are fixed at launch, but who stands there is looked up by the
    // callback. Capturing the turn matters, since `SkillTurn` may have moved on by then. If that
    // turn is accounted, the flash still shows but no damage is dealt.
    const auto blast = [target, damage, turn = coop.SkillTurn()] {
        for (const Ref<ATKAndDamage>& part : PartsInBlast(target)) {
            if (!NetSync::IsTurnAccounted(turn)) {
                part->TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
            }
            PartLists::Flash(*part, kBlast);
        }
    };
    constexpr float kFlight = 1; // seconds
    coop.StrikeIn(kFlight);
    SpawnMovingBomb_(target, kFlyingBomb, { this, blast });
}

/// It heals as it sets off: on arrival would be before the turn's account on one client and after it on the other. In
/// the partner's turn the account alone tells, or a last blow would count what was eaten meanwhile.
void BombItem_2VE::FoodAccount()
{
    static constexpr int kFed = 205; // effect
    if (!NetSync::IsTurnAccounted(P2VEBattleManager::Instance().SkillTurn()) && !NetSync::IsDecidedElsewhere()) {
        FeedBoss();
    }
    AnimalATKAndDamage& boss = *P2VEBattleManager::Instance().Boss()->GetBelow<AnimalATKAndDamage>(false);
    SpawnMovingBomb_(boss.GetBodyTrans().WorldPosition(), "Prefabs/Weapons/UnionMonster_Food",
        { &boss, [&boss] { PartLists::Show(boss, kFed); } });
}

// Just a flight 20 units upward, with nothing to do on arrival.
void BombItem_2VE::GuardAccount() { SpawnMovingBomb_(GetNode().WorldPosition() + Vec2 { 0, 20 }, kFlyingBomb, {}); }

// --- it goes

void BombItem_2VE::GoOff() { ItemDisable(); }

void BombItem_2VE::ItemDisable()
{
    OnDestroy();
    Vanish();
}

void BombItem_2VE::OnDestroy()
{
    EventManager::Instance().UnregisterEvent(EID_BossSkill, EventCallBack::Of<&BombItem_2VE::EventBossSkill>(this));
    // The manager may be gone before the bomb when a battle is torn down.
    if (connectAnimal && !P2VEBattleManager::IsEmpty()) {
        P2VEBattleManager::Instance().Leave(*connectAnimal);
    }
}
