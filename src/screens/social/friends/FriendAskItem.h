#pragma once

#include "ui/kit/View.h"

struct RoleInfo;

namespace FriendAskItem {

/// A <StrangerCard>; its buttons are the page's.
void Refresh(View card, const RoleInfo& info);
/// He has been asked.
void setAddGray(View card);

}
