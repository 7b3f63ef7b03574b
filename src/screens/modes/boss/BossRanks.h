#pragma once

#include "ui/kit/Page.h"

// `shared`: several servers fight this boss, so names carry their server and there are no leader's goals.

/// The first few of either ranking, beside the boss. It can be folded away.
class BossShortRanks final : public Page {
public:
    void Open(bool shared);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;

    bool _shared = false, _guilds = false;
};

/// Both rankings, and the goals of the leader.
class BossRankBox final : public Page {
public:
    void Open(bool shared);

private:
    enum Tab { kPersons, kGuilds, kGoals };

    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void ShowRanking();
    void ShowGoals();

    bool _shared = false;
    Tab _tab = kPersons;
};

/// What the ranks will bring.
class BossAwardBox final : public Page {
public:
    void Open(bool shared);

private:
    void Initialize() override;

    bool _shared = false;
};
