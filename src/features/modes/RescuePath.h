#pragma once

/// The rules of the rescue map: nine columns, of one event at both ends and of two and three in turns between them.
namespace RescuePath {

enum Kind { kStart = 1, kParcel, kBasket, kChest, kAnimal, kSpring, kCovered, kFight, kHardFight, kBoss };
enum State { kOpen, kChosen, kPassedOver, kDone };

inline constexpr int kLastColumn = 9;

constexpr bool IsFight(int kind) { return kind >= kFight && kind <= kBoss; }
constexpr bool GivesBuff(int kind) { return kind == kFight || kind == kHardFight; }
constexpr int EventsIn(int column) { return column == 1 || column == kLastColumn ? 1 : 2 + column % 2; }

/// Which way leads from an event to one of the next column: 1 up, 2 down, 0 none.
constexpr int Way(int column, int from, int to)
{
    const int step = (2 * to - EventsIn(column + 1)) - (2 * from - EventsIn(column)); // in half rows
    const bool exists = to >= 1 && to <= EventsIn(column + 1);
    return !exists ? 0 : step == -1 ? 1 : step == 1 ? 2 : 0;
}

}
