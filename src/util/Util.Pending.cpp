#include "core/Pending.h"
#include "core/StageRecords.h"
#include "engine/widget/Widget.h"
#include "util/Aim.h"
#include "util/BattleStart.h"
#include "util/BattleSync.h"
#include "util/FormationRules.h"
#include "util/Shortcuts.h"

/// What the toolbox declares and doesn't do yet. Whoever writes an operation deletes its line here.
namespace Util {

// Shortcuts.h

// BattleStart.h
void LoadGuildBattle(float) { PENDING(); }
void LoadGVGBattle(int, int, int, int, const Ptr<GVGMineInfo>&, const Ptr<GVGMineInfo>&) { PENDING(); }

// FormationRules.h
bool CheckTreeAllowed() { return PENDING(); }
std::vector<TreeInfo> ConvertStringToList_FormationInfo(std::string_view, char) { return PENDING(); }
std::string RandomAIFormation(int) { return PENDING(); }
Ptr<FormationData> GetAIFormationLevels(const Ptr<FormationData>&, int, int) { return PENDING(); }
int GetAIObjLevelUpRate(int, int, int, int, BeReplacedType, int) { return PENDING(); }
Ptr<PlayerDisplayInfo> GetSelfDisplayInfo() { return PENDING(); }
bool IsActorPos(int) { return PENDING(); }
Ptr<NewActorData> GetActorData(int) { return PENDING(); }
Ptr<NewActorData> GetActorDataByTypeId(int) { return PENDING(); }
bool IsHaveHeroType(int) { return PENDING(); }

// BattleSync.h
std::string ConvertToString_AttackInfo(const AttackNetInfo&, char) { return PENDING(); }
Ptr<AttackNetInfo> ConvertToInfo_AttackInfo(std::string_view, char) { return PENDING(); }
std::string ConverToString_SyncAttackInfo(AttackOverNetInfo&, char) { return PENDING(); }
Ptr<AttackOverNetInfo> ConvertToInfo_SyncAttackInfo(std::string_view, char) { return PENDING(); }
void RecodeReplayData() { PENDING(); }
void ReadReplayData(std::string_view) { PENDING(); }
std::string GetCompressString(std::string_view) { return PENDING(); }
std::string GetDecompressString(std::string_view) { return PENDING(); }

// Aim.h
Vec2 formulaProjectile(float, float, float, float, bool) { return PENDING(); }
EulerAngles GetLookAtEuler(const Node&, Vec2) { return PENDING(); }

}
