#include "core/Pending.h"
#include "core/StageRecords.h"
#include "util/Aim.h"
#include "util/BattleStart.h"
#include "util/FormationRules.h"

/// What the toolbox declares and doesn't do yet. Whoever writes an operation deletes its line here.
namespace Util {

// BattleStart.h
void LoadGuildBattle(float) { PENDING(); }
void LoadGVGBattle(int, int, int, int, const Ptr<GVGMineInfo>&, const Ptr<GVGMineInfo>&) { PENDING(); }

// FormationRules.h
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo() { return PENDING(); }

// Aim.h
Vec2 GetAttackDir(Weapon&, Node&, Node&, bool) { return PENDING(); }
Vec2 GetAttackDir(Weapon&, Vec2, Vec2, bool) { return PENDING(); }
Vec2 GetReboundDir(Weapon&, Node&, Node&) { return PENDING(); }
Vec2 GetAttackSpeed(Weapon&, Node&, bool) { return PENDING(); }
bool NeedHighAttack(Node&, Maybe<Node>) { return PENDING(); }

}
