#pragma once

#include "base/Callback.h"

#include <vector>

/// Asks the server about the season's pass.
class UserTokenService {
public:
    static constexpr int kGetTokenType = 20; // a function of the service
    static constexpr int kSuperior = 2; // a type of pass

    /// Another player's pass. The answer holds the function, the user and the type.
    static void GetTokenType(int userID, Callback<const std::vector<int>&> callback);
    void RequestAllTokenData();
    void UpdateMainIcon();
};
