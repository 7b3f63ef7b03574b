/*
 * Gives profile pages and pop-ups one way to reach the player and formation held by the owning
 * UI_PlayerInformation, so they keep no copies.
 */
#pragma once

#include "screens/role/RoleLook.h"
#include "screens/role/RolePage.h"
#include "screens/role/UI_PlayerInformation.h"

/// A page or pop-up that shows something of the profile's player.
template <class Base> class ProfilePart : public Base {
protected:
    // Base is a template parameter, so `this->template` is needed for Owner to be parsed as a
    // template.
    const PlayerDisplayInfo& Info() const { return this->template Owner<UI_PlayerInformation>().Info(); }
    const FormationData& Formation() const { return this->template Owner<UI_PlayerInformation>().Formation(); }
    void ShowPlayerAttributeDetail(const AttributeDic& bonuses) const
    {
        RoleLook::PopBonuses(this->Box("FR_PowerView"), bonuses);
    }
};
using ProfilePage = ProfilePart<RolePage>;

class ProfileBox : public ProfilePage {
protected:
    void OnShow() override { RoleLook::PopWithQuit(Ui()); }
};
