#pragma once

#include "base/Lists.h"
#include "ui/kit/View.h"

class DataStage;

/// How the road's windows order and show what stages bring. `bestQuality` is what their equipment can drop in.
namespace StageRewards {

int BestQuality(const DataStage& stage);
/// The better quality first, then equipment before the rest; gold comes last. Unknown items are left out.
IntLists ByQuality(IntLists rewards, int bestQuality);
/// An <Item> without an amount. A passed stage shows its equipment at the best quality.
void ShowDrop(View cell, int itemId, bool passed, int bestQuality);

}
