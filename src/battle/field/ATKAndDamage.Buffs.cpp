/*
 * Runs a part's lasting effects in two steps. CheckContinueDamage counts the records down, gathers
 * what they deal in continueDamage and puts the part on the camera's list; CheckWhenCameraLookAt
 * later deals that sum as one hit, lifts the buffs that have run out and erases their records. A
 * record is spent once _damageCounts is 0, but stays in _continueDamageList until the next
 * erasure, so cancelling only marks it and leaves the indexes of a running loop alone.
 */
#include "battle/BattleEvents.h"
#include "battle/camera/CameraManager.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/field/knotATKAndDamage.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/P2VEBattleManager.h"
#include "core/EventManager.h"
#include "core/events/Battle.h"
#include "services/ParticleManager.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "util/LogManager.h"

namespace {

/// Hurts in each turn that it counts.
bool Hurts(BuffType type)
{
    switch (type) {
    case BuffType::大嘴花:
    case BuffType::香蕉:
    case BuffType::毒蛇武器:
    case BuffType::神兽毒:
    case BuffType::迷幻:
        return true;
    case BuffType::龙宝宝武器:
        // Goes with CountTurn, which counts this type down in the same mode only.
        return GameConfige::_gameType == GameType::P2VE;
    default:
        return false;
    }
}

/// Good for whoever carries it, or ended by something else.
bool OutlastsCleansing(BuffType type)
{
    switch (type) {
    case BuffType::大嘴花:
    case BuffType::反弹:
    case BuffType::乌龟反弹:
    case BuffType::山羊之力:
    case BuffType::猩猩之力:
    case BuffType::龙宝宝武器:
    case BuffType::蓄力:
    case BuffType::恐惧:
    case BuffType::绵羊给武器Buff:
    case BuffType::弹幕:
    case BuffType::天谴:
        return true;
    default:
        return false;
    }
}

/// What a lasting damage counts as. Records come from the other side too, so any type may stand there.
DamageType SourceOf(BuffType type)
{
    switch (type) {
    case BuffType::大嘴花:
        return DamageType::大嘴花;
    case BuffType::香蕉:
        return DamageType::香蕉;
    case BuffType::冰块:
        return DamageType::冰块;
    case BuffType::毒蛇武器:
        return DamageType::毒蛇武器;
    case BuffType::龙宝宝武器:
        return DamageType::龙宝宝武器;
    case BuffType::天谴:
        return DamageType::天谴;
    case BuffType::迷幻:
        return DamageType::迷幻;
    case BuffType::山羊毒:
        return DamageType::山羊毒;
    case BuffType::神兽毒:
        return DamageType::神兽毒;
    default:
        // DecreasHp leaves Null out of its reversal into healing, so a type that hurts needs its
        // own case above.
        return DamageType::Null;
    }
}

bool IsCoopBoss(const ATKAndDamage& atk)
{
    // Outside co-op there is no boss to compare with, so the answer is false.
    const Maybe<Node> boss = GameConfige::_gameType == GameType::P2VE ? P2VEBattleManager::Instance().Boss() : nullptr;
    const Maybe<AnimalATKAndDamage> animal = boss ? boss->GetBelow<AnimalATKAndDamage>() : nullptr;
    return animal && animal.Get() == &atk;
}

/// False while the record waits, and when it has no turn left.
bool CountTurn(ContinueDamageInfo& info, const ATKAndDamage& carrier)
{
    const BuffType type = info._buffType;
    const bool isBabyDragon = type == BuffType::龙宝宝武器;
    // A waiting turn costs no count: with 1 to wait and 2 counts, the first pass only ends the
    // wait, the second leaves 1 and the third uses the record up. The baby dragon's record ignores
    // the wait.
    if (info._waitTurns > 0 && !isBabyDragon) {
        --info._waitTurns;
        return false;
    }
    if (info._damageCounts <= 0) {
        return false;
    }
    // In other modes this count stays as it is, so the record lasts until something cancels it.
    if (!isBabyDragon || GameConfige::_gameType == GameType::P2VE) {
        --info._damageCounts;
    }
    const bool binds = type == BuffType::冰块 || type == BuffType::缩小 || type == BuffType::睡眠;
    // The co-op boss is not held for long: 5 counts become 4 and are cut to 1, and the next pass
    // ends the record.
    if (binds && info._damageCounts > 1 && IsCoopBoss(carrier)) {
        info._damageCounts = 1;
    }
    return true;
}

void RemoveUsedUp(std::vector<ContinueDamageInfo>& infos)
{
    std::erase_if(infos, [](const ContinueDamageInfo& info) { return info._damageCounts < 1; });
}

void TellSkillEnd(const ATKAndDamage& atk, int skill)
{
    auto param = MakePtr<EventTreasureBuffEndParam>();
    param->bLeft = atk._IsLeft();
    param->skillID = skill;
    EventManager::Instance().SendEvent(EID_BattleTreasureSkillEnd, param);
}

}

void ATKAndDamage::AddContinueDamage(const ContinueDamageInfo& info, bool canLaugh)
{
    _continueDamageList.push_back(info);
    // This can only switch the laughing off; passing true leaves the battle's setting as it was.
    if (!canLaugh) {
        GameManager::Instance()->SetCanAnimalsLaugh(false);
    }
}

