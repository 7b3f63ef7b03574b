#pragma once

#include "screens/role/profile/ProfilePart.h"

/// The player's ranked record.
class ProfileHistory final : public ProfilePage {
public:
    void RefreshHistoryUI();
};
