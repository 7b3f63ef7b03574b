/*
 * Sets a weapon up, launches it and answers what flight and hits ask about it. InitWeaponData
 * resets the state, ties the weapon to its table row and its shooter, and fixes speed and size;
 * OnFly then starts the flight clock, swaps the drag effects for the trail and lets the shooter's
 * buffs act. The row is remembered at the first lookup, and speed, effects and the rule for
 * repeated hits are read from it. InitWeaponData must come before OnFly, which uses the shooter
 * and the flight sound set there.
 */
#include "battle/weapons/Weapon.h"

#include "app/BattleScene.h"
#include "app/SceneLoadManager.h"
#include "battle/Shorthand.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/props/PropStrength.h"
#include "battle/rigging/SoftLanding.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/BattleSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "tables/battle/WeaponTables.h"
#include "util/Random.h"

namespace {

/// Shows the effects on the weapon; their running ids end with the battle.
void Show(const Ints& effects, Node& weapon, std::vector<int>& running)
{
    for (const int effect : effects) {
        if (effect > 0) {
            running.push_back(ParticleManager::Instance().CreateParticleEffect(weapon, effect, true, true, true));
        }
    }
}

Maybe<BattleScene> Scenery() { return SceneLoadManager::Instance().GetCurrentScene<BattleScene>(); }

}

// --- start

void Weapon::Initialize()
{
    if (!_initialize) {
        _initialize = true;
        OnInitializePublicVariable();
    }
    OnInitializePrivateVariable();
}

// Initialize runs this only once, because it multiplies the scale that the node already has; a
// second run would apply the factor twice.
void Weapon::OnInitializePublicVariable()
{
    _velocity = WeaponFields()._velocity;
    desTimer = -1;
    base伤害系数 = base伤害倍数 = 1;
    eat_baoPo = eat_qianghua = eat_bianda = eat_tianqian = eat_leidian = eat_wanLei = -1;
    GetNode().SetScale(GetNode().Scale() * GameDefines::WorldSizeCoe);
}

void Weapon::OnInitializePrivateVariable()
{
    _firstIn = true;
    _damageList.clear();
    trackList.clear();
    newbeeTrackList.clear();
    lastPos = {};
    _hasSetReboundATN = false;
    treasureSpeedRate = 1;
    bIgnoreFanTan = false;
    _getSmallBuffLevel = -1;
    std::vector<Ref<Weapon>>& weapons = Battle().weaponList;
    // Initialize comes here for each flight, yet the weapon may stand in the battle's list only
    // once.
    if (std::find(weapons.begin(), weapons.end(), this) == weapons.end()) {
        weapons.push_back(this);
    }
}

void Weapon::SetVelocityCOE(float& defaultValue)
{
    constexpr float kSniper = 1.5f;
    if (const Maybe<AnimalATKAndDamage> attacker = Attacker()) {
        defaultValue *= UpStarAbilityManager::Instance().CheckWeaponSpeed(*attacker);
    }
    // The stars' factor goes back to the caller, while the sniper's 1.5 and the unit go only into
    // _velocity. A row speed of 40 with a star factor of 1.1 hands back 44 and, for a sniper with
    // a unit of 1, launches at 66.
    _velocity = defaultValue * (Battle().IsSniping() && !HasOwnSpeed() ? kSniper : 1) * SpeedUnit();
}

float Weapon::SpeedUnit() const
{
    constexpr float kUsualGravity = 30; // for which the tables are written
    const Maybe<Body> body = _Rigidbody2D();
    // The range of a throw grows with v² / g, so the speed must grow with the root of size times
    // gravity for an arc to keep its shape. At four times the usual gravity, with both other
    // factors at 1, this gives 2.
    return std::sqrt(
        GameDefines::WorldSizeCoe * Physics::Gravity().Length() / kUsualGravity * (body ? body->GravityScale() : 1));
}

