#pragma once

#include "engine/object/Node.h"

#include <string_view>

class DataItem;
class ScrollView;

/// What the layouts of the hall, the stage map and the result have in common.
namespace StageWidgets {

/// The names of a reward cell's parts beside "SP_Frame" and "LB_Num".
struct Cell {
    std::string_view icon, ground;
};
inline constexpr Cell kMapCell { .icon = "SP_ItemIcon", .ground = "SP_ItemBg" };
inline constexpr Cell kResultCell { .icon = "SP_Icon", .ground = "SP_IconBg" };

void ShowQuality(Node& cell, const Cell& parts, int quality);
/// A finger on the cell brings up what the item is.
void BindTip(Node& cell, int itemId);
/// Small icon, quality, and the amount behind `prefix`.
void ShowReward(Node& cell, const Cell& parts, const DataItem& item, std::string_view prefix, int count);

/// Lets a list that runs across the screen reach both edges of the display.
void SpanDisplay(ScrollView& list);

}
