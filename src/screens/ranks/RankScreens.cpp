#include "families/RankScreens.h"

#include "engine/object/Component.h"
#include "screens/ranks/UI_Rank.h"
#include "screens/ranks/UI_RankReward.h"
#include "screens/ranks/arcade/UI_ArcadeMode.h"

void AddRankScreens(ComponentTable& all)
{
    all.Add<UI_ArcadeMode>("UI_ArcadeMode");
    all.Add<UI_Rank>("UI_Rank");
    all.Add<UI_RankReward>("UI_RankReward");
}
