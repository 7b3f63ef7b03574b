#pragma once

#include "features/events/activity/ActivityParams.h"
#include "screens/events/slots/SlotMachine.h"
#include "tables/events/EEventType.h"
#include "ui/bases/SubView.h"

class DataEvent15_Chest;

/// Two slot machines. The common one pays until it has been spun so many times; then it shuts and the advanced one
/// opens, which counts down to its big prize again and again.
class SecretTreasurehuntView final : public SubView {
public:
    using Eventparam_LaohujiReward = ::Eventparam_LaohujiReward;

    SecretTreasurehuntView(Maybe<TableContainer> container, View view, View button);

    int SubViewType() const override { return EEventType::SecretTreasurehunt; }
    void Init() override;
    void OnPanelOpen() override;
    void OnPanelClose() override;
    bool HasRedPoint() override;
    void Update() override;

private:
    enum Pool { kCommon = 1, kAdvanced };
    using Prizes = std::vector<const DataEvent15_Chest*>;

    SlotMachine& MachineOf(int type) { return type == kCommon ? _common : _advanced; }
    Prizes PrizesOf(int type) const;
    void Spin(bool ten);

    /// `checkcount` spins are counted before the server has told of them.
    void ShowView(bool initAllItems, int checkcount);
    void ShowProgress(int commonSpins);
    void ShowDrawView(int type, bool isOpen, bool initAllItems);
    void initRollElements(int type);
    void onClickPreview(int type);
    void ShowPreviewItems(Prizes prizes);

    void gainRewards(Maybe<EventParam> param);
    void _playRewardAnimation(int type);
    void _endAnimation();

    SlotMachine _common, _advanced;
    float _animationTimer = 0; // seconds left of the show
    bool _isShowingAnimation = false;
    Eventparam_LaohujiReward gainRewardToShow;
};
