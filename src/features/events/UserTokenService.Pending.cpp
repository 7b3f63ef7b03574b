/*
 * Routes three of the service's calls to PENDING() alone; their arguments are unnamed and play no
 * part.
 */
#include "features/events/UserTokenService.h"

#include "core/Pending.h"

void UserTokenService::GetTokenType(int, Callback<const std::vector<int>&>) { PENDING(); }
void UserTokenService::RequestAllTokenData() { PENDING(); }
void UserTokenService::UpdateMainIcon() { PENDING(); }
