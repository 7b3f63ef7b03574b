#pragma once

#include "ui/kit/Page.h"

struct RankAwardData;
class Tween;

enum class BossRankTab { Persons, Guilds, Goals };

// `shared`: several servers fight this boss, so names carry their server and there are no leader's goals.

/// The first few of either ranking, beside the boss. It slides out of the way.
class BossShortRanks final : public Page {
public:
    void Open(bool shared);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void onSampleSelectIndex(BossRankTab tab);
    void onClickPlayAnimation();
    Tween& Slide() const;

    bool _shared = false;
    BossRankTab _tab = BossRankTab::Persons;
};

/// Both rankings, and the goals of the leader.
class BossRankBox final : public Page {
public:
    void StartRank(bool shared);

private:
    void Initialize() override;
    void OnShow() override;
    void Refresh() override;
    void onRankSelectIndex(BossRankTab tab);
    void ShowGoals();
    void showAwardItem(View row, const RankAwardData& data);

    bool _shared = false;
    BossRankTab _tab = BossRankTab::Persons;
};

/// What the ranks will bring.
class BossAwardBox final : public Page {
public:
    void startAward(bool shared);

private:
    void Initialize() override;

    bool _shared = false;
};
