#pragma once

#include "net/Forward.h"
#include "net/LoginKind.h"
#include "ui/kit/Screen.h"

/// How to log in: as a guest, with an account, or with one of another platform. The way of the last time is taken again
/// by itself.
class UI_Register final : public Screen<UIID_Register>, public LoginKind {
public:
    void Initialize() override;
    void OnPanelOpen(Maybe<UIPanelOpenParamter> param) override;

    static bool IsEmail(std::string_view text);
    /// For developers: adds a line to their collection of formations in the working folder.
    static void WriteInLocal(std::string_view text);

private:
    void BindPlatforms();
    void InitRegister();
    void FillAccountForm();
    bool UsesAccountCode();
    bool UsesPublisher();
    void LoginAgain(int kind);
    void ShowMain(bool show);

    void ClickedGuest();
    void ClickedUser();
    void ThirdPlatformAutoLogin();
    void onLoginCallBack(Ptr<ActionResult> reply);
    void ClickedRegist();
    void Regist(int guestUserId);
    void RegistNewSuccess(Ptr<ActionResult> reply);

    void ClickedOpenUserLogin();
    void ClickedOpenOtherLogin() { SwitchFrame(fr_Login, fr_Login_Main); }
    void ClickedOpenRegist() { SwitchFrame(fr_Login, fr_Regist); }
    void ClickedCancelRegist() { SwitchFrame(fr_Regist, fr_Login); }
    static void SwitchFrame(View from, View to);
    void ClickReturnChooseServer();

    std::string Typed(std::string_view input) const;

    View fr_Login_Main, fr_Login, fr_Regist;
    View t_autologin;
};
