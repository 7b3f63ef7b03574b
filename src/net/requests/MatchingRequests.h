#pragma once

#include <string_view>

#include "net/Forward.h"

/// Finding an opponent, and the server's copy of the player's formations.
namespace NetManager {

void JoinMatching(int battleType, ActionCallback callback = {});
void CancelMaching(ActionCallback callback = {});
void RequestQuickGame(ActionCallback callback = {});
void RequestAcceptIntoFight(int accept, std::string_view key, int gameType, ActionCallback callback = {});
void ChangeFormation(std::string_view str1, std::string_view str2, std::string_view str3, int formationID, int power);
void ChangeRandomFormation(std::string_view str, int type);
void SendFormationStr(std::string_view battleKey, std::string_view formationStr);
void RequestBuyFormationMap(int id, ActionCallback callback = {});
void RequestChangeFormationEquip(std::string_view oldActorStr, std::string_view oldBoardStr,
    std::string_view newActorStr, std::string_view newBoardStr);
void RequestBeastBattleChange(int type, int newSubId, int newTypeId, int replaceTypeId);
void RequsetAddOtherModeRestCount(int count);
void RequestRefreshOtherModeCount();

inline bool current_matching = false; // an opponent is being looked for
inline bool isCancelling = false; // and the server hasn't answered yet

}
