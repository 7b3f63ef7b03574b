#pragma once

#include "core/PlayerManager.h"

#include <array>
#include <string>

/// Others meet the player's teams as the server keeps them, so it has to hear of every change, also of their bonuses.
class TeamNews : public PlayerManager<TeamNews> {
public:
    /// As the server is told them: all three, and which is selected.
    using Teams = std::array<std::string, 4>;
    static Teams Now();

    /// Sends them if they have changed since they were told last. `again`: also if the server hasn't said that it has
    /// them.
    void Tell(bool again = false);
    /// From now on they are what was told last.
    void Note() { _told = Now(); }
    /// The server has these.
    void Confirm(Teams known) { _known = std::move(known); }
    /// Else others would still meet the teams from before.
    bool AreKnown() const { return _known == Now(); }
    /// The selected one, as whoever is matched with the player now will see it.
    const std::string& AsMet() const;

private:
    Teams _told, _known;
};
