/*
 * Builds the formations of computer opponents for matches and for the rescue map. A match starts
 * from a newcomer's template or one chosen by score, adjusts levels, deals stars, adds treasure
 * skills and beasts in three game modes, strengthens lions and returns text. The rescue map picks,
 * levels and stars its formation from a seed and returns the object. Both paths also leave the
 * chosen ability in GameConfige statics, so a later call replaces what an earlier one set.
 */
#include "tables/battle/AIFormationTables.h"
#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerScores.h"
#include "features/BeastInfo.h"
#include "net/requests/ProfileRequests.h"
#include "services/StandardAssisstant.h"
#include "settings/Animals.h"
#include "settings/GameConfige.h"
#include "settings/UnitSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/battle/AITreasureTables.h"
#include "tables/battle/OpponentStars.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "util/LogManager.h"
#include "util/Random.h"
#include "util/SeededRandom.h"
#include "util/room/FormationJson.h"
#include "util/room/FormationRules.h"

TableAIDataCaculator& TableAIDataCaculator::Instance() { return Singleton<TableAIDataCaculator>::Instance(); }

TableAIGuild& TableAIGuild::Instance() { return Singleton<TableAIGuild>::Instance(); }

TablePvPAI& TablePvPAI::Instance() { return Singleton<TablePvPAI>::Instance(); }

TableNewbeePVPRobot& TableNewbeePVPRobot::Instance() { return Singleton<TableNewbeePVPRobot>::Instance(); }

