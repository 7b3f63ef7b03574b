/*
 * Lets a page ask the room's detail for its unit, so it keeps no copy.
 */
#include "screens/room/UnitPage.h"

#include "screens/room/UI_MyroomNew.h"
#include "screens/room/unit/UnitDetail.h"

RoomUnit UnitPage::Unit() const { return Room().Detail().Unit(); }

UI_MyroomNew& UnitPage::Room() const { return Owner<UI_MyroomNew>(); }
