#pragma once

#include "battle/field/ATKAndDamage.h"

struct NodeTemplate;

/// An animal: it hangs by one arm and throws with the other.
class AnimalATKAndDamage : public ATKAndDamage {
public:
    // --- AnimalATKAndDamage.cpp
    int GetObjRealID() override;
    /// The long-haired cat passes for the animal whose weapon it carries, unless it is ignored.
    int GetObjTypeID(bool ignoreLongMao) override;
    /// Made, with a log line, when the animal has none.
    ObjIndex& GetObjIndex();
    int WeaponID();
    void SetWeaponID(int id) { _weaponID = id; }
    /// Extra shots of its ability in the present turn.
    int CurTurnAbilityAttackTimes();
    void SetCurTurnAbilityAttackTimes(int times);
    Maybe<Node> PelkoHangArm() const { return pelkoHangArm.Get(); }
    /// The template of what it throws.
    Maybe<const NodeTemplate> GetAnimalWeapon();
    /// It belongs to the side that the local player fights.
    bool IsEnemy() const;
    bool IsBomb() const;
    void CheckBomb();
    int GetWuGuiReboundCounts(ATKAndDamage& atk);
    int GetPiggyAward();
    void CopyATK(const ATKAndDamage& from, ATKAndDamage& to) override;
    float CheckHp() override;
    float GetJingHuaShuiYueBaseHp() override;
    void DestroyItem() override;
    void OnTurnsOver() override;

    // --- AnimalATKAndDamage.Hits.cpp
    void PlayDamageAudio(DamageType type) override;
    void OnDamage(float damage, DamageType damageType) override;
    void OnDeath(DamageType damageType) override;
    /// Its blood changed.
    void CheckDisPlayHurts();
    void CheckShuiNiuHPState();
    void AnimalLaugh();
    void AnimalLookAt(Node& target);
    void OnScare();
    void TakeLeiDianDamage(std::vector<DamageInfo> infos);
    /// What sheep and cows make of a weapon that passes.
    void UpdateMianYang();
    void UpdateNaiNiu();
    void AddAnimalBuff(BuffType type, int FromAniPosID);
    void CancelAnimalBuff(BuffType type);
    int GetAnimalBuffCounts(BuffType type);
    void EndParticleOnDisable() override;

    void OnFrame() override;
    void OnFixedStep() override;
    void NoticeHitPoints() override;
    void InitializePublicVariable() override;
    void InitializePrivateVariable() override;

    std::vector<int> ShanYangParticleIDList;
    Ref<Node> WeaponTarget; // where its homing weapon flies
    Ref<Node> ForceAttackTarget; // whom a taunt makes it attack
    int SleepParticleID = 0;
    int LaoLongParticleID = 0;
    bool Canlaugh = true;
    int AttackTimes = 0;
    std::vector<BuffType> animalInitBuffList;
    bool bChangedByHeroArcadeMode = false;
    bool isRebuilt = false; // it goes on for one that the other client's account has replaced
    int BeAttackAudioID = 0, LaughAudioID = 0, DeathAudioID = 0; // 0: silent
    bool hasSetLook = false; // the camera has been sent to its death
    int XiaoZhuEatTimes = 0;
    Vec2 _speed_dir; // its way in the last frame
    Ref<AnimalFaces> _face; // on the battle screen, when there is one

private:
    void HangArms();
    Routine Wait2CheckBomb();
    Routine DelayTakeLeiDianDamage(std::vector<DamageInfo> infos);
    void NoticeDeath();
    void BreakIce();
    /// Share of full hit points that a heal or revival gives back, before its own factor.
    float BaseStrength();
    /// The weapon in the air, when it belongs to this animal's side and comes close.
    Maybe<Weapon> PassingWeapon(float distance) const;

    Ref<Node> pelkoBody;
    Ref<Node> pelkoArm;
    Ref<Node> pelkoHangArm;
    Ref<ObjIndex> _objIndex;
    int _weaponID = -1;
    int _curTurnAbilityAttackTimes = 0;
    int abilityTurn = 0;
    std::vector<Ref<Node>> naiNiuList; // weapons that had their effect in this turn
    std::vector<Ref<Node>> mianYangList;
    float scareTimer = 0;
    Vec2 _lastPos;
    int hpCounter = 0; // frames of falling below the field
    std::vector<int> ShuiNiuEffIDList;
};
