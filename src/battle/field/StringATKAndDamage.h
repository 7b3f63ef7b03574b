#pragma once

#include "battle/field/ATKAndDamage.h"

/// A rope. What hangs on it falls when it breaks.
class StringATKAndDamage : public ATKAndDamage {
public:
    void PlayDamageAudio(DamageType type) override;
    float CheckHp() override;
    void OnDamage(float damage, DamageType damageType) override;
    void CheckDisplayState() override;
    float GetJingHuaShuiYueBaseHp() override;
    void DestroyItem() override;
    /// Shows the torn end of a link, "up" or "down".
    void Fray(std::string_view link);

    void Describe(Settings& settings) override;
    void OnFrame() override;
    void NoticeHitPoints() override;
    void InitializePrivateVariable() override;

    Ref<Node> _currentDisplayGameObj; // the look of its present state
    Ref<knotATKAndDamage> _knot;

protected:
    /// The stick whose pictures it shows.
    virtual int LookID() { return GetObjRealID(); }

private:
    void ShowState(int state);
    void Follow();

    bool testL = false; // a rope of the long kind
    Ref<Node> bonePos;
    std::vector<Ref<Node>> bonePosFlags; // along the rope
};
