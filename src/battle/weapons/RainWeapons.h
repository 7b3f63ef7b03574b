#pragma once

#include "battle/weapons/animals/IceWeapons.h"

/// How a drop of a rain falls: slanted and at an even speed, until it is sent back and flies like any weapon.
struct RainFall {
    void Steer(Weapon& drop, float speedRate) const;

    float speed = 20;
    bool canMove = true;
    bool _bFaceToLeft = false;
};

/// A meteor.
class LiuXingHuoYu : public Weapon {
public:
    void SetDir(bool bFaceToLeft) { _fall._bFaceToLeft = bFaceToLeft; }

    void OnFixedStep() override;
    void CopyWeapon(Weapon& target) override;
    void ResetStateWhenRebound() override;

private:
    RainFall _fall;
};

/// A chunk of a blizzard. Those that a treasure has called freeze only by chance.
class BaoXue : public BingKuai {
public:
    void SetDir(bool bFaceToLeft, bool fromTreasure);

    void OnFixedStep() override;
    void CopyWeapon(Weapon& target) override;
    void ResetStateWhenRebound() override;

protected:
    bool CanAddBuff(ATKAndDamage& target) override;
    int GetEffCount() override;

private:
    RainFall _fall;
    bool _fromTreasure = false;
};
