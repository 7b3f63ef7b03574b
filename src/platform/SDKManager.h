#pragma once

#include "core/Manager.h"
#include "engine/object/Routine.h"

#include <string>

/// What the publisher's services answer, turned into the game's login and settings.
class SDKManager : public SystemBasis<SDKManager> {
public:
    /// Takes over what the phone has told since the start, once a run; `EID_SplashDisplayEnd` tells that it is done.
    void InitSdkInfos();

    /// "LOGIN_FAIL", or what the login needs, separated by ';'.
    static void QUILLET_SDK_LOGIN_RESULT(const std::string& msg);
    static void QUILLET_SDK_BINDPHONE_RESULT(const std::string& msg);
    static void QUILLET_SDK_LOGOUT();

private:
    static Routine DoRequestPlatformInfo();

    bool _inited = false;
};
