#pragma once

#include "ui/kit/Page.h"

/// The server's best by ranked score, with the week's rewards; or the tower's best.
class TopPlayersPage final : public Page {
public:
    void Begin(bool tower);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void Ask();
    void UpdateTopRank();
    void UpdateTrialTowerRank();

    bool _tower = false;
};

/// The player's grade with what its season brings, and his group of the week or that of the kings.
class ChampionshipPage final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;

    bool _kings = false;
    double last_request_week_rank_time = -1e9; // seconds since the start
};

/// Stars, power, wins and the like.
class OtherRanksPage final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void Choose(size_t index);

    size_t _chosen = 0; // in `kOtherRanks`
};

class GuildRanksPage final : public Page {
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void Choose(int type);

    int _listed = 0; // the type that was last asked for
};

/// Three goods to look at, and to draw anew. Nothing is sold.
class RankShopPage final : public Page {
    void OnShow() override;
    void Refresh() override;
};
