/*
 * Runs the boss's skills turn by turn. CheckSkill notes a new turn in lastSkillTurn and sends
 * EID_BossSkill; EventBossSkill answers it, using or announcing the skills whose rows name that
 * turn and counting down those that wait in SkillList. An entry of SkillList holds the handles of
 * running effects, so code that drops one must pass it to EndSkillEff or keep its handles
 * elsewhere. The marks of a waiting curse or reap follow the animals' health, while the strike
 * itself picks its targets when it lands.
 */
#include "battle/modes/P2VEBattleManager.h"
#include "battle/BattleEvents.h"
#include "battle/Shorthand.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossItem_2VE.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "core/events/Battle.h"
#include "engine/object/Clock.h"
#include "services/ParticleManager.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/widgets/AnimalFaces.h"
#include "util/text/FixedText.h"

namespace {

// The id must have a row, because the result of the lookup is dereferenced without a test.
const Data2VEBattleSkill& BossSkillRow(int id)
{
    return *Table2VEBattleSkill::Instance().GetData(static_cast<uint32_t>(id));
}

/// An effect that stays on it until it is ended; 0 for none.
int Attach(ATKAndDamage& atk, int effect)
{
    return effect > 0 ? ParticleManager::Instance().CreateParticleEffect(atk.GetBodyTrans(), effect, true, true, true)
                      : 0;
}

void Detach(int running)
{
    if (running > 0) {
        ParticleManager::Instance().EndParticleEffect(running);
    }
}

}

void P2VEBattleManager::CheckSkill()
{
    if (lastSkillTurn < Battle().Turns()) {
        // Set before the event goes out, since EventBossSkill matches skills against this turn. It
        // also makes a second call in the same turn do nothing.
        lastSkillTurn = Battle().Turns();
        Tell(EID_BossSkill);
    }
}

bool P2VEBattleManager::CatchUpOnSkills()
{
    CheckSkill();
    // The two differ from the sending of the event until EventBossSkill has handled it, so a
    // caller can ask again until they agree.
    return _usedSkillTurn == lastSkillTurn;
}

void P2VEBattleManager::StrikeIn(float seconds)
{
    constexpr double kSettling = 0.3;
    // The maximum keeps a short strike from cutting a longer one off. At time 10, StrikeIn(2)
    // gives 12.3; StrikeIn(1) at 10.5 would give 11.8, so 12.3 stays.
    _strikingUntil = std::max(_strikingUntil, Clock::Now() + static_cast<double>(seconds) + kSettling);
}

bool P2VEBattleManager::IsStriking() const { return Clock::Now() < _strikingUntil; }

void P2VEBattleManager::EventBossSkill()
{
    // Marked even when there is no boss; otherwise CatchUpOnSkills would go on answering false for
    // this turn.
    _usedSkillTurn = lastSkillTurn;
    if (!_boss) {
        return;
    }
    for (const int id : BattleStageData()->skills) {
        const Data2VEBattleSkill& skill = BossSkillRow(id);
        if (std::ranges::count(skill.skillUse, lastSkillTurn) == 0) {
            continue;
        }
        if (skill.waitRound != 0) {
            Announce(skill);
        } else {
            DoSkill(skill);
        }
        auto tip = MakePtr<Event_ShowTips>();
        tip->title = Util::FixedText(skill.name);
        tip->label = Util::FixedText(skill.des);
        Tell(EID_ShowTips_PVP, tip);
    }
    // Skills announced just above are counted here too. With waitRound 1 the announcing turn finds
    // 1, doesn't fire and leaves 0; the next turn finds 0 and fires. Going from the back lets an
    // entry be erased without shifting those still to be visited.
    for (size_t i = SkillList.size(); i-- > 0;) {
        if (SkillList[i].restTurn-- < 1) {
            // A copy, because the erase ends the entry's life while its id and effect handles are
            // still needed.
            const SkillInfo due = SkillList[i];
            SkillList.erase(SkillList.begin() + static_cast<std::ptrdiff_t>(i));
            DoSkill(BossSkillRow(due.id));
            EndSkillEff(due);
        }
    }
    RandomPos();
}

