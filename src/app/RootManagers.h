#pragma once

/// The managers in the order in which the root object and the scenes run their steps. What one throws is logged and the
/// next has its turn. One that isn't part of the program yet has no step.
namespace RootManagers {

void Start();
void Frame();
void LateFrame();
/// Before the next scene is loaded.
void SceneChange();
/// The player is gone: nothing of theirs stays.
void Logout();

}
