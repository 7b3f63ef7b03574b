#pragma once

#include "battle/Forward.h"
#include "battle/bosses/BossItem.h"

/// A bomb beside the guild's boss. It follows the boss for three moves; shot down before, it flies into the boss.
class BombItem : public BossItem {
public:
    virtual void Spawn(int slot);
    virtual void ApplyFlyWhenTurnsOver();
    void TakeBossDamage(float damage) override;
    void SetLife(float hp);

    void OnFixedStep() override;

    int index = 0; // its slot
    Vec2 spawnPos;
    bool flyAway = false;
    bool aniDeath = false; // it has gone off or left
    Ref<Node> connectAnimal;
    int PosChangeCounts = 0; // moves begun

protected:
    static constexpr std::string_view kFlyingBomb = "Prefabs/Weapons/UnionMonster_Bomb";
    static constexpr int kBlast = 202; // effect

    virtual Vec2 SlotPosition() const;
    /// Its animal has no hit points left.
    virtual void GoOff();
    void MoveToSlot();
    AnimalATKAndDamage& Animal() const;
    void Vanish();

    Floating::Drift _drift;

private:
    void Leave();
    void SpawnMovingBomb(Vec2 start, ATKAndDamage& damageAtk, float damage);
};

enum class BombType : int { bomb = 0, food = 1, separation = 2, guard = 3 };

/// What the boss of two players sends. Unless it is shot down, it settles at the boss's second skill after its own.
class BombItem_2VE final : public BombItem {
public:
    void SetType(BombType type);
    void Spawn(int slot) override;
    void ApplyFlyWhenTurnsOver() override;
    void CheckGuardHuDun();
    /// Out of play; may be repeated.
    void ItemDisable();

    void OnDestroy() override;

    BombType bombType = BombType::bomb;

private:
    Vec2 SlotPosition() const override;
    void GoOff() override;
    void EventBossSkill() { ApplyFlyWhenTurnsOver(); }
    Routine Wait2CheckGuardHuDun();
    void BombAccount();
    void FoodAccount();
    void GuardAccount();
    void SeparationAccount() { GuardAccount(); }
    void SpawnMovingBomb_(Vec2 target, std::string_view path, Callback<> arrived);
};
