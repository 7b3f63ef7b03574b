/*
 * Turns a finished duel into score, experience, gold, a chest and win counts, once for each
 * player. A report arrives in Result, where Duels::Close fixes who has won and marks the seat as
 * settled; Settle then pays and builds the reply, which the seat keeps for repeated requests.
 * Duels without a report are settled after a login: by SettleLeft while the server still holds the
 * duel, or by SettleForgottenByServer from the `unsettled` mark in the DuelRecord when it doesn't.
 * Close has to come before Settle, and the score must be read before either if its loss is to be
 * told.
 */
#include "families/DuelSettlingAnswers.h"
#include "settings/PlayerSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/items/rewards/UnitChests.h"
#include "standin/role/HeadFrames.h"
#include "standin/role/Titles.h"
#include "standin/room/Units.h"
#include "standin/shops/offers/UserBuffs.h"
#include "standin/social/chat/Mail.h"
#include "standin/versus/duel/DuelRecord.h"
#include "standin/versus/duel/Duels.h"
#include "tables/ClientConfigTables.h"
#include "tables/ranks/GradeTables.h"

namespace {

// score_group_refer is the bound that a grade's scores stay below, so the rows must rise. With
// bounds of 100 and 200, a score of 99 is in the first grade and 100 in the second; a score past
// the last bound stays in the last grade.
const DataChampionConfig& GradeOfScore(int score)
{
    const auto grade = Rules::First<TableChampionConfig>(
        [=](const DataChampionConfig& row) { return score < row.score_group_refer; });
    return grade ? *grade : Rules::Rows<TableChampionConfig>().back();
}

/// Returns by how much it has changed. From the third win in a row there is more.
int ChangeScore(Player& player, bool won)
{
    constexpr int kStreak = 3, kStreakBonus = 10;
    const int before = player.Int("score_normal");
    // The grade before the change decides how much is won or lost, even if the change leads into
    // another one.
    const DataChampionConfig& former = GradeOfScore(before);
    // Protection is asked for only when there is something to lose, so not at a score of 0 or in a
    // grade that takes nothing. When it holds, score, grade and best score stay untouched.
    if (!won && std::min(before, former.lose_score_decrease) > 0 && UserBuffs::TryProtectScore(player)) {
        return 0;
    }
    // CountStreaks has already counted this win: after two earlier wins the streak reads 3 here,
    // and the bonus is paid.
    const int bonus = player.Int("cur_win_streak_counts") >= kStreak ? kStreakBonus : 0;
    const auto score = static_cast<int>(
        player.Add("score_normal", won ? former.win_score_add + bonus : -former.lose_score_decrease));
    int& best = player.State<DuelRecord>().bestScore;
    if (const DataChampionConfig& grade = GradeOfScore(score); grade.id != former.id) {
        // Compared with the best score before it is raised below; after that, no grade would look
        // new. Falling back and climbing again therefore brings no second frame. Grade ids must
        // rise with the score for this.
        const bool firstTime = grade.id > GradeOfScore(best).id;
        const bool gainsFrame = firstTime && AddHeadFrame(player, grade.reward_head_frame, false);
        player.Set("grade_id", static_cast<int>(grade.id));
        player.Push(2057,
            { { "last_grade", former.id }, { "new_grade", grade.id },
                { "gain_head_frame_id", gainsFrame ? grade.reward_head_frame : 0 } });
    }
    best = std::max(best, score);
    return score - before;
}

/// The animal that has fought most is the favourite.
void CountFighters(Player& player, std::map<int, int>& fought)
{
    // The formation is read when the duel is settled. Two animals of the same type count twice.
    for (const Units::Hung& animal : Units::InFormation(player, Units::Animal)) {
        ++fought[animal.type];
    }
    if (!fought.empty()) {
        // Among equals the lowest type wins, since the map is sorted by type and max_element keeps
        // the first: { 3: 5, 7: 5 } gives 3.
        const int favourite = std::ranges::max_element(fought, {}, &std::pair<const int, int>::second)->first;
        player.Set("favoriteAnimalID", favourite);
        player.Push(2082, { { "role_id", player.id }, { "role_favorite_animal_id", favourite } });
    }
}

/// Whom he has met by invitation; 0 in other duels.
int InvitedOpponent(const Player& player, const Duels::Outcome& outcome)
{
    const Maybe<Duel> duel = Duels::Of(player);
    // When a robot has played for an invited player, that player's id stands in, so the duel
    // counts as one against him.
    return !duel || !duel->terms.invited ? 0 : outcome.opponent ? outcome.opponent->id : duel->terms.standsFor;
}

/// Easy wins tell nothing of him.
void ChooseEdge(DuelRecord& record, bool won)
{
    constexpr int kLeast = -8, kMost = 10;
    if (record.EasyDuelsLeft() == 0) {
        // A defeat weighs as much as two wins. At 10 a defeat leads to 8; at -7 it stops at -8.
        record.edge = std::clamp(record.edge + (won ? 1 : -2), kLeast, kMost);
    }
}

/// Brawls have wins in a row of their own. After two defeats in a row, wherever, his client advises another team.
void CountStreaks(Player& player, const Duels::Outcome& outcome)
{
    const bool brawl = outcome.type == GameType::Arcade;
    // Other types, such as duels by invitation, leave the streaks alone.
    if (!brawl && outcome.type != GameType::Rank && outcome.type != GameType::Relex) {
        return;
    }
    const std::string_view streak = brawl ? "other_mode_win_streak" : "cur_win_streak_counts";
    player.Set(streak, outcome.won ? player.Int(streak) + 1 : 0);
    // A brawl changes nothing here, because its streak isn't the one compared.
    player.Set("max_win_streak", std::max(player.Int("cur_win_streak_counts"), player.Int("max_win_streak")));
    player.Set("cur_lose_streak_counts", outcome.won ? 0 : player.Int("cur_lose_streak_counts") + 1);
}

void CountResult(Player& player, const Duels::Outcome& outcome)
{
    DuelRecord& record = player.State<DuelRecord>();
    // The edge moves only after duels with a robot that stands for nobody invited.
    if (!outcome.opponent && InvitedOpponent(player, outcome) == 0) {
        ChooseEdge(record, outcome.won);
    }
    CountStreaks(player, outcome);
    if (outcome.type == GameType::Rank) {
        CountFighters(player, record.fought);
        ++(outcome.won ? record.rankedWins : record.rankedLosses);
    } else if (outcome.type == GameType::Relex) {
        ++(outcome.won ? record.relaxedWins : record.relaxedLosses);
    } else if (outcome.type == GameType::Arcade) {
        // What is left over is counted by opponent, and only if there was an invitation.
        ++(outcome.won ? record.arcadeWins : record.arcadeLosses);
    } else if (const int opponent = InvitedOpponent(player, outcome)) {
        ++(outcome.won ? record.friendlyWins : record.friendlyLosses)[opponent];
    }
}

/// The chest that a win brings; 0 when the yard has no room.
int AwardChest(Player& player)
{
    constexpr int kChests[] = { 1001, 1002, 1003 };
    constexpr int kFirstChests[] = { 2001, 2002, 1007 }; // they open within the first hour of play
    const DuelRecord& record = player.State<DuelRecord>();
    // CountResult has already counted this win, hence the -1. The first win gives 0 and chest
    // 2001, the third gives 2 and chest 1007, and from the fourth on the chest is drawn with odds
    // of 60, 30 and 10 percent. The count rises even when the yard is full, so a first chest that
    // finds no room isn't offered again.
    const auto earlierWins = static_cast<size_t>(record.rankedWins + record.relaxedWins - 1);
    const int chest = earlierWins < std::size(kFirstChests) ? kFirstChests[earlierWins]
                                                            : kChests[player.realm.DrawByWeight({ 6, 3, 1 })];
    return UnitChests::Award(player, chest) ? chest : 0;
}

/// A day's duels bring no more than its cap.
int TakeExperience(Player& player, bool won)
{
    constexpr auto kToday = "exp_gain_today_from_fight";
    const DataExp& level = Need(Rules::Find<TableExp>(player.Int("today_level")));
    // With a cap of 500, 480 already gained and 50 for a win, 20 are left to take; past the cap it
    // is 0. pvpExp holds the win first and the defeat second.
    const int experience = std::clamp(level.max_exp_per_day - player.Int(kToday), 0, level.pvpExp.at(won ? 0 : 1));
    player.Add(kToday, experience);
    return experience;
}

/// `fought`: a defeat counts as a fight, and brings experience too.
ActionParam Settle(Player& player, const Duels::Outcome& outcome, bool fought)
{
    const bool matched = outcome.type == GameType::Rank || outcome.type == GameType::Relex;
    // Cleared before anything is paid, so that a later login doesn't settle this duel again.
    player.State<DuelRecord>().unsettled = GameType::NotMatching;
    // Has to come first: the streak bonus in ChangeScore and the choice in AwardChest read the
    // counts that it raises.
    CountResult(player, outcome);
    // Taken before ChangeScore, so the gold is that of the grade in which he fought, not of one
    // that this win has just reached.
    const int gold = matched && outcome.won ? GradeOfScore(player.Int("score_normal")).win_banana_add : 0;
    const int change = outcome.type == GameType::Rank ? ChangeScore(player, outcome.won) : 0;
    if (matched) {
        // A defeat that doesn't count as a fight brings no experience, while a win always asks for
        // it.
        const int experience = outcome.won || fought ? TakeExperience(player, outcome.won) : 0;
        Rewards::Give(player, { { Rewards::kExperience, experience }, { Rewards::kGold, gold } });
        player.Add("today_relax_rank_win_count", outcome.won);
    }
    const int chest = matched && outcome.won ? AwardChest(player) : 0;
    DuelRecord::Push(player);
    // Built after the rewards, so that the totals in the reply include them.
    ActionParam reply = Duels::Standing(player, outcome);
    reply.Set("score_changes", change);
    reply.Set("chest_id", chest);
    if (const int opponent = InvitedOpponent(player, outcome)) {
        DuelRecord& record = player.State<DuelRecord>();
        reply.Set("friends_win_times", record.friendlyWins[opponent]);
        reply.Set("friends_lose_times", record.friendlyLosses[opponent]);
    }
    return reply;
}

// Also true while the duel is still running, since it doesn't ask whether anybody has won. A duel
// that was called off is never settled.
bool IsUnsettled(const Player& player)
{
    const Maybe<Duel> duel = Duels::Of(player);
    return duel && !duel->calledOff && !duel->SeatOf(player).settled;
}

/// The tutorial's battles report here too, and bring nothing. Whose answer was lost hears it again.
ActionParam Result(Call& call)
{
    constexpr auto kRewardedBrawls = "rest_other_mode_counts";
    constexpr int kBrawlPrize = 20085; // setting: item and amount
    Player& player = call.Who();
    const Maybe<Duel> duel = Duels::Of(player);
    // Nothing is settled for a key that isn't his last duel's; he just hears how he stands.
    if (!duel || duel->terms.key != call.Text("battle_key")) {
        return Duels::Standing(player, {});
    }
    std::optional<ActionParam>& told = duel->SeatOf(player).result;
    if (!IsUnsettled(player)) {
        // A duel that was settled without a report has no stored answer, so his present standing
        // takes its place. The experience is renewed either way, as it may have grown since.
        ActionParam again = told.value_or(Duels::Standing(player, {}));
        again.Set("totle_exp", player.Number("exp"));
        return again;
    }
    // Must be read before Close and Settle: a lower count afterwards is the sign that this brawl
    // has earned the prize.
    const int rewarded = player.Int(kRewardedBrawls);
    ActionParam reply = Settle(player, Duels::Close(call), call.Int("exp_changed") > 0);
    if (player.Int(kRewardedBrawls) < rewarded) {
        reply.Set("arcade_award_diamond", Rules::Setting(kBrawlPrize, 1));
    }
    // Stored last, so that a repeated answer carries the prize as well.
    told = reply;
    return reply;
}

void TellOfDefeat(Player& player, int scoreBefore)
{
    std::string text = "你中途离开了一场对战，算你输，也没有经验。";
    // scoreBefore has to be read before settling. From 320 to 300 the letter names 20; if the
    // score was protected or didn't fall, the line is left out.
    if (const int lost = scoreBefore - player.Int("score_normal"); lost > 0) {
        text += Format("\n排位赛扣分：\n{0}", lost);
    }
    Mail::Send(player, { .title = "没打完的对战", .text = std::move(text) });
}

/// The server has stopped in the middle of it, as the one inside the program does.
void SettleForgottenByServer(Player& player)
{
    if (Duels::Of(player)) {
        return; // he has only logged in again, and may still close the program
    }
    DuelRecord& record = player.State<DuelRecord>();
    // The exchange clears the mark at once, so the next login finds nothing to settle. Other types
    // end here without a result.
    const GameType type = std::exchange(record.unsettled, GameType::NotMatching);
    if (type != GameType::Rank && type != GameType::Relex && type != GameType::Arcade) {
        return;
    }
    // There is no duel left to close, so the deeds that Close would tell are told here. `claimed`
    // adds 1 to the wins, or 0.
    player.Did(Deeds::kDuelFought, 1, static_cast<int>(type));
    player.Did(Deeds::kDuelWon, record.claimed, static_cast<int>(type));
    const int score = player.Int("score_normal");
    Settle(player, { .type = type, .won = record.claimed }, false);
    if (!record.claimed) {
        TellOfDefeat(player, score);
    }
}

/// He has closed the game in its middle, so no result has told him.
void SettleLeft(Player& player)
{
    // Both are read before SettleForgotten, which marks the seat as settled and may lower the
    // score.
    const Maybe<Duel> duel = IsUnsettled(player) ? Duels::Of(player) : nullptr;
    const int score = player.Int("score_normal");
    Duels::SettleForgotten(player);
    // The letter goes to a loser whose client hasn't been told; co-op gets none.
    if (duel && !duel->terms.together && duel->SeatOf(player).won == false && !duel->SeatOf(player).told) {
        TellOfDefeat(player, score);
    }
}

/// Against a robot his client alone sees the end. What it has won without a line it tells once he is home.
void AwaitReport(Player& player)
{
    constexpr double kPatience = 60; // seconds
    const Maybe<Duel> duel = Duels::Running(player);
    // Against a person the server can decide at once, and a duel that is already decided goes this
    // way too. Only a running duel with a robot waits for the client's report.
    if (!duel || duel->Across(player).player || duel->terms.together) {
        SettleLeft(player);
        return;
    }
    player.realm.After(kPatience, [&player, key = duel->terms.key] {
        // By then he may be in another duel, which the key tells apart. If the report has come in
        // the meantime, SettleLeft finds the seat settled and does nothing.
        if (const Maybe<Duel> last = Duels::Of(player); last && last->terms.key == key) {
            SettleLeft(player);
        }
    });
}

/// Somewhere in the grade that he was given.
void GivePast(Player& player)
{
    constexpr int kScoreOfWin = 25;
    const auto grade = Rules::Find<TableChampionConfig>(player.Int("grade_id"));
    const auto below = Rules::Find<TableChampionConfig>(player.Int("grade_id") - 1);
    // The lowest grade has no row below it to start from, so such a player keeps what he has.
    if (!grade || !below) {
        return;
    }
    const int span = std::min(grade->score_group_refer - below->score_group_refer, 500);
    // The same id always lands on the same score. With bounds of 1000 and 1400 and id 12, the span
    // is 400, 444 % 400 is 44 and the score 1044. It stays below the grade's own bound, so
    // GradeOfScore agrees with grade_id.
    const int score = below->score_group_refer + player.id * 37 % span;
    player.Set("score_normal", score);
    const int wins = score / kScoreOfWin;
    // The values go in by position, so they depend on the order of DuelRecord's fields. A score of
    // 1044 gives 41 wins and then 20, 13 and 8. The whole record is replaced.
    player.State<DuelRecord>() = { score, wins, wins / 2, wins / 3, wins / 5 };
}

}

