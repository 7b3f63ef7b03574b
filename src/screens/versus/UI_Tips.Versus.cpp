#include "screens/tips/UI_Tips.h"
