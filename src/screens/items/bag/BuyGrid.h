#pragma once

#include "ui/kit/Page.h"

/// Tells what more cells of the bag cost. It buys nothing: the bag asks through the shared message box.
class BuyGrid final : public Page {
public:
    void Show(int gridNum, int spend);

private:
    void Initialize() override;
};
