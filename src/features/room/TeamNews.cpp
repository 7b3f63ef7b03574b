/*
 * Compares the teams as text with what was last told and last confirmed, and sends them when they
 * differ. `Tell` itself leaves `_told` alone; `Note` sets it.
 */
#include "features/room/TeamNews.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "util/room/FormationJson.h"

#include <algorithm>

TeamNews::Teams TeamNews::Now()
{
    const PlayerUnits& player = PlayerUnits::Instance();
    Teams teams;
    // The copy doesn't check the array's size, so the list must not outgrow the places before the
    // last one.
    std::ranges::transform(player.playerFormationsList, teams.begin(),
        [](const Ptr<FormationData>& team) { return Util::GetFormationToJson(*team); });
    teams.back() = ToText(player.playerSelectMapID);
    return teams;
}

void TeamNews::Tell(bool again)
{
    if (PlayerUnits& player = PlayerUnits::Instance(); player.GetCurrentPlayerFormation()) {
        // Has to run before `Now`, or the comparison would use old bonuses.
        PlayerPower::Instance().GetPlayerPower(); // gathers the bonuses
        if (Now() != _told || (again && !AreKnown())) {
            player.SendFormationToServer(true);
        }
    }
}

const std::string& TeamNews::AsMet() const
{
    // The last text is the selection, counted from 1: "2" gives the second team. The clamp keeps a
    // wrong number within the teams.
    const int selected = std::clamp(NumberOr(_known.back(), 1), 1, static_cast<int>(_known.size()) - 1);
    return _known[static_cast<size_t>(selected - 1)];
}
