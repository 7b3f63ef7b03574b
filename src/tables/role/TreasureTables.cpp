/*
 * Looks up treasure levels, stars, pieces and skills, for the most part by walking the rows
 * grouped for one treasure or skill. The level lookups depend on rising order within a group: the
 * first row gives the start, the last one the maximum. GetMinSkillLevel() takes start levels from
 * TableTreasureLevel, so that table must be initialised before the call. Missing rows lead to
 * fixed fallback values or to nothing.
 */
#include "tables/role/TreasureTables.h"
#include "core/Manager.h"
#include "util/LogManager.h"

#include <limits>

TableTreasureSkill& TableTreasureSkill::Instance() { return Singleton<TableTreasureSkill>::Instance(); }

TableTreasureLevel& TableTreasureLevel::Instance() { return Singleton<TableTreasureLevel>::Instance(); }

TableTreasurePiece& TableTreasurePiece::Instance() { return Singleton<TableTreasurePiece>::Instance(); }

TableTreasureStar& TableTreasureStar::Instance() { return Singleton<TableTreasureStar>::Instance(); }

Maybe<const DataTreasureLevel> TableTreasureLevel::LastRow(int typeid_) const
{
    const auto rows = _dic.Find(typeid_);
    return rows ? rows->back() : nullptr;
}

int TableTreasureLevel::GetInitLevel(int typeid_) const
{
    const auto rows = _dic.Find(typeid_);
    if (!rows) {
        LogManager::LogError("宝物ID不存在！：{0}", typeid_);
        // An unknown treasure counts as level 1, so GetMinSkillLevel() still gets a number to
        // compare.
        return 1;
    }
    return rows->front()->activeLevel;
}

int TableTreasureLevel::GetMaxLevel(int typeid_) const
{
    const auto row = LastRow(typeid_);
    return row ? row->level : 1;
}

int TableTreasureLevel::GetMaxStar(int typeid_) const
{
    const auto row = LastRow(typeid_);
    return row ? row->maxStar : 0;
}

int TableTreasureLevel::GetWeaponNameId(int typeid_) const
{
    const auto row = LastRow(typeid_);
    return row ? row->sloganId : 0;
}

int TableTreasureLevel::GetUpStarNeedLevel(int typeid_, int star) const
{
    for (const DataTreasureLevel* row : _dic.Get(typeid_)) {
        // With top stars 0, 1 and 3 at levels 1, 10 and 20, star 2 needs level 20, and star 4
        // finds no row.
        if (row->maxStar >= star) {
            return row->level;
        }
    }
    return -1;
}

Maybe<const DataTreasureLevel> TableTreasureLevel::GetDataByLevel(int typeid_, int level) const
{
    for (const DataTreasureLevel* row : _dic.Get(typeid_)) {
        if (row->level == level) {
            return row;
        }
    }
    return nullptr;
}

Maybe<const DataTreasureLevel> TableTreasureLevel::GetNextAttribute2(const DataTreasureLevel& cur) const
{
    const auto extra = [](const DataTreasureLevel& row) {
        // Minus infinity puts a row without the second number below rows that have one, even a
        // negative one.
        return row.attribute2.size() >= 2 ? row.attribute2[1] : -std::numeric_limits<float>::infinity();
    };
    for (const DataTreasureLevel* row : _dic.Get(cur.typeId)) {
        // The scan starts at the treasure's first row and not at cur, so the values must not fall.
        // Levels that keep the value are passed over: with 5, 5 and 8, both rows with 5 lead to
        // the one with 8.
        if (extra(*row) > extra(cur)) {
            return row;
        }
    }
    return nullptr;
}

Maybe<const DataTreasureStar> TableTreasureStar::GetDataByStar(int typeID, int star) const
{
    for (const DataTreasureStar* row : _dic.Get(typeID)) {
        if (row->star == star) {
            return row;
        }
    }
    return nullptr;
}

int TableTreasureStar::GetMaxStar(int typeID) const
{
    int most = 0;
    for (const DataTreasureStar* row : _dic.Get(typeID)) {
        most = std::max(most, row->star);
    }
    return most;
}

int TableTreasurePiece::GetMinComposeCount(int itemId) const
{
    const auto row = GetData(static_cast<uint32_t>(itemId));
    return row ? row->composeCost : 0;
}

void TableTreasureSkill::OnInitialized()
{
    _typeDic = GroupBy(&DataTreasureSkill::typeId);
    // Cleared because the loop appends; a second run would otherwise list the rows twice. A row
    // with weaponList {7, 9} is entered under both 7 and 9.
    _weaponDic.Clear();
    for (const DataTreasureSkill& row : Values()) {
        for (const int32_t treasure : row.weaponList) {
            _weaponDic[treasure].push_back(&row);
        }
    }
}

Maybe<const DataTreasureSkill> TableTreasureSkill::GetDataBySkill(int typeID) const
{
    const auto rows = _typeDic.Find(typeID);
    return rows ? rows->front() : nullptr;
}

Maybe<const DataTreasureSkill> TableTreasureSkill::GetDataByLevel(int typeID, int level) const
{
    for (const DataTreasureSkill* row : _typeDic.Get(typeID)) {
        if (row->level == level) {
            return row;
        }
    }
    return nullptr;
}

int TableTreasureSkill::GetMinSkillLevel(int skillID) const
{
    const auto skill = GetDataBySkill(skillID);
    int lowest = -1;
    // The conditional yields a temporary copy of the list, which the range-for keeps alive until
    // the loop ends.
    for (const int32_t treasure : skill ? skill->weaponList : Ints()) {
        const int level = TableTreasureLevel::Instance().GetInitLevel(treasure);
        // -1 means that no level has been taken yet; start levels 5, 3 and 8 end in 3.
        lowest = lowest < 0 ? level : std::min(lowest, level);
    }
    return lowest;
}

int TableTreasureSkill::GetMaxSkillLevel(int skillID) const
{
    int most = 0;
    for (const DataTreasureSkill* row : _typeDic.Get(skillID)) {
        most = std::max(most, row->level);
    }
    return most;
}

TreasureSkillParam TableTreasureSkill::GetParamData(int id) const
{
    const auto row = GetData(static_cast<uint32_t>(id));
    Floats values = row ? row->skillParam : Floats();
    // Pads a short list with zeros and cuts a longer one, so the four reads below stay in range:
    // {2, 1, 0.5} becomes type 2, group 1, value 0.5 and duration 0.
    values.resize(4);
    return { ToInt(values[0]), ToInt(values[1]), values[2], ToInt(values[3]) };
}
