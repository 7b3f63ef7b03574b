#pragma once

#include "engine/object/Node.h"

/// The frame of the overlay in which a comic plays.
class ComicAnimation : public Component { };
