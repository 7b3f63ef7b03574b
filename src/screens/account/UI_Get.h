#pragma once

#include "base/DateTime.h"
#include "core/player/PlayerStages.h"
#include "core/player/StageRecords.h"
#include "ui/framework/RewardPopUps.h"
#include "ui/framework/UI_BasicObj.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/View.h"

#include <deque>

/// Shows the player what came in: five things at a time, each popping up after the last. A click leads to the next five
/// and at the end closes. What arrives meanwhile waits its turn.
class UI_Get final : public UI_BasicObj, public RewardPopUp {
public:
    static Maybe<UI_Get> Instance();

    void ShowReward(const Rewards& getList, bool isAdd = true) override;
    void ShowReward(int id, int num);
    /// Holds rewards back for up to 5 seconds, while another screen plays an animation.
    void Lock();
    void UnLock();
    bool bLocked() const;
    /// Runs once, when it closes.
    void SetOnClose(Callback<> closed) { _close_act = std::move(closed); }
    Rewards& CurrentData() { return _playerData; }
    bool WaitCloseUIGet() const { return _closing.Running(); }
    bool Shrinks() const; // it closes, and still hides what lies below
    bool Shows() const override { return GetNode().Active() && !WaitCloseUIGet(); }
    void Discard() override;
    void StartShowFinger();
    void EndShowFinger();
    void ClickedOkay();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

private:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    void Show();
    void CreatGoods();
    Ref<Node> FillCell(int place, int count, const PlayerStages::RewardData& reward);
    void RevealNext();
    void CloseUp();
    Routine Wait2Close();

    Rewards _playerData; // still to be shown
    std::deque<Ref<Node>> obj; // cells that are still to pop up
    float timer = 0; // since the last one did
    DateTime lockTime;
    Callback<> _close_act;
    RoutineHandle _closing;
    ClickBlock _shield; // a second tap neither closes it unread nor reaches what lies beneath it while it shrinks
    bool _isShowFinger = false;
    float _fingerTime = 0;
};
