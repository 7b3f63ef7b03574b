#pragma once

#include "ui/kit/Screen.h"

struct OpenFreeBattleParam : UIPanelOpenParamter {
    int FriendID = 0;
};

/// Chooses the stake and the mode of a free battle. The server has no request that takes them.
class UI_FreeBattle final : public Screen<UIID_FreeBattle> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void OnClickSize(int stake);
    void OnClickModel(int mode);
    void OnClickOK();

    int currentSize = 0; // the stake
    int battleType = 0;
    int curFriendID = 0;
};
