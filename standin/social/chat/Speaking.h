#pragma once

#include "features/social/chat/ChatKinds.h"

class Call;

/// The channel that a request of the chat's service names. Refuses one in which the player can't speak now.
EChatChannel ChannelToSpeakIn(Call& call);