namespace {

using Draw = OpponentStars::Draw;

// Gives Util::RandomRange the shape of Draw, so that Pick and OpponentStars work alike with it and
// with the rescue map's seeded generator.
int PlainDraw(int min, int max) { return Util::RandomRange(min, max); }

// Checks the whole list, so its order doesn't matter: levels 3, 8 and 15 with level 8 give 2.
int CountUpTo(std::span<const int32_t> levels, int level)
{
    return static_cast<int>(std::ranges::count_if(levels, [=](int32_t needed) { return needed <= level; }));
}

void AddTreasureSkills(FormationData& formation, int enemyLevel)
{
    const bool isArcade = GameConfige::_gameType == GameType::Arcade;
    size_t slots = CountUpTo(GameDefines::TreasureUnlockArr, enemyLevel);
    // Both groups share the slots, and the passive one goes first. With 3 slots and 2 passive
    // skills drawn, at most 1 active skill is kept.
    for (const bool active : { false, true }) {
        if (slots == 0) {
            return;
        }
        Ints skills = TableTreasureSkillForAI::Instance().GetSkillIDList(
            PlayerScores::Instance().Score_normal, active, isArcade);
        // Cutting the list to the free slots also keeps the unsigned subtraction below from
        // wrapping around.
        skills.resize(std::min(skills.size(), slots));
        slots -= skills.size();
        StandardAssisstant::CopyTo(skills, formation.treasureSkillList);
    }
}

void AddBeasts(FormationData& formation, int enemyLevel)
{
    constexpr uint32_t kBeastFunction = 20004;
    const auto function = TableUnlockLevel::Instance().GetData(kBeastFunction);
    const auto row = TableBeastForAI::Instance().GetDataBySocre(PlayerScores::Instance().Score_normal);
    if (!function || function->unlockParam > enemyLevel || !row) {
        return;
    }
    const std::span<const int32_t> slotLevels = GameDefines::BeastUnLockParam;
    // The first slot comes with the function itself, so the first entry is passed over and 1 is
    // added: for 10, 20, 30 and level 20 that makes 2 slots. The min keeps subspan valid when the
    // list is empty.
    const int slots = 1 + CountUpTo(slotLevels.subspan(std::min<size_t>(1, slotLevels.size())), enemyLevel);
    // A copy, because each drawn entry is erased below so that it can't fill a second slot, and
    // the table row must stay whole.
    IntLists pool = row->beastRateList;
    formation.beastSkillDic.Clear();
    for (int slot = 1; slot <= slots; ++slot) {
        const Ints drawn = TableBeastForAI::GetWeightNumber(pool);
        if (drawn[0] == 0) {
            continue; // none left
        }
        pool.erase(std::ranges::find(pool, drawn));
        auto beast = MakePtr<BeastInfo>();
        beast->typeId = drawn[0];
        // The upper bound of RandomRange is exclusive, hence the + 1 that lets maxLevel itself be
        // drawn.
        beast->level = Util::RandomRange(row->minLevel, row->maxLevel + 1);
        beast->star = TableBeastForAI::GetWeightNumber(row->starRateList)[0];
        beast->battleStatus = 1;
        beast->battleSubId = slot;
        formation.beastSkillDic.Set(slot, beast);
    }
}

/// Experienced players meet the lion in its starred form. A star that has no row would count for nothing.
void StrengthenLions(FormationData& formation)
{
    constexpr int kExperienced = 15; // battles
    const int mostStars = std::min(15, static_cast<int>(TableStarPower::Instance().Count()));
    if (PlayerScores::Instance().SumBattleTimesFromBeginning() < kExperienced) {
        return;
    }
    for (const auto& [position, actor] : formation.actorsDic) {
        if (Animals::Of(actor->typeId) == Species::Lion) {
            actor->typeId = Animals::HeroType(Species::Lion);
            // Three stars on top of those already dealt, up to the cap: with at least 15 rows, 10
            // becomes 13 and 14 becomes 15.
            actor->star = std::min(mostStars, actor->star + 3);
        }
    }
}

/// One of the fitting formations; when none fits, any.
Maybe<const DataPvPAI> Pick(const Ints& fitting, const Draw& draw)
{
    const TablePvPAI& table = TablePvPAI::Instance();
    // The fitting values are row ids and go through GetData, while the fallback below indexes the
    // rows by position.
    if (!fitting.empty()) {
        return table.GetData(static_cast<uint32_t>(fitting[draw(0, static_cast<int>(fitting.size()))]));
    }
    return table.Count() == 0 ? nullptr : &table.Values()[draw(0, static_cast<int>(table.Count()))];
}

/// A beginner's first ranked duels have opponents of their own; the others fit the player's score.
std::string MatchTemplate()
{
    if (GameConfige::_gameType == GameType::Rank) {
        if (const auto robot = TableNewbeePVPRobot::Instance().TryGetData()) {
            // Reports the type as used; TryGetData passes over types that stand in
            // NewbeeRobotFormationUsedList.
            NetManager::UpdateNewbeeFormationUsed(robot->type);
            return robot->formation;
        }
    }
    // Passing true applies the rows reserved by battle count in any mode that gets here, not just
    // in ranked matches.
    const Ints fitting = TablePvPAI::Instance().GetScoreTypeList(PlayerScores::Instance().Score_normal, true);
    const auto row = Pick(fitting, PlainDraw);
    // This is only logged, since Pick has already fallen back to a random row.
    if (fitting.empty()) {
        LogManager::LogError("不应该进这里，没找到阵容");
    } else {
        LogManager::Log("所用阵型id：{0}", row->id);
    }
    return row->formation;
}

}

Maybe<const DataAIDataCaculator> TableAIDataCaculator::GetDataByScore(int score) const
{
    Maybe<const DataAIDataCaculator> found = Count() == 0 ? nullptr : &Values().front();
    for (const DataAIDataCaculator& row : Values()) {
        // Rows must ascend by score. An equal score doesn't reach its row yet: with rows at 0, 100
        // and 200, a score of 100 gives row 0 and 101 gives row 100.
        if (row.score >= score) {
            break;
        }
        found = row;
    }
    return found;
}

Maybe<const DataAIGuild> TableAIGuild::GetRandomAI(int level) const
{
    constexpr int kFirstLevel = 5;
    if (level < kFirstLevel) {
        return nullptr;
    }
    // The chance of a guild grows with the level towards a ceiling. At level 5 the share is 0 and
    // the limit 5, at level 6 the share is 0.5 and the limit about 30, and at level 14 they are
    // 0.9 and about 86. Draws above the limit mean no guild.
    const float share = 1 - 1.0f / static_cast<float>(level - kFirstLevel + 1);
    if (Util::RandomRange(100) > ToInt((share * share + 0.05f) * 100)) {
        return nullptr;
    }
    int sum = 0;
    for (const DataAIGuild& row : Values()) {
        sum += row.rd;
    }
    // The predicate below subtracts each row's weight from this one draw, so the value has to live
    // outside the lambda.
    int drawn = Util::RandomRange(sum);
    return First([&](const DataAIGuild& row) { return (drawn -= row.rd) <= 0; });
}

