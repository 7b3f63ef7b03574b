#pragma once

/// The rules of the rescue map: nine columns, of one event at both ends and of two and three in turns between them.
namespace RescuePath {

enum Kind { kStart = 1, kParcel, kBasket, kChest, kAnimal, kSpring, kCovered, kFight, kHardFight, kBoss };
enum State { kOpen, kChosen, kPassedOver, kDone };

inline constexpr int kLastColumn = 9;

constexpr bool IsFight(int kind) { return kind >= kFight && kind <= kBoss; }
constexpr bool GivesBuff(int kind) { return kind == kFight || kind == kHardFight; }
constexpr int EventsIn(int column) { return column == 1 || column == kLastColumn ? 1 : 2 + column % 2; }

/// Which way leads from an event to one of the next column: 1 up, 2 down, 0 none. The number of an event that is alone
/// in its column doesn't matter.
constexpr int Way(int column, int from, int to)
{
    const int events = EventsIn(column), next = EventsIn(column + 1);
    const int start = events == 1 ? 1 : from, end = next == 1 ? 1 : to;
    const int step = (2 * end - next) - (2 * start - events); // in half rows
    const bool exists = end >= 1 && end <= next;
    return !exists ? 0 : step == -1 ? 1 : step == 1 ? 2 : 0;
}

}
