#pragma once

#include "base/DateTime.h"
#include "base/Lists.h"

#include <string>
#include <vector>

enum class FundKind { Level = 1, Rank, Tower, Grow, Beast };

/// One goal of a fund: an award for everybody, and more for those who have bought its period.
struct FundEntry {
    enum Taken { kNothing = 0, kFree = 1, kSuper = 2, kBoth = 3 };

    bool FreeTaken() const { return (state & kFree) != 0; }
    bool SuperTaken() const { return (state & kSuper) != 0; }

    int id = 0;
    std::string name;
    Ints award;
    IntLists superAwards;
    int progress = 0, need = 0; // as its button counts them
    bool reached = false;
    int state = kNothing;
};

struct FundStateInfo {
    bool canGet = false;
    bool allGetCommon = true, allGetSuper = true;
    bool canShowType = false; // a period that is done shows for the rest of that day
};

/// What one payment buys: a period of a fund, or a type of the beasts' contract.
struct FundPeriod {
    bool CanClaim(const FundEntry& entry) const;
    FundStateInfo Summary() const;
    /// The entry that the list begins with: the one before the first to claim, else before the last that is done.
    int FirstInView() const;
    /// Summed by item, in the order in which the items first occur.
    IntLists SuperAwards(bool onlyReached) const;

    int number = 0, product = 0;
    bool bought = false;
    DateTime completed;
    std::vector<FundEntry> entries;
};

/// The five funds in one form, from their tables and the player's data.
namespace Funds {

/// Without entries when the table has none.
FundPeriod PeriodOf(FundKind kind, int number);
int LastPeriod(FundKind kind);
/// How many periods are open: one more than those whose free awards are all taken.
int OpenPeriods(FundKind kind);
/// The period that a visit begins with.
int FirstChoice(FundKind kind);

void Claim(FundKind kind, const FundEntry& entry);
/// For the red dots: a reached step has an award for him.
bool AwardWaits(FundKind kind);

}
