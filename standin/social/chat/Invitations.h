#pragma once

#include "standin/Realm.h"

/// Before players are brought together to fight.
namespace Invitations {

/// Whether he could fight just now; his client knows. One that stands still in the background says nothing, and he
/// isn't free, nor is who isn't there.
void AskWhetherFree(Player& asked, const Player& asker, std::function<void(bool isFree)> then);

}