void Weapon::InitWeaponData(
    int damageType, Maybe<Node> shotAnimal, Maybe<Node> animalReboundFrom, bool initParticle, bool)
{
    Initialize();
    // The order matters: the first row lookup goes by WeaponID, and SetVelocityCOE asks for the
    // shooter, so each is set before it is needed. Without a row the type is Null, the speed 0,
    // and the time of flight stays as it was.
    WeaponID = damageType;
    const Maybe<const DataWeapons> row = weaponData();
    _damageType = row ? static_cast<DamageType>(row->damageType) : DamageType::Null;
    // Or-ing keeps a split that was granted earlier, whatever the type.
    _canFenShen |= _damageType == DamageType::松果;
    _attacker = shotAnimal.Get();
    float speed = row ? row->velocityCOE : 0;
    SetVelocityCOE(speed);
    _destoryTime = row ? row->destory_time : _destoryTime;
    _animal_reboundFrom = animalReboundFrom.Get();
    if (initParticle) {
        OnDrag(WeaponID);
    }
    weaponState = WeaponState::WaitForShot;
    _onFlyAudioID = row ? row->on_fly_audio_id : 0;

    constexpr float kPeakFight = 1.5f;
    // The bonuses add up before the peak fight multiplies them. A gorilla with two counts of 猩猩之力
    // and with 蓄力, but no prop, gets 1 + 0.5 + 0.5 = 2, and in the peak fight 3.
    float size = 1 + PropScaleSize();
    if (const Maybe<AnimalATKAndDamage> animal = Attacker()) {
        const int power = animal->GetAnimalBuffCounts(BuffType::猩猩之力);
        size += Animals::Of(animal->GetObjRealID()) == Species::Gorilla ? 0.25f * static_cast<float>(power) : 0;
        size += GameManager::IsObjGetBuff(*shotAnimal, BuffType::山羊之力) ? 0.5f : 0;
        size += GameManager::IsObjGetBuff(*shotAnimal, BuffType::蓄力) ? 0.5f : 0;
    }
    const bool peakFight
        = GameConfige::stageID == GameDefines::PeakFightStageId && damageType != static_cast<int>(DamageType::流星火雨);
    GetNode().SetScale(GetNode().Scale() * (size * (peakFight ? kPeakFight : 1)));
    InitTrack(shotAnimal);
}

void Weapon::OnDrag(int weapon_id)
{
    if (_weaponRow == 0) {
        _weaponRow = weapon_id;
    }
    const Maybe<const DataWeapons> row = weaponData();
    if (const Maybe<BattleScene> scene = row ? Scenery() : nullptr) {
        Show(row->draged_effects, GetNode(), scene->Drag_effects_id());
    }
}

float Weapon::PropScaleSize() const
{
    const Maybe<AnimalATKAndDamage> animal = Attacker();
    for (const ContinueDamageInfo& info :
        animal ? animal->GetContinueDamageInfoList() : std::vector<ContinueDamageInfo>()) {
        // The first record of this buff decides, even if more follow. `extra` is in percent: 50
        // gives 0.5.
        if (info._buffType == BuffType::魔化) {
            return PropStrength(PropType::魔化, ToInt(info._damage)).extra * 0.01f;
        }
    }
    return 0;
}

// --- launch

void Weapon::OnFly()
{
    EventManager::Instance().SendEvent(EID_WeaponOnFly);
    OnFly1();
    const Maybe<AnimalATKAndDamage> animal = Attacker();
    if (GameConfige::_gameType == GameType::Stage_Rescue) {
        constexpr int kBarrage = 16;
        const std::vector<int>& buffs = Battle().rescueModeBuffList;
        const bool barrage = animal && std::find(buffs.begin(), buffs.end(), kBarrage) != buffs.end()
            && Battle().IsLeftToMove() && Util::RandomRange(0, 10) <= 4;
        // This has to come before CheckDanMu, which looks for a barrage on the shooter.
        if (barrage) {
            animal->AddContinueDamage({ ._buffType = BuffType::弹幕, ._damage = 5, ._damageCounts = 2 }, false);
        }
        Battle().StartCheckRescueBuff(barrage ? 1 : 0);
    }
    CheckDanMu();
    CheckShiZiUpStarAbility();
    if (!animal) {
        return;
    }
    for (const ContinueDamageInfo& info : animal->GetContinueDamageInfoList()) {
        if (info._buffType == BuffType::异世通灵 && info._damageCounts > 0) {
            // The routine gets the strength as an argument, so it doesn't need the buff, which is
            // cancelled right after the loop whether or not a routine was started.
            Start(DelayShuangJi(static_cast<float>(info._damage)));
            break;
        }
    }
    animal->CancelBuff(BuffType::异世通灵);
}

