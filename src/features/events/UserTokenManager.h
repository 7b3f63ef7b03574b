#pragma once

#include "base/Callback.h"
#include "base/DateTime.h"
#include "core/Manager.h"

#include <optional>

/// The season's pass.
class UserTokenManager : public SystemBasis<UserTokenManager> {
public:
    int CurrentCycle();
    bool IsTokenOpen();
    bool TokenDataInitialized();
    std::optional<DateTime> TokenEndTime();
    int UserTokenCount();
    void AddTokenListener(Callback<int> changed);
    void RequestAllTokenData();
    void UpdateTokenIcon();
    void DisplayTokenRewards();
};
