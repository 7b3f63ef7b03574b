#pragma once

#include "ui/kit/View.h"

struct BeastInfo;
struct FormationData;
struct PlayerDisplayInfo;
struct PropInfo;
struct Treasure;

/// Single things of a profile's collections.
namespace ProfileDetails {

// A <TreasureCell>; what has no row hides it.
void ShowBeast(View cell, const BeastInfo& beast);
void ShowStone(View cell, const PropInfo& stone);
void ShowTreasure(View cell, const Treasure& treasure);

// The layout ProfileDetail; nothing opens for what has no row.
void ShowBeastDetail(View box, const BeastInfo& beast, const FormationData& formation);
void ShowTreasureDetail(
    View box, const Treasure& treasure, const PlayerDisplayInfo& info, const FormationData& formation);
void ShowPropDetail(View box, const PropInfo& stone, const FormationData& formation);

}
