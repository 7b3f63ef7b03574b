#pragma once

#include "ui/kit/Page.h"

/// The endless roll of big prizes beside the scratch card: the player's own, then made-up ones that fill it.
class ScratchPrizeBoard final : public Page {
public:
    void Refresh() override;
    void OnFrame() override;

private:
    struct BigAwardInfo {
        std::string name;
        int itemId = 0;
    };

    void Initialize() override;

    std::vector<BigAwardInfo> _fillers;
    std::vector<View> scratchObjList; // the rows in use
    float _rolled = 0;
};
