#pragma once

#include "net/Forward.h"
#include "ui/kit/Screen.h"

/// Inviting others earns candies, which buy head frames. The account is bound to a platform or a phone here too.
class UI_Event_Candy final : public Screen<UIID_EventCandy> {
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;
    void Refresh() override;

    void ShowPage(bool share);
    void ClickShare();
    void SaveQRToAlbum();
    void InitAllFrames();
    void BuyHeadFrame(int row, int frame);
    void ClickEnsure();
    void NameInviter();
    void ClickTie();
    void BindPhone();
    void AskBinding(int doingType, bool announce = false);
    void OnBindCallBack(const ActionResult& state, bool announce);
    void NotifyThirdPlatformLogin(Maybe<EventParam> param);
    std::string Typed(std::string_view field) const;
};
