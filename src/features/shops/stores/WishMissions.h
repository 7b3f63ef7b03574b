#pragma once

#include "core/player/EventRecords.h"

class DataWishMission;

/// The missions of the wish shop. Each belongs to a mode, and some modes are open only at certain hours.
namespace WishMissions {

enum State { UnderWay, Claimable, Claimed };

PlayerEvents::TaskData TaskOf(const DataWishMission& mission);
bool bMissionUnlocked(const DataWishMission& mission);
bool bMissionOpen(const DataWishMission& mission);
/// One waits for its claim, or can be worked on now.
bool Notice();

}
