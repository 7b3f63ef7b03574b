/*
 * Sets up an animal, tells what it is and works out its strength, full hit points and award. Its
 * identity rests on the ObjIndex component: type ids derived from it select the table rows for
 * sounds, weapon and arm angle. Initialization loads the sounds, hangs the arms and starts a
 * delayed check that may mute the animal again. CopyATK carries state over to a rebuilt animal,
 * and OnTurnsOver clears the weapon lists that the fixed steps fill.
 */
#include "battle/field/AnimalATKAndDamage.h"

#include "app/APP.h"
#include "app/SceneLoadManager.h"
#include "battle/BattleEvents.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/bosses/BossItem.h"
#include "battle/flow/BattleStats.h"
#include "battle/flow/GameManager.h"
#include "battle/rigging/FormationLayout.h"
#include "battle/rigging/QoStringJoint2D.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/Layers.h"
#include "services/ResourceManager.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/EventSettings.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/LogManager.h"
#include "util/room/UnitPower.h"

namespace {

constexpr float kBaseHp = 90;

Maybe<const DataAnimals> RowOf(int id) { return TableAnimals::Instance().GetData(static_cast<uint32_t>(id)); }

}

// --- start

void AnimalATKAndDamage::InitializePrivateVariable()
{
    ATKAndDamage::InitializePrivateVariable();
    // PassingWeapon finds nothing without this node, and without arm_hang below a dead animal
    // doesn't release its joint.
    pelkoBody = GetNode().Find("pelkoBody").Get();
    pelkoArm = GetNode().Find("arm_shot").Get();
    pelkoHangArm = GetNode().Find("arm_hang").Get();
    ShuiNiuEffIDList.clear();
    naiNiuList.clear();
    mianYangList.clear();
    Canlaugh = true;
}

void AnimalATKAndDamage::InitializePublicVariable()
{
    ATKAndDamage::InitializePublicVariable();
    ShanYangParticleIDList.clear();
    animalInitBuffList.clear();
    // CheckHp hands Hp back unchanged for stage animals on the right, so for them this 90 holds
    // until something else sets it.
    Hp = kBaseHp;
    // With false a chinchilla keeps its own voice instead of that of its weapon's animal. Without
    // a row the sound ids stay as they are.
    if (const Maybe<const DataAnimals> row = RowOf(GetObjTypeID(false))) {
        BeAttackAudioID = row->beAttackedAudioId;
        LaughAudioID = row->laughAudioId;
        DeathAudioID = row->deathAudioId;
    }
    HangArms();
    // Has to follow the loading of the sounds, which it may clear. IsBomb searches the battle's
    // left animal list, so an animal on the left that isn't listed yet would be muted by mistake;
    // hence the wait.
    APP::StartRoutine(*this, Wait2CheckBomb());
    APP::StartRoutine(*this, UpStarAbilityManager::CheckIsWuGui(*this));
}

/// The free arms hang away from the middle of the field.
void AnimalATKAndDamage::HangArms()
{
    const int angle = GameDefines::AnimalArmAngleDic.Get(GetObjTypeID(false));
    const auto dir = GetObjIndex().posID > 100 ? QoStringJoint2D::Dir::left : QoStringJoint2D::Dir::right;
    const auto hang = [dir](const Maybe<Node>& arm, int degrees) {
        if (arm) {
            // Reuses the joint if there is one, so CopyATK can call this again without adding a
            // second.
            QoStringJoint2D& joint = arm->GetOrAdd<QoStringJoint2D>();
            joint.dir = dir;
            joint.angle = static_cast<float>(degrees);
        }
    };
    hang(pelkoArm.Get(), angle);
    // The second arm mirrors the first: an angle of 30 gives 30 and -30.
    hang(GetNode().Find("arm_shot2"), -angle);
}

Routine AnimalATKAndDamage::Wait2CheckBomb()
{
    co_await Seconds(0.1f);
    CheckBomb();
}

void AnimalATKAndDamage::CopyATK(const ATKAndDamage& from, ATKAndDamage& to)
{
    ATKAndDamage::CopyATK(from, to);
    const auto* old = dynamic_cast<const AnimalATKAndDamage*>(&from);
    auto* fresh = dynamic_cast<AnimalATKAndDamage*>(&to);
    // Both casts must succeed; with any other kind of part only the base class's state is copied.
    if (old && fresh) {
        fresh->ForceAttackTarget = old->ForceAttackTarget;
        fresh->ShanYangParticleIDList = old->ShanYangParticleIDList;
        fresh->LaoLongParticleID = old->LaoLongParticleID;
        fresh->Canlaugh = old->Canlaugh;
        fresh->AttackTimes = old->AttackTimes;
        fresh->WeaponTarget = old->WeaponTarget;
        // WeaponID returns this stored id without a lookup, so the weapon stays the same even if
        // typeID changes below.
        fresh->_weaponID = old->_weaponID;
        fresh->isRebuilt = true;
    }
    // The arm angle is looked up by type, so when `to` is this animal, this has to come before
    // typeID is replaced.
    HangArms();
    if (old && fresh && old->bChangedByHeroArcadeMode) { // its body stays that of its place
        fresh->bChangedByHeroArcadeMode = true;
        fresh->GetObjIndex().typeID = old->GetNode().Get<ObjIndex>()->typeID;
    }
}

