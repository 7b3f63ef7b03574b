#pragma once

#include "ui/kit/Screen.h"

/// The magic stones, and the treasure maps on which their pieces are found.
class UI_Prop final : public Screen<UIID_Prop> {
public:
    void OpenInfo(int id);
    void OnInfoClosed();
    void Refresh() override;

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;
    void OnHide() override;

private:
    void MagicStoneSwitch(Maybe<EventParam> param);

    bool _isCloseDetailClose = false; // it was opened for one stone's details
};
