#pragma once

#include "core/player/PlayerFields.h"
#include "ui/kit/View.h"

namespace FriendItem {

/// A <ContactCard>: who he is and whether he is there.
void Refresh(View row, const PlayerFields::FriendData& contact, bool chosen);

}
