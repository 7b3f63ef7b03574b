/*
 * Answers questions about levels and unlocks by combining table rows with the player's current
 * state. `TableExp` turns total experience into levels and progress, with `GetUpgradeExp` choosing
 * the column for all of it. `TableUnlockLevel` tests unlock conditions and lists what opens by
 * level; its other lists build on `GetLevelList`. `TableUnlockFunctionConfig` indexes the tasks of
 * its rows by id after each load.
 */
#include "tables/ClientConfigTables.h"
#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RankRecords.h"
#include "util/goods/Vip.h"
#include "util/text/FixedText.h"

TableClientConfig& TableClientConfig::Instance() { return Singleton<TableClientConfig>::Instance(); }

TableExp& TableExp::Instance() { return Singleton<TableExp>::Instance(); }

TableUnlockLevel& TableUnlockLevel::Instance() { return Singleton<TableUnlockLevel>::Instance(); }

TableUnlockFunctionConfig& TableUnlockFunctionConfig::Instance()
{
    return Singleton<TableUnlockFunctionConfig>::Instance();
}

int64_t TableExp::GetUpgradeExp(const DataExp& data)
{
    // Any state other than 2 or 3 uses the first curve. Results depend on this state, so they
    // don't hold once it changes.
    switch (PlayerLevel::Instance().expState) {
    case 2:
        return data.Upgrade_Exp2;
    case 3:
        return data.Upgrade_Exp3;
    default:
        return data.upgrade_exp;
    }
}

int64_t TableExp::GetUpgradeExpOfLevel(int level) const
{
    const Maybe<const DataExp> row = GetData(static_cast<uint32_t>(level));
    return row ? GetUpgradeExp(*row) : 0;
}

LevelProgress TableExp::ProgressAt(int level, int64_t exp) const
{
    // With 100 in row 5 and 300 in row 6, `ProgressAt(5, 150)` gives 50 of 200. Without a row 6
    // the span would be 0 - 100 and is raised to 0, which marks the last level.
    const int64_t start = GetUpgradeExpOfLevel(level);
    return { .gained = std::max<int64_t>(exp - start, 0),
        .span = std::max<int64_t>(GetUpgradeExpOfLevel(level + 1) - start, 0) };
}

// The comparison also guards the division: `gained` from `ProgressAt` is at least 0, so a span of
// 0 ends up at 1.
float LevelProgress::Share() const { return gained < span ? static_cast<float>(gained) / static_cast<float>(span) : 1; }

std::string LevelProgress::Text() const
{
    return span > 0 ? Format("{0} / {1}", std::min(gained, span), span) : Util::FixedText("已满级");
}

int TableExp::GetCurrentLevel(int64_t exp) const
{
    // Expects keys from 1 to `Count()`, with totals that rise. With 100 and 300 in rows 1 and 2,
    // 99 stops at row 1, while 100 already goes on to row 2, as the comparison is strict.
    for (uint32_t level = 1; level <= Count(); ++level) {
        const auto row = GetData(level);
        if (row && GetUpgradeExp(*row) > exp) {
            return row->level;
        }
    }
    return 0;
}

namespace {

enum UnlockCondition { AreaGrade = 1, OwnLevel = 2, UnitsInFormation = 4, UnlistedOwnLevel = 5 };

}

bool TableUnlockLevel::IsUnLock(int id) const
{
    const auto row = GetData(static_cast<uint32_t>(id));
    if (!row) {
        return false;
    }
    switch (row->unlockType) {
    case AreaGrade:
        return PlayerScores::Instance().my_areaData
            && PlayerScores::Instance().my_areaData->grade_id >= row->unlockParam;
    case OwnLevel:
    // Opens by the same test as `OwnLevel`, but `GetLevelList` leaves this type out.
    case UnlistedOwnLevel:
        return PlayerLevel::Instance().Level >= row->unlockParam;
    case UnitsInFormation: {
        const Ptr<FormationData> formation = PlayerUnits::Instance().GetCurrentPlayerFormation();
        return formation && static_cast<int>(formation->actorsDic.Size()) >= row->unlockParam;
    }
    default:
        return false;
    }
}

std::string TableUnlockLevel::GetUnlockTitleName(int type) const
{
    const auto row = GetData(static_cast<uint32_t>(type));
    return row ? Util::WordsOf(row->funcName) : std::string();
}

std::string TableUnlockLevel::GetUnlockBigSpriteName(int type) const
{
    const auto row = GetData(static_cast<uint32_t>(type));
    return row ? row->icon : std::string();
}

std::vector<const DataUnlockLevel*> TableUnlockLevel::GetLevelList() const
{
    constexpr uint32_t kHeroCall = 10027;
    const bool hasHeroCall = Util::GetVipPowerValueInt(Util::Power9_HeroCall) > 0;
    std::vector<const DataUnlockLevel*> rows = Where([=](const DataUnlockLevel& row) {
        return row.unlockType == OwnLevel && !(row.id == kHeroCall && hasHeroCall);
    });
    // `GetNextLevelData` and `GetLatelyList` rely on this order. Being stable, the sort keeps rows
    // of the same level in file order.
    std::ranges::stable_sort(rows, {}, &DataUnlockLevel::unlockParam);
    return rows;
}

Maybe<const DataUnlockLevel> TableUnlockLevel::GetNextLevelData(int level) const
{
    for (const DataUnlockLevel* row : GetLevelList()) {
        if (row->unlockParam > level) {
            return row;
        }
    }
    return nullptr;
}

std::vector<const DataUnlockLevel*> TableUnlockLevel::GetLatelyList(int latelyLevel, int count) const
{
    std::vector<const DataUnlockLevel*> rows = GetLevelList();
    std::erase_if(rows, [=](const DataUnlockLevel* row) { return row->unlockParam < latelyLevel; });
    // Raising a negative `count` to 0 keeps it from becoming a huge size, and the minimum keeps
    // `resize` from adding null pointers. Rows at 5, 10, 10 and 20 with level 10 and count 2 leave
    // both tens.
    rows.resize(std::min(rows.size(), static_cast<size_t>(std::max(count, 0))));
    return rows;
}

void TableUnlockFunctionConfig::OnInitialized()
{
    _UnlockTaskDict.Clear();
    const auto add = [this](const DataUnlockFunctionConfig& row, int32_t id, const IntLists& params, int32_t jump) {
        // An id of 0 or less means no task in that slot. When an id occurs twice, the earlier row
        // wins, and within a row the lower slot.
        if (id > 0 && !_UnlockTaskDict.Contains(id)) {
            _UnlockTaskDict.Set(id, { id, static_cast<int32_t>(row.Id), params, jump });
        }
    };
    for (const DataUnlockFunctionConfig& row : Values()) {
        add(row, row.TaskId1, row.paramList1, row.JumpTo1);
        add(row, row.TaskId2, row.paramList2, row.JumpTo2);
        add(row, row.TaskId3, row.paramList3, row.JumpTo3);
    }
}