void Weapon::OnFly1()
{
    desTimer = 0;
    lastPos = GetNode().WorldPosition(); // on either side the way over the middle begins here
    weaponState = WeaponState::Flying;
    OnFlyParticle();
    DestoryTrack();
    if (_onFlyAudioID != 0) {
        AudioManager::Instance().play(_onFlyAudioID);
    }
}

void Weapon::OnFlyParticle()
{
    const Maybe<const DataWeapons> row = weaponData();
    if (const Maybe<BattleScene> scene = row ? Scenery() : nullptr) {
        // The list belongs to the scene, so this ends what OnDrag started for any weapon, not just
        // for this one.
        for (const int effect : scene->Drag_effects_id()) {
            ParticleManager::Instance().EndParticleEffect(effect);
        }
        Show(row->trail_effects, GetNode(), scene->Fly_effects_id());
    }
    if (!GameConfige::HasSpecialType(SpecialGameType::月亮)) { // there it comes up again
        GetNode().GetOrAdd<SoftLanding>();
    }
}

// --- copies

void Weapon::CopyWeapon(Weapon& target) { CopyWeaponPublic(target); }

void Weapon::CopyWeaponPublic(Weapon& copyTo)
{
    // The base version sets fields that the assignment below overwrites; what lasts of it is the
    // change of scale.
    if (!_initialize) {
        copyTo.OnInitializePublicVariable();
    }
    copyTo._initialize = true;
    copyTo.OnInitializePrivateVariable();
    // The lookup fixes the row before WeaponID is overwritten. If the target has id 7 and the
    // source 3, its WeaponID becomes 3 but its row stays 7.
    copyTo.weaponData(); // it keeps its own row
    // Copies only the WeaponFields part. The list of victims and the first-hit flag lie outside it
    // and stay as the reset above left them, so the copy can hit anew.
    static_cast<WeaponFields&>(copyTo) = *this;
}

// --- what it is

Maybe<const DataWeapons> Weapon::weaponData()
{
    // Once set, the row no longer follows WeaponID. While both are 0, each call tries again.
    if (_weaponRow == 0) {
        _weaponRow = WeaponID;
    }
    return TableWeapons::Instance().GetData(static_cast<uint32_t>(_weaponRow));
}

float Weapon::velocityCOE() const
{
    constexpr float kBoss = 0.8f;
    const bool bossShot
        = GameConfige::_gameType == GameType::P2VE && _attacker && _attacker->Layer() == Layers::Number("2VEBoss");
    return bossShot ? _velocity * kBoss : _velocity;
}

float Weapon::gravityWeapon() const
{
    const Maybe<Body> body = _Rigidbody2D();
    const float side = GameConfige::HasSpecialType(SpecialGameType::月亮) ? -1.f : 1.f;
    // The moon reverses the pull only for a weapon with a body. DrawArc uses this same value, so
    // the preview bends the same way.
    return Physics::Gravity().y * (body ? body->GravityScale() * side : 1);
}

bool Weapon::_attackOnce()
{
    const Maybe<const DataWeapons> row = weaponData();
    return row && row->stop_trail_when_hit;
}

float Weapon::GetRecoverRate() const { return _attacker ? Battle().GetRecoverRate(*_attacker) : 0; }

Maybe<Body> Weapon::_Rigidbody2D() const { return GetNode().Get<Body>(); }

Maybe<AnimalATKAndDamage> Weapon::Attacker() const
{
    return _attacker ? _attacker->Get<AnimalATKAndDamage>() : nullptr;
}

bool Weapon::IsAttackerLeft() const
{
    const NodeList& left = Battle()._leftAnimalList;
    return std::find(left.begin(), left.end(), _attacker) != left.end();
}

bool Weapon::IsFromFormation() const
{
    const NodeList& right = Battle()._rightAnimalList;
    return IsAttackerLeft() || std::find(right.begin(), right.end(), _attacker) != right.end();
}