void P2VEBattleManager::Announce(const Data2VEBattleSkill& skill)
{
    Prepare(skill, skill.waitRound);
    Say(skill.GetRamdomReadyStr());
}

void P2VEBattleManager::Prepare(const Data2VEBattleSkill& skill, int restTurn)
{
    // The entry starts without targets or handles, so GetLockedInfo marks whatever target it finds
    // as a new one.
    SkillInfo& info = SkillList.emplace_back();
    info.id = static_cast<int>(skill.id);
    info.restTurn = restTurn;
    GetLockedInfo(skill, info);
    info.readyEffID = Attach(_boss->bossATK(), skill.effReadyID);
}

void P2VEBattleManager::SetAnnounced(const std::vector<std::pair<int, int>>& skills)
{
    // Skills that stay announced keep their running effects and only get the new count. Each match
    // is taken out of the former list, so an id given twice needs two former entries or a fresh
    // one, and what is left at the end is exactly what must lose its effects.
    std::vector<SkillInfo> former = std::exchange(SkillList, {});
    for (const auto& [id, restTurn] : skills) {
        if (const auto known = std::ranges::find(former, id, &SkillInfo::id); known != former.end()) {
            SkillList.push_back(*known);
            SkillList.back().restTurn = restTurn;
            former.erase(known);
        } else if (std::ranges::count(BattleStageData()->skills, id) > 0) {
            // An id that the stage's row doesn't list is passed over.
            Prepare(BossSkillRow(id), restTurn);
        }
    }
    std::ranges::for_each(former, EndSkillEff);
}

void P2VEBattleManager::Say(const std::string& words) const
{
    constexpr float kSeconds = 4;
    if (const Ref<AnimalFaces>& face = _boss->bossATK()._face; face && !words.empty()) {
        face->Talk(Util::FixedText(words), kSeconds);
    }
}

// Needs a boss, for the start effect and the words as well as for some of the skills. The effect
// and the words follow whichever case ran.
void P2VEBattleManager::DoSkill(const Data2VEBattleSkill& skill)
{
    switch (static_cast<SkillType>(skill.skillType)) {
    case SkillType::昏睡:
        BossItem_2VE::Skill_MiHuanQu(ToInt(skill.extraParam));
        break;
    case SkillType::牢笼:
        _laoLong(lastLeftAttacker);
        _laoLong(lastRightAttacker);
        break;
    case SkillType::天雷:
        _boss->Skill_ShenFaNuLei(skill.extraParam);
        break;
    case SkillType::诅咒:
        Skill_ZuZhou(skill);
        break;
    case SkillType::收割:
        Skill_ShouGe(skill);
        break;
    case SkillType::召唤食物:
        SpawnBomb(BombType::food);
        break;
    case SkillType::召唤护卫:
        SpawnBomb(BombType::guard);
        break;
    case SkillType::召唤炸弹:
        SpawnBomb(BombType::bomb);
        break;
    case SkillType::纵火:
    case SkillType::召唤分身:
        break; // only show and words
    }
    if (skill.effStartID > 0) {
        PartLists::Show(_boss->bossATK(), skill.effStartID);
    }
    Say(skill.GetRamdomStartStr());
}

void P2VEBattleManager::_laoLong(const Ref<AnimalATKAndDamage>& atk)
{
    constexpr int kCage = 268, kTurns = 2;
    if (atk && atk->Hp > 0) {
        atk->AddContinueDamage({ ._buffType = BuffType::牢笼, ._damageCounts = kTurns });
        // The new effect is attached and stored before the former one is ended, so a second cage
        // replaces the handle without leaving the first effect running.
        Detach(std::exchange(atk->LaoLongParticleID, Attach(*atk, kCage)));
    }
}

// --- curse and reap: the animal of each side that has lost most, or least

