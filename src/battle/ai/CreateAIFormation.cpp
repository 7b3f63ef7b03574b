/*
 * Draws random formations for the computer, one for each layout and score asked for. The loop over
 * `dic` calls `Create`, which fills a fresh formation with animals, then boards, and appends it as
 * JSON. An animal place without a candidate costs the whole attempt, whereas a board place may
 * stay empty. Table rows are drawn by `PickByWeight`, and a `uses` count, kept per formation,
 * makes a unit less likely each time it is taken.
 */
#include "battle/ai/CreateAIFormation.h"

#include "core/player/FormationData.h"
#include "engine/storage/Files.h"
#include "settings/Animals.h"
#include "settings/UnitSettings.h"
#include "tables/battle/AIBuildTables.h"
#include "tables/room/HeroTables.h"
#include "util/LogManager.h"
#include "util/Random.h"
#include "util/room/FormationJson.h"

#include <fstream>

namespace {

using AnimalChoice = DataCreatAIFormation_DongWu;
using BoardChoice = DataCreatAIFormation_GunSheng;

/// A place of a formation and the column that tells how well a unit suits it.
template <class Row> struct SuitedPlace {
    int id;
    Ints Row::* suits;

    // Layouts count from 1. A column too short for the layout gives 0, and so does layout 0, whose
    // index wraps round to a huge number.
    int Suits(const Row& row, int layout) const
    {
        const auto index = static_cast<size_t>(layout - 1);
        return index < (row.*suits).size() ? (row.*suits)[index] : 0;
    }
};

int FitnessFor(const AnimalChoice& row, int type)
{
    return std::array { row.type1, row.type2, row.type3, row.type4 }.at(type);
}
// Merits of 1, 2 and 3 weigh 3, 15 and 63; a merit of 0 or less weighs nothing.
int WeightOfMerit(int merit) { return ToInt(std::pow(4.f, static_cast<float>(merit))) - 1; }

/// Rows that weigh nothing are no candidates.
template <class Row, class F> Maybe<const Row> PickByWeight(const std::vector<const Row*>& rows, F weigh)
{
    int total = 0;
    for (const Row* row : rows) {
        total += std::max(0, weigh(*row));
    }
    // The draw is a point on the weights laid end to end. With weights 3, 0 and 15, a draw of 5
    // leaves 2 after the first two rows and -13 at the third, which is taken. `weigh` runs twice
    // for a row and must answer alike both times.
    int drawn = Util::RandomRange(0, total);
    for (const Row* row : rows) {
        if ((drawn -= std::max(0, weigh(*row))) < 0) {
            return row;
        }
    }
    return nullptr;
}

template <class Row> std::vector<const Row*> RowsUpTo(const BaseTableReader<Row>& table, int score)
{
    std::vector<const Row*> rows;
    for (const Row& row : table.Values()) {
        if (row.score <= score) {
            rows.push_back(&row);
        }
    }
    return rows;
}

template <class Unit> Ptr<Unit> PlainUnit(int typeId, int place)
{
    auto unit = MakePtr<Unit>();
    unit->typeId = typeId;
    unit->level = 1;
    unit->posId = place;
    return unit;
}

// The table's rate holds at a score of 7500 and changes with the square root: 1875 halves it,
// 30000 doubles it. Without a row the chance is 0, which the strict comparison can't meet.
bool ComesAsHero(uint32_t id, int score)
{
    constexpr int kSteps = 1000000;
    constexpr float kUsualScore = 7500;
    const Maybe<const DataHeroRate> row = TableHeroRate::Instance().GetData(id);
    const float chance = row ? row->rate * std::sqrt(static_cast<float>(score) / kUsualScore) : 0;
    return static_cast<float>(Util::RandomRange(0, kSteps)) / kSteps < chance;
}

}

std::string CreateAIFormation::Path() { return Files::DataRoot() + "/Res.txt"; }

std::vector<const DataCreatAIFormation_LiuPai*> CreateAIFormation::GetAllAllowedLiuPaiList(int score)
{
    return RowsUpTo(TableCreatAIFormation_LiuPai::Instance(), score);
}

std::vector<const AnimalChoice*> CreateAIFormation::GetAllowedAniList(int score, int type)
{
    std::vector<const AnimalChoice*> rows = RowsUpTo(TableCreatAIFormation_DongWu::Instance(), score);
    // `PlaceAnimals` adds the place's suitability to the fitness, so without this an animal of
    // fitness 0 and suitability 3 could still be drawn for the category.
    std::erase_if(rows, [type](const AnimalChoice* row) { return FitnessFor(*row, type) <= 0; });
    return rows;
}

std::vector<const BoardChoice*> CreateAIFormation::GetAllowedBoardList(int score)
{
    return RowsUpTo(TableCreatAIFormation_GunSheng::Instance(), score);
}

