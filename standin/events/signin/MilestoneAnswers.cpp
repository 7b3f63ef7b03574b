/*
 * Gives one-time rewards for two things: league grades reached within 60 days of an account's
 * start, and numbers of units recruited by quality. HubMilestones remembers what was taken, so
 * that claims by the client, the mail at the end of the term and the setup of a veteran don't pay
 * the same row twice. Recruit counts grow through the deed of gaining an item, and are compared
 * with what the player owns.
 */
#include "families/MilestoneAnswers.h"
#include "features/shops/stores/ShopPrices.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/room/Units.h"
#include "standin/social/chat/Mail.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "tables/shops/ChestTables.h"

namespace {

// Compared directly with the quality and itemColor of the tables; what lies above kSSR is counted
// as kSSR.
enum Quality { kR = 3, kSR, kSSR };

struct HubMilestones {
    static constexpr auto kSavedAs = "hubMilestones";
    void Keep(Keeper& keep) { keep(grades, recruitAwards, recruited, gradesSettled); }
    std::set<int> grades, recruitAwards; // taken
    std::map<int, int> recruited; // by quality
    bool gradesSettled = false;
};

// --- grades reached in an account's first two months

DateTime RisingStarEnd(const Player& player)
{
    constexpr int kDays = 60;
    // Today and the day of life grow together, so the end stays fixed. On server day 100 and day
    // 10 of a life it is the start of day 100 - 10 + 1 + 60 = 151, and a day later 101 - 11 + 1 +
    // 60 is the same.
    return ServerTime::StartOf(ServerTime::Today() - player.DayOfLife() + 1 + kDays);
}

ActionParam GradeAwards(const Player& player)
{
    ActionParam::List awards;
    for (const DataGradeEvent& row : Rules::Rows<TableGradeEvent>()) {
        const auto id = static_cast<int>(row.id);
        awards.push_back({ { "id", id }, { "state", player.State<HubMilestones>().grades.contains(id) ? 1 : 0 } });
    }
    return { { "Children_1", awards }, { "endTime", RisingStarEnd(player).Ticks() } };
}

ActionParam TakeGradeAward(Call& call)
{
    Player& player = call.Who();
    const DataGradeEvent& row = Need(Rules::Find<TableGradeEvent>(call.Int("id")));
    // A claim goes by the present score, while the mail at the end also regards the best one. The
    // insert comes last, so that a refused claim marks nothing.
    Require(ServerTime::Now() < RisingStarEnd(player) && DuelRecord::GradeOf(player.Int("score_normal")) >= row.group_id
        && player.State<HubMilestones>().grades.insert(call.Int("id")).second);
    Rewards::Present(call, Rewards::FromTable(row.awardList));
    return GradeAwards(player);
}

void SettleGrades(Player& player)
{
    HubMilestones& state = player.State<HubMilestones>();
    // The exchange is reached only once the term is over, so the first pass after it sets the flag
    // and later ones stop here.
    if (player.IsInvented() || ServerTime::Now() < RisingStarEnd(player) || std::exchange(state.gradesSettled, true)) {
        return;
    }
    Rewards::Items untaken;
    // A season's end may have taken the league that he had reached.
    const int best = std::max(player.State<DuelRecord>().bestScore, player.Int("score_normal"));
    for (const DataGradeEvent& row : Rules::Rows<TableGradeEvent>()) {
        if (DuelRecord::GradeOf(best) >= row.group_id && state.grades.insert(static_cast<int>(row.id)).second) {
            Rewards::Add(untaken, Rewards::FromTable(row.awardList));
        }
    }
    Mail::SendUntaken(player, "排位新星", untaken);
}

// --- units recruited

template <class Table> int64_t OwnedOf(const Player& player, std::string_view units, int quality)
{
    return std::ranges::count_if(player.List(units), [=](const ActionParam& unit) {
        const auto row = Rules::Find<Table>(NumberOf(unit, "typeId"));
        return row && std::min<int>(row->quality, kSSR) == quality;
    });
}

/// All that he has, or has ever got: also what came before the event, and one kind several times.
int Recruited(const Player& player, int quality)
{
    const int64_t owned = OwnedOf<TableAnimals>(player, Units::kAnimals, quality)
        + OwnedOf<TableBoards>(player, Units::kBoards, quality);
    const auto& gained = player.State<HubMilestones>().recruited;
    // The larger of the two and not their sum, as they overlap. With 4 owned and 6 recruited, two
    // of them repeats, it gives 6; with 5 owned and 2 recruited since the event began, 5.
    return std::max(static_cast<int>(owned), gained.contains(quality) ? gained.at(quality) : 0);
}

ActionParam RecruitAwards(Player& player)
{
    HubMilestones& state = player.State<HubMilestones>();
    std::string taken;
    // Counts on the rows' ids running from 1 without gaps. With awards 1 and 3 of three taken, the
    // text is 1,0,1.
    for (int id = 1; id <= std::ssize(Rules::Rows<TableTotalChest>()); ++id) {
        taken += Format("{0}{1}", id > 1 ? "," : "", state.recruitAwards.contains(id) ? 1 : 0);
    }
    return { { "sum_chest_r", Recruited(player, kR) }, { "sum_chest_sr", Recruited(player, kSR) },
        { "sum_chest_ssr", Recruited(player, kSSR) }, { "sum_chest_str", taken } };
}

bool HasRecruited(const Player& player, const DataTotalChest& row)
{
    return Recruited(player, kR) >= row.request_r && Recruited(player, kSR) >= row.request_sr
        && Recruited(player, kSSR) >= row.request_ssr;
}

ActionParam TakeRecruitAward(Call& call)
{
    HubMilestones& state = call.Who().State<HubMilestones>();
    const DataTotalChest& row = Need(Rules::Find<TableTotalChest>(call.Int("index")));
    Require(HasRecruited(call.Who(), row) && state.recruitAwards.insert(call.Int("index")).second);
    Rewards::Present(call, Rewards::FromTable(row.awardList));
    return RecruitAwards(call.Who());
}

void CountRecruits(Player& player, int count, int itemId)
{
    constexpr int kAnimal = 2, kBoard = 3; // types of items
    const auto item = Rules::Find<TableItem>(itemId);
    // Only whole units add to recruited. Pieces just cause a push, because they can raise the
    // number owned.
    const bool whole = item && (item->itemtype == kBoard || item->itemtype == kAnimal);
    if (whole && item->itemColor >= kR) {
        player.State<HubMilestones>().recruited[std::min<int>(item->itemColor, kSSR)] += count;
    }
    if (player.IsOnline()
        && (whole || (item && EShopItemType::IsPieces(item->itemtype)))) { // which may just have made a new one
        // The numbers are worked out when the callback runs, not here; the player is held by
        // reference and must still exist then.
        player.realm.After(0, [&player] { player.Push(2135, RecruitAwards(player)); });
    }
}

/// His score comes later than this.
void TakeAsVeteran(Player& player)
{
    HubMilestones& state = player.State<HubMilestones>();
    // Has to be set before recruitAwards below, whose test reads it.
    state.recruited = { { kR, 9 }, { kSR, 4 }, { kSSR, 1 } };
    // With the term over, SettleGrades has nothing left to mail him; otherwise it still does its
    // work at the end.
    state.gradesSettled = ServerTime::Now() >= RisingStarEnd(player);
    state.grades = Veteran::Taken<TableGradeEvent>(
        [&](const DataGradeEvent& row) { return row.group_id <= player.Int("grade_id"); });
    state.recruitAwards
        = Veteran::Taken<TableTotalChest>([&](const DataTotalChest& row) { return HasRecruited(player, row); });
}

}

void AddMilestoneAnswers(Answers& answers)
{
    answers.Add(2200, TakeGradeAward);
    answers.Add(2135, TakeRecruitAward);
    answers.Accept({ 2201, 2067 }); // this server has no offers for levels and no awards for diamonds spent
    answers.OnDeed(Deeds::kGained) += CountRecruits;
    answers.onTell += [](Player& player) {
        player.Push(2200, GradeAwards(player));
        player.Push(2135, RecruitAwards(player));
    };
    answers.onNewDay += SettleGrades;
    answers.onVeteran += TakeAsVeteran;
}
