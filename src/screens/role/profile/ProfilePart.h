#pragma once

#include "screens/role/RolePage.h"
#include "screens/role/UI_PlayerInformation.h"

/// A page or pop-up that shows something of the profile's player.
template <class Base> class ProfilePart : public Base {
protected:
    const PlayerDisplayInfo& Info() const { return this->template Owner<UI_PlayerInformation>().Info(); }
    const FormationData& Formation() const { return this->template Owner<UI_PlayerInformation>().Formation(); }
};
using ProfilePage = ProfilePart<RolePage>;
using ProfileBox = ProfilePart<RoleBox>;
