#pragma once

#include "standin/Rewards.h"
#include "tables/events/EEventType.h"

#include <optional>

class DataMainActivity;

/// The activity calendar as the server reads it.
namespace Activities {

struct Run {
    const DataMainActivity& row;
    DateTime start, end;
};

/// The entry of an `EEventType` that runs for him now, by its dates and his level.
std::optional<Run> Running(Player& player, int type);
/// For types of which several run side by side.
std::vector<Run> AllRunning(Player& player, int type);
/// What it is called, as a fixed text.
std::string_view NameOf(int type);

}
