/*
 * Enters the ranking screens in the component table, each under a string that equals its class
 * name. A further screen needs its own line in AddRankScreens to be found there.
 */
#include "families/RankScreens.h"

#include "engine/object/Component.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/UI_RankReward.h"
#include "screens/ranks/arcade/UI_ArcadeMode.h"
#include "screens/ranks/competition/UI_Competition.h"
#include "screens/ranks/grade/UI_Grade.h"
#include "screens/ranks/grade/UI_GroupDetail.h"
#include "screens/ranks/honor/UI_HonorRank.h"

void AddRankScreens(ComponentTable& all)
{
    all.Add<UI_ArcadeMode>("UI_ArcadeMode");
    all.Add<UI_Competition>("UI_Competition");
    all.Add<UI_Grade>("UI_Grade");
    all.Add<UI_GroupDetail>("UI_GroupDetail");
    all.Add<UI_HonorRank>("UI_HonorRank");
    all.Add<UI_Rank>("UI_Rank");
    all.Add<UI_RankReward>("UI_RankReward");
}
