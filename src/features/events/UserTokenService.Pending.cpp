#include "features/events/UserTokenService.h"

#include "core/Pending.h"

void UserTokenService::GetTokenType(int, Callback<const std::vector<int>&>) { PENDING(); }
