#pragma once

#include "core/player/TalkRecords.h"

class Player;

namespace PrivateTalk {

/// It is kept, and told again at each login, until the receiver has looked at it. Returns its time in ticks.
int64_t Send(const Player& from, Player& to, const std::string& content,
    PrivateTalkInfo::ChatType kind = PrivateTalkInfo::ChatType::Chat);

}
