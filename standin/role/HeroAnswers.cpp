/*
 * Keeps a hero's talents, outfits, titles and head frames as named values and record lists of the
 * player, and answers the calls that change them. AddTitle and AddHeadFrame tell the client
 * themselves, while AddOutfit and WearOutfit only store, so ChangeClothes and FitClothesToSex push
 * the clothes afterwards. Levels, won duels and treasure hunts lead to AwardTitles through their
 * deeds. The day's turn takes away titles whose time is over.
 */
#include "families/HeroAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/role/HeadFrames.h"
#include "standin/role/Titles.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "tables/room/ItemTables.h"

// The hero's things are values of the login snapshot.
namespace {

constexpr int kTalentCoin = 78001;

// --- talents

ActionParam Study(Call& call)
{
    Player& player = call.Who();
    const auto stages = Rules::Rows<TableRoleTalent>();
    // The step counts what is already paid in this stage, so it is also the index of the next
    // cost.
    int stage = player.Int("leadStage"), step = player.Int("leadStep");
    Require(stage >= 1 && stage <= std::ssize(stages));
    const Ints& costs = stages[static_cast<size_t>(stage - 1)].costList;
    Require(step < std::ssize(costs));
    Rewards::Take(player, { { kTalentCoin, costs[static_cast<size_t>(step)] } });
    // The last step of a stage opens the next one: with five costs, paying step 4 makes 5, which
    // becomes step 0 of the following stage. In the last stage the 5 stays, and the check above
    // then refuses further study.
    if (++step == std::ssize(costs) && stage < std::ssize(stages)) {
        ++stage;
        step = 0;
    }
    player.SetAll({ { "leadStage", stage }, { "leadStep", step } });
    player.Push(2631, { { "stage", stage }, { "step", step } });
    return {};
}

// --- clothes

int SexOf(const Player& player) { return player.Int("sex") == 1 ? 1 : 0; }

/// Those cut for his sex: the client adds up the bonuses of all that it is told of.
ActionParam::List FittingClothes(const Player& player)
{
    ActionParam::List clothes = player.List("clothes");
    std::erase_if(clothes, [sex = SexOf(player)](const ActionParam& held) {
        // An id that the table doesn't know is left out as well.
        const auto row = Rules::Find<TableRoleClothes>(NumberOf(held, "id"));
        return !row || row->sexType != sex;
    });
    return clothes;
}

void PushClothes(Player& player)
{
    player.Push(2633, { { "worn", player.Int("leadClothesId") }, { "owned", FittingClothes(player) } });
}

/// An outfit is owned for both sexes.
void AddOutfit(Player& player, int group)
{
    for (const DataRoleClothes& row : Rules::Rows<TableRoleClothes>()) {
        // Ids that he holds are skipped, so adding an outfit again is harmless; WearOutfit relies
        // on that.
        if (const auto id = static_cast<int>(row.id); row.group == group && !player.Record("clothes", "id", id)) {
            player.Records("clothes").push_back({ { "id", id } });
        }
    }
}

void WearOutfit(Player& player, int group)
{
    // When the group has nothing for his sex, what he wears stays as it is.
    if (const auto row = Rules::First<TableRoleClothes>(
            [=, sex = SexOf(player)](const auto& each) { return each.group == group && each.sexType == sex; })) {
        AddOutfit(player, group);
        player.Set("leadClothesId", static_cast<int>(row->id));
    }
}

ActionParam ChangeClothes(Call& call)
{
    constexpr int kWear = 1;
    Player& player = call.Who();
    const auto& row = Need(Rules::Find<TableRoleClothes>(call.Int("param")));
    const bool wears = call.Int("type") == kWear;
    // To wear a piece he must own it, and to buy it he must not, so nobody pays twice for the same
    // one. Buying doesn't put it on.
    Require(wears == (player.Record("clothes", "id", call.Int("param")) != nullptr));
    if (wears) {
        WearOutfit(player, row.group);
    } else {
        Rewards::Take(player, { { row.itemId, 1 } });
        AddOutfit(player, row.group);
    }
    PushClothes(player);
    return {};
}

// Runs once 2081 is answered, when the new sex is already stored. The worn id belongs to one sex,
// but its group leads WearOutfit to the counterpart.
void FitClothesToSex(Call& call)
{
    if (const auto worn = Rules::Find<TableRoleClothes>(call.Who().Int("leadClothesId"))) {
        WearOutfit(call.Who(), worn->group);
        PushClothes(call.Who());
    }
}

// --- titles

void PushTitles(Player& player) { player.Push(6015, { { "Children_1", player.List("titles") } }); }

/// One that he has begins its time anew.
void AddTitle(Player& player, const DataTitle& title)
{
    const auto id = static_cast<int>(title.ID);
    ActionParam::List& titles = player.Records("titles");
    // The old record goes first, so an id stands once in the list and the newest title is the
    // last.
    std::erase_if(titles, [=](const ActionParam& held) { return NumberOf(held, "id") == id; });
    // The duration counts days and ends at the start of a day: 7 days begun on day 100 end as day
    // 107 starts. An end of 0 stands for a title that lasts.
    titles.push_back({ { "id", id },
        { "endTime", title.Duration > 0 ? ServerTime::StartOf(ServerTime::Today() + title.Duration).Ticks() : 0 } });
    PushTitles(player);
}

void ExpireTitles(Player& player)
{
    const auto endOf = [](const ActionParam& held) { return DateTime(held.Get<int64_t>("endTime")); };
    ActionParam::List& titles = player.Records("titles");
    const auto ended = std::erase_if(
        titles, [&](const ActionParam& held) { return endOf(held) != DateTime() && endOf(held) <= ServerTime::Now(); });
    // The titles that remain have their ends passed through NotLater with their full length in
    // seconds, at 86400 a day, or 0 when the table has no such title.
    for (ActionParam& held : titles) {
        const auto row = Rules::Find<TableTitle>(NumberOf(held, "id"));
        held.Set("endTime", ServerTime::NotLater(endOf(held), row ? row->Duration * 86400.0 : 0).Ticks());
    }
    if (ended == 0) {
        return;
    }
    PushTitles(player);
    // The worn title may be among those just erased; then it has to come off, too.
    if (!player.Record("titles", "id", player.Int("leadTitleId"))) {
        player.Set("leadTitleId", 0);
        player.Push(6014, { { "worn", 0 } });
    }
}

ActionParam WearTitle(Call& call)
{
    constexpr int kWear = 1;
    Player& player = call.Who();
    // He must own the title that the call names even when he takes one off. A type other than
    // kWear clears whichever he wears.
    Require(player.Record("titles", "id", call.Int("titleId")));
    player.Set("leadTitleId", call.Int("type") == kWear ? call.Int("titleId") : 0);
    return { { "worn", player.Int("leadTitleId") } };
}

void GiveTitle(Player& player, const DataItem& item, int)
{
    // An item that no title names does nothing. The amount is ignored, since a title is held once.
    if (const auto title
        = Rules::First<TableTitle>([&](const auto& row) { return row.TitleItem == static_cast<int>(item.id); })) {
        AddTitle(player, *title);
    }
}

// --- head frames

/// Those of his league and of the ones below, which he may have come to without a duel: the first is everybody's.
void AddFramesOfGrades(Player& player)
{
    for (const DataChampionConfig& grade : Rules::Rows<TableChampionConfig>()) {
        // A grade of 0 counts as 1. Repeating this at each login adds nothing twice, because
        // AddHeadFrame refuses a frame that he holds.
        if (static_cast<int>(grade.id) <= std::max(player.Int("grade_id"), 1)) {
            AddHeadFrame(player, grade.reward_head_frame, false);
        }
    }
}

void BeginHero(Player& player)
{
    constexpr int kFirstCoins = 30;
    // Study refuses a stage below 1, so a new player has to begin with this.
    player.Set("leadStage", 1);
    player.Add("talentCoin", kFirstCoins);
    WearOutfit(player, 1);
    AddHeadFrame(player, player.Frame(), false);
}

// Level and id decide everything, so no dice are needed: level 35 and id 7 make stage 3, step 2
// and outfit 4.
void GrowInventedHero(Player& player)
{
    constexpr int kLevelsForStage = 10, kOutfits = 4;
    player.SetAll({ { "leadStage", player.Level() / kLevelsForStage }, { "leadStep", player.id % 5 } });
    WearOutfit(player, player.id % kOutfits + 1);
    AwardTitles(player);
    // AddTitle appends, so the last one is the title given most recently.
    if (const auto& titles = player.List("titles"); !titles.empty()) {
        player.Set("leadTitleId", NumberOf(titles.back(), "id"));
    }
}

}

