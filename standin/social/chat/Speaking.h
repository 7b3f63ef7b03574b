#pragma once

#include "features/social/chat/ChatKinds.h"
#include "standin/ServerTime.h"

class Call;
class Realm;

/// The channel that a request of the chat's service names. Refuses one in which the player can't speak now.
EChatChannel ChannelToSpeakIn(Call& call);
/// The next remark of an invented player.
void MakeSmallTalk(Realm& realm, DateTime time = ServerTime::Now());
