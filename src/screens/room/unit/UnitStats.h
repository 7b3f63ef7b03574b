#pragma once

#include "core/player/AttributeDic.h"
#include "screens/room/RoomUnit.h"
#include "ui/kit/View.h"

#include <vector>

/// The damage and hit points of a unit as its pages show them.
namespace UnitStats {

struct Line {
    std::string_view node; // in a <UnitStats>
    std::string name;
    int value = 0;
    float bar = 0; // 0 to 1
};

/// An animal has three kinds of damage and its hit points, a board those of rope and stick.
std::vector<Line> Of(const RoomUnit& unit, int level, int star);
/// What a unit has beside its level and stars.
struct Extras {
    float first = 0, second = 0; // as `Equipment` gives them
    AttributeDic shares {}; // from friends and abilities
};
/// The same for another player's unit.
std::vector<Line> Of(const RoomUnit& unit, int level, int star, const Extras& extras);
/// What equipment adds to attack and body, or to rope and stick.
std::pair<float, float> Equipment(const RoomUnit& unit);
/// Fills a <UnitStats>. Where `next` is higher, the gain is put into `gainFormat`; with `always` also where it isn't.
void Show(View block, const std::vector<Line>& now, const std::vector<Line>& next, const std::string& gainFormat,
    bool always = false);

}
