#pragma once

#include "features/missions/buyback/ResourceBackBase.h"

#include <memory>

/// Nothing for an activity whose rewards can't be bought back.
std::unique_ptr<ResourceBackBase> MakeResourceBack(ActivityType type);
