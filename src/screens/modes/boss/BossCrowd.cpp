/*
 * Spreads players over the children of a node at random. ShowPlayers hides the children, then
 * draws an unused one for each player in turn until players or places run out, and ShowPlayer
 * fills in the figure and its click.
 */
#include "screens/modes/boss/BossCrowd.h"

#include "core/player/PlayerData.h"
#include "net/NetManager.h"
#include "ui/kit/Kit.h"
#include "util/PlayerLook.h"
#include "util/Random.h"

void BossCrowd::ShowPlayers(View group, const std::vector<PVBossOnlinePlayerInfo>& infos, bool isLeft)
{
    std::vector<View> places;
    // The count so far is the next child's index; with three children the loop asks for 0 to 3 and
    // ends at 3.
    while (const Maybe<Node> place = group.GetNode().Child(ToInt(places.size()))) {
        places.push_back(View(*place).Hide());
    }
    for (size_t i = 0; i < infos.size() && !places.empty(); ++i) {
        const auto place = places.begin() + Util::RandomRange(ToInt(places.size()));
        ShowPlayer(place->Show(), infos[i], isLeft);
        // Taking the place out keeps two players from sharing it. With five players and three
        // places, the last two are left out.
        places.erase(place);
    }
}

void BossCrowd::ShowPlayer(View figure, const PVBossOnlinePlayerInfo& info, bool isLeft)
{
    constexpr float kScale = 40;
    constexpr int kCard = 2; // how another player is shown
    const bool own = info.UserId == PlayerData::Instance().ID;
    // The negative scale mirrors figures on the right, so both sides face each other.
    Util::SetPlayerSkelda(figure["SP_RoleIcon"].GetNode(), info.Clothes, 0, 0, isLeft ? kScale : -kScale, kScale);
    Util::SetPlayerTitle(&figure["SP_Title"].GetNode(), info.titleId);
    figure["LB_PlayerName"].Literal(info.PlayerName);
    figure["LB_ClubName"].Literal(info.ClubName);
    figure["SP_Mine"].Show(own);
    figure.Click([own, id = info.UserId] {
        if (own) {
            Kit::Say(Kit::Words("这是我自己！"));
        } else if (id >= 0) {
            NetManager::Instance().RequestWatchOtherPlayerInfo(id, "", kCard);
        }
    });
}
