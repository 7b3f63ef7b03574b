/*
 * Three hazards of special stages are run from here: the guild boss's bombs, waves of balloons,
 * and the rescue map's buffs on shots. Bombs return after a countdown once the old ones are gone.
 * Balloons are polled for their state, which also brings in those that are due and decides when
 * the stage is settled. Buffs are staggered in time, turned into a prop by the turn number and
 * given to the weapons.
 */
#include "battle/flow/GameManager.h"
#include "battle/bosses/BalloonATKAndDamage.h"
#include "battle/bosses/BombItem.h"
#include "battle/bosses/BossBuilder.h"
#include "battle/weapons/Weapon.h"
#include "tables/guild/GuildBossTables.h"
#include "tables/modes/RescueTables.h"
#include "util/Random.h"

namespace {

// The order counts: LookForBalloons keeps the greatest value, so one balloon on the field
// outweighs those to come, and one to come outweighs those that are done.
enum class Balloons { None, ToCome, OnField };

/// Those that are due fly in.
Balloons LookForBalloons(const GameManager& battle)
{
    Balloons found = Balloons::None;
    for (const Ref<Node>& node : battle._balloonList) {
        if (const Maybe<BalloonATKAndDamage> balloon = BalloonATKAndDamage::GetComponent(node)) {
            balloon->CheckSpawn();
            // A balloon whose turn has passed and that is not alive on the field counts as None.
            const Balloons own = balloon->isSpawn && !balloon->aniDeath ? Balloons::OnField
                : balloon->spawnTurn > battle.Turns()                   ? Balloons::ToCome
                                                                        : Balloons::None;
            found = std::max(found, own);
        }
    }
    return found;
}

/// What a buff of the rescue map does to a shot of this turn.
PropType PropOfRescueBuff(RescueBuffType buff, int turns)
{
    const bool own = turns % 2 == 0;
    const auto when = [](bool acts, PropType prop) { return acts ? prop : PropType::Null; };
    switch (buff) {
    case RescueBuffType::ChangeSmall:
        // On odd turns no random number is drawn, as `&&` stops before the call.
        return when(own && Util::RandomRange(0, 10) >= 5, PropType::缩小);
    case RescueBuffType::Ice:
        return when(turns == 0, PropType::冰冻);
    case RescueBuffType::Pellet:
        return PropType::分身;
    case RescueBuffType::Blast:
        return PropType::爆破;
    case RescueBuffType::DoubleShot:
        return when(own, PropType::双击);
    case RescueBuffType::ChangeBig:
        return PropType::变大;
    case RescueBuffType::Pounding:
        return when(own, PropType::猛袭);
    default:
        return PropType::Null;
    }
}

}

// --- the guild boss's bombs

void GameManager::CheckSpawnBomb()
{
    constexpr int kPlainAnimal = 10001, kOtherAnimal = 10002, kPlainHero = 20001;
    // The countdown is set to 1 on a spawn. The next call only takes it to 0, and the one after
    // that may spawn again. While a bomb is left nothing happens, and no new countdown starts.
    if (_spawnBombCd > 0) {
        --_spawnBombCd;
        return;
    }
    if (!_guildBombList.empty()) {
        return;
    }
    _spawnBombCd = 1;
    const DataGuildBoss& row = *TableGuildBoss::Instance().GetData(static_cast<uint32_t>(CurBossStageID));
    const int animal = row.BossID == kPlainHero ? kOtherAnimal : kPlainAnimal;
    for (const int slot : { 1, 2 }) {
        BombItem& bomb = BossBuilder::Make("Prefabs/Balloon_Bomb", BossBuilder::kBombSpawn).Add<BombItem>();
        const ATKList parts
            = BossBuilder::Rig(bomb, { animal, animal, row.BossLevel, static_cast<float>(row.bombHp), false, "Right" });
        // Rig returns the animal last.
        bomb.connectAnimal = parts.back()->GetNode();
        bomb.spawnPos = BossBuilder::kBombSpawn;
        bomb.Spawn(slot);
        _guildBombList.push_back(bomb.GetNode());
        _rightAnimalList.push_back(bomb.connectAnimal);
        for (const Ref<ATKAndDamage>& part : parts) {
            rightATKList_.push_back(part);
            part->Init();
        }
    }
}

// --- balloons

/// No turn is spent on an empty field: the next wave comes earlier.
void GameManager::CheckHasBalloonInBattle()
{
    Balloons found = LookForBalloons(*this);
    // Every pass brings all balloons one turn nearer, so the gaps between waves stay. In turn 4,
    // with waves set for 7 and 9, three passes make them 4 and 6. It ends at the latest when no
    // spawnTurn lies above the current turn.
    for (; found == Balloons::ToCome; found = LookForBalloons(*this)) {
        for (const Ref<Node>& node : _balloonList) {
            if (const Maybe<BalloonATKAndDamage> balloon = BalloonATKAndDamage::GetComponent(node)) {
                --balloon->spawnTurn;
            }
        }
    }
    if (found == Balloons::None) {
        BalloonAccount();
    }
}

// Asking is not free of effects: LookForBalloons also calls CheckSpawn on the balloons.
bool GameManager::CanBalloonStageChangeScore() { return LookForBalloons(*this) != Balloons::None; }
// With a limit of 3, two lost balloons still pass true and the third passes false.
void GameManager::BalloonAccount() { OnBattleFinish(_currentballoonLose < _balloonLoseCount); }

// --- the rescue map's buffs on a shot

void GameManager::StartCheckRescueBuff(int extarAddTimeCount)
{
    constexpr float kSpacing = 0.1f;
    for (const int buff : rescueModeBuffList) {
        // A start count of 2 and three buffs give delays of 0.2, 0.3 and 0.4 seconds.
        Start(DelayCheckRescueBuff(buff, static_cast<float>(extarAddTimeCount++) * kSpacing));
    }
}

Routine GameManager::DelayCheckRescueBuff(int buff, float delay)
{
    constexpr float kBeforePounding = 0.6f;
    // Pounding waits at least 0.6 seconds, even when it is first in the row; a longer delay is
    // kept.
    const float wait = buff == static_cast<int>(RescueBuffType::Pounding) ? std::max(delay, kBeforePounding) : delay;
    co_await Seconds(wait);
    CheckRescueBuff(buff);
}

void GameManager::CheckRescueBuff(int buffType)
{
    constexpr int kLevel = 5;
    // The turn is read here, after the delay, not when the routine was started.
    if (const PropType prop = PropOfRescueBuff(static_cast<RescueBuffType>(buffType), turns); prop != PropType::Null) {
        CheckRescueBuff(prop, false, kLevel);
    }
}

void GameManager::CheckRescueBuff(PropType type, bool bShowPropIcon, int level)
{
    // The loop runs over a reversed snapshot, so a weapon that joins meanwhile is not visited and
    // can't disturb the iteration. Entries that are gone by then are skipped.
    for (const Ref<Weapon>& weapon : std::vector(weaponList.rbegin(), weaponList.rend())) { // copies join the list
        if (weapon) {
            weapon->CheckRescueBuff(type, bShowPropIcon, level);
        }
    }
}
