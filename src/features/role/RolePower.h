#pragma once

#include "core/player/FormationData.h"

/// What single things add to a formation's power. All of it is tried on copies: no formation changes.
namespace RolePower {

int Of(const FormationData& formation);
/// The player's current formation with his hero and treasures as they are now.
FormationData Own();

/// What is lost without these bonuses: `Share(formation, &FormationData::beastDic)`.
template <class... Bonus> int Share(FormationData formation, Bonus... bonuses)
{
    const int all = Of(formation);
    ((formation.*bonuses = {}), ...);
    return all - Of(formation);
}

/// What is gained when one kind of bonuses is `with` in place of `without`; never below 0.
int Gain(FormationData formation, AttributeDic FormationData::* bonus, AttributeDic without, AttributeDic with);
/// What `treasure` adds to the others of `owned`.
int OfTreasure(const FormationData& formation, const std::vector<Ptr<Treasure>>& owned, const Treasure& treasure);

}
