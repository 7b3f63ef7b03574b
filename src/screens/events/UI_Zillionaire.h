#pragma once

#include "base/DateTime.h"
#include "ui/kit/Screen.h"

class DiceTaskView;
class NoticeView;
class RankTypeView;
class ZillionaireView;

/// The dice board, with the event's ranking, its lucky winners and the tasks that earn dice.
class UI_Zillionaire final : public Screen<UUID_Zillionaire> {
public:
    /// The event runs, or shows its final ranking.
    static bool IsShow();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnShow() override;
    void OnLateFrame() override;
    void Refresh() override;

private:
    /// A button that rests while a roll is shown.
    void ClickWhenIdle(std::string_view path, Callback<> action);
    void OnPressGrid(int index, bool down);
    void ShowGridTip();
    void OpenTasks();
    void OnSecond();
    void OnRolled(Maybe<EventParam> param);

    Ptr<NoticeView> _noticeView;
    Ptr<DiceTaskView> _taskView;
    Ptr<ZillionaireView> _zillionaireView;
    Ptr<RankTypeView> _rankTypeView;
    DateTime longPressTime;
    int _index = 0; // of the square under the finger, from 1
    bool IsLongPress = false;
};
