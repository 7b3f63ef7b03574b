#pragma once

#include "base/Callback.h"

#include <vector>

/// Asks the server about the season's pass.
namespace UserTokenService {

inline constexpr int kGetTokenType = 20; // a function of the service
inline constexpr int kSuperior = 2; // a type of pass

/// Another player's pass. The answer holds the function, the user and the type.
void GetTokenType(int userID, Callback<const std::vector<int>&> callback);

}