void ATKAndDamage::CheckContinueDamage()
{
    RemoveUsedUp(_continueDamageList);
    // An ending may add or change records.
    for (size_t i = 0; i < _continueDamageList.size(); ++i) {
        const BuffType type = _continueDamageList[i]._buffType;
        if (static_cast<int>(type) > 0) {
            CheckEff(type);
        }
        ContinueDamageInfo& info = _continueDamageList[i];
        if (!CountTurn(info, *this)) {
            continue;
        }
        const bool coopBoss = isBoss && GameConfige::_gameType == GameType::P2VE;
        // Damage and usedUp are read before EndBuff, because a record added there can move the
        // vector's storage and leave info dangling. Nothing below may use info again.
        const float damage = static_cast<float>(info._damage) * (coopBoss ? 0.5f : 1);
        const bool usedUp = info._damageCounts == 0;
        if (usedUp) {
            // Hands over a copy for the same reason: EndBuff goes on reading its record after
            // sending events.
            EndBuff(ContinueDamageInfo(info));
        }
        // The last turn hurts too: a record that goes from 1 to 0 still adds its damage.
        if (Hurts(type)) {
            CameraManager::Instance().AddLookAtList(GetNode());
            continueDamage += damage;
            continueDamageType = type;
        }
        if (!usedUp) {
            continue;
        }
        // These two are lifted at once; the other types keep their buff until
        // CheckWhenCameraLookAt finds the count at 0.
        if (type == BuffType::绵羊之力 || type == BuffType::战魂) {
            CheckCancelBuff(type);
        } else {
            CameraManager::Instance().AddLookAtList(GetNode());
        }
        if (auto* knot = dynamic_cast<knotATKAndDamage*>(this)) {
            knot->WitherFlower();
        }
    }
}

void ATKAndDamage::EndBuff(const ContinueDamageInfo& info)
{
    switch (info._buffType) {
    case BuffType::牢笼:
        // Direct damage skips the defence, and ten times the full hit points lies far beyond the
        // twofold limit under which DecreasHp lets a treasure bring the part back.
        TakeDamage(DamageInfo::Direct(InitialHp * 10), DamageType::天谴, true, false);
        if (auto* animal = dynamic_cast<AnimalATKAndDamage*>(this); animal && animal->LaoLongParticleID > 0) {
            ParticleManager::Instance().EndParticleEffect(animal->LaoLongParticleID);
            animal->LaoLongParticleID = 0;
            ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), 269, false, false, true);
        }
        break;
    case BuffType::攻击加成:
        TellSkillEnd(*this, info._treasureSkillID);
        break;
    case BuffType::伤害加成:
        EndParticelEffect(AnimalParticelType::伤害加成);
        TellSkillEnd(*this, info._treasureSkillID);
        break;
    case BuffType::生命加成:
        TellSkillEnd(*this, info._treasureSkillID);
        // Undoes the raise by dividing: with _damage 1, a full value of 200 returns to 100, and Hp
        // of 150 is cut to 100 while 80 stays.
        InitialHp /= static_cast<float>(info._damage) + 1;
        Hp = std::min(Hp, InitialHp);
        break;
    case BuffType::伤害减免加成:
        EndParticelEffect(AnimalParticelType::伤害减免);
        TellSkillEnd(*this, info._treasureSkillID);
        break;
    case BuffType::受伤加成:
        EndParticelEffect(AnimalParticelType::受伤加成);
        break;
    default:
        break;
    }
}

void ATKAndDamage::CheckWhenCameraLookAt()
{
    if (continueDamage != 0) {
        // One hit for the whole sum, under the type of the last record that hurt: 30 from 香蕉 and
        // then 20 from 神兽毒 land as 50 of 神兽毒.
        TakeDamage(DamageInfo::Direct(continueDamage), SourceOf(continueDamageType), true, true);
    }
    for (size_t i = 0; i < _continueDamageList.size(); ++i) {
        if (_continueDamageList[i]._damageCounts != 0) {
            continue;
        }
        const BuffType type = _continueDamageList[i]._buffType;
        CheckCancelBuff(type);
        if (type == BuffType::乌龟反弹) {
            const bool hero = GetObjRealID() >= GameDefines::_infiniteID;
            const int effect = _IsLeft() ? (hero ? 168 : 157) : (hero ? 169 : 158);
            ParticleManager::Instance().CreateParticleEffect(GetBodyTrans(), effect, true, false, true);
        }
    }
    // Erased after the loop, since erasing inside it would shift the records still to be looked
    // at.
    RemoveUsedUp(_continueDamageList);
    continueDamage = 0;
}

void ATKAndDamage::CancelBuff(BuffType item)
{
    for (size_t i = 0; i < _continueDamageList.size(); ++i) {
        if (ContinueDamageInfo& info = _continueDamageList[i]; info._buffType == item) {
            info._damageCounts = 0;
            info._waitTurns = 0;
            // Cleared too, as CheckIceDamage adds a record's damage without looking at its count.
            info._damage = 0;
            CheckCancelBuff(item);
        }
    }
}

void ATKAndDamage::CheckCancelAllDeBuff()
{
    for (size_t i = 0; i < _continueDamageList.size(); ++i) {
        ContinueDamageInfo& info = _continueDamageList[i];
        // Marked here and erased by the next RemoveUsedUp; RecoverHpWhenTurnsOver relies on this
        // to cleanse a rescued part before healing it.
        if (!OutlastsCleansing(info._buffType)) {
            info._damageCounts = 0;
            info._waitTurns = 0;
            CheckCancelBuff(info._buffType);
        }
    }
}

Routine ATKAndDamage::DelayTalkTianQianDamage(float damage)
{
    co_await Seconds(0.6f);
    DamageInfo info;
    // Not a direct damage: as a lightning record it is weighed against defence, magic defence and
    // resistance in GetDamageCount.
    info.乘以各系数后的伤害 = damage;
    info.伤害类型 = DamageAttributeType::雷电伤害;
    TakeDamage(info, DamageType::雷电, true, false);
}
