/*
 * Adds UI_Wish to the given component table under its own name.
 */
#include "families/WishScreens.h"

#include "screens/events/wish/UI_Wish.h"

void AddWishScreens(ComponentTable& all) { all.Add<UI_Wish>("UI_Wish"); }
