#include "features/versus/DuelDay.h"

#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"

void DuelDay::Check()
{
    if (const DateTime today = Util::GameDay(); std::exchange(_day, today) != today) {
        PlayerScores::Instance().RankAndRelaxWinTimesToday = PlayerLevel::Instance().TodayGainExpFromFight = 0;
    }
}
