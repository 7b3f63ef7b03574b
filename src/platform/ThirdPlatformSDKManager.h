#pragma once

#include "base/Callback.h"
#include "core/Manager.h"
#include "engine/object/Routine.h"

#include <string>
#include <string_view>

/// Accounts and payments of other platforms on the phone, the clipboard, and the download of a new installation
/// package. What the phone tells of them arrives here; the rest is `ILRSDKHandler`'s.
class ThirdPlatformSDKManager : public Singleton<ThirdPlatformSDKManager> {
public:
    ThirdPlatformSDKManager();

    void CopyToClipboard(std::string_view text);
    /// Shares a picture of the screen. The first two hide what isn't to be on it and bring that back.
    void ShardScreenPng(Callback<> ScreenShotBefor, Callback<> ScreenshotAfter, Callback<> ShareAfter);
    void Alipay(std::string_view orderString);
    void WXPay_Android(std::string_view appid, std::string_view partnerid, std::string_view prepayid,
        std::string_view package, std::string_view nonceStr, std::string_view stamp, std::string_view sign);

    // Their logins begin on the phone's side; the game only waits for the answer.
    void AndroidLoginQQ() { }
    void AndroidLoginWechat() { }
    void AndroidLoginFacebook() { }
    void SetMiPushAccount(std::string_view) { }

    /// Loads the newest installation package and hands it to the system's installer, which checks who made it.
    void UpdateApk();

private:
    static void Login_ThirdPlatform(const std::string& text, int platformid);
    static Routine ShareScreen(Callback<> before, Callback<> after, Callback<> shared);
    Routine Download(std::string address, std::string file);

    std::string _wxApi; // the application's id there, once it is known to the phone
    RoutineHandle _download;
};
