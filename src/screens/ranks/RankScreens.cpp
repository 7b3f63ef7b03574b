#include "families/RankScreens.h"

#include "engine/object/Component.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/UI_RankReward.h"

void AddRankScreens(ComponentTable& all)
{
    all.Add<UI_Rank>("UI_Rank");
    all.Add<UI_RankReward>("UI_RankReward");
}
