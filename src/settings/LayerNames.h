/*
 * Gives layer names as compile-time constants, so a misspelt constant fails to compile, whereas a
 * misspelt string would not; the texts must match the engine's layer names exactly.
 */
#pragma once

#include "engine/object/Layers.h"

/// The game's layers by name; `Layers::Number` gives their numbers.
namespace Layers {

inline constexpr std::string_view _right = "Right";
inline constexpr std::string_view _left = "Left";
inline constexpr std::string_view _cannotSee = "CannotSee";
inline constexpr std::string_view _leftStone = "LeftStone";
inline constexpr std::string_view _rightStone = "RightStone";
inline constexpr std::string_view _death = "Death";
inline constexpr std::string_view _StageStoneCenter = "StageStoneCenter";
inline constexpr std::string_view _ui = "UI";
inline constexpr std::string_view _armHang = "ArmHang";
// The underscore is needed because an identifier cannot begin with a digit.
inline constexpr std::string_view _2VEBoss = "2VEBoss";

}
