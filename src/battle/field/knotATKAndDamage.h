#pragma once

#include "battle/field/ATKAndDamage.h"

/// The knot that holds both halves of a board to their rope. They fall with it.
class knotATKAndDamage : public ATKAndDamage {
public:
    void PlayDamageAudio(DamageType type) override;
    float CheckHp() override;
    void OnDeath(DamageType damageType) override;
    void CheckDisplayState() override;
    float GetJingHuaShuiYueBaseHp() override;
    void DestroyItem() override;

    void NoticeHitPoints() override;
    void InitializePublicVariable() override;

    /// Its flower loses strength.
    void WitherFlower();

    Ref<StringATKAndDamage> _ropeParent;
    int DaZuiHuaLevel = 0; // of the flower that grows on it
    bool bShowWuShiGunUpStarEff = false;

protected:
    Maybe<const ObjIndex> Unit() override;

private:
    void _UpdateTexture(size_t index);

    std::vector<std::string> _damageSprite; // pictures by state, intact first
    std::vector<std::string> _chlidlightSprite;
};
