/*
 * Selects talents, clothes, titles and head frames for the player's role. Titles of a category
 * come from the groups built when the table is initialised, talents from the row's position, and
 * the rest from scans. The outfit count and the frame list also ask the player's bag or profile,
 * so they can change between calls while the rows stay the same.
 */
#include "tables/role/RoleTables.h"
#include "core/Manager.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerProfile.h"
#include "settings/ShopSettings.h"

TableHeadFrame& TableHeadFrame::Instance() { return Singleton<TableHeadFrame>::Instance(); }

TableLeadAction& TableLeadAction::Instance() { return Singleton<TableLeadAction>::Instance(); }

TableRoleClothes& TableRoleClothes::Instance() { return Singleton<TableRoleClothes>::Instance(); }

TableRoleTalent& TableRoleTalent::Instance() { return Singleton<TableRoleTalent>::Instance(); }

TableTitle& TableTitle::Instance() { return Singleton<TableTitle>::Instance(); }

TableTitle::Groups TableTitle::GetSubTypeDic(int type) const
{
    Groups titles;
    for (const DataTitle* row : typeDic.Get(type)) {
        titles[row->Se30On40Type].push_back(row);
    }
    return titles;
}

Maybe<const DataTitle> TableTitle::GetDataByItemId(int itemId) const
{
    return First([=](const DataTitle& row) { return row.TitleItem == itemId; });
}

Maybe<const DataRoleTalent> TableRoleTalent::GetCurData(int stage, int step) const
{
    // Rows are found by position and not by id, so the stage must be checked against the count
    // before 1 is taken off it.
    if (stage < 1 || stage > static_cast<int>(Count())) {
        return nullptr;
    }
    const DataRoleTalent& row = Values()[static_cast<size_t>(stage - 1)];
    const int steps = static_cast<int>(row.costList.size());
    // Step 0 is treated as step 1, so a stage without costs gives nothing. With 10 costs, step 10
    // still returns the row and step 11 doesn't.
    return steps >= std::max(step, 1) ? &row : nullptr;
}

bool TableRoleTalent::IsCurDataFull(int stage, int step) const
{
    return stage >= 1 && stage <= static_cast<int>(Count())
        && step >= static_cast<int>(Values()[static_cast<size_t>(stage - 1)].costList.size());
}

bool TableRoleTalent::IsMaxStageStep(int stage, int step) const
{
    const int last = static_cast<int>(Count());
    // A stage past the end is judged as the last one. In an empty table last is 0, which
    // IsCurDataFull() turns down.
    return stage >= last && IsCurDataFull(last, step);
}

std::vector<const DataRoleClothes*> TableRoleClothes::GetListBySex(int sex) const
{
    const int kind = sex == 1 ? 1 : 0; // a man's sex is 0 or 2
    return Where([=](const DataRoleClothes& row) { return row.sexType == kind; });
}

std::vector<const DataRoleClothes*> TableRoleClothes::GetDataListByGroup(int group) const
{
    return Where([=](const DataRoleClothes& row) { return row.group == group; });
}

int TableRoleClothes::GetItemCountByGroup(int group) const
{
    for (const DataRoleClothes* row : GetDataListByGroup(group)) {
        // The counts aren't added up: variants held 0, 3 and 2 times give 3.
        if (const int count = PlayerBag::Instance().goodsCountDic.Get(row->itemId); count > 0) {
            return count;
        }
    }
    return 0;
}

std::vector<const DataHeadFrame*> TableHeadFrame::GetAllFrames() const
{
    const auto owned = [](const DataHeadFrame* row) {
        return PlayerProfile::Instance().PlayerHasHeadFrame(static_cast<int>(row->id));
    };
    const auto ofVip = [](const DataHeadFrame* row) { return row->id >= 1021 && row->id <= 1024; };
    std::vector<const DataHeadFrame*> frames = Where([](const DataHeadFrame&) { return true; });
    // The partition must be stable to keep the table's order within both parts. With frames 1,
    // 1021, 1022 and 5, of which 1022 and 5 are owned, it gives 1022, 5, 1, 1021; with SHIELD_VIP
    // set, 1021 then drops out.
    std::ranges::stable_partition(frames, owned);
    std::erase_if(
        frames, [&](const DataHeadFrame* row) { return GameDefines::SHIELD_VIP && ofVip(row) && !owned(row); });
    return frames;
}
