/*
 * Ranks players by the points they score in draws, mails awards when a run is over, and keeps a
 * board of recent winners for the realm. AddScore collects points per activity type and sub type,
 * and rankings are computed from them afresh whenever they are asked for. SettleFinishedDraws,
 * called on a new day and before points are added, pays a finished run and clears its scores once
 * the next begins. The winners' board is separate from the scores and is pushed whole after an
 * announcement.
 */
#include "families/EventBoardAnswers.h"
#include "settings/Animals.h"
#include "standin/Rules.h"
#include "standin/account/Presence.h"
#include "standin/events/activity/ActivityRun.h"
#include "standin/events/activity/EventBoards.h"
#include "standin/ranks/Standings.h"
#include "standin/social/chat/Mail.h"
#include "tables/events/CalendarTables.h"
#include "tables/events/LimitedEventTables.h"
#include "tables/room/ItemTables.h"

namespace {

// --- rankings

struct DrawScores {
    void Keep(Keeper& keep) { keep(run, bySubType, paid); }
    int run = 0; // the calendar's entry
    std::map<int, int> bySubType;
    // Set when the awards are mailed, so that later calls during the same pause don't mail them
    // again.
    bool paid = false;
};
// Not a PerRun, which would drop the old scores as soon as a new run begins, perhaps before their
// awards are mailed.
struct DrawScoresByType {
    static constexpr auto kSavedAs = "event scores";
    void Keep(Keeper& keep) { keep(byType); }
    std::map<int, DrawScores> byType;
};

int DrawScoreOf(Player& player, int type, int subType)
{
    if (player.IsInvented()) { // by his level, and a little differently in each ranking
        constexpr int kSpread = 23;
        // Level 30 and id 7 in type 10, sub type 1, give 900 / 10 + 77 % 23 = 90 + 8 = 98.
        return player.Level() * player.Level() / 10 + (player.id * (type + subType)) % kSpread;
    }
    // Uses `find` and `contains` instead of `[]`, so asking for a score adds no empty entries to
    // his state.
    const auto& all = std::as_const(player).State<DrawScoresByType>().byType;
    const auto scores = all.find(type);
    return scores != all.end() && scores->second.bySubType.contains(subType) ? scores->second.bySubType.at(subType) : 0;
}

/// The best first; who has no score isn't in it.
ActionParam::List DrawRanking(Realm& realm, int type, int subType)
{
    ActionParam::List rows;
    const auto scoreOf = [=](Player& each) { return DrawScoreOf(each, type, subType); };
    for (const auto& [player, score] : StandingsBy(realm, scoreOf)) {
        // The rank is the place in the list, so equal scores still get different ranks.
        rows.push_back({ { "RankId", static_cast<int>(rows.size()) + 1 }, { "UserId", player->id }, { "TypeId", type },
            { "SubType", subType }, { "Score", score }, { "Name", player->Name() } });
    }
    return rows;
}

ActionParam OwnDrawRank(const ActionParam::List& ranking, const Player& player)
{
    // Stands for no place. MailRankAward searches the bands with it too, so a band reaching up to
    // 9999 would also pay players without a score.
    constexpr int kUnranked = 9999;
    const auto own
        = std::ranges::find(ranking, player.id, [](const ActionParam& row) { return row.Get<int>("UserId"); });
    return own != ranking.end()
        ? *own
        : ActionParam { { "UserId", player.id }, { "RankId", kUnranked }, { "Name", player.Name() } };
}

ActionParam TellDrawRanking(Call& call)
{
    constexpr size_t kListed = 100;
    ActionParam::List rows = DrawRanking(call.realm, call.Int("typeId"), call.Int("subType"));
    // Looked up before the list is cut, so someone in place 250 still learns his rank.
    const ActionParam::List mine { OwnDrawRank(rows, call.Who()) };
    rows.resize(call.Int("onlyMe") > 0 ? 0 : std::min(rows.size(), kListed));
    return { { "onlyMe", call.Int("onlyMe") }, { "rows", rows }, { "mine", mine } };
}

void MailRankAward(Player& player, int type, int subType)
{
    const int rank = OwnDrawRank(DrawRanking(player.realm, type, subType), player).Get<int>("RankId");
    // Both ends of a band belong to it: {4, 10} pays places 4 to 10.
    const auto band = Rules::First<TableEvent16Mail>([&](const DataEvent16Mail& row) {
        return row.TypeId == type && row.Type == subType && row.Rank.at(0) <= rank && rank <= row.Rank.at(1);
    });
    if (band) {
        Mail::Send(player,
            { .title = "活动排名奖励",
                .text = Format("{0}\n你的名次：\n{1}", Activities::NameOf(type), rank),
                .items = Rewards::FromTable({ band->award }) });
    }
}

void SettleFinishedDraws(Player& player)
{
    if (player.IsInvented()) {
        return;
    }
    for (auto& [type, scores] : player.State<DrawScoresByType>().byType) {
        const auto pay = [&] {
            for (const auto& each : scores.bySubType) {
                MailRankAward(player, type, each.first);
            }
        };
        // After run 5 ends with nothing running, the first call mails the awards and returns
        // false, so the scores stay on show. When run 6 begins it returns true without paying
        // again, and they are cleared. If run 6 follows directly, one call does both, paying first
        // because the awards need the old scores.
        if (EntersNextRun(player, type, scores, pay)) {
            scores.bySubType.clear();
        }
    }
}

// --- winners

struct DrawWinners {
    static constexpr auto kSavedAs = "event winners";
    void Keep(Keeper& keep) { keep(notices); }
    ActionParam::List notices; // the oldest first
};

void NoteWinner(Player& player, int type, int subType, int item, int count)
{
    constexpr int kKeptOfEach = 20;
    const auto row = Rules::Find<TableItem>(item);
    if (!row) {
        return;
    }
    const std::string name = ToText(row->itemName_id); // each client reads that text in its own language
    ActionParam::List& notices = player.realm.State<DrawWinners>().notices;
    const auto isOfType = [type](const ActionParam& notice) { return NumberOf(notice, "TypeId") == type; };
    // The limit holds per type, so a busy draw can't push out the winners of another. The first
    // match is the oldest, as new notices go to the end.
    if (std::ranges::count_if(notices, isOfType) >= kKeptOfEach) {
        notices.erase(std::ranges::find_if(notices, isOfType));
    }
    notices.push_back({ { "UserId", player.id }, { "RoleName", player.Name() }, { "ItemName", name },
        { "LastUpdateTime", ServerTime::Now() }, { "TypeId", type }, { "SubType", subType }, { "ItemNum", count } });
}

ActionParam WinnersBoard(Realm& realm)
{
    const ActionParam::List& notices = realm.State<DrawWinners>().notices;
    // Reversed, so the client gets the newest first.
    return { { "noticeList", ActionParam::List(notices.rbegin(), notices.rend()) } };
}

// Fills the board of a new realm with up to 4 * 4 = 16 notices. The two sub types of
// LimitHeroChest share one type and make 8, still below the 20 kept.
void InventWinners(Realm& realm)
{
    constexpr std::pair<int, int> kPrizes[]
        = { { 81131, 2 }, { Animals::PieceItem(Species::Piglet), 5 }, { 80004, 100 }, { 81112, 600 } };
    int winner = 0;
    constexpr std::pair<int, int> kDraws[] = { { EEventType::Zillionaire, 1 }, { EEventType::SpringFestival, 1 },
        { EEventType::LimitHeroChest, 1 }, { EEventType::LimitHeroChest, 2 } };
    for (const auto& [type, subType] : kDraws) {
        for (const auto& [item, count] : kPrizes) {
            NoteWinner(Presence::Somebody(realm, ++winner), type, subType, item, count);
        }
    }
}

}

void EventBoards::AddScore(Player& player, int type, int subType, int points)
{
    if (Activities::Running(player, type)) {
        // The entry is created before settling, so that its run is noted there. Points added to an
        // entry without a run would be cleared by the next settling.
        DrawScores& scores = player.State<DrawScoresByType>().byType[type];
        SettleFinishedDraws(player);
        scores.bySubType[subType] += points;
    }
}

void EventBoards::Announce(Player& player, int type, int subType, int item, int count)
{
    NoteWinner(player, type, subType, item, count);
    player.realm.PushToAll(5041, WinnersBoard(player.realm));
}

void AddEventBoardAnswers(Answers& answers)
{
    answers.Add(5036, TellDrawRanking);
    answers.onNewRealm += InventWinners;
    answers.onTell += [](Player& player) { player.Push(5041, WinnersBoard(player.realm)); };
    answers.onNewDay += SettleFinishedDraws;
}
