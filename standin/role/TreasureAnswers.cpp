/*
 * Lets a player refine, temper, star and activate his treasures, and raise and wear the skills
 * that rest on them. TreasureCase holds both: treasures by type with copies, level, star and
 * progress, and skills by type with a level. WorkOnTreasure passes a treasure to the step asked
 * for and then pushes the whole list; RaiseSkill reads the treasures' levels but doesn't change
 * them. Worn skills are kept apart, in the player's "activeSkills".
 */
#include "families/TreasureAnswers.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/role/TreasureCase.h"
#include "tables/role/TreasureTables.h"
#include "tables/room/ItemTables.h"
#include "util/text/ServerText.h"

#include <set>

// Two skills read like "3,1;5,2;": type, level and a closing semicolon each.
std::string TreasureCase::SkillText() const
{
    std::string text;
    for (const auto& [type, level] : skills) {
        text += Format("{0},{1};", type, level);
    }
    return text;
}

namespace {

constexpr int kFullProgress = 10000;

void PushTreasures(Player& player)
{
    ActionParam::List records;
    for (const auto& [type, held] : player.State<TreasureCase>().treasures) {
        records.push_back({ { "weaponID", type }, { "level", held.level }, { "star", held.star },
            { "progress", held.progress }, { "count", held.count } });
    }
    player.Push(2776, { { "Children_1", records } });
}

Maybe<const DataTreasureLevel> TreasureLevelRow(int type, int level)
{
    return Rules::First<TableTreasureLevel>([=](const auto& row) { return row.typeId == type && row.level == level; });
}

Maybe<const DataTreasureSkill> TreasureSkillRow(int type, int level)
{
    return Rules::First<TableTreasureSkill>([=](const auto& row) { return row.typeId == type && row.level == level; });
}

// Takes the first row of the type; a type without rows is refused.
int StartLevel(int type)
{
    return Need(Rules::First<TableTreasureLevel>([=](const auto& row) { return row.typeId == type; })).activeLevel;
}

/// The row of its star; refuses when its level allows no further one.
const DataTreasureStar& GrowingStar(int type, const TreasureCase::Held& held)
{
    // The star's row holds the costs of leaving that star, so it has to be read before the star
    // rises.
    Require(held.star < Need(TreasureLevelRow(type, held.level)).maxStar);
    return Need(
        Rules::First<TableTreasureStar>([&](const auto& row) { return row.typeId == type && row.star == held.star; }));
}

void Refine(Player& player, int type, TreasureCase::Held& held)
{
    constexpr int kRefiningStone = 76001;
    const DataTreasureLevel& row = Need(TreasureLevelRow(type, held.level));
    // A row without a cost in stones allows no refining. The copies are checked before the stones
    // are taken, so too few of them cost him nothing.
    Require(row.otherCost > 0 && held.count >= row.costSelfCount);
    Rewards::Take(player, { { kRefiningStone, row.otherCost } });
    held.count -= row.costSelfCount;
    ++held.level;
}

/// "1,2,1;3200": how many times each try counted, and the progress of all. Tries that a full bar makes needless are
/// free.
std::string Temper(Player& player, int type, TreasureCase::Held& held, int tries)
{
    constexpr int kFirstMaterial = 75001, kMostTries = 5, kStep = 800;
    const Ints& costs = GrowingStar(type, held).upProgressCost;
    // The first positive cost decides both material and price: { 0, 3, 0 } means 3 pieces of 75002
    // for a try.
    const auto cost = std::ranges::find_if(costs, [](int each) { return each > 0; });
    Require(tries >= 1 && tries <= kMostTries && held.progress < kFullProgress && cost != costs.end());
    const int material = kFirstMaterial + static_cast<int>(cost - costs.begin()), before = held.progress;
    // He must hold enough for all the tries asked for, though he pays below for those made: five
    // at 3 pieces need 15, but a bar filled by the second takes 6.
    Require(Rewards::Has(player, { { material, *cost * tries } }));
    std::vector<std::string> rates;
    while (std::ssize(rates) < tries && held.progress < kFullProgress) {
        // The draw gives an index from 0 to 2, hence a rate of 1, 2 or 3 with chances of 75, 20
        // and 5 percent.
        const int rate = static_cast<int>(player.realm.DrawByWeight({ 75, 20, 5 })) + 1;
        // A rate of 2 adds 1600, but the bar stops at full: from 9000 it goes to 10000, and the
        // answer reports a gain of 1000.
        held.progress = std::min(held.progress + rate * kStep, kFullProgress);
        rates.push_back(ToText(rate));
    }
    Rewards::Take(player, { { material, *cost * static_cast<int>(rates.size()) } });
    return Format("{0};{1}", Text::Join(rates, ","), held.progress - before);
}

ActionParam WorkOnTreasure(Call& call)
{
    enum { kRefine = 1, kTemper, kStar, kActivate };
    constexpr int kStarStone = 77001;
    Player& player = call.Who();
    const int type = call.Int("weaponID"), work = call.Int("type");
    auto& treasures = player.State<TreasureCase>().treasures;
    // Must come before the lookup with [], which would otherwise create an empty treasure of this
    // type.
    Require(treasures.contains(type));
    TreasureCase::Held& held = treasures[type];
    std::string extra;
    if (work == kRefine) {
        Refine(player, type, held);
    } else if (work == kTemper) {
        extra = Temper(player, type, held, call.Int("count"));
    } else if (work == kStar) {
        // A star needs a full bar, and the bar starts again at 0 afterwards. GrowingStar refuses
        // when the treasure's level allows no further star.
        Require(held.progress >= kFullProgress);
        Rewards::Take(player, { { kStarStone, GrowingStar(type, held).upStarCost } });
        ++held.star;
        held.progress = 0;
    } else {
        // Activation uses up one copy and works once, since the level is then no longer below 1.
        Require(work == kActivate && held.level < 1 && held.count > 0);
        held.level = StartLevel(type);
        --held.count;
    }
    PushTreasures(player);
    return { { "type", work }, { "weaponID", type }, { "extraParam", extra } };
}

ActionParam RaiseSkill(Call& call)
{
    constexpr int kActivate = 1;
    Player& player = call.Who();
    TreasureCase& owned = player.State<TreasureCase>();
    // Level 0 stands for a skill that he doesn't have; contains keeps [] from adding it to the
    // map.
    const int type = call.Int("skillID"), level = owned.skills.contains(type) ? owned.skills[type] : 0;
    const auto& skill = Need(Rules::First<TableTreasureSkill>([=](const auto& row) { return row.typeId == type; }));
    Require((level == 0) == (call.Int("type") == kActivate) && !skill.weaponList.empty());
    // Each treasure of the skill must be above the skill's present level: going from 2 to 3 needs
    // them at 3 or more, and a new skill needs them activated.
    Require(std::ranges::all_of(skill.weaponList,
        [&](int each) { return owned.treasures.contains(each) && owned.treasures[each].level > level; }));
    if (level > 0) {
        const int cost = Need(TreasureSkillRow(type, level)).cost;
        // The cost stands in the row of the present level; a row without one ends the raising.
        Require(cost > 0);
        Rewards::Take(player, Rewards::FromTable({ { Rewards::kGold, cost } }));
    }
    // A new skill begins at the lowest start level among its treasures: with starts of 2 and 3 it
    // begins at 2.
    owned.skills[type] = level > 0 ? level + 1 : StartLevel(std::ranges::min(skill.weaponList, {}, StartLevel));
    return { { "skillStr", owned.SkillText() } };
}

ActionParam WearSkills(Call& call)
{
    constexpr int kSlotLevels = 20168;
    Player& player = call.Who();
    const auto& skills = player.State<TreasureCase>().skills;
    std::set<int> types;
    ActionParam::List worn;
    for (const int id : ServerText::Numbers(call.Text("skillStr"))) {
        const auto& row = Need(Rules::Find<TableTreasureSkill>(id));
        // The number already accepted is the index of the next slot, and its setting is the player
        // level that opens it. A setting of 0 keeps the slot closed, and the set refuses a second
        // skill of the same type.
        const int opensAt = Rules::Setting(kSlotLevels, worn.size());
        Require(opensAt > 0 && player.Level() >= opensAt && types.insert(row.typeId).second);
        // An id names one level of a skill, so it has to be the level that he has reached.
        Require(skills.contains(row.typeId) && skills.at(row.typeId) == row.level);
        worn.push_back({ { "id", id } });
    }
    // Stored only when the whole list has passed, so a refused call leaves the worn skills as they
    // were.
    player.Records("activeSkills") = worn;
    player.Push(2638, { { "Children_1", worn } });
    return {};
}

/// The first so many skills with all their treasures.
void GiveSkills(Player& player, int count, int level, int star, int copies)
{
    TreasureCase& owned = player.State<TreasureCase>();
    for (const DataTreasureSkill& skill : Rules::Rows<TableTreasureSkill>()) {
        // The limit counts the skills that he owns already, too. Their treasures get one level
        // more than the skill, which is what RaiseSkill asks for.
        if (skill.level == level && std::ssize(owned.skills) < count) {
            owned.skills[skill.typeId] = level;
            for (const int type : skill.weaponList) {
                owned.treasures[type] = { .count = copies, .level = level + 1, .star = star };
            }
        }
    }
}

/// Two skills that he can raise, and the treasures of a third, still to be activated.
void GiveVeteransTreasures(Player& player)
{
    constexpr int kCopies = 6;
    GiveSkills(player, 2, 2, 1, kCopies);
    TreasureCase& owned = player.State<TreasureCase>();
    // Has to follow GiveSkills, because it looks for the first type that he doesn't own yet.
    if (const auto third
        = Rules::First<TableTreasureSkill>([&](const auto& row) { return !owned.skills.contains(row.typeId); })) {
        for (const int type : third->weaponList) {
            owned.treasures[type].count = kCopies;
        }
    }
}

}

