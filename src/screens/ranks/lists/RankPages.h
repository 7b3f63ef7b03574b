#pragma once

#include "features/ranks/EOtherRankType.h"
#include "ui/kit/Page.h"

/// The server's best by ranked score, with the week's rewards; or the tower's best.
class TopPlayersPage final : public Page {
public:
    void Begin(bool tower);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void OnClickedTopPlayers();
    void UpdateTopRank();
    void UpdateTrialTowerRank();

    bool _tower = false;
};

/// The player's grade with what its season brings, and his group of the week or that of the kings.
class ChampionshipPage final : public Page {
    void Initialize() override;
    void OnOpen() override { _kings = false; }
    void OnShow() override;
    void Refresh() override;
    void OnClickedChampionShip();
    void OnClickedKingGroup();
    void OnClickedCloseKingGroup();
    void OnClickGotoMatch();
    void ShowCups(int gradeId);
    void UpdateChampionRank();
    void UpdateKingGroupRank();

    bool _kings = false;
    double last_request_week_rank_time = -1e9; // seconds since the start
};

/// Stars, power, wins and the like.
class OtherRanksPage final : public Page {
public:
    /// Whether the tab may open; says from which level it does.
    static bool OnClickedOtherRank();
    static bool IsOpen();

private:
    void Initialize() override;
    void OnOpen() override;
    void OnShow() override;
    void Refresh() override { UpdateOtherRanks(); }
    void OnClickedOtherRanks(EOtherRankType kind);
    void UpdateOtherRanks();
};

class GuildRanksPage final : public Page {
    void Initialize() override;
    void OnOpen() override { OnClickGuildRank(); }
    void OnShow() override;
    void Refresh() override { UpdateGuildRank(); }
    void OnClickGuildRank();
    void ClickGuildRankExp();
    void ClickGuildBossRank();
    void Choose(int type);
    void UpdateGuildRank();

    RequestGuard _guilds;
};

/// Three goods to look at, and to draw anew. Nothing is sold.
class RankShopPage final : public Page {
    void OnShow() override;
    void Refresh() override { UpdateRankShop(); }
    void OnClickedRankShop();
    void UpdateRankShop();
    void OnClickedRefreshShopIDs();
};
