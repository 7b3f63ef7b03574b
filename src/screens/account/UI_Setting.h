#pragma once

#include "net/Forward.h"
#include "ui/kit/Screen.h"

/// The player's settings: sounds, notices, who may write, the language, the black list, gift codes, and the way out.
class UI_Setting final : public Screen<UIID_Setting> {
public:
    void Initialize() override;
    void OnShow() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

    void RefreshClickUI();

private:
    void BindSwitches();
    void BindButtons();
    void ShowButtons();
    void BindLanguages();
    void ChooseLanguage(int language);

    void SwitchFrameRate();
    void SwitchStrangers();
    void SwitchNotice(bool& flag, int type);
    void SwitchPlace();
    void SwitchFriendRequests();

    void ShowGiftCode();
    void ClickLogout();

    void UpdateName();
    void UpdateWinLosePercent();
};
