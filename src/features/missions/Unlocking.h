#pragma once

namespace Util {

/// Whether the player may use a function; if not, the player is told what opens it.
bool IsUnlockFunctionAndTips(int type, bool isShowUnlockUI);

}
