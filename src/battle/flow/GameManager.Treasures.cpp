/*
 * Puts the treasure skills of both formations into effect. For each skill id the tables give a
 * type, a value, a duration and a group, and the type selects what happens. Some skills put a buff
 * on all matching parts of their own side, some pick a single animal by attack or hit points, and
 * some let a rain fall on the others or strengthen the beast. The remaining ones only fill an
 * array of their side with charges and strength, to be used later in the battle.
 */
#include "battle/flow/GameManager.h"
#include "battle/BattleEvents.h"
#include "battle/abilities/BeastBattleManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "battle/modes/P2VEBattleManager.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBattle.h"
#include "engine/object/World.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "tables/collections/PetTables.h"
#include "tables/role/TreasureTables.h"
#include "ui/widgets/AnimalFaces.h"

using namespace PartLists;

namespace {

// The type number from the skill table is cast straight to this enum, so the values must stay
// equal to those in the table. A number without a case in _CheckTreasureSkill has no effect.
enum class TreasureSkillBattleBuff : int {
    攻击提升 = 1, // attack
    生命提升 = 2, // hit points
    伤害提升 = 3, // damage
    开场最低血动物受伤加成 = 4, // the weakest opponent takes more damage
    开场最高攻击加盾 = 5, // the strongest animal gets a shield
    开场伤害 = 6, // meteors
    开场伤害概率冰冻 = 7, // a blizzard
    伤害减免提升 = 8, // less damage taken
    天照之力 = 9,
    镜花水月 = 10,
    攻击后几率致幻 = 11,
    魔神降临 = 12, // the beast's power
    异世通灵 = 13,
};

struct TreasureSkill {
    int id; // as the battle screen knows it
    TreasureSkillParam param;
    float strength; // a share
};

/// Group 6 is everybody; otherwise animals of a kind (3: all), ropes or boards.
bool IsInGroup(ATKAndDamage& atk, int group)
{
    constexpr int kAllAnimals = 3;
    constexpr int kRopes = 4;
    constexpr int kBoards = 5;
    constexpr int kAll = 6;
    switch (atk.Kind()) {
    case ObjType::Animal:
        // Any group other than 3 and 6 has to equal the animal's type in the pet table: group 1
        // takes animals of type 1 but no ropes, boards or knots.
        return group == kAll || group == kAllAnimals
            || group == TablePetInfo::Instance().GetTypeById(atk.GetObjTypeID(false));
    case ObjType::Rope:
        return group == kAll || group == kRopes;
    case ObjType::Board:
    case ObjType::Knot:
        return group == kAll || group == kBoards;
    case ObjType::Null:
        break;
    }
    return false;
}

// The table's duration becomes the buff's `_damageCounts` and the strength its `_damage`, whatever
// the buff type.
ContinueDamageInfo BuffOf(const TreasureSkill& skill, BuffType type)
{
    return { ._buffType = type, ._damage = skill.strength, ._damageCounts = skill.param.duration };
}

void StrengthenGroup(const ATKList& parts, const TreasureSkill& skill, BuffType type)
{
    for (const Ref<ATKAndDamage>& atk : parts) {
        if (!atk || !IsInGroup(*atk, skill.param.group)) {
            continue;
        }
        ContinueDamageInfo buff = BuffOf(skill, type);
        buff._treasureSkillID = skill.id;
        atk->AddContinueDamage(buff);
        if (type == BuffType::攻击加成) {
            Flash(*atk, 160);
        } else if (type == BuffType::伤害加成) {
            atk->ShowParticelEffect(AnimalParticelType::伤害加成, 231, false);
        } else if (type == BuffType::伤害减免加成) {
            atk->ShowParticelEffect(AnimalParticelType::伤害减免, 232, false);
        } else {
            // Both values grow by the same factor, so the share of hit points left stays equal:
            // with a strength of 0.25, 80 of 100 becomes 100 of 125. This branch takes every type
            // not named above, so a further buff type passed in would raise hit points too.
            atk->InitialHp *= 1 + skill.strength;
            atk->Hp *= 1 + skill.strength;
            if (atk->Kind() == ObjType::Knot) {
                Flash(*atk, 132);
            }
        }
    }
}

/// The living animal for which `value` is lowest; the first one of several.
template <class Value> Maybe<ATKAndDamage> Lowest(const NodeList& animals, Value&& value)
{
    Maybe<ATKAndDamage> lowest;
    for (const Ref<Node>& node : animals) {
        const Maybe<ATKAndDamage> animal = PartOf(node);
        // Dead animals and empty entries never count, so the result is null when nobody on the
        // side is alive. Callers have to test for that.
        if (animal && animal->Hp > 0 && (!lowest || value(*animal) < value(*lowest))) {
            lowest = animal;
        }
    }
    return lowest;
}

void TellSkillEnd(const TreasureSkill& skill, bool left)
{
    auto param = MakePtr<EventTreasureBuffEndParam>();
    param->bLeft = left;
    param->skillID = skill.id;
    EventManager::Instance().SendEvent(EID_BattleTreasureSkillEnd, param);
}

void RainOnOthers(GameManager& battle, const TreasureSkill& skill, bool left, bool meteors)
{
    constexpr float kRain = 2; // seconds
    // The rain is thrown in the name of the living animal with the lowest attack on the skill
    // owner's side.
    const Maybe<ATKAndDamage> attacker
        = Lowest(battle.Animals(left), [](ATKAndDamage& animal) { return animal.Get动物攻击(); });
    // The names run crosswise: a skill of the left side uses the node ending in _R, one of the
    // right side the node ending in _L.
    const Maybe<Node> rain = World::Instance().Find(left ? "BattleRoot/LiuXingHuoYu_R" : "BattleRoot/LiuXingHuoYu_L");
    if (attacker && rain) {
        // Outside coop this is false for the left side and true for the right one; in coop it is
        // the other way round.
        const bool facesLeft = (GameConfige::_gameType != GameType::P2VE) != left;
        rain->GetOrAdd<LiuXingHuoYuParent>().OnShot(
            skill.strength, attacker->GetNode(), meteors, facesLeft, true, skill.param.duration);
        TimeEventManager::Instance()
            .InitTimeEvent(
                Self_Increase, 1, { &battle, [] { AudioManager::Instance().play(AudioFile::Ternip_Attack); } })
            ->Start();
        AudioManager::Instance().play(AudioFile::Chilli_BeAttacked);
    }
    // Runs even if no attacker or rain node was found, so the faces twinkle in that case too.
    for (const Ref<Node>& node : battle.Animals(!left)) {
        const Maybe<AnimalATKAndDamage> animal = node ? node->Get<AnimalATKAndDamage>() : nullptr;
        if (animal && animal->_face) {
            animal->_face->SetTwinkle(kRain);
        }
    }
}

void ShieldStrongest(GameManager& battle, const TreasureSkill& skill, bool left)
{
    // Lowest looks for the smallest value, so the negated attack finds the strongest: of attacks
    // 20 and 30, -30 wins. Among equals the first in the list is taken.
    const Maybe<ATKAndDamage> strongest
        = Lowest(battle.Animals(left), [](ATKAndDamage& animal) { return -animal.Get动物攻击(); });
    // A strongest animal that already reflects damage keeps what it has. The shield does not pass
    // to the next strongest, and the end of the skill is not announced.
    if (strongest && !GameManager::IsObjGetBuff(strongest->GetNode(), BuffType::反弹)
        && !GameManager::IsObjGetBuff(strongest->GetNode(), BuffType::乌龟反弹)) {
        Give(*strongest, BuffOf(skill, BuffType::反弹));
        Flash(*strongest, 284);
        TellSkillEnd(skill, left);
    }
}

void WeakenWeakest(GameManager& battle, const TreasureSkill& skill, bool left)
{
    Maybe<ATKAndDamage> weakest;
    // In coop the opponent of either side is the boss, so there is nothing to compare; elsewhere
    // the living opponent with the fewest hit points is hit.
    if (GameConfige::_gameType == GameType::P2VE) {
        const Maybe<Node> boss = P2VEBattleManager::Instance().Boss();
        weakest = boss ? boss->GetBelow<AnimalATKAndDamage>() : Maybe<AnimalATKAndDamage>();
    } else {
        weakest = Lowest(battle.Animals(!left), [](const ATKAndDamage& animal) { return animal.Hp; });
    }
    if (weakest) {
        weakest->AddContinueDamage(BuffOf(skill, BuffType::受伤加成));
        Flash(*weakest, 284);
        weakest->ShowParticelEffect(AnimalParticelType::受伤加成, 283, false);
        TellSkillEnd(skill, left);
    }
}

// Here the duration is an amount of power, not a time. Power adds up over several such skills,
// while the damage rate is replaced, so the last skill's rate holds.
void WakeBeast(const TreasureSkill& skill, bool left)
{
    BeastBattleManager& beasts = BeastBattleManager::Instance();
    if (left) {
        beasts.SetLeftPower(beasts.LeftPower() + skill.param.duration);
        beasts.LeftTreasureDamageRate = skill.strength;
    } else {
        beasts.SetRightPower(beasts.RightPower() + skill.param.duration);
        beasts.RightTreasureDamageRate = skill.strength;
    }
}

}

