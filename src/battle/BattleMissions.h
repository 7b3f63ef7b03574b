#pragma once

/// Battles move missions on in several places at once.
namespace BattleMissions {

/// Daily missions, the five-in-a-row event, the animals' growth and the newcomers' days.
void Report(int type, int step, int param);
/// Only daily missions and the newcomers' days.
void ReportDaily(int type, int step, int param);

}
