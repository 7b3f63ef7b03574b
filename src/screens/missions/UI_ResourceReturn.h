#pragma once

#include "ui/kit/Screen.h"

struct EventResourceReturn;

/// A VIP gets back experience and gold that he could have gained: half of it free, half for diamonds.
class UI_ResourceReturn final : public Screen<UIID_ResourceReturn> {
public:
    static bool IsGranted();
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

private:
    void UpdateResourceReturn(Maybe<EventParam> param);
    void ShowOffers(const EventResourceReturn& state);
};