void GameManager::CheckTreasureActiveSkill()
{
    const PlayerBattle& player = PlayerBattle::Instance();
    // The left side goes first, and the order matters. A left skill that looks for the weakest
    // opponent sees the right side's hit points before the right side's own skills raise them,
    // whereas a right skill sees the left side already strengthened.
    for (const bool left : { true, false }) {
        // A side without a formation is passed over.
        if (const Ptr<FormationData>& formation = left ? player._leftFormation : player._rightFormation) {
            _CheckTreasureSkill(formation->treasureSkillList, left);
        }
    }
}

void GameManager::_CheckTreasureSkill(const std::vector<int>& skills, bool isLeft)
{
    using Buff = TreasureSkillBattleBuff;
    const TableTreasureSkill& table = TableTreasureSkill::Instance();
    for (const int id : skills) {
        const Maybe<const DataTreasureSkill> row = table.GetData(static_cast<uint32_t>(id));
        if (!row) {
            continue;
        }
        const TreasureSkillParam param = table.GetParamData(id);
        // The table holds percents: a value of 15 becomes a strength of 0.15. The id kept here is
        // the row's typeId, not the id from the formation's list.
        const TreasureSkill skill { .id = row->typeId, .param = param, .strength = param.value / 100 };
        const auto charges = static_cast<float>(param.duration);
        switch (static_cast<Buff>(param.type)) {
        case Buff::攻击提升:
            StrengthenGroup(Parts(isLeft), skill, BuffType::攻击加成);
            break;
        case Buff::生命提升:
            StrengthenGroup(Parts(isLeft), skill, BuffType::生命加成);
            break;
        case Buff::伤害提升:
            StrengthenGroup(Parts(isLeft), skill, BuffType::伤害加成);
            break;
        case Buff::伤害减免提升:
            StrengthenGroup(Parts(isLeft), skill, BuffType::伤害减免加成);
            break;
        case Buff::开场最低血动物受伤加成:
            WeakenWeakest(*this, skill, isLeft);
            break;
        case Buff::开场最高攻击加盾:
            ShieldStrongest(*this, skill, isLeft);
            break;
        case Buff::开场伤害:
        case Buff::开场伤害概率冰冻:
            RainOnOthers(*this, skill, isLeft, static_cast<Buff>(param.type) == Buff::开场伤害);
            break;
        // This array has a layout of its own: a 1 first, then the strength, then the charges. The
        // arrays in the cases below begin with the charges. Each is assigned whole, so a second
        // skill of the same type on one side replaces the first.
        case Buff::天照之力:
            (isLeft ? leftTianZhaoZhiLiArr : rightTianZhaoZhiLiArr) = { 1, skill.strength, charges };
            for (const Ref<Node>& node : Animals(isLeft)) {
                if (const Maybe<ATKAndDamage> animal = PartOf(node)) {
                    ParticleManager::Instance().CreateParticleEffect(animal->GetBodyTrans(), 290, true, true, false);
                }
            }
            break;
        case Buff::镜花水月:
            (isLeft ? leftJingHuaShuiYueArr : rightJingHuaShuiYueArr) = { charges, skill.strength };
            break;
        // The skill's id travels as a float in the third place, which is exact for whole numbers
        // up to 16777216.
        case Buff::攻击后几率致幻:
            (isLeft ? leftJiLeJingXuArr : rightJiLeJingXuArr)
                = { charges, skill.strength, static_cast<float>(skill.id) };
            break;
        case Buff::魔神降临:
            WakeBeast(skill, isLeft);
            break;
        case Buff::异世通灵:
            (isLeft ? leftYiShiTongLingArr : rightYiShiTongLingArr)
                = { charges, skill.strength, static_cast<float>(skill.id) };
            break;
        }
    }
}
