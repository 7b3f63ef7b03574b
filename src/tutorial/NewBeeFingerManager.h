#pragma once

#include "core/Manager.h"
#include "tutorial/NewbeeGuide.h"

#include <vector>

/// The finger that points at something new, once.
class NewBeeFingerManager : public SystemBasis<NewBeeFingerManager> {
public:
    void CloseFingerTrigger(int hint); // unless it was achieved

    NewbeeGuide::AdvancedGuideType startByLoadMainSceneGuideType = NewbeeGuide::AdvancedGuideType::None;
    std::vector<int> newBeeKeyList; // the hints that were given
};
