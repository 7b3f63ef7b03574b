#pragma once

#include "core/player/TalkRecords.h"

class Player;

namespace PrivateTalk {

/// The last 200 are kept, and told again at each login, until the receiver has looked at them. Returns its time in
/// ticks.
int64_t Send(const Player& from, Player& to, const std::string& content,
    PrivateTalkInfo::ChatType kind = PrivateTalkInfo::ChatType::Chat);

}
