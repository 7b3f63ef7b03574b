#pragma once

#include "battle/field/ATKAndDamage.h"

class Body;

/// A half of a board. It cracks as it loses hit points.
class BoardATKAndDamage : public ATKAndDamage {
public:
    Body& Rig() const;

    void RefreshBoard() override;
    void PlayDamageAudio(DamageType type) override;
    float CheckHp() override;
    void OnDamage(float damage, DamageType damageType) override;
    void CheckDisplayState() override;
    float GetJingHuaShuiYueBaseHp() override;

    void OnFrame() override;
    void NoticeHitPoints() override;
    void InitializePublicVariable() override;

    Ref<StringATKAndDamage> _ropeParent;

protected:
    Maybe<const ObjIndex> Unit() override;

private:
    void _UpdateTexture(size_t index);

    std::vector<std::string> _damageSprite; // pictures by state, intact first
    std::vector<std::string> _chlidlightSprite;
    bool _isShowFirstShow = false;
};
