#pragma once

#include "screens/tips/TipFrame.h"

/// The frame that celebrates the player's new level. A jump of several levels is confirmed one by one.
class UILevelUp : public TipFrame {
public:
    static constexpr std::string_view kName = "FR_LevelUp";

    void Init();
    void OnClose();

    void OnFrame() override;

private:
    void Initialize();
    void StartShowFinger();
    void EndShowFinger();
    void PlayAnimation();
    void ReFreshAllData();
    void ClickedOK();
    Routine PlaySounds();
    Routine ShowFunctions();
    void FillStamina();
    void FillFunction(Node& item, int place, const class DataUnlockLevel& function);

    Ref<Node> _tLastLevel, _tNextLevel, _tOK, tFuncParent, tVitParent, finger;
    bool isCanClick = false;
    bool _isShowFinger = false;
    float _fingerTime = 0; // seconds since the functions were shown
};