Ints TablePvPAI::GetScoreTypeList(int score, bool bRank) const
{
    constexpr int kReserved = 10;
    // Up to 5 battles count as step 1, 7 battles as step 3 and 14 as step 10. From 15 on the step
    // exceeds kReserved and the score range decides.
    const int step = std::max(1, PlayerScores::Instance().SumBattleTimesFromBeginning() - 4);
    Ints ids;
    for (const DataPvPAI& row : Values()) {
        // During the reserved steps the score is ignored and minScore serves as a marker: step 3
        // takes just the rows with -3.
        const bool fits
            = bRank && step <= kReserved ? row.minScore == -step : row.minScore <= score && score <= row.maxScore;
        if (fits) {
            ids.push_back(static_cast<int>(row.id));
        }
    }
    return ids;
}

std::string TablePvPAI::GetFormationStr(
    int levelSumAddTimes, const Ints& starAddList, int AbilityID, float AbilityRate, int enemyLevel) const
{
    const auto formation
        = Util::GetAIFormationLevels(Util::GetJosnToFormationData(MatchTemplate()), levelSumAddTimes, 0);
    // The first count in starAddList is for one star, so the zero-based entry is raised by 1.
    OpponentStars(*formation, PlainDraw, [](int entry, const NewUnitData&, bool) {
        return entry + 1;
    }).Add(starAddList);
    GameConfige::AIAbilityDataID = AbilityID;
    GameConfige::AIAbilityRate = AbilityRate;
    const GameType type = GameConfige::_gameType;
    if (type == GameType::Rank || type == GameType::Arcade || type == GameType::Relex) {
        AddTreasureSkills(*formation, enemyLevel);
        AddBeasts(*formation, enemyLevel);
    }
    // Comes after the stars are dealt, so that a lion's extra stars add to its final number.
    StrengthenLions(*formation);
    return Util::GetFormationToJson(*formation);
}

Ptr<FormationData> TablePvPAI::GetRescueModeFormationStr(
    int score, int seed, int levelSumAddTimes, const Ints& starAddList, int AbilityID, float AbilityRate) const
{
    SeededRandom random(seed);
    // The pick and the stars draw from the same generator in turn. An added, dropped or reordered
    // draw would change the enemy that an existing seed yields.
    const Draw draw = [&random](int min, int max) { return random.Next(min, max); };
    const Ints fitting = GetScoreTypeList(score, false);
    if (fitting.empty()) {
        LogManager::LogError("不应该进这里，没找到阵容,Score:{0}", score);
    }
    const auto formation = Util::GetAIFormationLevels(
        Util::GetJosnToFormationData(Pick(fitting, draw)->formation), levelSumAddTimes, seed);
    const auto stars = [](int entry, const NewUnitData& unit, bool isBoard) {
        const auto type = static_cast<uint32_t>(unit.typeId);
        const int quality = isBoard ? TableBoards::Instance()[type]->quality : TableAnimals::Instance()[type]->quality;
        // Lower quality is made up for with stars: in entry 0 a unit of quality 1 gets 3 stars and
        // one of quality 3 gets 1.
        return entry + 4 - quality;
    };
    OpponentStars(*formation, draw, stars).Add(starAddList);
    GameConfige::AIAbilityDataID = AbilityID;
    GameConfige::AIAbilityRate = AbilityRate;
    return formation;
}

Maybe<const DataNewbeePVPRobot> TableNewbeePVPRobot::TryGetData() const
{
    // Both thresholds must be met, and rows with fewer than two values in param are passed over
    // before these are read. A param of 2 and 1 needs two wins and a streak of at least one.
    return First([&](const DataNewbeePVPRobot& row) {
        return row.param.size() >= 2 && PlayerScores::Instance().SumWin >= row.param[0]
            && PlayerScores::Instance().CurWinStreak >= row.param[1]
            && std::ranges::count(PlayerBattle::Instance().NewbeeRobotFormationUsedList, row.type) == 0;
    });
}
