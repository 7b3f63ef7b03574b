/*
 * Keeps a pool of figures around the boss and gives them random places. CreatePlayers must run
 * first: it copies the prefab once per place, shuffles the figures over the places and orders
 * their drawing. ShowPlayers then fills the pool from the front and hides the rest, so the shuffle
 * alone decides where a player stands.
 */
#include "screens/modes/boss/UI_PvBoss_onlinePlayers.h"

#include "core/player/PlayerProfile.h"
#include "net/requests/FriendRequests.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Random.h"

void UI_PvBoss_onlinePlayers::CreatePlayers()
{
    std::vector<Vec2> places;
    // Counts up from "pos1" and ends at the first number not found, so the names must have no
    // gaps.
    while (const Maybe<Node> place = GetNode().Find(Format("pos{0}", places.size() + 1))) {
        places.push_back(place->Position());
    }
    // Copies just what the pool lacks, so another opening reuses the figures.
    while (_Players.size() < places.size()) {
        _Players.emplace_back(GetNode().Find("PlayerPrefab")->Copy(&GetNode()));
    }
    for (const View& figure : _Players) {
        const auto place = places.begin() + Util::RandomRange(0, ToInt(places.size()));
        figure.Hide().GetNode().SetPosition(*place);
        // Each figure uses up a place, so there must never be fewer places than figures.
        places.erase(place);
    }
    // Depth follows the positions, so it can't be set before they are.
    RefreshDepth();
}

void UI_PvBoss_onlinePlayers::RefreshDepth() const
{
    // Sorts a copy, as the order of _Players decides who gets which figure. Moving each to the end
    // in turn leaves the lowest last: heights 30, 10 and 20 are drawn as 30, 20, 10.
    std::vector<View> figures = _Players;
    std::ranges::sort(figures, std::greater(), [](const View& figure) { return figure.GetNode().Position().y; });
    for (const View& figure : figures) {
        figure.GetNode().SetIndex(GetNode().ChildCount() - 1);
    }
}

void UI_PvBoss_onlinePlayers::ShowPlayers(const std::vector<PVBossOnlinePlayerInfo>& infos, bool isLeft) const
{
    for (size_t i = 0; i < _Players.size(); ++i) {
        if (_Players[i].Show(i < infos.size()).Shown()) {
            ShowPlayer(_Players[i], infos[i], isLeft);
        }
    }
}

void UI_PvBoss_onlinePlayers::ShowPlayer(View figure, const PVBossOnlinePlayerInfo& info, bool isLeft)
{
    constexpr float kScale = 40;
    constexpr int kCard = 2; // how another player is shown
    const bool own = info.UserId == PlayerProfile::Instance().ID;
    Util::SetPlayerSkelda(figure["SP_RoleIcon"].GetNode(), info.Clothes, 0, 0, isLeft ? kScale : -kScale, kScale);
    Util::SetPlayerTitle(&figure["SP_Title"].GetNode(), info.titleId);
    figure["LB_PlayerName"].Literal(info.PlayerName);
    figure["LB_ClubName"].Literal(info.ClubName);
    figure["SP_Mine"].Show(own);
    figure.Click([own, id = info.UserId] {
        if (own) {
            Kit::Say(Kit::Words("这是我自己！"));
        } else if (id >= 0) {
            NetManager::RequestWatchOtherPlayerInfo(id, "", kCard);
        }
    });
}
