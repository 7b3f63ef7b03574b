#pragma once

#include "base/DateTime.h"
#include "core/PlayerManager.h"

#include <optional>

struct PopGiftInfo {
    DateTime ExpireTime;

    void Pop();
};

/// Gifts that are on offer for a short time.
class PopGiftManager : public PlayerManager<PopGiftManager> {
public:
    std::vector<Ptr<PopGiftInfo>> GetFrontFifthItems();
    void SetEnabled(bool enabled);
    bool IsReadyShow(); // an offer waits to pop up

    bool PopMain = false;
};
