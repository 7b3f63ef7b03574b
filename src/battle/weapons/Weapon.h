#pragma once

#include "battle/Forward.h"
#include "battle/field/DamageInfo.h"
#include "battle/props/PropType.h"
#include "engine/object/Node.h"
#include "engine/physics/Collider.h"
#include "settings/Animals.h"

#include <functional>

class Body;
class DataWeapons;

enum class WeaponState : int { Null = 0, WaitForShot = 1, Flying = 2, Hit = 3 };

/// What a copy takes over from the weapon that it comes from. Levels of props are -1 until one is taken.
struct WeaponFields {
    int WeaponID = 0; // its row
    Ref<Node> _attacker; // nobody: no animal shot it
    Ref<Node> _animal_reboundFrom; // at whom a rebound aims
    WeaponState weaponState = WeaponState::Null;
    float _velocity = 44.6f;
    float _destoryTime = 2; // seconds of flight
    float desTimer = -1; // flown; -1 before the launch
    float reboundTimer = 0; // no contact counts until it is 0
    int _onFlyAudioID = 0; // 0: silent
    bool isHighAttack = false; // flies on the steep arc
    bool _canFenShen = false; // splits over the middle of the field
    bool giveG = false; // flies straight until its first hit

    Ref<Node> initTrackTarget, TrackTarget; // bodies on which it homes: the first and the present one
    bool bStartTrack = false;
    int restFindTrackTargetCount = 0; // how often it may look for another target

    Ref<Node> passedHuDun; // counts once, whatever becomes of the weapon within it
    Ref<Node> chaofengTarget; // whom its victims must attack next
    int chaofengTurns = 0;
    int MianYangEffId = 0;

    float base伤害系数 = 1, base伤害倍数 = 1;
    PropType eatPropType = PropType::Null; // the last one it took
    int propDamageLevel = 0;
    int eat_baoPo = -1, eat_qianghua = -1, eat_bianda = -1, eat_tianqian = -1, eat_leidian = -1, eat_wanLei = -1;
};

/// Something thrown. It flies by physics, hits field objects and takes field props on its way.
///
/// Whoever shoots makes it (WeaponClasses.h), calls `InitWeaponData`, gives its body a speed of `velocityCOE` and calls
/// `OnFly`. It ends by itself. Kinds of weapons override single steps of flight and hit.
class Weapon : public Component, public ContactListener, public WeaponFields {
public:
    // --- Weapon.cpp: set-up and launch
    /// Sets it up for a shot by `shotAnimal`; a rebound sends it back to `animalReboundFrom`.
    virtual void InitWeaponData(int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom,
        bool initParticle, bool playInitWeaponAudio);
    void Initialize();
    virtual void OnInitializePublicVariable(); // once in its life
    virtual void OnInitializePrivateVariable(); // for each flight
    /// Works out the launch speed from a row's; `defaultValue` takes up what the shooter's stars add.
    virtual void SetVelocityCOE(float& defaultValue);
    void SetTreasureSpeedRate(float rate) { treasureSpeedRate = rate; }
    void OnDrag(int weapon_id);
    float PropScaleSize() const;
    void OnFly();
    virtual void OnFly1();
    virtual void OnFlyParticle();
    /// Hands its state to a clone, which is of its own class.
    virtual void CopyWeapon(Weapon& target);
    /// … and what all weapons have to any other.
    void CopyWeaponPublic(Weapon& copyTo);

    Maybe<const DataWeapons> weaponData();
    float velocityCOE() const;
    float gravityWeapon() const;
    /// Only its first hit counts.
    virtual bool _attackOnce();
    float GetRecoverRate() const;
    /// What a speed of 1 in the tables is in the world.
    float SpeedUnit() const;
    Maybe<AnimalATKAndDamage> Attacker() const;
    bool IsAttackerLeft() const;

    // --- Weapon.Flight.cpp
    /// On the moon things fall upward.
    static void UpdateMoon(Body& thrown);
    void UpdateTrack();
    void UpdateBoard();
    void InitTrack(Maybe<Node> shotAnimal);
    /// Where its way to the other side is half done.
    static float GetWeaponCenterX(Maybe<Node> attacker, const Weapon& weapon);
    virtual void OnTimerDestroy() { }
    virtual void DisableSelf() { }
    /// For a copy that sets out later from where its source has been.
    virtual void SetTimeFlown(float seconds) { desTimer = seconds; }