void AddTreasureAnswers(Answers& answers)
{
    answers.Add(2774, WorkOnTreasure);
    answers.Add(2775, RaiseSkill);
    answers.Add(2637, WearSkills);
    // A type has a row for each level, so the same handler may be set several times, which changes
    // nothing.
    for (const DataTreasureLevel& row : Rules::Rows<TableTreasureLevel>()) {
        answers.goodsOfItem[row.typeId] = { [](Player& player, const DataItem& item, int amount) {
            player.State<TreasureCase>().treasures[static_cast<int>(item.id)].count += amount;
            PushTreasures(player);
        } };
    }
    answers.onSnapshot += [](Player& player, ActionParam& snapshot) {
        snapshot.Set("treasureSkillStr", player.State<TreasureCase>().SkillText());
    };
    answers.onTell += [](Player& player) {
        PushTreasures(player);
        player.Push(2775, { { "skillStr", player.State<TreasureCase>().SkillText() } });
        player.Push(2638, { { "Children_1", player.List("activeSkills") } });
    };
    answers.onVeteran += GiveVeteransTreasures;
    answers.onInvented += [](Player& player) {
        // One skill for 15 levels: level 45 gives three skills of level 3 with treasures at level
        // 4, star 1 and no spare copies. Below level 15 the count is 0 and nothing is given.
        constexpr int kLevelsForOne = 15;
        const int grade = player.Level() / kLevelsForOne;
        GiveSkills(player, grade, grade, grade / 2, 0);
    };
}
