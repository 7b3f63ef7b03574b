/*
 * Moves a bomb from slot to slot beside the guild's boss and brings it to its end. `Spawn` begins
 * the first move and `ApplyFlyWhenTurnsOver` the later ones, while `OnFixedStep` steps the drift
 * and watches the animal. When the moves are used up, `Leave` lets the balloon rise; when the
 * animal is shot down, `GoOff` also sends a flying bomb at the boss.
 */
#include "battle/bosses/BombItem.h"

#include "battle/Shorthand.h"
#include "battle/bosses/GuildBossStage.h"
#include "battle/bosses/MovingBomb.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "engine/object/Layers.h"
#include "engine/physics/Joint.h"
#include "tables/guild/GuildBossTables.h"
#include "ui/widgets/AnimalFaces.h"

AnimalATKAndDamage& BombItem::Animal() const { return *connectAnimal->Get<AnimalATKAndDamage>(); }

void BombItem::TakeBossDamage(float damage)
{
    // Damage to an empty pool is dropped. `SetLife` spreads the pool but, unlike `SetPool`, sends
    // no event.
    if (Hp > 0) {
        SetLife(Hp - damage);
    }
}

void BombItem::SetLife(float hp)
{
    Hp = hp;
    SpreadPool();
}

// --- moves

Vec2 BombItem::SlotPosition() const
{
    const auto row = TableMonsterPos::Instance().GetData(static_cast<uint32_t>(Battle().GuildBoss().MoveOfTurn()));
    const auto slot = static_cast<size_t>(index);
    // Without a usable place in the table the bomb's own position is the target, so it stays put
    // for that move.
    if (!row || slot >= row->pos.size() || row->pos[slot].size() < 2) {
        return GetNode().WorldPosition();
    }
    return Floating::InWorld({ static_cast<float>(row->pos[slot][0]), static_cast<float>(row->pos[slot][1]) });
}

void BombItem::MoveToSlot()
{
    _drift.Begin(GetNode(), SlotPosition());
    ++PosChangeCounts;
}

void BombItem::Spawn(int slot)
{
    index = slot;
    Animal().isInBattle = true;
    GetNode().SetWorldPosition(spawnPos);
    MoveToSlot();
}

void BombItem::ApplyFlyWhenTurnsOver()
{
    // The move begun by `Spawn` counts: two calls move the bomb on and the third makes it leave.
    constexpr int kMoves = 3;
    if (aniDeath || _drift.Runs()) {
        return;
    }
    if (PosChangeCounts < kMoves) {
        MoveToSlot();
    } else {
        Leave();
    }
}

void BombItem::OnFixedStep()
{
    if (Battle().GameState() == GameState::Pause) {
        return;
    }
    if (!aniDeath) {
        _drift.Step(GetNode());
        if (Animal().Hp <= 0) {
            // Set before `GoOff`, because an override needn't set it. `BombItem_2VE` relies on
            // this to go off once.
            aniDeath = true;
            Floating::Pop(GetNode());
            GoOff();
        }
    }
    if (flyAway) {
        Floating::Rise(GetNode());
    }
}

// --- the end

void BombItem::Leave()
{
    aniDeath = flyAway = true;
    Battle().LeaveField(GetNode());
    Battle().GuildBoss().RemoveBomb(GetNode());
}

void BombItem::Vanish()
{
    GetNode().SetLayer(Layers::Number("CannotSee"), true);
    if (Animal()._face) {
        Animal()._face->SetAlpha(0);
    }
    GetNode().Find("rope/up")->Get<Hinge>()->SetEnabled(false);
    for (const Ref<ATKAndDamage>& part : GetNode().AllBelow<ATKAndDamage>(false)) {
        part->EndParticleOnDisable();
    }
}

void BombItem::GoOff()
{
    Leave();
    const auto row = TableGuildBoss::Instance().GetData(static_cast<uint32_t>(Battle().GuildBoss().StageID()));
    SpawnMovingBomb(connectAnimal->WorldPosition(), *Battle().GuildBoss().Boss()->GetBelow<AnimalATKAndDamage>(false),
        static_cast<float>(row->BombDamage));
    Vanish();
}

void BombItem::SpawnMovingBomb(Vec2 start, ATKAndDamage& damageAtk, float damage)
{
    // The damage is packed into a callback for the flying bomb and isn't dealt at launch.
    const auto blast = [&damageAtk, damage] {
        damageAtk.TakeDamage(DamageInfo::Direct(damage), DamageType::石头, true, false);
        PartLists::Flash(damageAtk, kBlast);
    };
    MovingBomb::Send(kFlyingBomb, start, damageAtk.GetBodyTrans().WorldPosition(), { &damageAtk, blast });
}