/// A title's mission is a kind and a target: 1 the player's level, 2 duels won, 3 treasure hunts.
void AwardTitles(Player& player)
{
    // The larger of the two counts is taken, not their sum, as a ranked win may stand in both.
    const int64_t won = std::max<int64_t>(player.Total(Deeds::kDuelWon), player.State<DuelRecord>().rankedWins);
    const int64_t reached[] = { player.Level(), won, player.Total(Deeds::kTreasureHunted) };
    // A mission of { 2, 50 } looks at reached[1], the duels won, and is done from 50 on. One with
    // fewer than two numbers or with a kind outside the array counts as not done.
    const auto isDone = [&](const Ints& mission) {
        return mission.size() > 1 && mission[0] >= 1 && mission[0] <= std::ssize(reached)
            && reached[mission[0] - 1] >= mission[1];
    };
    for (const DataTitle& title : Rules::Rows<TableTitle>()) {
        // One finished mission is enough. A title that he holds is skipped, because AddTitle would
        // start its time again.
        if (std::ranges::any_of(title.Mission, isDone) && !player.Record("titles", "id", static_cast<int>(title.ID))) {
            AddTitle(player, title);
        }
    }
}

bool AddHeadFrame(Player& player, int id, bool announced)
{
    if (!Rules::Find<TableHeadFrame>(id) || player.Record("headFrames", "id", id)) {
        return false;
    }
    const ActionParam frame { { "id", id }, { "getTime", ServerTime::Now().Ticks() } };
    player.Records("headFrames").push_back(frame);
    // This push carries the new frame alone; the one in onTell carries the whole list.
    player.Push(2066, { { "Children_1", ActionParam::List { frame } }, { "show_gain", announced ? 1 : 0 } });
    return true;
}

