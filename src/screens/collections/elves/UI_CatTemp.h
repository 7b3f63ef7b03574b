#pragma once

#include "ui/framework/OpenParams.h"
#include "ui/kit/Screen.h"

struct OpenCatTempParamter : UIPanelOpenParamter {
    enum Type { Ad1 = 1, Ad2, Return, Comic };
    int type = 0;
};

/// One of three posters, or a comic that taps leaf through.
class UI_CatTemp final : public Screen<UIID_CatTemp> {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

private:
    int curType = 0;
    int state = 0; // the comic's page
};
