#include "battle/Neighbours.h"

#include "core/Pending.h"

namespace Neighbours {

RescueMode& Rescue()
{
    PENDING();
    static RescueMode mode;
    return mode;
}

int CurrentBatttleID() { return PENDING(); }
bool OtherWorldBossIsHere() { return PENDING(); }
int SubPlayerID() { return PENDING(); }
bool HasPassedFirstCoopStage() { return PENDING(); }
void ChangeFlower(Node&, int) { PENDING(); }

}
