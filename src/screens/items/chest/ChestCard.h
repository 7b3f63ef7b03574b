#pragma once

#include <string>
#include <vector>

struct OpenUIChestGetParam;

/// One kind of thing out of a chest.
struct ChestCard {
    int typeId = 0;
    int count = 0;
    bool isBoard = false;
    bool isPieces = false;
    int quality = 0;
    int nameId = 0;
    int itemId = 0;
    std::string icon {};

    /// A whole hero or hero board.
    bool IsHero() const;
    /// The player had none of it before these.
    bool IsNew() const;
};

/// The orders in which a result is shown. What has no row in its table is logged and left out.
namespace ChestCards {

/// Ordinary units from the lowest quality up, then pieces, then heroes.
std::vector<ChestCard> ForReveal(const OpenUIChestGetParam& result);
/// Heroes, pieces, then ordinary units from the highest quality down.
std::vector<ChestCard> ForGrid(const OpenUIChestGetParam& result);
/// Every copy and piece by itself: heroes, pieces from the highest quality down, then ordinary units.
std::vector<ChestCard> initAllItemVip(const OpenUIChestGetParam& result);
/// The language text that comments on a recruit of that kind.
int RecruitTitle(int kind, const std::vector<ChestCard>& copies);

}

/// Whether the tutorial, if it runs, has come past a step.
bool IsPastGuideStep(int step);
