#pragma once

#include "features/events/EventData.h"

class DataScratchCard;

/// What follows from the scratch card's state in `EventData`. Cells and gifts are counted from 1.
namespace ScratchCard {

inline constexpr int kCells = 16, kGifts = 3, kScratchesPerGift = 5, kCycle = kGifts * kScratchesPerGift;
enum Wish { kScratch = 1, kTakeGift, kReset };

Maybe<const DataScratchCard> RunningRow();
Maybe<const EventData::ScratchCardEvent> PrizeOf(int cell);
inline bool CheckScratchCardItem(int cell) { return PrizeOf(cell) != nullptr; }

/// Scratches since the last cycle whose gifts were all taken; it may run beyond the cycle.
int CycleProgress();
/// 0 to 15. A finished cycle stays full until its gifts are taken and the next scratch has come.
int ShownProgress();
bool CanGetScratchCardGift(int gift);
bool IsGiftTaken(int gift);

}
