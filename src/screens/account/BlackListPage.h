#pragma once

#include "ui/kit/Page.h"

/// The players whose words the player doesn't hear; a tap takes one off the list.
class BlackListPage final : public Page {
    void Initialize() override;
    void OnShow() override { RefreshBlackList(); }
    void RefreshBlackList();
    void DeleteFromBlackList(int userId);
};
