#pragma once
// What the source of a screen or page includes; docs/kit.md shows each piece. Every change here rebuilds all screens:
// a piece that few of them need has a header that isn't listed.

#include "ui/kit/Boxes.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/Items.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Players.h"
#include "ui/kit/Price.h"
#include "ui/kit/Progress.h"
#include "ui/kit/Screen.h"
#include "ui/kit/Tabs.h"
#include "ui/kit/Units.h"
