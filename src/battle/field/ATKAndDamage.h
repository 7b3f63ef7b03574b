#pragma once

#include "battle/Forward.h"
#include "battle/field/AnimalParticelType.h"
#include "battle/field/ContinueDamageInfo.h"
#include "battle/field/DamageInfo.h"
#include "core/player/GoodData.h"
#include "engine/object/Node.h"
#include "util/SeededRandom.h"

class Drawable;

enum class ObjType : int { Null = 0, Rope = 1, Board = 2, Animal = 3, Knot = 4 };

/// A part of a formation that can be hit: a rope, a half of a board, a knot, an animal, or one of the bosses' and
/// balloons'. It holds hit points, takes and heals damage and carries what lasts over several turns.
///
/// Whoever builds a formation sets what the part is, calls `FindParent` on all parts and then `Init`. A dead part stays
/// in the lists of the battle with no hit points left.
class ATKAndDamage : public Component {
public:
    struct ParticelInfo {
        int effID = 0;
        Ref<Node> effObj;
    };
    /// Who heals; each kind of healing reads what it needs.
    struct RecoverParam {
        int level = 0;
        int typeID = 0;
        int stars = 0;
        float 动物体质 = 0;
        float 动物生命 = 0;
    };

    // --- ATKAndDamage.cpp: identity, place, start
    bool _IsLeft() const { return ATKID > 100000; }
    /// Tells every part above that this one hangs below it.
    void FindParent();
    void AddChild(Node& child) { _ChildrenList.push_back(child); }
    virtual void Init();
    /// Gives a board the outline of its layer.
    virtual void RefreshBoard();
    virtual void CopyATK(const ATKAndDamage& from, ATKAndDamage& to);
    /// What it is; known before `Init` too.
    ObjType Kind() const;
    virtual int GetObjRealID();
    /// The row of its kind in the animal or board table.
    virtual int GetObjTypeID(bool ignoreLongMao);
    virtual float GetCurrentHpPercent() const { return Hp / InitialHp; }
    /// Where effects, camera and numbers belong.
    Node& GetBodyTrans();
    /// The part's own draws, alike on both sides and in a replay.
    void InitRandom();
    int AbilityCounter();
    void SetAbilityCounter(int counter) { _abilityCounter = counter; }
    void RefreshAbilityCounter();
    virtual void OnTurnsOver() { }
    virtual void DestroyItem() { EndParticleOnDisable(); }
    virtual void CheckFormationCrash();

    // --- ATKAndDamage.Damage.cpp
    void TakeDamage(const DamageInfo& info, DamageType damageType, bool showDamage, bool bContinueDamage);
    virtual void TakeDamage(
        const std::vector<DamageInfo>& infos, DamageType damageType, bool showDamage, bool bContinueDamage);
    float GetDamageCount(const std::vector<DamageInfo>& infos, DamageAttributeType& attributeType, float& decraseRate);
    /// What such a hit would cost; nothing is applied.
    float GetDamageCount(const std::vector<DamageInfo>& infos);

    // --- ATKAndDamage.HitPoints.cpp
    virtual void DecreasHp(float damage, DamageType damageType, DamageAttributeType attributeType, float decraseRate,
        bool showDamage, bool bContinueDamage);
    static float CheckIceDamage(float damage, DamageType damageType, ATKAndDamage& atk);
    float CheckNewbee(float damage, DamageType damageType);
    float CheckTowerDamage(float damage);
    float CheckGanDian(float damage);
    float CheckWorldBossDamage(float damage);
    /// Whether the hit may cost hit points; it may also lower the damage or leave the part with one hit point.
    virtual bool CheckCanDecreaseHp(float& damage, DamageType damageType);
    void AnalysisDamage(float damage);
    void CheckJingHuaShuiYue(bool canRecover);
    void ShowDamage(float damage, DamageAttributeType attributeType, float decraseRate);
    virtual void PlayDamageAudio(DamageType) { }
    /// After every hit that costs hit points and doesn't kill.
    virtual void OnDamage(float damage, DamageType damageType);
    virtual void OnDeath(DamageType damageType);
    /// The picture of a kill.
    Routine yieldPicturing();
    virtual void CheckDisplayState() { }
    DamageType DeathType() const { return deathType; }
    void SetDeathType(DamageType type) { deathType = type; }

