#pragma once

#include "battle/flow/GameManager.h"
#include "core/EventManager.h"

// What the sources of the battle say in every other line. No header includes this.

/// The running battle; throws when there is none.
inline GameManager& Battle() { return *GameManager::Instance(); }

inline void Tell(EventID id, Ptr<EventParam> param = nullptr)
{
    EventManager::Instance().SendEvent(id, std::move(param));
}
