#pragma once

#include "ui/kit/Page.h"

/// Who of the yard's animals earns how much.
class EarningsPage final : public Page {
public:
    void ShowPetMoneyMakeUI();

private:
    void OnShow() override { ShowPetMoneyMakeUI(); }
};
