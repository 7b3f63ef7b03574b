#include "screens/ranks/UI_Rank.h"

#include "core/Pending.h"
