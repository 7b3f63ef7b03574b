#pragma once

#include "ui/kit/View.h"

/// What screens have in common whose picture can be shared.
namespace Sharing {

/// What today's next share earns, on the button's "Label_des" and "Sprite".
void ShowReward(View button);
/// The game's title, the player's name and his link.
void EncodeQR(View sign);

}
