#pragma once

#include "core/Manager.h"

enum class EChatChannel : int;

/// The chat's channels and their messages.
class ChatManager : public SystemBasis<ChatManager> {
public:
    EChatChannel Channel {};
};
