#pragma once

#include "base/Callback.h"
#include "base/DateTime.h"
#include "core/PlayerManager.h"
#include "engine/object/Component.h"
#include "features/events/UserTokenService.h"

#include <optional>

struct UserToken {
    int Count = 0;
    DateTime EndTime;
};

/// The season's pass.
class UserTokenManager : public PlayerManager<UserTokenManager> {
public:
    int CurrentCycle();
    bool IsTokenOpen();
    void AddListener(Callback<int> countChanged);

    UserToken Token;
    UserTokenService Service;
    bool DataInitialized = false;
    bool TimeInitialized = false;
    Ref<Component> UIMain; // the home screen, whose button shows the pass's news
};
