#include "core/Pending.h"
#include "core/StageRecords.h"
#include "util/BattleStart.h"
#include "util/FormationRules.h"

/// What the toolbox declares and doesn't do yet. Whoever writes an operation deletes its line here.
namespace Util {

// BattleStart.h
void LoadGuildBattle(float) { PENDING(); }
void LoadGVGBattle(int, int, int, int, const Ptr<GVGMineInfo>&, const Ptr<GVGMineInfo>&) { PENDING(); }

// FormationRules.h
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo() { return PENDING(); }

}