void CreateAIFormation::doooo()
{
    constexpr int kStep = 1000, kScores = 15;
    constexpr std::array<int, 3> kPlan[] = { { 50, 20, 0 }, { 60, 40, 0 }, { 120, 120, 40 }, { 110, 120, 50 },
        { 100, 120, 60 }, { 100, 120, 70 }, { 100, 120, 80 } }; // the last holds for all higher scores
    if (dic.Empty()) {
        for (int i = 0; i < kScores; ++i) {
            dic.Set((i + 1) * kStep, kPlan[std::min<size_t>(i, std::size(kPlan) - 1)]);
        }
    }
    for (const auto& [score, counts] : dic) {
        for (int layout = 1; layout <= static_cast<int>(counts.size()); ++layout) {
            // Only a success counts down. A failure gives up the rest of this layout at this
            // score, and the loops go on with the next.
            for (int left = counts[layout - 1]; left > 0 && Create(layout, score);) {
                --left;
            }
        }
    }
}

bool CreateAIFormation::Create(int formationID, int score)
{
    constexpr int kAttempts = 1000;
    for (int attempt = 0; attempt < kAttempts; ++attempt) {
        // Made anew for each attempt, since a failed `PlaceAnimals` leaves behind what it had
        // already placed.
        FormationData formation;
        formation.formationID = formationID;
        if (!PlaceAnimals(formation, score)) {
            continue;
        }
        PlaceBoards(formation, score);
        // `std::endl` flushes before the stream is tested, so a failed write shows here. It ends
        // the attempts, as another draw wouldn't help.
        if (std::ofstream(Path(), std::ios::app) << Util::GetFormationToJson(formation) << std::endl) {
            return true;
        }
        break;
    }
    LogManager::LogError(
        Format("No formation of layout {0} for score {1} was written to {2}", formationID, score, Path()));
    return false;
}

bool CreateAIFormation::PlaceAnimals(FormationData& formation, int score)
{
    constexpr uint32_t kCommonest = Animals::Type(Species::Sheep); // gets rarer as the score rises
    using Row = AnimalChoice;
    // Six places, so a style that asks for more animals fails and one that asks for fewer leaves
    // gaps. Categories are served in order; the shuffle decides which places each gets.
    std::vector<SuitedPlace<Row>> places = { { 1, &Row::posarr_1 }, { 2, &Row::posarr_2 }, { 5, &Row::posarr_5 },
        { 8, &Row::posarr_8 }, { 9, &Row::posarr_9 }, { 12, &Row::posarr_12 } };
    Util::Shuffle(1, places);
    const auto style = PickByWeight(GetAllAllowedLiuPaiList(score), [](const auto& row) { return row.rate; });
    if (!style) {
        return false;
    }
    Dict<uint32_t, int> uses;
    auto place = places.begin();
    const int counts[] = { style->type1, style->type2, style->type3, style->type4 };
    for (int type = 0; type < static_cast<int>(std::size(counts)); ++type) {
        // Holds `place` by reference and so follows it through the loop below. Fitness 2 and
        // suitability 1 give an unused animal merit 2 and weight 15; after one use it weighs 3,
        // after two nothing.
        const auto weigh = [&](const Row& row) {
            const int weight = WeightOfMerit(
                FitnessFor(row, type) + place->Suits(row, formation.formationID) - uses.Get(row.id) - 1);
            // The factor is 75 at score 1000 and 1 at 15800.
            return row.id == kCommonest ? weight * 15000 / std::max(1, score - 800) : weight;
        };
        for (int i = 0; i < counts[type]; ++i, ++place) {
            // The end is tested first because `weigh` dereferences `place`.
            const auto row = place == places.end() ? nullptr : PickByWeight(GetAllowedAniList(score, type), weigh);
            if (!row) {
                return false;
            }
            ++uses[row->id];
            const int id = static_cast<int>(row->id) + (ComesAsHero(row->id, score) ? kHeroOffset : 0);
            formation.actorsDic.Set(place->id, PlainUnit<NewActorData>(id, place->id));
        }
    }
    return true;
}

void CreateAIFormation::PlaceBoards(FormationData& formation, int score)
{
    using Row = BoardChoice;
    std::vector<SuitedPlace<Row>> places = { { 3, &Row::posArr_3 }, { 7, &Row::posArr_7 }, { 14, &Row::posArr_14 },
        { 11, &Row::posArr_11 }, { 16, &Row::posArr_16 } };
    Util::Shuffle(1, places);
    Dict<uint32_t, int> uses;
    for (const SuitedPlace<Row>& place : places) {
        // Nothing is deducted for a first use here: a board of suitability 1 weighs 3 once and
        // then nothing, one of suitability 2 weighs 15, then 3.
        const auto weigh
            = [&](const Row& row) { return WeightOfMerit(place.Suits(row, formation.formationID) - uses.Get(row.id)); };
        if (const Maybe<const Row> row = PickByWeight(GetAllowedBoardList(score), weigh)) {
            ++uses[row->id];
            formation.boardsDic.Set(place.id, PlainUnit<NewBoardData>(static_cast<int>(row->id), place.id));
        }
    }
}
