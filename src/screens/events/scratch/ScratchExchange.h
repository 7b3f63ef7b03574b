#pragma once

#include "ui/kit/Page.h"

/// Sells scratch tickets for diamonds. The tab's refresh after the reply closes it.
class ScratchExchange final : public Page {
public:
    void Refresh() override { RefreshScratchExChangeUI(); }

private:
    void Initialize() override;
    void OnOpen() override;
    void RefreshScratchExChangeUI();
    void Choose(int64_t count);
    void OncratchExChangeOkClick();

    int scratchCardNum = 1;
};