int DuelRecord::GradeOf(int score) { return static_cast<int>(GradeOfScore(score).id); }

void DuelRecord::Push(const Player& player)
{
    const DuelRecord& record = player.State<DuelRecord>();
    player.Push(2069,
        { { "score_normal", player.Int("score_normal") }, { "best_score_normal", record.bestScore },
            { "win_normal", record.rankedWins }, { "lose_normal", record.rankedLosses },
            { "win_prop", record.arcadeWins }, { "lose_prop", record.arcadeLosses },
            { "win_relax", record.relaxedWins }, { "lose_relax", record.relaxedLosses } });
}

/// Closing the game saves nobody from a defeat, and costs nobody a victory.
void Duels::SettleForgotten(Player& player)
{
    // Turns a running duel into his defeat, without which Close would refuse an undecided seat.
    // One that is already decided stays as it is, so a claimed victory is still paid.
    Leave(player);
    if (IsUnsettled(player) && !Of(player)->terms.together) {
        Settle(player, Close(player), false);
    }
}

Duels::Outcome Duels::Close(Call& call)
{
    Player& player = call.Who();
    Require(IsUnsettled(player));
    // In co-op the report itself decides, and for his own seat alone. If he has left before,
    // Running finds nothing, and neither branch below can change the defeat that he already has.
    if (const Maybe<Duel> duel = Running(player); duel && duel->terms.together) {
        duel->SeatOf(player).won = call.Int("battle_result") > 0;
    } else if (call.Int("battle_result") == 0) {
        Leave(player);
    } else {
        // If the other one has claimed first, this seat already holds a defeat, and the claim
        // leaves it so.
        Claim(player); // unless that is done
    }
    return Close(player);
}

