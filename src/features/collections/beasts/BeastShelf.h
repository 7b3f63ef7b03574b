#pragma once

#include "base/Maybe.h"
#include "features/BeastInfo.h"
#include "features/collections/beasts/BeastRecords.h"

class DataBeastDetail;

/// The orders and sums of the beast screen.
namespace BeastShelf {

int Pieces(int typeId);
int MaxLevel();
bool IsAtTopStar(const BeastInfo& beast);

/// The owned kinds, placed ones first; then the others, those first that can be made.
std::vector<const DataBeastDetail*> Kinds();
/// Who may take a slot: idle ones first, the best of them at the top.
std::vector<Ptr<BeastInfo>> Candidates(int status, int subId);

/// The food at hand is enough for twenty more levels.
bool CanLevel20(const BeastInfo& beast);
bool HasFood();

/// The pieces of beasts that have all their stars; none is selected.
std::vector<BeastPieceInfo> SparePieces();

struct Yield {
    int itemId = 0, count = 0;
};
/// What the selected pieces are worth, in the largest food that leaves no rest.
Yield YieldOf(const std::vector<BeastPieceInfo>& pieces);

}
