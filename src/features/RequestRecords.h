#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"

struct GoodData;
enum class ActivityType : int;
enum class ResourceBackType : int; // lost yesterday or today

/// Progress of a mission that the server is still to be told of.
struct RequestInfo {
    int missionId = 0;
    int step = 0;
    int param1 = 0, param2 = 0;
};

/// What became of an event on the rescue map.
struct RescueChange {
    int posId = 0;
    int eventId = 0;
    int subId = 0;
    int state = 0;
};

/// A missed reward that the player can buy back.
struct ResourceBackData {
    int Id = 0;
    DateTime dateTime;
    ::ActivityType ActivityType {};
    ::ResourceBackType ResourceBackType {};
};

/// An item of the bag, and how many of it the player chose to use.
struct DropItem {
    Ptr<::GoodData> GoodData;
    int selectCount = 0;
};