Maybe<ATKAndDamage> P2VEBattleManager::GetLockedTarget(SkillType type, size_t index)
{
    if (type != SkillType::诅咒 && type != SkillType::收割) {
        return nullptr;
    }
    // Curse ranks by health lost, reap by the same number negated. Of two animals with 100 at the
    // start and 40 and 90 now, the losses are 60 and 10: curse takes the first, reap the second,
    // as -10 is above -60. On a tie the earlier animal stays chosen, and fallen ones don't count.
    const auto merit
        = [type](const ATKAndDamage& atk) { return (atk.InitialHp - atk.Hp) * (type == SkillType::诅咒 ? 1.f : -1.f); };
    Maybe<ATKAndDamage> chosen;
    for (const Ref<Node>& node : Battle().Animals(index == 0)) {
        const Maybe<ATKAndDamage> animal = PartLists::PartOf(node);
        if (animal && animal->Hp > 0 && (!chosen || merit(*animal) > merit(*chosen))) {
            chosen = animal;
        }
    }
    return chosen;
}

void P2VEBattleManager::GetLockedInfo(const Data2VEBattleSkill& skill, SkillInfo& info)
{
    for (size_t side = 0; side < info.lockedAtk.size(); ++side) {
        const Maybe<ATKAndDamage> target = GetLockedTarget(static_cast<SkillType>(skill.skillType), side);
        // This runs again every time the second ticks, so the effect is renewed only when the
        // target has changed. If nobody qualifies any more, the handle becomes 0 and the old mark
        // ends.
        if (info.lockedAtk[side] != target.Get()) {
            info.lockedAtk[side] = target.Get();
            Detach(std::exchange(info.lockedEffID[side], target ? Attach(*target, skill.effLockedID) : 0));
        }
    }
}

void P2VEBattleManager::CheckLockedInfo()
{
    if (!_boss) {
        return; // it goes with the battle's scene
    }
    for (SkillInfo& info : SkillList) {
        GetLockedInfo(BossSkillRow(info.id), info);
    }
}

void P2VEBattleManager::StrikeLocked(const Data2VEBattleSkill& skill, SkillType type)
{
    for (const size_t side : { 0, 1 }) {
        // The target is looked up afresh, not read from lockedAtk, so health lost since the last
        // tick counts. The blow is ten times the starting health: 5000 for an animal that began
        // with 500.
        if (const Maybe<ATKAndDamage> target = GetLockedTarget(type, side)) {
            target->TakeDamage(DamageInfo::Direct(10 * target->InitialHp), DamageType::天谴, true, false);
            PartLists::Show(*target, skill.effHitID);
        }
    }
}

// --- skills that never fire

void P2VEBattleManager::CheckSkillOnAttacked()
{
    using enum BuffType;
    if (!_boss || !PartLists::HasAny(_boss->bossATK().GetNode(), { 冰块, 睡眠, 迷幻, 牢笼, 嘲讽 })) {
        return;
    }
    // The effects are ended inside the predicate, while the entry can still be read; erase_if asks
    // it once for each entry. Skills of another interruptedType stay and go on counting.
    std::erase_if(SkillList, [](const SkillInfo& info) {
        const bool interrupted = BossSkillRow(info.id).interruptedType == 1;
        if (interrupted) {
            EndSkillEff(info);
        }
        return interrupted;
    });
}

void P2VEBattleManager::EndSkillEff(const SkillInfo& info)
{
    Detach(info.readyEffID);
    std::ranges::for_each(info.lockedEffID, Detach);
}

void P2VEBattleManager::EventBattleEnd()
{
    // The list is emptied first, so a later tick or skill event finds no entry whose effects have
    // already been ended.
    std::ranges::for_each(std::exchange(SkillList, {}), EndSkillEff);
    for (const Ref<ATKAndDamage>& part : _boss ? _boss->GetNode().AllBelow<ATKAndDamage>(false) : ATKList()) {
        part->EndParticleOnDisable();
    }
}
