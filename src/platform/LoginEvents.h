#pragma once

#include "core/EventParam.h"

#include <string>

/// `EID_ThirdPlatformLogin`: an account of another platform wants to log in.
struct EventParamThirdPlatformLogin : EventParam {
    std::string _uid; // there
    std::string _urlIcon;
    std::string _name;
    int _platform_id = 0;
};
