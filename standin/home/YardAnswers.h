#pragma once

#include "standin/Players.h"

/// What all of a player's animals earn, as the fields of action 2801. The client never asks for it at the login.
ActionParam YardIncomes(const Player& player);
