#pragma once

#include "screens/tips/TipFrame.h"
#include "ui/kit/View.h"

#include <deque>

class DataDialog;

/// One line of a dialogue.
struct TempDialogData {
    int positionType = 0; // the speaker stands on 1: the left, 2: the right
    std::string sprite;
    std::string name; // "0": the player
    std::string talk;
    int contentId = 0;
};

/// A conversation, typed out line by line. A tap finishes the typing, the next one goes on.
class DialogTips final : public TipFrame {
public:
    static constexpr std::string_view kName = "Tips_Dialog";

    /// Rows of the dialogue table; `complete` runs after the last.
    void Init(const std::vector<Maybe<const DataDialog>>& rows, Callback<> complete);
    /// The line of a guide's step; its end is `EID_NewbeeGuidance_DialogEnd`.
    void Init(const TempDialogData& line);
    void Stop();
    void EndGuideLineIn(float seconds);

    void OnCreate() override;
    void OnFrame() override;

private:
    View Ui(std::string_view name) const { return View(GetNode())[name]; }
    void ShowLine();
    bool isFinish() const; // the line is typed out
    void FinishType();
    void OnClick();
    void CheckNextDialog();
    void EndGuideLine(const TempDialogData& line);
    void PlayBossEntrance();
    Routine StartComAniEvent(float seconds);

    std::deque<TempDialogData> _lines; // the first one shows
    Callback<> _complete;
    bool _isGuide = false;
    float _passTime = 0; // seconds that the line has shown
    std::optional<Vec2> _stayPostion; // of the boss, on the field
};
