#pragma once

#include "base/DateTime.h"
#include "core/Manager.h"

#include <optional>

/// Gifts that are on offer for a short time.
class PopGiftManager : public SystemBasis<PopGiftManager> {
public:
    std::optional<DateTime> FirstPopGiftEnd();
    void PopFirstGift();
    void ClosePopGifts();
    void SetEnabled(bool enabled);
};
