#pragma once

#include "settings/Animals.h"

/// The rules of the lucky chest. No table and no message tells them: client and server both know them.
namespace LuckyChest {

struct Prize {
    int item = 0;
    int count = 0;
};
/// Clockwise from the upper left. The first is the great one, which full luck brings for certain.
inline constexpr Prize kRing[] = {
    { .item = Animals::PieceItem(Species::Lion), .count = 30 },
    { .item = 80001, .count = 2000 },
    { .item = 81112, .count = 100 },
    { .item = 81131, .count = 1 },
    { .item = 80002, .count = 20 },
    { .item = Animals::PieceItem(Species::Shiba), .count = 5 },
    { .item = 80003, .count = 50 },
    { .item = 81115, .count = 10 },
    { .item = 81113, .count = 5 },
    { .item = 81138, .count = 2 },
    { .item = Animals::PieceItem(Species::Koala), .count = 5 },
    { .item = 81118, .count = 3 },
};
inline constexpr int kCells = sizeof(kRing) / sizeof(Prize);
inline constexpr int kFullLuck = 100;

/// In medals, for one roll or five.
constexpr int PriceOf(int rolls) { return rolls == 1 ? 10 : 45; }

struct Offer {
    int medals = 0;
    int diamonds = 0; // paid ones
};
/// They are numbered from 1. The first can be bought once a day.
inline constexpr Offer kOffers[] = { { .medals = 20, .diamonds = 200 }, { .medals = 150, .diamonds = 2000 } };

}