void AddHeroAnswers(Answers& answers)
{
    constexpr int kHeadFrame = 11, kTitle = 124, kCoinsForLevel = 40;
    answers.Add(2630, Study);
    answers.Add(2634, ChangeClothes);
    answers.Add(6014, WearTitle);
    answers.onAnswered[2081] += FitClothesToSex;

    answers.goodsOfItem[kTalentCoin] = Rewards::Currency("talentCoin", 1030);
    answers.goodsOfType[kTitle] = { GiveTitle };
    answers.goodsOfType[kHeadFrame]
        = { [](Player& player, const DataItem& item, int) { AddHeadFrame(player, item.itemId, true); } };
    // Several levels gained at once are paid together: three make 120 coins.
    answers.OnDeed(Deeds::kLevelGained) +=
        [](Player& player, int times, int) { Rewards::Give(player, { { kTalentCoin, kCoinsForLevel * times } }); };
    for (const Deed deed : { Deeds::kLevelGained, Deeds::kDuelWon, Deeds::kTreasureHunted }) {
        answers.OnDeed(deed) += [](Player& player, int, int) { AwardTitles(player); };
    }

    answers.onSnapshot +=
        [](Player& player, ActionParam& snapshot) { snapshot.Set("clothes", FittingClothes(player)); };
    answers.onLogin += AddFramesOfGrades;
    answers.onTell += [](Player& player) {
        player.Push(2066, { { "Children_1", player.List("headFrames") } });
        player.Push(2631, { { "stage", player.Int("leadStage") }, { "step", player.Int("leadStep") } });
        player.Push(6014, { { "worn", player.Int("leadTitleId") } });
        PushTitles(player);
        PushClothes(player);
    };
    answers.onNewDay += ExpireTitles;
    answers.onNewPlayer += BeginHero;
    answers.onInvented += GrowInventedHero;
    // The second outfit is owned but not put on: AddOutfit leaves the worn one alone.
    answers.onVeteran += [](Player& player) {
        constexpr int kLeafFrame = 1002;
        player.SetAll({ { "leadStage", 2 }, { "leadStep", 3 } });
        AddOutfit(player, 2);
        AddHeadFrame(player, kLeafFrame, false);
    };
}