Duels::Outcome Duels::Close(Player& player)
{
    Duel& duel = Need(Of(player));
    Duel::Seat& seat = duel.SeatOf(player);
    // The order matters: an undecided seat is refused before it is marked, so it can still be
    // settled later. A second call fails on the mark.
    Require(seat.won && !std::exchange(seat.settled, true));
    player.Did(Deeds::kDuelFought, 1, static_cast<int>(duel.terms.type));
    player.Did(Deeds::kDuelWon, *seat.won, static_cast<int>(duel.terms.type));
    return { duel.terms.type, *seat.won, duel.Across(player).player };
}

ActionParam Duels::Standing(Player& player, const Outcome& outcome)
{
    // Only battle_type comes from the outcome; the rest is read as it stands now, so call this
    // after the changes that it should show.
    return { { "totle_exp", player.Number("exp") }, { "score", player.Int("score_normal") },
        { "money_totle", player.Number("money_info") }, { "diamond_totle", player.Int("diamond_info") },
        { "duel_money_rest", GameDefines::MAX_MONEY_FROM_FREEBATTLE },
        { "win_streak", player.Int("cur_win_streak_counts") }, { "win_streak_max", player.Int("max_win_streak") },
        { "other_mode_win_streak", player.Int("other_mode_win_streak") },
        { "champion_ship_win_count_daily", player.Int("today_relax_rank_win_count") },
        { "today_other_mode_battle_counts", player.Int("rest_other_mode_counts") },
        { "exp_gain_today", player.Int("exp_gain_today_from_fight") }, { "battle_type", outcome.type },
        { "cur_lose_streak", player.Int("cur_lose_streak_counts") } };
}

