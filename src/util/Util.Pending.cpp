#include "core/Pending.h"
#include "core/StageRecords.h"
#include "util/FormationRules.h"

/// What the toolbox declares and doesn't do yet. Whoever writes an operation deletes its line here.
namespace Util {

// FormationRules.h
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo() { return PENDING(); }

}
