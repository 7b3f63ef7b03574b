#pragma once

#include "engine/object/Node.h"

/// The application object. It lives for the whole run and starts the root object.
class APP : public Component {
public:
    // the platform
    static constexpr bool EDITOR = false;
    static constexpr bool IOS = false;
    static constexpr bool ANDROID = true;

    /// Makes it in the first scene.
    static APP& Instance();

    /// Routines that go on while their owner is hidden and end with it.
    static RoutineHandle StartRoutine(const Tracked& owner, Routine routine)
    {
        return StartOnApp(&owner, std::move(routine));
    }
    static void StopRoutine(RoutineHandle handle) { handle.Stop(); }
    static void StopAllRoutines(const Tracked& owner) { StopOnApp(&owner); }

    void OnCreate() override;
};
