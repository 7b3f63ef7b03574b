#include "features/events/UserTokenManager.h"

#include "core/Pending.h"

int UserTokenManager::CurrentCycle() { return PENDING(); }
bool UserTokenManager::IsTokenOpen() { return PENDING(); }
bool UserTokenManager::TokenDataInitialized() { return PENDING(); }
std::optional<DateTime> UserTokenManager::TokenEndTime()
{
    PENDING();
    return std::nullopt;
}
int UserTokenManager::UserTokenCount() { return PENDING(); }
void UserTokenManager::AddTokenListener(Callback<int>) { PENDING(); }
void UserTokenManager::RequestAllTokenData() { PENDING(); }
void UserTokenManager::UpdateTokenIcon() { PENDING(); }
void UserTokenManager::DisplayTokenRewards() { PENDING(); }
