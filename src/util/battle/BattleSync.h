#pragma once

#include "base/Maybe.h"

#include <string>
#include <string_view>

struct AttackNetInfo;
struct AttackOverNetInfo;

/// The texts in which a battle travels. Readers throw `std::invalid_argument` for a text that isn't theirs.
namespace Util {

// --- one turn: the shot, and the state after it has settled

std::string ConvertToString_AttackInfo(const AttackNetInfo& info, char separator);
Ptr<AttackNetInfo> ConvertToInfo_AttackInfo(std::string_view text, char separator);
/// Rounds lasting damages in `info` as the other side will read them.
std::string ConverToString_SyncAttackInfo(AttackOverNetInfo& info, char separator);
Ptr<AttackOverNetInfo> ConvertToInfo_SyncAttackInfo(std::string_view text, char separator);

// --- a whole battle, between the player's model and text

/// Keeps the replay on the device and in the battle's record.
void RecodeReplayData();
void ReadReplayData(std::string_view text);

/// Gzip in Base64.
std::string GetCompressString(std::string_view text);
std::string GetDecompressString(std::string_view packed);

}
