#pragma once

#include "screens/tips/TipFrame.h"

/// The frame that celebrates the player's new level, over the result of the battle that brought it or on the level-up
/// screen. Of several levels each is confirmed by itself.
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
    void LetConfirm(bool may); // the button shows once it counts
    void FillStamina();
    void FillFunction(View item, int place, const class DataUnlockLevel& function);

    View _tLastLevel, _tNextLevel, _tOK, tFuncParent, tVitParent, finger;
    Callback<> _onConfirmed;
    bool isCanClick = false;
    bool _isShowFinger = false;
    float _fingerTime = 0; // seconds since the functions were shown
};
