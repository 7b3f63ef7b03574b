#pragma once

#include "ui/kit/Screen.h"

/// Invites to a first payment and hands out its award; a second page has those of the payments after it.
class UI_EventPurchase final : public Screen<UIID_EventPurchase> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    enum Type { kFirst = 1, kTotal = 2 };

    void OnSelectIndexChanged(Type type);
    void RefreshRedpoint();
    void RefreshPurchase();
    void ShowAward(View page, Type type, size_t index);
    void RefreshButtonState(View button, Type type, size_t index);
    void OnGetClick(Type type, size_t index);
    void Enlarge(bool enlarged);

    Type _type = kFirst;
};
