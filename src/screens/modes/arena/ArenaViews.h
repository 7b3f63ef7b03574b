#pragma once

#include "features/modes/ArenaBattleManager.h"
#include "ui/kit/Screen.h"

/// What the tournament's screens share.
namespace ArenaViews {

inline ArenaBattleManager& Arena() { return ArenaBattleManager::Instance(); }
inline DateTime StartOf(ArenaStepType step) { return ArenaBattleManager::GetTimeByType(step, true); }
inline DateTime EndOf(ArenaStepType step) { return ArenaBattleManager::GetTimeByType(step, false); }
bool Reached(DateTime time);
inline bool During(ArenaStepType step) { return Reached(StartOf(step)) && !Reached(EndOf(step)); }
/// It is Monday, and the game's day is still last week's.
bool BeforeSeason();

/// The type that a screen was opened for; without a parameter this week's.
int DataTypeOf(Maybe<UIPanelOpenParamter> param);
void OpenArena(EUIResID screen, int dataType, bool openGuess = false);
void ShowHelp(int dataType);

std::string TitleOf(int dataType);
std::string SessionOf(int dataType);
/// Between servers with the server's number.
std::string NameOf(int dataType, int serverId, const std::string& name);
/// Without a player, an empty place.
void ShowPlayer(View head, View name, int dataType, Maybe<const ArenaBattleInfo> player, int headFrame = 0);
/// His whole figure in a <ArenaFigure>.
void ShowFigure(View figure, int roleId, bool facesRight = true);

/// One of the two in a match, and his nodes.
struct MatchSide {
    int subId;
    const char *head, *name, *shadow, *power, *guess;
};
inline constexpr MatchSide kMatchSides[] = {
    { 1, "LeftHead", "LB_LeftName", "LeftHeadshadow", "FR_LeftPower", "FR_LeftGuessScore" },
    { 2, "RightHead", "LB_RightName", "RightHeadshadow", "FR_RightPower", "FR_RightGuessScore" },
};
/// The heads and names of both.
void ShowMatch(View item, int dataType, const ArenaBattleManager::Players& match);
/// The groups or matches from one key to another, in their order.
std::vector<ArenaBattleManager::Players> InOrder(const ArenaBattleManager::BattleDic& all, int first, int last);

/// Fills a list of <ArenaFight> rows, with the winner or the player on the left. `unfold` is a <ArenaTeams> that a
/// row's arrow brings up.
void ShowFights(View list, View unfold, int dataType, std::vector<ArenaLogInfo> fights, bool isAudition);

}