    void OnFixedStep() override;
    void OnDisable() override;

    // --- Weapon.Track.cpp: the preview
    /// `dir`: from the shooter's body to the hand, of length 1; `magnitude`: how far the arm is pulled.
    void DrawTrack(Vec2 dir, Node& attacker, float magnitude);
    void DestoryTrack();

    // --- Weapon.Contacts.cpp
    void OnCollisionEnter(const Contact& contact) override;
    void OnTriggerEnter(const Contact& contact) override;
    /// It touches this, whatever the moment.
    void _OnTriggerEnter2D(Collider& collider);
    void BaseTriggerEnter(Node& tCollision);
    /// A balloon that it touches gives way.
    void AddAttackForce(Node& tCollision);
    virtual void BasePhysicsEnter(Node& tCollision);
    /// Sets off the blast of a blast prop, once.
    void CheckBaoPo(Node& tCollision);
    virtual void OnFirstTakeDamage();
    virtual void CheckBuff(ATKAndDamage& enemy);
    virtual void OnHit();
    virtual std::vector<int> GetOnHitEffectID(const DataWeapons& row);
    virtual void OnTakeDamageOver(ATKAndDamage& enemy);

    // --- Weapon.Rebound.cpp: rebounds and shields
    static Maybe<AnimalATKAndDamage> IsRebound(const Node& obj);
    void DoRebound(AnimalATKAndDamage& animal);
    static void CancelRebound(AnimalATKAndDamage& animal);
    bool BeRebounding() const { return reboundTimer > 0; }
    virtual void ResetStateWhenRebound();
    void IgnoreFanTan(bool bIgnore) { bIgnoreFanTan = bIgnore; }
    /// Puts the battle's only shield where this weapon crosses the middle.
    void InstantiateHuDun(float DecreaseCoe);

    // --- Weapon.Damage.cpp: what a hit does
    void TakeDamage(ATKAndDamage& enemy);
    virtual void takeDamage(ATKAndDamage& enemy);
    std::vector<DamageInfo> GetDamageInfoList(ATKAndDamage& enemy);
    void TellEnemyDecreaseHP(std::vector<DamageInfo> infos, ATKAndDamage& enemyATK);
    /// What a hit would cost it now.
    float DamageOn(ATKAndDamage& enemy);
    float GetBingDongDamage(ATKAndDamage& enemy) { return DamageOn(enemy); }
    virtual float Get表内伤害(ATKAndDamage& em);
    float Get即将造成的伤害系数(float 等级数值系数, float 动物攻击, float 升星加成, float& 曲线系数, float& 防被秒系数);
    /// `最小伤害Or最大` tells whether the answer is the least or the most that a hit does.
    float Get最低百分比伤害(ATKAndDamage& enemyATK, bool& 最小伤害Or最大);
    float Get曲线系数();
    void XiaoZhuUpStarAblity(AnimalATKAndDamage& xiaozhuAtk);

    // --- Weapon.Coefficients.cpp
    void SetBase伤害倍数(float rate) { base伤害倍数 *= rate; }
    void Set伤害系数(float rate) { base伤害系数 = rate; }
    virtual float Get伤害倍数(ATKAndDamage& enemyATK);
    virtual float Get伤害系数(ATKAndDamage& enemyATK);
    virtual float Get伤害增幅(ATKAndDamage& enemyATK);
    float GetStagePowerCOE();
    float GetLevelCOE() const { return 1; }
    float GetAIDamageCOE() const;
    float GetXingXingDamageCOE();
    float GetQiangHuaAddATN() const;
    float GetBianDaPropAddATN() const;
    float GetTurnsCOE() const;
    float GetNewbeeDamageCOE() const;
    float GetFairBattleCOE() const;
    float GetJuJiCOE() const;
    float GetSuoXiaoCOE();
    float GetBossStageTurnsCOE() const;
    float GetMiaoZhunCOE() const;
    float GetTowerSpecialCOE() const;
    float GetRescueHurtCOE();
    float GetRescueBuffCOE();
    float GetTowerReduceCOE(const ATKAndDamage& enemyATK) const;
    virtual float GetDamageCountCOE();
    virtual float GetWorldBossTurnCOE();
    float Get2VEBossRate() const;
    float GetRestAnimalCountsDamageCOE() const;
    float GetWuShiDaoCOE();
    float GetTreasureSkillAddATN();
    float GetBossPercentageDamage(ATKAndDamage& enemy) const;
    float GetMianYangAddATN(float 表内伤害);
    float GetShanYangAddATN(float 表内伤害);
    float GetTuZiAddATN(float 表内伤害);
    float CheckHuDunDecrease(float 表内伤害) const;
    float CheckWuGuiATN(float 表内伤害) const;

