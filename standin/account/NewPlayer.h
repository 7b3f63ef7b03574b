#pragma once

#include "protocol/ActionParam.h"

/// What a player begins with, under the names of the login snapshot.
ActionParam NewPlayer(int id);
