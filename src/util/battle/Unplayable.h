#pragma once

#include "core/player/FormationData.h"

#include <string_view>

/// Formations that come from others: their game may be newer than this one, and a stranger's bytes may hold anything.
namespace Unplayable {

/// The tables know its shape and all that hangs in it.
bool CanHang(const FormationData& formation);
bool HasAnimals(const FormationData& formation);

/// Tells the player when this version can't hang it up. For battles that nobody has begun yet.
bool Refuse(const FormationData& enemy);

inline constexpr std::string_view kUnknown = "当前版本无法进行这一局，已取消，不计胜负";
inline constexpr std::string_view kEmpty = "有一方没有上阵动物，这一局取消，不计胜负";
inline constexpr std::string_view kReplay = "当前版本无法播放这场回放";

/// Neither player wins or loses the duel, and this one is told why. From a battle it leads home.
void CallOff(std::string_view why);
/// The same for whatever battle is on the field.
void Leave();

}
