#pragma once

/// As the system knows the program: by its data folder and its windows.
inline constexpr const char* kProgramName = "hanging-duel";
