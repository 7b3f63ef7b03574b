#pragma once

#include "core/player/PlayerPower.h"
#include "features/events/power/PowerContest.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Screen.h"

class DataBookPowerAward;
class DataBookPowerRank;

/// The window of a contest by power: its ranking, its targets and its first prize. The five differ in their `Traits`.
class PowerContestScreen : public ScreenBase {
public:
    struct Traits {
        EUIResID screen;
        const PowerContest& contest;
        void (*claim)(int, ActionCallback);
        EIntroDes help;
        std::string_view keyName {}; // the preference that tells that the help was read; without one it has no dot
        int jump = 0; // to where this power grows
        bool listsRewards = false; // a row for each rewarded rank, held or not, instead of one for each player
    };

    EUIResID ResID() const override { return _traits.screen; }
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

protected:
    explicit PowerContestScreen(const Traits& traits)
        : _traits(traits)
    {
    }
    virtual void onOpenBookUI();

private:
    using RankData = PlayerPower::PowerRankData;
    struct BookPowerAwardInfo {
        const DataBookPowerAward* Data;
        bool State; // taken
    };

    void onChangeView(int index);
    const PowerContest::Ranking& ReadRankDataList() const { return _rankList; }
    void ShowRankView();
    void ShowMyRankView();
    /// Without an entry the rank is vacant.
    void RankItemView(View row, int rank, Maybe<const DataBookPowerRank> reward, Maybe<const RankData> entry) const;
    Maybe<const DataBookPowerRank> RewardOf(int rank) const;

    std::vector<BookPowerAwardInfo> ReadAwardList() const;
    void ShowTargetView();
    void ShowRedPoint();
    void onClickGetAward(int awardId);
    void onComplete();

    void showStoneUI();
    void onClickHelp();
    void UpdateTimer();
    void onTickUpdate();

    const Traits _traits;
    PowerContest::Ranking _rankList; // the last one that an opening has brought
};
