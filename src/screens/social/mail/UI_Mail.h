#pragma once

#include "ui/kit/Screen.h"

/// The mailbox. Friends' gifts are mails too, but are taken on the friends' screen.
class UI_Mail final : public Screen<UIID_Mail> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;
    void ShowDetail(int mailId);
    void TakeOrDelete(int mailId);
    void TakeAll();
    void AskToDeleteAll();
};
