/*
 * Leaves lasting effects on whatever three thrown weapons strike. Each takeDamage hides the
 * weapon, returns early for targets that the effect isn't meant for, and hands the rest to
 * AddContinueDamage, where the buff type tells the effects apart. The snake's weapon does this in
 * one routine for each victim, so that the struck part and the others can be poisoned at different
 * moments.
 */
#include "battle/weapons/animals/PoisonWeapons.h"

#include "battle/Shorthand.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BalloonStage.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/PartLists.h"
#include "engine/object/StepSeconds.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"

// --- hamster

void CangShuWeapon::takeDamage(ATKAndDamage& enemy)
{
    constexpr int kGraveWound = 243;
    Weapon::takeDamage(enemy);
    Hide();
    if (dynamic_cast<BalloonATKAndDamage*>(&enemy)) {
        return;
    }
    enemy.CheckEff(BuffType::香蕉);
    if (enemy.Kind() != ObjType::Animal) {
        return;
    }
    const int hamster = PlaceOf(Species::Hamster);
    // Attacker() is dereferenced only after the place has proved not to be 0, so the order of
    // these tests matters.
    if (hamster != 0 && Attacker()->Stars > 0 && enemy.Hp > 0) {
        enemy.ShowParticelEffect(AnimalParticelType::重伤, kGraveWound, false);
    }
    // The amount is worked out now, at the hit, and handed over as a plain number.
    enemy.AddContinueDamage({ ._buffType = BuffType::香蕉,
        ._damage = DamageOn(enemy),
        ._damageCounts = 2,
        ._waitTurns = 1,
        ._tFromAniPosID = hamster });
    AudioManager::Instance().play(AudioFile::Cabbage_Cry_Pi);
}

// --- snake

void DuSheWeapon::OnFixedStep()
{
    Weapon::OnFixedStep();
    if (!IsRetired()) {
        FaceAhead();
    }
}

// For a struck animal this walks its own group and keeps living ones with the same type ID that
// aren't waiting in a balloon; for anything else it walks the balloons. The struck part isn't
// added separately, so it is a victim only if its list holds it. A list of A, A and a dead B gives
// just A.
std::vector<Ref<ATKAndDamage>> DuSheWeapon::VictimsOf(ATKAndDamage& enemy)
{
    const bool isAnimal = enemy.Kind() == ObjType::Animal;
    ATKList victims;
    for (const Ref<Node>& node :
        isAnimal ? Battle().GetSameGroupAnimalList(enemy.GetNode()) : Battle().Balloons().All()) {
        const Maybe<ATKAndDamage> part = PartLists::PartOf(node);
        if (part && part->Hp > 0 && std::ranges::count(victims, part.Get()) == 0 // some stand in their list twice
            && (!isAnimal || (part->GetObjTypeID(false) == enemy.GetObjTypeID(false) && !IsWaitingInBalloon(*node)))) {
            victims.push_back(*part);
        }
    }
    return victims;
}

// Unlike the other two weapons here, this one doesn't call Weapon::takeDamage, so the lasting
// entries carry the damage.
void DuSheWeapon::takeDamage(ATKAndDamage& enemy)
{
    Hide();
    if (dynamic_cast<BalloonATKAndDamage*>(&enemy)) {
        return;
    }
    for (const Ref<ATKAndDamage>& victim : VictimsOf(enemy)) {
        // The struck part is poisoned without delay, the others half a second later.
        Start(ZhongDu(DamageOn(*victim), victim, victim == &enemy ? 0 : 0.5f));
    }
    if (IsStarredHero(Species::Snake)) {
        std::vector<DamageInfo> dose = GetDamageInfoList(enemy);
        // The star bonus scales each share of a fresh list before it is added up, and goes in as a
        // separate entry with its own wait.
        for (DamageInfo& info : dose) {
            info.乘以各系数后的伤害 *= StarValue(Species::Snake, 0);
        }
        enemy.AddContinueDamage({ ._buffType = BuffType::毒蛇武器,
                                    ._damage = enemy.GetDamageCount(dose),
                                    ._damageCounts = 1,
                                    ._waitTurns = 2 },
            false);
    }
}

// The victim comes by value because the routine outlives the loop that started it. It can be gone
// after the wait, hence the test before its first use.
Routine DuSheWeapon::ZhongDu(float damage, Ref<ATKAndDamage> victim, float delay)
{
    co_await StepSeconds(delay);
    if (!victim) {
        co_return;
    }
    victim->CheckEff(BuffType::毒蛇武器);
    // A delay marks a victim that the weapon didn't touch itself, so the hit has to be shown on it
    // here.
    if (delay > 0) {
        ShowHitOn(*victim);
    }
    victim->AddContinueDamage({ ._buffType = BuffType::毒蛇武器, ._damage = damage, ._damageCounts = 2 }, false);
}

// --- koala

void KaoLaWeapon::takeDamage(ATKAndDamage& enemy)
{
    // Asked before the hit, since what counts is whether the animal was asleep when it was struck.
    const bool slept = GameManager::IsObjGetBuff(enemy.GetNode(), BuffType::睡眠);
    Weapon::takeDamage(enemy);
    Hide();
    if (slept || enemy.Kind() != ObjType::Animal) {
        return;
    }
    int turns = AliveOn(enemy._IsLeft()) + 1;
    if (IsStarredHero(Species::Koala)) {
        // The added half rounds to the nearest turn: with 3 from AliveOn and a star value of 0.2,
        // 1.2 * 4 + 0.5 = 5.3 gives 5 turns.
        turns = ToInt((StarValue(Species::Koala, 0) + 1) * static_cast<float>(turns) + 0.5f);
    }
    enemy.AddContinueDamage({ ._buffType = BuffType::睡眠, ._damageCounts = turns }, false);
    if (enemy.Hp > 0) {
        enemy.CheckEff(BuffType::睡眠);
    }
}
