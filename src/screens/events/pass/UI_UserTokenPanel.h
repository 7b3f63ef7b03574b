/*
 * The window keeps one reference, to the view that does the drawing; it is unset until Initialize
 * runs, and opening or DisplayRewards goes through it.
 */
#pragma once

#include "ui/kit/Screen.h"
#include "ui/widgets/PlayerWealthBar.h"

class UI_UserTokenView;

/// The season's pass: rewards, missions and a shop.
class UI_UserTokenPanel final : public Screen<UIID_UserToken>, public TokenScreen {
public:
    void DisplayRewards() override;

    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void OnPanelClose() override;

private:
    Ref<UI_UserTokenView> mView;
};
