#pragma once

#include "battle/Forward.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"

/// What the stars of animals and boards do in battle.
class UpStarAbilityManager : public Singleton<UpStarAbilityManager> {
public:
    /// The value number `index` of an ability at so many stars; 0, with a log line, when the table lacks it.
    float GetAnimalAbilityValue(int type, int star, int index);
    float GetBoardAbilityValue(int type, int star, int index);

    float CheckUpStarBuffWhenATKInit(float hp, ATKAndDamage& atk);
    /// What an animal begins with, shortly after it was hung up: a turtle's shell, the gifts of its stick.
    static Routine CheckIsWuGui(Ref<AnimalATKAndDamage> animal);
    void Init龙鳞棍(ATKAndDamage& atk);
    float CheckMianYangDecreaseDamage(ATKAndDamage& atk);
    float CheckXiongMaoDecreaseDamage(ATKAndDamage& atk);
    float CheckShanYangDecreaseDamage(ATKAndDamage& atk);
    float Check钢甲棍DecreaseDamage(ATKAndDamage& atk);
    float Check火焰棍UpStar(ATKAndDamage& atk);
    /// What is left of a hit: 1, or 0.5.
    float Check铁锁棍DecreaseDamage(ATKAndDamage& atk);
    float Check合金棍DecreaseDamage(ATKAndDamage& atk);
    /// The hit may be ignored.
    bool Check岩石棍DecreaseDamage(ATKAndDamage& atk);
    bool Check麻绳棍DecreaseDamage(ATKAndDamage& atk);
    // these give back what is left of a damage or heal
    float Check龙鳞棍DecreaseDamage(ATKAndDamage& atk, float damage);
    float TryDealXueYueGun(float damage, ATKAndDamage& beAttackedATK);
    float CheckCangShuRecoverDebuff(float count, ATKAndDamage& atk);
    float CheckDaZuiHuaDamage(float damage, const ContinueDamageInfo& info, ATKAndDamage& atk);
    void CheckNaMiGunRecover(ATKAndDamage& atk);
    float KuangLeiGunDamage(ATKAndDamage& atk);
    void CheckLingNengGunHuDun(ATKAndDamage& board, ATKAndDamage& animal);
    void CheckLingNengGunHuDunStartGame(ATKAndDamage& lingNengBoard, ATKAndDamage& animal);
    void CheckEShaGun(ATKAndDamage& animalAtk);
    int GetKaoLaRecouverObjCounts();
    int GetEShaEffID(ATKAndDamage& animal);

    // weapons and what they hit
    /// Factor of the launch speed.
    float CheckWeaponSpeed(ATKAndDamage& attacker);
    // these are added to the damage
    float GetQiEDamage(ATKAndDamage& atk);
    float CheckHuLiDamage(ATKAndDamage& enemy, ATKAndDamage& attacker);
    float CheckLongMaoRate(ATKAndDamage& attacker);
    float CheckLongBaoBaoATNAdd(ATKAndDamage& attacker);
    float GetEShaGunAdd(ATKAndDamage& animalAtk);
    /// The hit does nothing.
    bool Check龙鳞棍Invincible(ATKAndDamage& atk, Weapon& weapon);
    void CheckKuangLeiGunDamage(ATKAndDamage& attacker, ATKAndDamage& beAttacked);
};
