#pragma once

#include "ui/kit/Page.h"

/// Those who ask for the player's friendship. An application leaves the list when the server says so.
class ApplyFriendPanle final : public Page {
public:
    void Refresh() override;

private:
    void Initialize() override;
    void OnShow() override;
    void AgreeAllClick();
    void RefuseAllClick();
    void Refuse(const std::string& ids);
};
