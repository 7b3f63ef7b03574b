#include "screens/modes/UI_Rank.h"

#include "core/Pending.h"
