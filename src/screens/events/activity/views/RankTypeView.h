#pragma once

#include "core/player/RankRecords.h"
#include "ui/bases/SubView.h"

class DataEvent16Mail;

/// The ranking of an activity. The host's <EventSide> shows the first rewards or the first players; the view is the
/// pop-up among its <EventPopUps> with all of them.
class RankTypeView final : public SubView {
public:
    enum class RankType { XR, SSR };
    /// Which tab it opens on. Where the ranking comes first, his own rank also stands below the rewards.
    enum class Lead { Rewards, Ranking };

    RankTypeView(Maybe<TableContainer> container, View view, int eventType, Lead lead = Lead::Rewards)
        : SubView(container, view, {})
        , _eventType(eventType)
        , _lead(lead)
    {
    }

    RankType SelectType() const { return _selectType; }
    void SetSelectType(RankType type);

    int SubViewType() const override { return _eventType; }
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override { }

    /// Also for other screens whose rows are a <RankAwardRow> or a <RankScoreRow>.
    static void ShowRankAwardItem(View row, const DataEvent16Mail* reward);
    static void showRankItem(View row, const Ptr<PlayerEvents::RankActivityData>& record);

private:
    View Centre() const { return *_view.GetNode().Parent()->Parent(); }
    View Side(std::string_view name) const { return Centre()["FR_Left"][name]; }
    int SubType() const { return static_cast<int>(_selectType) + 1; }
    /// Empty once the activity's results are no longer shown.
    std::vector<const DataEvent16Mail*> GetConfig() const;

    void onLeftSelectIndex(int index);
    void AskForRanking();
    void updateRankView(Maybe<EventParam> param);
    void ShowSampleRankAward();
    void ShowSampleRank();
    void ShowMyRank();
    void onClickOpenDetailView();
    void ShowRankAwardList();
    void ShowRankList();

    int _eventType = 0;
    Lead _lead;
    RankType _selectType = RankType::XR;
    bool isRankAward = true;
};
