#pragma once

#include "core/MissionType.h"

#include <initializer_list>

/// Battles move missions on in several places at once.
namespace BattleMissions {

/// Goes into missions of its type that ask for this parameter; -1 for none.
struct Progress {
    int type;
    int step;
    int param;

    Progress(int missionType, int steps, int parameter)
        : type(missionType)
        , step(steps)
        , param(parameter)
    {
    }
    Progress(MissionType missionType, int steps, int parameter)
        : Progress(static_cast<int>(missionType), steps, parameter)
    {
    }
};

/// Daily missions, the five-in-a-row event, the animals' growth, the newcomers' days and the melee.
void Report(std::initializer_list<Progress> all);
inline void Report(int type, int step, int param) { Report({ Progress(type, step, param) }); }
/// Only daily missions and the newcomers' days.
void ReportDaily(int type, int step, int param);
/// Only the animals' growth, the newcomers' days and the melee. `whom`: the unit that was hit, or the number of kills.
void ReportAnimal(MissionType type, int param, int whom = -1);

}
