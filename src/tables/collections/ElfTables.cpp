/*
 * Reads an elf's texts and icons and finds the next level that takes elves. A typeID packs the
 * elf's own id with up to three two-digit parts, and the number of parts that aren't 0 chooses the
 * common, rare, super or legend column.
 */
#include "tables/collections/ElfTables.h"
#include "core/Manager.h"
#include "settings/UnitSettings.h"

TableElf& TableElf::Instance() { return Singleton<TableElf>::Instance(); }

TableElfLevel& TableElfLevel::Instance() { return Singleton<TableElfLevel>::Instance(); }

Ints TableElf::GetAllTypeID(int typeID)
{
    Ints ids = { GetElfID(typeID) };
    // The last four digits 0205 give the parts 2 and 5, while 0005 gives just 5.
    for (const int part : { typeID % kKind / 10000, typeID % 10000 / 100, typeID % 100 }) {
        if (part != 0) {
            ids.push_back(part);
        }
    }
    return ids;
}

std::string TableElf::TextOf(int typeID, const Variants& columns) const
{
    const auto row = GetData(static_cast<uint32_t>(GetElfID(typeID)));
    // The elf's own id is always in the list, so one id picks column 0 and four pick column 3.
    return row ? (*row).*columns[GetAllTypeID(typeID).size() - 1] : "";
}

std::string TableElf::GetIcon(int typeID) const
{
    // Such ids stand for no elf, so they get a fixed icon without a lookup.
    if (typeID < 1) {
        return std::string(GameDefines::GostElfName);
    }
    return TextOf(typeID, { &DataElf::icon_common, &DataElf::icon_rare, &DataElf::icon_super, &DataElf::icon_legend });
}

std::string TableElf::GetIconBg(int typeID) const
{
    return TextOf(typeID,
        { &DataElf::elf_icon_bg_common, &DataElf::elf_icon_bg_rare, &DataElf::elf_icon_bg_super,
            &DataElf::elf_icon_bg_legend });
}

std::string TableElf::GetName(int typeID) const
{
    return TextOf(typeID, { &DataElf::name_common, &DataElf::name_rare, &DataElf::name_super, &DataElf::name_legend });
}

std::string TableElf::GetDes3(int typeID) const
{
    return TextOf(typeID, { &DataElf::des3_common, &DataElf::des3_rare, &DataElf::des3_super, &DataElf::des3_legend });
}

int TableElfLevel::GetNextUpStageLevel(int level) const
{
    uint32_t next = 0;
    for (const DataElfLevel& row : Values()) {
        const bool takesElf = row.elfNeed != 0 && row.nextLevel >= 1;
        // Keeps the lowest fitting id in any row order, and the given level itself can fit: with
        // 10 and 20, level 10 gives 10 and 11 gives 20. If none fits, 0 remains.
        if (takesElf && static_cast<int>(row.id) >= level && (next == 0 || row.id < next)) {
            next = row.id;
        }
    }
    return static_cast<int>(next);
}
