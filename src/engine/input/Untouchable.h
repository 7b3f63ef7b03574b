#pragma once

#include "engine/object/Component.h"

/// While it runs, fingers reach what lies behind its node and all below, as if these were not there.
class Untouchable : public Component { };