// --- identity

ObjIndex& AnimalATKAndDamage::GetObjIndex()
{
    // Looked up once and then kept. A missing component is logged and added, so callers get a
    // usable reference in any case.
    if (!_objIndex) {
        if (!GetNode().Get<ObjIndex>()) {
            LogManager::LogError("错误添加---------------------------------------");
        }
        _objIndex = GetNode().GetOrAdd<ObjIndex>();
    }
    return *_objIndex;
}

int AnimalATKAndDamage::GetObjRealID() { return GetObjIndex().typeID; }

int AnimalATKAndDamage::GetObjTypeID(bool ignoreLongMao)
{
    // Dropping the offset and adding it again gives both forms of an id the same result. If the
    // offset were 1000, 12 and 1012 would both become 1012.
    const int kind = GetObjRealID() % kHeroOffset;
    if (Animals::Of(kind) != Species::Chinchilla || !ignoreLongMao) {
        return kind + kHeroOffset;
    }
    // Looks past the chinchilla to the animal that owns its weapon; without a weapon row it stays
    // a chinchilla.
    const Maybe<const DataWeapons> weapon = TableWeapons::Instance().GetData(static_cast<uint32_t>(WeaponID()));
    return (weapon ? weapon->animal_id % kHeroOffset : kind) + kHeroOffset;
}

int AnimalATKAndDamage::WeaponID()
{
    // Anything below 1 means not known yet. If the animal has no row the result is 0, and the next
    // call looks again.
    if (_weaponID < 1) {
        const Maybe<const DataAnimals> row = RowOf(GetObjRealID());
        _weaponID = row ? row->weapon_id : 0;
    }
    return _weaponID;
}

Maybe<const NodeTemplate> AnimalATKAndDamage::GetAnimalWeapon()
{
    const Maybe<const DataWeapons> row = TableWeapons::Instance().GetData(static_cast<uint32_t>(WeaponID()));
    return row ? ResourceManager::Instance().GetResource<NodeTemplate>(Format("Prefabs/Weapons/{0}", row->path), false)
               : nullptr;
}

int AnimalATKAndDamage::CurTurnAbilityAttackTimes()
{
    // The count resets itself when first read in a later turn. The setter makes this call first,
    // because otherwise the next read would wipe the value it had just stored.
    if (const int turn = GameManager::Instance()->Turns(); abilityTurn < turn) {
        abilityTurn = turn;
        _curTurnAbilityAttackTimes = 0;
    }
    return _curTurnAbilityAttackTimes;
}

void AnimalATKAndDamage::SetCurTurnAbilityAttackTimes(int times)
{
    CurTurnAbilityAttackTimes(); // a new turn starts at 0
    _curTurnAbilityAttackTimes = times;
}

bool AnimalATKAndDamage::IsEnemy() const
{
    if (GetNode().GetAbove<BossItem>()) {
        return true;
    }
    if (GameConfige::_gameType == GameType::P2VE) {
        return false; // the other side is the partner's
    }
    // Enemy is meant from the local player's view, not from this animal's side.
    const NodeList& enemies = GameManager::Instance()->Animals(!GameManager::IsLocalLeft());
    return std::find(enemies.begin(), enemies.end(), &GetNode()) != enemies.end();
}

bool AnimalATKAndDamage::IsBomb() const
{
    const Maybe<Scene> scene = SceneLoadManager::Instance().CurrentScene();
    const bool bombs = GameConfige::_gameType == GameType::Stage_Boss || GameConfige::_gameType == GameType::P2VE;
    // Stays null in the other modes, so the test below answers false for them.
    const Maybe<GameManager> battle = bombs ? GameManager::Instance() : nullptr;
    if (!scene || scene->SceneType() != ESceneType::ST_Battle || !battle || isBoss) {
        return false;
    }
    const NodeList& own = battle->_leftAnimalList;
    return std::find(own.begin(), own.end(), &GetNode()) == own.end();
}

