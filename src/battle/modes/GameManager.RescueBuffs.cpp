/*
 * Turns the rescue map's buffs into props on the weapons in flight. `StartCheckRescueBuff` starts
 * a routine for each buff, and each waits its delay before `PropOfRescueBuff` picks the prop for
 * the current turn. The prop then goes to the weapons in the list.
 */
#include "battle/flow/GameManager.h"
#include "battle/weapons/Weapon.h"
#include "tables/modes/RescueTables.h"
#include "util/Random.h"

namespace {

/// What a buff of the rescue map does to a shot of this turn.
PropType PropOfRescueBuff(RescueBuffType buff, int turns)
{
    // Turns 0, 2, 4 and so on.
    const bool own = turns % 2 == 0;
    const auto when = [](bool acts, PropType prop) { return acts ? prop : PropType::Null; };
    switch (buff) {
    case RescueBuffType::ChangeSmall:
        // Nothing is drawn at random on odd turns, as `&&` stops before it.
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

void GameManager::StartCheckRescueBuff(int extarAddTimeCount)
{
    constexpr float kSpacing = 0.1f;
    for (const int buff : rescueModeBuffList) {
        // Starting from 0, the buffs follow at 0, 0.1 and 0.2 seconds.
        Start(DelayCheckRescueBuff(buff, static_cast<float>(extarAddTimeCount++) * kSpacing));
    }
}

Routine GameManager::DelayCheckRescueBuff(int buff, float delay)
{
    constexpr float kBeforePounding = 0.6f;
    // Pounding as the third buff waits 0.6 instead of 0.2 seconds; with a delay of 0.8 it keeps
    // 0.8.
    const float wait = buff == static_cast<int>(RescueBuffType::Pounding) ? std::max(delay, kBeforePounding) : delay;
    co_await Seconds(wait);
    CheckRescueBuff(buff);
}

void GameManager::CheckRescueBuff(int buffType)
{
    constexpr int kLevel = 5;
    // The turn is read after the wait, not when the routine was started.
    if (const PropType prop = PropOfRescueBuff(static_cast<RescueBuffType>(buffType), turns); prop != PropType::Null) {
        CheckRescueBuff(prop, false, kLevel);
    }
}

void GameManager::CheckRescueBuff(PropType type, bool bShowPropIcon, int level)
{
    // Going through a snapshot keeps the loop valid while the list grows, and weapons added
    // meanwhile don't get the same prop again. The newest come first.
    for (const Ref<Weapon>& weapon : std::vector(weaponList.rbegin(), weaponList.rend())) { // copies join the list
        if (weapon) {
            weapon->CheckRescueBuff(type, bShowPropIcon, level);
        }
    }
}
