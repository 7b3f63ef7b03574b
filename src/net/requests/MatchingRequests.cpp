#include "net/requests/MatchingRequests.h"

#include "net/requests/Request.h"

void MatchingRequests::CancelMaching(ActionCallback callback)
{
    Request(2002, { { "cancel_match", 1 } }, std::move(callback));
}

void MatchingRequests::RequestQuickGame(ActionCallback callback) { Request(2142, {}, std::move(callback)); }

void MatchingRequests::RequestAcceptIntoFight(int accept, std::string_view key, int gameType, ActionCallback callback)
{
    Request(2014, { { "b_accept", accept }, { "battle_key", key }, { "battle_type", gameType } }, std::move(callback));
}

void MatchingRequests::ChangeRandomFormation(std::string_view str, int type)
{
    Request(2132, { { "formation_str", str }, { "type", type } });
}

void MatchingRequests::SendFormationStr(std::string_view battleKey, std::string_view formationStr)
{
    RequestQuietly(2098, { { "battle_key", battleKey }, { "FormationStr", formationStr } });
}

void MatchingRequests::RequestBuyFormationMap(int id, ActionCallback callback)
{
    Request(2029, { { "id", id } }, std::move(callback));
}

void MatchingRequests::RequsetAddOtherModeRestCount(int count) { Request(2105, { { "add_count", count } }); }

void MatchingRequests::RequestRefreshOtherModeCount() { Request(2105, { { "add_count", 0 } }); }
