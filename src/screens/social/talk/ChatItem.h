#pragma once

#include "ui/kit/View.h"

struct PrivateTalkInfo;

/// One line of a private talk: the partner's on the left, the player's on the right.
namespace ChatItem {

/// Returns its height.
float Refresh(View item, const PrivateTalkInfo& line);

}
