/*
 * Checks each second whether the game day has turned, and if so clears the day's duel counts and
 * announces it.
 */
#include "features/versus/DuelDay.h"

#include "core/EventManager.h"
#include "core/events/Player.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"

DuelDay::DuelDay()
{
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&DuelDay::Ticking>(this));
}

void DuelDay::Ticking()
{
    // Stores the new day while comparing the old one, so a turn is handled once.
    if (const DateTime today = Util::GameDay(); std::exchange(_day, today) != today) {
        PlayerScores::Instance().RankAndRelaxWinTimesToday = PlayerLevel::Instance().TodayGainExpFromFight = 0;
        EventManager::Instance().SendEvent(EID_PlayerBaseDataChanged);
    }
}
