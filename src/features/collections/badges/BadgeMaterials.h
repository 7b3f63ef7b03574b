#pragma once

#include "features/collections/badges/Badge.h"

class DataItem;

/// What badges are raised with, and what they give back.
namespace BadgeMaterials {

enum ItemType { kBadgeItem = 109, kBadgeExp = 115, kBadgePiece = 116 };

/// The piece that stands in for a badge of this one's type and quality.
Maybe<const DataItem> PieceOf(const Badge& badge);

/// The bag's experience items and pieces, the best first. Here and below each unit has an entry of its own.
BadgeList All();
/// Experience items, then badges that nobody wears; the cheapest first.
BadgeList ForLevelUp(const Badge& badge);
/// Pieces, then starless badges of its type and quality that nobody wears.
BadgeList ForStarUp(const Badge& badge);
/// As a request names them: an item with its count, a badge with 0.
Dict<int, int> Usage(const BadgeList& chosen);

/// Entries of { item, count }.
std::vector<std::vector<int>> OfBreaking(const Badge& badge);
/// An entry for each unit.
std::vector<std::vector<int>> OfReverting(const Badge& badge);

}
