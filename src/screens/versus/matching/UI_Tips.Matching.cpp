/*
 * Lets other code start, question and end the match strip through UI_Tips without touching the
 * strip itself. The questions and EndPlayBattleMatch use Find and accept that there may be no
 * strip; starting, handing over an opponent and setting the button go through Get.
 * SendBattlematchInfo decides whether a found match passes over the strip or straight to its
 * callback.
 */
#include "screens/tips/UI_Tips.h"

#include "net/requests/MatchingRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/versus/matching/ToolBattleMatch.h"
#include "settings/GameType.h"

void UI_Tips::StartPlayBattleMatch() { TipFrame::Get<ToolBattleMatch>().Init(); }

bool UI_Tips::Matching()
{
    const Maybe<ToolBattleMatch> strip = TipFrame::Find<ToolBattleMatch>();
    return strip && strip->Searches();
}

bool UI_Tips::HasFoundOpponent()
{
    const Maybe<ToolBattleMatch> strip = TipFrame::Find<ToolBattleMatch>();
    return strip && strip->HasOpponent();
}

void UI_Tips::EndPlayBattleMatch()
{
    if (const Maybe<ToolBattleMatch> strip = TipFrame::Find<ToolBattleMatch>()) {
        strip->End();
    }
}

void UI_Tips::CancelSearch()
{
    // Once an opponent is known this does nothing, as the match is already going ahead.
    if (Matching() && !HasFoundOpponent()) {
        EndPlayBattleMatch();
        NetManager::CancelMaching();
    }
}

void UI_Tips::SendBattlematchInfo(int gameType, const DataServerNames& dataServer, Callback<> callBack)
{
    constexpr std::pair<GameType, const char*> kSearched[]
        = { { GameType::Rank, "2" }, { GameType::Relex, "3" }, { GameType::Arcade, "4" } };
    const auto searched
        = std::ranges::find(kSearched, static_cast<GameType>(gameType), &std::pair<GameType, const char*>::first);
    // Rank, Relex and Arcade matches are reported and then shown on the strip. For a type outside
    // the table a given callback runs at once and the strip is left alone.
    if (searched != std::end(kSearched)) {
        QoDataAnalyticsManager::Instance().OnEventNew(2, searched->second);
    } else if (callBack) {
        callBack();
        return;
    }
    DismissInvitations(); // they would lead out of the duel that is about to begin
    TipFrame::Get<ToolBattleMatch>().SendTurnInfo(dataServer, std::move(callBack));
}

void UI_Tips::SetBattleMatchButton(bool isShow) { TipFrame::Get<ToolBattleMatch>().SetCloseButton(isShow); }
