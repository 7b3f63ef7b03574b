/*
 * Fills a stranger's card from his RoleInfo and greys its add button; it holds no state, so a page
 * may redraw any card at will.
 */
#include "screens/social/friends/FriendAskItem.h"

#include "features/social/FriendSystemManager.h"
#include "features/social/friends/RoleInfo.h"
#include "ui/kit/Players.h"
#include "ui/widgets/PlayerLook.h"

void FriendAskItem::Refresh(View card, const RoleInfo& info)
{
    Kit::ShowHead(card["HeadIconRoot"], { .id = info.id, .icon = info.icon });
    card["SP_RankIcon"].Picture(Util::GetIconByScore(info.score));
    card["SP_Level"].Number(info.level);
    card["FR_Name"].Literal(info.name);
    // Shows a figure worked out from id and both scores, not score_Camp as it stands.
    card["FR_Score_Camp"].Number(FriendSystemManager::GetRandomPower(info.id, info.score_Camp, info.score));
}

void FriendAskItem::setAddGray(View card) { card["Btn_Add"].Enable(false); }