    // --- ATKAndDamage.Heal.cpp
    void RecoverHp(float count, bool canOverInit = false);
    void _RecoverHp(float count, bool canOverInit);
    virtual void RecoverHpWhenTurnsOver(int type, const RecoverParam& param);
    virtual float GetJingHuaShuiYueBaseHp() { return 0; }
    void SetRescue(AnimalATKAndDamage& ani);

    // --- ATKAndDamage.Stats.cpp: what tables, equipment and abilities give in this battle
    /// Full hit points.
    virtual float CheckHp();
    float Get动物体质();
    float Get棍子耐力();
    float Get绳子耐力();
    float Get动物防御();
    float Get棍子防御();
    float Get绳子防御();
    float Get动物生命();
    float Get棍子生命();
    float Get绳子生命();
    float Get冰冻抗性();
    float Get魔法防御();
    float Get火焰抗性();
    float Get雷电抗性();
    float Get伤害减免();
    float Check火焰棍();
    float GetWorldBossTypeCOE();
    float GetWorldBossLastMVPCOE();

    // --- ATKAndDamage.AttackStats.cpp
    float Get动物攻击();
    float Get伤害穿透();
    float Get火焰强化();
    float Get冰冻强化();
    float Get雷电强化();
    float Get伤害加成();
    float Get猎杀伤害加成(const ATKAndDamage& enemyATK);
    float Get破棍伤害加成(const ATKAndDamage& enemyATK);
    float Get割绳伤害加成(const ATKAndDamage& enemyATK);
    float Get所有伤害加成();
    float Get竞技增伤();
    float Get竞技减伤();

    // --- ATKAndDamage.Buffs.cpp: what lasts
    std::vector<ContinueDamageInfo>& GetContinueDamageInfoList() { return _continueDamageList; }
    /// Without `canLaugh` no animal laughs at the end of this turn.
    void AddContinueDamage(const ContinueDamageInfo& info, bool canLaugh = true);
    /// One step at a turn's end.
    void CheckContinueDamage();
    /// Deals what the last step has gathered and forgets what is used up.
    void CheckWhenCameraLookAt();
    void CancelBuff(BuffType item);
    void CheckCancelAllDeBuff();
    Routine DelayTalkTianQianDamage(float damage);

    // --- ATKAndDamage.Looks.cpp: how it shows
    void CheckEff(BuffType buffType);
    /// The looks of the kinds that it has, but for those that it had before.
    void ShowBuffs(const std::vector<ContinueDamageInfo>& before = {});
    void CheckCancelBuff(BuffType item);
    /// Ends the looks of the kinds that it had and has no more, and shows the new ones.
    void CheckCancelAllBuff(const std::vector<ContinueDamageInfo>& before);
    void ShowParticelEffect(AnimalParticelType type, int id, bool bTopUI);
    void EndParticelEffect(AnimalParticelType type);
    virtual void EndParticleOnDisable();
    /// A living animal is here or hangs below.
    bool HasAnimal();
    virtual void AlphaUpdate();
    void SetAlpha(float toBeAlpha, bool isProp);
    void ResetAlpha();
    bool CanBeSuggestTarget(const Weapon& weapon, float HpCOE);
    /// While somebody aims, whoever isn't one steps back.
    void SetSuggestTarget(bool show);
    void UpdateNewbeeNotification(const Weapon& weapon, float HpCOE);

    // --- ATKAndDamage.Bar.cpp
    void InitHPBar();
    Maybe<Node> _hpBar();
    virtual void UpdateHPBar();
    virtual void ShowHpBar(float timer, bool isPullingArmSet);
    void PracticeHPBarChanged();