void AddDuelSettlingAnswers(Answers& answers)
{
    answers.Add(1005, Result);
    answers.Accept({ 2030, 2040, 2063, 2096, 2216 });
    answers.onAnswered[1015] += [](Call& call) { // no result follows a duel that he has let run out
        const Maybe<Duel> duel = Duels::Of(call.Who());
        // CallOff has made it his defeat through Leave by then, so what remains is to settle it.
        if (duel && !duel->terms.together && call.Int("decrease_score") > 0) {
            Duels::SettleForgotten(call.Who());
        }
        // Cleared for a duel that was called off as well, or the next login after a restart would
        // count it as a defeat.
        call.Who().State<DuelRecord>().unsettled = GameType::NotMatching;
    };
    answers.onAnswered[9998] += [](Call& call) { DuelRecord::Push(call.Who()); }; // a duel may have ended meanwhile
    answers.onVeteran += [](Player& player) {
        // Comes first because it replaces the whole record; fighters counted before it would be
        // lost.
        GivePast(player);
        AwardTitles(player);
        CountFighters(player, player.State<DuelRecord>().fought);
    };
    answers.onInvented += GivePast;
    answers.onAnswered[10012] += [](Call& call) {
        Player* const player = call.connection.player;
        // With a claimed win the mark stays, so that SettleForgottenByServer can still pay for it.
        if (player && !call.connection.trusted && !Duels::Of(*player) && !player->State<DuelRecord>().claimed) {
            player->State<DuelRecord>().unsettled = GameType::NotMatching; // a server of its own has stopped, not he
        }
    };
    // These two complement each other: this one acts when the server holds no duel of his,
    // AwaitReport when it does.
    answers.OnDeed(Deeds::kLoggedIn) += [](Player& player, int, int) { SettleForgottenByServer(player); };
    answers.onLogin += AwaitReport;
    answers.onTell += DuelRecord::Push;
    answers.ResetDaily({ "today_relax_rank_win_count", "exp_gain_today_from_fight" });
}
