#include "screens/tips/UI_Tips.h"

#include "core/Pending.h"
#include "screens/OpenScreen.h"

