#pragma once

#include "screens/tips/TipFrame.h"

/// The frame that celebrates the player's new level. A jump of several levels is told at once, and a confirmation turns
/// to the next of the functions that it has opened.
class UILevelUp : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_LevelUp";

    /// With `onConfirmed` it is a part of the level-up screen, and leaves the closing to that.
    void Init(Callback<> onConfirmed = {});
    void OnClose();
    static Routine PlaySounds();

    void OnFrame() override;

private:
    void Initialize();
    void StartShowFinger();
    void EndShowFinger();
    void PlayAnimation();
    void ReFreshAllData();
    void ClickedOK();
    Routine ShowFuncUI(float time);
    size_t ShowFunctions();
    bool TurnToNextFunctions();
    void LetConfirm(bool may); // the button shows once it counts
    void Hurry(); // a tap before that shows all there is to see
    void FillStamina();
    void FillFunction(View item, int place, const class DataUnlockLevel& function);

    View _tLastLevel, _tNextLevel, _tOK, tFuncParent, tVitParent, finger;
    Callback<> _onConfirmed;
    RoutineHandle _show;
    int _level = 0; // the one that is told
    int _functionsTold = 0; // of those that have opened
    bool isCanClick = false;
    bool _isShowFinger = false;
    float _fingerTime = 0; // seconds since the functions were shown
};