    // --- Weapon.Props.cpp
    /// It takes a prop, after which it may be gone: `PropKind` says what each does.
    void OnGetProp(PropType type, bool bShowPropIcon, int level);
    void CheckRescueBuff(PropType type, bool bShowPropIcon, int level);

    // --- Weapon.Copies.cpp. What is still to come from a weapon ends with it.
    /// One like it in class, size and state that has hit nothing yet. It is at rest.
    Weapon& Clone(Vec2 position, float angle);
    /// A weapon of another row that flies on with this one's state, from where this one is.
    Weapon& MakeOther(DamageType row);
    /// … and takes its place.
    void TurnInto(DamageType row);
    /// It splits into a fan.
    void OnFenShen();
    /// A shooter with a barrage throws a fan in its place.
    void CheckDanMu();
    Routine DelayShuangJi(float damageCoe);
    Routine DelayMengXi(float delay, float atnCoe, Vec2 velocity);
    /// Copies follow it `delay` seconds apart; `onShot` gets each with its number from 0.
    void MultipleShot(float delay, int count, const std::function<void(Weapon&, int)>& onShot);

    // --- Weapon.Lions.cpp
    void CheckShiZiUpStarAbility();
    Routine delayCheckShiZiUpStarAbility(Ref<Node> attacker);

    // --- Weapon.Tools.cpp
    static Maybe<ATKAndDamage> PartOf(const Collider& collider);
    /// The knot of the board to which this half or knot belongs.
    static Maybe<ATKAndDamage> KnotOf(ATKAndDamage& wood);
    /// The living parts that reach into a circle, each once, in the order of their ids.
    static std::vector<Ref<ATKAndDamage>> PartsWithin(Vec2 center, float radius);
    /// Hits those round it that it hasn't hurt yet.
    void HitWithin(float radius);
    static bool IsWaitingInBalloon(const Node& animal);
    Vec2 Velocity() const;
    void SetVelocity(Vec2 velocity);
    /// An effect that stays where the weapon is now.
    void Flash(int effect);
    void ShowChild(std::string_view path, bool show);

    /// Props that a pine cone keeps until it splits.
    struct SplitProps {
        bool eat_fenshen = false, eat_bingdong = false, eat_huoqiu = false, eat_bingqiu = false;
    };

    DamageType _damageType = DamageType::Null;
    bool bIgnoreFanTan = false;
    Ref<Node> HuDunAttacker; // whose shield it passed
    Ref<Node> WuGuiFanTanFrom; // the turtle that sent it back
    SplitProps splitProps;
    int _getSmallBuffLevel = -1; // what it makes small
    int randomIndex = 0; // sets a copy's choices apart from its source's

protected:
    /// Other speeds than a sniper's suit it better.
    virtual bool HasOwnSpeed() const { return false; }
    /// It finds its target by itself.
    virtual bool Homes() const { return false; }
    /// Of its flight, when it has been sent back.
    virtual float TimeAfterRebound() const { return 0; }
    /// What it hits it may hit once more, which would break new ice.
    virtual bool StrikesAgain() const { return false; }
    /// In a barrage only the middle shot brings its volley.
    virtual bool VolleysOnlyOnce() const { return false; }