void AnimalATKAndDamage::CheckBomb()
{
    if (IsBomb()) {
        // NoticeDeath and NoticeHitPoints skip a sound id of 0, so this silences the animal.
        BeAttackAudioID = 0;
        LaughAudioID = 0;
        DeathAudioID = 0;
    }
}

// --- hit points

float AnimalATKAndDamage::CheckHp()
{
    const GameType mode = GameConfige::_gameType;
    const int layer = GetNode().Layer();
    const bool stageAnimal
        = mode == GameType::Stage_balloon || mode == GameType::Stage_Boss || mode == GameType::Stage_Daily;
    if ((stageAnimal && layer == Layers::Number("Right"))
        || (mode == GameType::P2VE && layer == Layers::Number("2VEBoss"))) {
        return Hp;
    }
    const PlayerBattle& player = PlayerBattle::Instance();
    // Every layer other than Left takes the right side's layout.
    const int layout = layer == Layers::Number("Left") ? player.GetLeftTreeID() : player.GetRightTreeID();
    // The factor depends on how many boards are above, so _atkLayer must be set before. A base of
    // 200 with a factor of 1.5 gives 300. An unknown layout gives 0, which is logged and makes the
    // full hit points 0.
    const float factor = FormationLayout::Exists(layout) ? FormationLayout::HealthFactor(_atkLayer) : 0;
    if (factor == 0) {
        LogManager::LogError("!");
    }
    return ATKAndDamage::CheckHp() * factor;
}

float AnimalATKAndDamage::BaseStrength()
{
    // For a level value of 2, a star factor of 1.5, 500 动物体质 and 0.2 动物生命 this is (3 + 0.5) * 1.2
    // = 4.2. GetJingHuaShuiYueBaseHp turns that into 378.
    return (Util::GetObjLevelValue(GetObjRealID(), Level, true) * BattleStats::StarFactor(Stars) + Get动物体质() / 1000)
        * (Get动物生命() + 1);
}

float AnimalATKAndDamage::GetJingHuaShuiYueBaseHp() { return BaseStrength() * kBaseHp; }

int AnimalATKAndDamage::GetWuGuiReboundCounts(ATKAndDamage& atk)
{
    const int id = atk.GetObjRealID();
    const bool starred = Animals::Of(id) == Species::Turtle && id > GameDefines::_infiniteID && atk.Stars > 0;
    // Only a turtle with stars and an id above _infiniteID uses the ability value, less one: 4
    // gives 3. Everything else gets 1.
    return starred
        ? ToInt(UpStarAbilityManager::Instance().GetAnimalAbilityValue(Animals::Type(Species::Turtle), atk.Stars, 1))
            - 1
        : 1;
}

int AnimalATKAndDamage::GetPiggyAward()
{
    constexpr int kAwards = 10123;
    const Maybe<const DataClientConfig> config = TableClientConfig::Instance().GetData(kAwards);
    if (!config || config->value.empty()) {
        return 1;
    }
    const size_t place = static_cast<size_t>(_atkLayer - 1);
    // Layers 1 to 4 map to places 0 to 3. For layer 0 the cast wraps to a huge number, which these
    // tests catch before the arrays are read.
    if (_atkLayer < 1 || _atkLayer > 4 || place >= GameDefines::Piggy1.size() || place >= GameDefines::Piggy2.size()) {
        LogManager::LogError(Format("errorLayer {0},{1}", _atkLayer, GetNode().Name()));
        return 1;
    }
    const Maybe<const DataAnimals> row = RowOf(GetObjRealID());
    const int quality = row ? row->quality : 0;
    // Only the first layer counts the full quality; deeper ones look up the bonus for a quality 3
    // lower.
    const int level = Level + Util::GetQualityLevelAdd(_atkLayer == 1 ? quality : quality - 3);
    // With Piggy3 at 1.5, a base of 10, a step of 2 and level 5 this is 1.5 * (10 + 2 * 5) = 30.
    return ToInt(
        GameDefines::Piggy3 * static_cast<float>(GameDefines::Piggy1[place] + GameDefines::Piggy2[place] * level));
}

// --- end

void AnimalATKAndDamage::OnTurnsOver()
{
    ATKAndDamage::OnTurnsOver();
    // From the next turn on, a weapon node that already counted may count again.
    naiNiuList.clear();
    mianYangList.clear();
}

void AnimalATKAndDamage::DestroyItem()
{
    ATKAndDamage::DestroyItem();
    GetNode().Destroy();
    if (_face) {
        auto param = MakePtr<EventResetAnimalFace>();
        // The face is a node of its own, so it is announced by event instead of being destroyed
        // here.
        param->face = _face->GetNode();
        EventManager::Instance().SendEvent(EID_ResetAnimalFace, param);
    }
}
