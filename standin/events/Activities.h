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
/// Mails what he earned in an activity that has ended and didn't take, when there is something.
void MailUntaken(Player& player, const Rewards::Items& untaken);

}