    Maybe<Body> _Rigidbody2D() const;
    bool IsFromFormation() const; // not a boss's
    bool TakesContacts();
    bool HasHurt(const ATKAndDamage& part) const;
    bool IsInAir() const { return weaponState == WeaponState::Flying || weaponState == WeaponState::Hit; }
    /// A radius, with what a demonised shooter adds.
    float Enlarged(float radius) const { return radius * (1 + PropScaleSize()); }
    /// The row's effects of a hit.
    void ShowHitOn(ATKAndDamage& target);
    /// False when it has no row, or none of its effects can show.
    bool EndTrail();

    // --- Weapon.Tools.cpp
    void ForEachWithin(float radius, const std::function<void(ATKAndDamage&)>& hit);
    bool IsFrom(Species species) const;
    bool IsStarred(Species species) const;
    bool IsStarredHero(Species species) const;
    /// Of the shooter's ability; it must have stars.
    float StarValue(Species species, int index) const;
    /// The shooter's place when it throws that animal's weapon, otherwise 0.
    int PlaceOf(Species species) const;
    /// The chance of a second shot that some heroes have.
    void TryDoubleShot(Species species);
    /// Living animals; a boss counts as one.
    static int AliveOn(bool left);
    /// Raises a hit's records as if its amplification against `enemy` were greater by `bonus`.
    void Amplify(std::vector<DamageInfo>& infos, ATKAndDamage& enemy, float bonus);
    /// 0 to 99, alike on both sides throughout a turn.
    static int TurnDraw();
    /// Shared in versus battles, otherwise by chance.
    static int ChanceSeed();
    /// It touches nothing more and isn't seen.
    void Hide();
    bool IsHidden() const;
    bool IsLeftOfCenter() const;
    /// Since the last step.
    bool CrossesCenter() const;
    /// Parts of these kinds don't hold it up.
    void PassThrough(const Contact& contact, std::initializer_list<ObjType> kinds);
    /// Frame by frame while it flies, as that only shows.
    void Tumble(std::string_view child, float degreesPerSecond = 450);
    void FaceAlong(Vec2 direction);
    /// Its tip points where it flies, or would if the thrower let go.
    void FaceAhead();
    void LieAlongArm();
    /// Plays the tween of its child "parent".
    void Wobble();

    static constexpr int kStarHitEffect = 233, kBangSound = 143;

    bool _firstIn = true; // nothing was hit yet
    std::vector<Ref<ATKAndDamage>> _damageList; // what it has hurt, in this order
    Vec2 lastPos; // a step ago
    Vec2 _velocityBeforeStep; // a contact may have changed it since
    float treasureSpeedRate = 1;

private:
    void PutInFan(Weapon& piece, int step, float spread, bool isLead);
    void ShowSplit();
    Routine Echo(float delay, std::function<void(Weapon&)> launch);
    Routine DelayMultipleShot(float delay, int i, std::function<void(Weapon&, int)> onShot);
    Maybe<ATKAndDamage> Unhurt(Maybe<Node> node) const;
    void SplitOverCenter();
    Routine Wait2OnFenShen();
    void Home(ATKAndDamage& target);
    void FreezeVictim(AnimalATKAndDamage& animal);
    void TauntVictim(AnimalATKAndDamage& animal);
    void WakePiglet(AnimalATKAndDamage& pig);
    void StrikeVictim(AnimalATKAndDamage& animal);
    void TellLesson(const ATKAndDamage& enemy);
    void ScareSide() const;
    float PropAttack(float 表内伤害) const;
    float GiftOf(BuffType buff, float 表内伤害, const std::vector<float>& range);

    struct Track;
    void DrawArc(std::vector<Ref<Node>>& dots, std::string_view resource, const Track& track);
    void NewbeeDrawTrack(Node& attackerBody, float magnitude, Vec2 playerDir);

    int _weaponRow = 0; // 0: that of `WeaponID`
    bool _initialize = false;
    bool _hasSetReboundATN = false;
    bool isAddBingKuai = false;
    Ref<AnimalATKAndDamage> _toFreeze; // once it is hidden
    double last_hit_time = 0;
    std::vector<Ref<Node>> trackList, newbeeTrackList; // dots of the preview and of the tutorial's
};
