#pragma once

/// Notes what the program's global variables hold. A new variable that changes while the program runs gets its place in
/// Globals.cpp, or it carries one test's doings into the next.
void RememberGlobals();
/// Gives them those values again.
void RestoreGlobals();
