/*
 * Draws units of a formation at random and raises them to a starred form. The constructor fills
 * two pools with pointers to the formation's units, so a raise changes those units themselves. Add
 * picks a pool for each try; Raise picks the unit and takes it out once it has a star.
 */
#include "tables/battle/OpponentStars.h"

OpponentStars::OpponentStars(const FormationData& formation, Draw draw, Stars stars)
    : _draw(std::move(draw))
    , _stars(std::move(stars))
{
    for (const auto& [position, actor] : formation.actorsDic) {
        _actors.push_back(actor);
    }
    for (const auto& [position, board] : formation.boardsDic) {
        _boards.push_back(board);
    }
}

void OpponentStars::Add(const std::vector<int>& starAddList)
{
    constexpr int kMost = 1000; // far more than a formation has units
    for (size_t entry = 0; entry < starAddList.size(); ++entry) {
        for (int i = 0; i < std::min(starAddList[entry], kMost); ++i) {
            const int actors = static_cast<int>(_actors.size());
            // One draw spans both pools, so the larger is hit more often: with 3 actors and 2
            // boards, 0 to 2 mean an actor and 3 or 4 a board.
            const bool isBoard = _draw(0, actors + static_cast<int>(_boards.size())) >= actors;
            if (Units& units = isBoard ? _boards : _actors; !units.empty()) {
                Raise(units, static_cast<int>(entry), isBoard);
            }
        }
    }
}

void OpponentStars::Raise(Units& units, int entry, bool isBoard)
{
    constexpr int kPlainBoard = 10010; // has no starred form among opponents
    const auto picked = units.begin() + _draw(0, static_cast<int>(units.size()));
    NewUnitData& unit = **picked;
    const int star = _stars(entry, unit, isBoard);
    // The try is spent, but the unit stays in its pool and can be drawn again.
    if (star <= 0) {
        return;
    }
    unit.star = star;
    const int kind = unit.typeId % kHeroOffset;
    unit.typeId = isBoard && kind == kPlainBoard % kHeroOffset ? kPlainBoard : kind + 2 * kHeroOffset;
    units.erase(picked);
}
