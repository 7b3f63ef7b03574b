#pragma once

#include "ui/kit/Screen.h"

class UI_UserTokenView;

/// The season's pass: rewards, missions and a shop.
class UI_UserTokenPanel final : public Screen<UIID_UserToken> {
public:
    void DisplayRewards();

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

private:
    Ref<UI_UserTokenView> mView;
};
