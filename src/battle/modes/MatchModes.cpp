/*
 * Enters the battles between players into the table of modes and supplies the steps in which they
 * differ. Most entries are flags alone; the invitation adds the day's special rule, and three
 * modes can announce a victory to the world channel. The arena has its own way to keep and report
 * results, both built on `TellArenaResult`, which names winner and loser by side.
 */
#include "families/MatchModes.h"
#include "battle/flow/GameManager.h"
#include "battle/modes/GameModes.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerProfile.h"
#include "core/player/TalkRecords.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/social/ChatManager.h"
#include "net/requests/ChallengeRequests.h"
#include "net/requests/ChatRequests.h"
#include "settings/GameConfige.h"
#include "tables/modes/RescueTables.h"
#include "ui/framework/UIFactory.h"
#include "util/Jumps.h"
#include "util/text/Language.h"

namespace {

constexpr int kWonFriendly = 20370, kWonFair = 20371, kWonInvitation = 20650; // texts

void TakeRuleOfTheDay(GameManager&)
{
    // A replay adds no rule of today, and neither does a day without one.
    if (const auto today = GameConfige::isReplay() ? nullptr : Util::GetTodayGameType()) {
        GameConfige::_specialTypeList.push_back(static_cast<SpecialGameType>(today->typeid_));
    }
}

/// Every tenth friendly victory is told to everybody.
template <int text> void Announce(GameManager&)
{
    // The text is a template argument because a step is a plain function pointer and can't carry a
    // value; each text gets a function of its own.
    if (!GameConfige::BattleKey().ends_with('0')) {
        return;
    }
    // The talk mode is switched to the world before the message is sent.
    TalkGroup::isGuildTalkMode = WorldTalkGroupType::Wolrd;
    NetManager::SendSystemMessage(ChatManager::Instance().SharingChannel(),
        Format(Util::GetLanguageStr(text), PlayerProfile::Instance().Name, PlayerBattle::Instance().enemyName));
}

// Keeping and requesting take the same arguments, so the caller passes the function to use.
void TellArenaResult(bool leftWon, decltype(&NetManager::RequestArenaBattleResult) tell)
{
    const ArenaBattleManager& arena = ArenaBattleManager::Instance();
    const int winner = leftWon ? arena.leftUserId : arena.rightUserId;
    const int loser = leftWon ? arena.rightUserId : arena.leftUserId;
    tell(arena.group, winner, loser, GameConfige::BattleKey());
}

void KeepArenaResult(bool won)
{
    // `won` is the local player's view and is turned into the left side's. On the right with a
    // defeat, false == false says that the left won.
    TellArenaResult(won == GameManager::IsLocalLeft(), NetManager::KeepArenaBattleResult);
}

/// Between two players the winner reports.
void ReportArena(GameManager& battle)
{
    UIFactory::Instance().PushGamePanel(UIID_Account);
    // Against the computer there is no other player to report, so a defeat is reported from here
    // too.
    if (battle.HasWon() || GameConfige::_isPlayWithAI) {
        // `isLeftWinGame` already speaks of the left side and needs no turning.
        TellArenaResult(battle.isLeftWinGame, NetManager::RequestArenaBattleResult);
    } else {
        NetManager::ForgetArenaBattleResult(); // he had seen himself win
    }
}

}

void AddMatchModes(GameModes& all)
{
    all.Add({ .type = GameType::Rank, .versus = true });
    all.Add({ .type = GameType::FriendBattle, .versus = true, .fair = true, .afterVictory = Announce<kWonFriendly> });
    all.Add({ .type = GameType::Arcade, .versus = true, .fair = true });
    all.Add({ .type = GameType::Duel, .versus = true });
    all.Add({ .type = GameType::Relex, .versus = true });
    all.Add({ .type = GameType::FairBattle, .versus = true, .fair = true, .afterVictory = Announce<kWonFair> });
    all.Add({ .type = GameType::Arcade_Invite,
        .versus = true,
        .fair = true,
        .onSetUp = TakeRuleOfTheDay,
        .afterVictory = Announce<kWonInvitation> });
    // The same function reports victory and defeat and tells them apart itself. `keepResult`
    // replaces the default, which would keep the result as a duel's.
    all.Add({ .type = GameType::Arena,
        .versus = true,
        .background = [] { return 1; },
        .reportVictory = ReportArena,
        .reportDefeat = ReportArena,
        .keepResult = KeepArenaResult });
}
