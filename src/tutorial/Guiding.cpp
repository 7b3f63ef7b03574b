/*
 * Passes the question about the current lesson on to NewbeeGuide.
 */
#include "tutorial/Guiding.h"

#include "tutorial/NewbeeGuide.h"

bool Util::BGuidingType(int type) { return NewbeeGuide::Instance().IsGuiding(type); }
