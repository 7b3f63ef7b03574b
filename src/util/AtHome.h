#pragma once

namespace Util {

/// He looks at home, and no lesson, search or change of scenes goes on: what opens by itself may come.
bool IsFreeAtHome();

}
