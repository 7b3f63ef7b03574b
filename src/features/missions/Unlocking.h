#pragma once

#include <string>

namespace Util {

/// What opens a function, in words.
std::string WhatUnlocks(int type);
/// Whether the player may use a function; if not, the player is told what opens it.
bool IsUnlockFunctionAndTips(int type, bool isShowUnlockUI);

}
