#pragma once

#include "screens/room/UnitPage.h"

/// Where more of a unit, or of its pieces, can be found.
class GetPiecesBox final : public UnitPage {
public:
    void GetPiecesShowUpLevel(const RoomUnit& unit, int lackNumber);
    void GetPiecesShowUpStar(const RoomUnit& unit, int lackNumber);

private:
    struct Way {
        int number = 0;
        std::string text;
    };

    void Initialize() override;
    void ShowWays(const RoomUnit& unit, const std::string& notice, const std::vector<Way>& ways);
};
