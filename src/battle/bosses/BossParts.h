#pragma once

#include "battle/bosses/BossItem.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/BoardATKAndDamage.h"
#include "battle/field/StringATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/sync/NetSync.h"

namespace BossParts {

inline constexpr int kPlainStick = 10000, kRope = 10001; // rows of the stick table

/// Hit points as the stage has them, whatever level and stars say.
void StartUp(ATKAndDamage& part);
/// The guild's boss can't die; it turns pale instead.
bool IsBeatenGuildBoss(const ATKAndDamage& part);

}

/// A field object that shares the pool of the `BossItem` above it. `isBoss` tells the boss's own from those of bombs.
template <class Kind> class BossPart : public Kind {
public:
    void Init() override { BossParts::StartUp(*this); }
    void TakeBossDamage(float damage) { this->GetNode().template GetAbove<BossItem>()->TakeBossDamage(damage); }

    /// Every hit counts as a direct one.
    void DecreasHp(float damage, DamageType damageType, DamageAttributeType attributeType, float decraseRate,
        bool showDamage, bool) override
    {
        const float before = this->Hp;
        Kind::DecreasHp(damage, damageType, attributeType, decraseRate, showDamage, false);
        TakeBossDamage(before - this->Hp);
    }
    /// What the partner shoots at falls by his account, not before; beside the boss it isn't even hurt.
    bool CheckCanDecreaseHp(float& damage, DamageType damageType) override
    {
        return Kind::CheckCanDecreaseHp(damage, damageType)
            && ((this->isBoss && damage < this->Hp) || !NetSync::IsDecidedElsewhere());
    }
    void RecoverHpWhenTurnsOver(int type, const ATKAndDamage::RecoverParam& param) override
    {
        const float before = this->Hp;
        Kind::RecoverHpWhenTurnsOver(type, param);
        TakeBossDamage(before - this->Hp);
    }

    void OnFrame() override
    {
        Kind::OnFrame();
        UpdateHPBar();
    }
    void UpdateHPBar() override
    {
        if (!this->isBoss) {
            Kind::UpdateHPBar();
        }
    }
    void AlphaUpdate() override
    {
        if (BossParts::IsBeatenGuildBoss(*this)) {
            this->needToBeAlpha = 0.5f;
            this->currentAlpha = -1; // a hit makes it solid again
        }
        Kind::AlphaUpdate();
    }
};

/// Balloon, knot and rope belong to no unit.
template <class Kind> class BossRigging : public BossPart<Kind> {
public:
    int GetObjRealID() override { return BossParts::kPlainStick; }
    int GetObjTypeID(bool) override { return BossParts::kPlainStick; }
};

class BossATKAndDamage final : public BossPart<AnimalATKAndDamage> { };

/// The balloon.
class BossBoardATKAndDamage final : public BossRigging<BoardATKAndDamage> {
public:
    void Init() override;
    void CheckDisplayState() override;

private:
    std::vector<std::string> _patches; // pictures by state
};

class BossKnotATKAndDamage final : public BossRigging<knotATKAndDamage> {
public:
    void PlayDamageAudio(DamageType) override { }
    void CheckDisplayState() override { }
    void AlphaUpdate() override { }
};

class BossStringATKAndDamage final : public BossRigging<StringATKAndDamage> {
public:
    void CheckDisplayState() override;

protected:
    int LookID() override { return BossParts::kRope; }
};
