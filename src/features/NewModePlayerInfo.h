#pragma once

#include "base/DateTime.h"
#include "base/Geometry.h"
#include "base/Ref.h"

class Node;

/// A player who walks in the street of the play modes. Places are those of the street.
struct NewModePlayerInfo {
    int userId = 0;
    std::string name;
    int leadId = 0; // clothes
    int titleId = 0; // 0 or less for none
    Vec2 startLocalPos; // where the walker is now
    Vec2 endLocalPos;
    DateTime endTime; // when the walker leaves
    int walkTime = 0; // seconds of rest between two walks
    int waitTime = 0; // seconds rested so far
    bool canAddTime = false; // is resting
    Ref<Node> moveTs;
};