    /// A change of them shows, and the boards are weighed anew: with a hit at once, as in slow motion the next step is
    /// long in coming, and else in each step.
    virtual void NoticeHitPoints() { }

    // --- steps of the engine
    void OnCreate() override { _Initialize(); }
    void OnFrame() override { CheckFormationCrash(); }
    void OnFixedStep() override { NoticeHitPoints(); }
    void OnLateFrame() override;
    void OnDisable() override;
    void _Initialize();
    /// Once in its life, and whenever it is created.
    virtual void InitializePublicVariable();
    virtual void InitializePrivateVariable();

    // identity
    int ATKID = 0; // its unit's place × 1000 + its number there; above 100000 on the left side
    int realID = 0; // of the unit; 0: not asked yet
    ObjType _objType = ObjType::Null;
    bool isBoss = false;
    bool isInBattle = false; // balloon and daily stages: it can be hit
    int Level = 0;
    int Stars = 0;
    int displayLevel = 0;
    GoodList equipList;

    // hit points
    float Hp = 90;
    float InitialHp = 0; // all it can have
    float _lastHp = 0;
    float currentTurnRecover = 0; // healing that waits for the turn's end
    float continueDamage = 0; // lasting damage that waits for the camera
    BuffType continueDamageType = BuffType::Null; // where the last of it came from
    DamageType deathType = DamageType::Null;
    int DeathTurn = 0;
    bool _directDeath = true; // not because something above it died

    // place in the formation
    std::vector<Ref<Node>> _ChildrenList; // every part that hangs below
    int _atkLayer = 0; // boards above
    Ref<Node> _hangTrans; // what it hangs on

    // hit-point bar
    Ref<Node> _lastHpBarOpen;
    float HpBarTimer = 0; // seconds left to show it
    float lastDisPlayHpAmount = 1;
    bool bCheckHpBarFlash = false;
    bool lastShowHPNumber = false;
    bool isPullingArm = false;
    float curDisplayDamage = 0; // shown in turn `curDisplayDamageTurn`
    int curDisplayDamageTurn = 0;

    // opacity
    float ALPHA_CHANGE_DURATION = 1;
    float needToBeAlpha = 1;
    float alphaTimer = 0;
    float lastAlpha = 0;
    float currentAlpha = -1; // -1: not read yet

    // abilities and effects
    Dict<int, int> abilityTriggerDic;
    int 升星特性触发次数 = 0;
    Dict<AnimalParticelType, ParticelInfo> particelDic;
    SeededRandom random { 0 };
    int CrashCounter = 0; // frames outside the field
    static inline bool _hasShow20353IDNewbeeTips = false;
    static inline double last_capture_time = 0; // real seconds

protected:
    /// Its unit's component `ObjIndex`: on its own node unless a kind knows better.
    virtual Maybe<const ObjIndex> Unit();

    std::vector<ContinueDamageInfo> _continueDamageList;
    int _abilityCounter = 0;
    Ref<Node> tBodyTrans;
    bool _initialized = false;

private:
    void ScaleForRescue();
    float WorkOutDamage(float damage, DamageType damageType, bool showDamage, bool bContinueDamage);
    float ScriptedDamage(float damage, DamageType damageType) const;
    void HealWithCow();
    void CountDamage(float damage, bool showDamage);
    bool CountBossDamage(float damage);
    /// Its hits are counted, but whatever it takes, it hangs: a world boss's side.
    bool NeverFalls() const;
    bool IsSpared();
    void Survive(float damage, DamageType damageType, bool showDamage);
    void Die(DamageType damageType, bool showDamage);
    void ShowLoss();
    bool KeepsLook(BuffType item);
    void EndLook(BuffType item);
    void PunishFromAbove();
    void PlantFlag();
    void EndBuff(const ContinueDamageInfo& info);
    void Tint(Color color);
    /// What fades with it.
    std::vector<Ref<Drawable>> _meshs() const;
};
