#pragma once

#include "screens/room/UnitPage.h"

/// Where a locked unit can be found.
class GetPiecesBox final : public UnitPage {
public:
    void Refresh() override;

private:
    void Initialize() override;
};
