#pragma once

#include "screens/room/RoomUnit.h"
#include "ui/kit/Page.h"

class UI_MyroomNew;

/// A page or pop-up of the unit detail. A page is shown anew for each unit and after each step of its growth.
class UnitPage : public Page {
protected:
    RoomUnit Unit() const;
    UI_MyroomNew& Room() const;
};
