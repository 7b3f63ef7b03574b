/*
 * Shows badges as a book: a tab for each career, and below it a line for each quality with a cell
 * for each type. Refresh collects the rows, builds the tabs and hands the chosen career's rows to
 * RefreshBookGrid; a tap on a tab changes the career and runs Refresh again. The flag for the pool
 * limits the rows to badges that chests hold.
 */
#include "screens/collections/badges/BadgeBook.h"

#include "tables/collections/BadgeTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitChestTables.h"
#include "ui/kit/Kit.h"

#include <map>

namespace {

std::vector<const DataBadgeInfo*> BadgesOfPool()
{
    std::vector<const DataBadgeInfo*> rows;
    for (const DataBadgeChest& chest : TableBadgeChest::Instance().Values()) {
        // Leads from the chest to its item and on to the badge. Chests of type 0, and those whose
        // item or badge has no row, are left out.
        const auto item = chest.Type != 0 ? TableItem::Instance().GetData(chest.ItemID) : nullptr;
        if (const auto row = item ? TableBadgeInfo::Instance().GetData(item->itemId) : nullptr) {
            rows.push_back(row.Get());
        }
    }
    return rows;
}

}

void BadgeBook::ShowBookPanel()
{
    // Both fields are set before Show, so that the book opens with the right filter.
    _onlyPool = true;
    _career = 1;
    Show();
    Ui("LB_Title").Text(Kit::Words("奖池预览"));
}

void BadgeBook::Refresh()
{
    auto rows = _onlyPool ? BadgesOfPool() : TableBadgeInfo::Instance().Where([](const auto&) { return true; });
    std::vector<int> careers;
    for (const DataBadgeInfo* row : rows) {
        // Careers without a row are skipped, since the tab below uses the row untested. The others
        // keep the order in which they first appear.
        if (TableOccupation::Instance().ContainsKey(row->CareerType) && !std::ranges::count(careers, row->CareerType)) {
            careers.push_back(row->CareerType);
        }
    }
    Kit::Fill(Ui("Careers"), careers, [this](View tab, int career) {
        const DataOccupation& row = *TableOccupation::Instance().GetData(career);
        tab.Click([this, career] { SetBookList(career); });
        tab["SP_Class"].Picture(row.Icon);
        tab["Label"].Text(Kit::Words(row.Name));
    });
    // Only after the tabs are built from all rows; filtering earlier would leave a single tab.
    std::erase_if(rows, [this](const DataBadgeInfo* row) { return row->CareerType != _career; });
    RefreshBookGrid(rows);
}

void BadgeBook::SetBookList(int career)
{
    _career = career;
    Refresh();
    Kit::ScrollTo(Ui("PreviewList"));
}

void BadgeBook::RefreshBookGrid(const std::vector<const DataBadgeInfo*>& rows)
{
    // The highest quality comes first, types rise within a line. Of two rows with the same quality
    // and type the later one replaces the earlier.
    std::map<int, std::map<int, const DataBadgeInfo*>, std::greater<>> index; // by quality and type
    for (const DataBadgeInfo* row : rows) {
        index[row->Quality][row->Type] = row;
    }
    std::vector<BadgeList> lines;
    for (const auto& [quality, byType] : index) {
        BadgeList& line = lines.emplace_back();
        for (const auto& [type, row] : byType) {
            line.push_back(MakePtr<Badge>(0, static_cast<int>(row->Id)));
        }
    }
    Kit::Fill(Ui("PreviewList"), lines, [this](View line, const BadgeList& badges) {
        Kit::Fill(line["Four"], badges, [](View cell, const Ptr<Badge>& badge) {
            BadgeLook::SetBadgeItem(cell["FR_RunesPrefab"], *badge);
            BadgeLook::ShowName(cell["LB_RunesName"], *badge);
            cell["LB_Level"].Hide();
        });
        if (_onlyPool) {
            line["Four"].GetNode().SetPosition({}); // alone in the row
        }
        // The first badge speaks for the whole line. It exists, because a line is made only for a
        // quality that has at least one row.
        const bool hasSuit = !_onlyPool && badges.front()->Attribute().SeriesType > 1;
        if (line["SuitsValue"].Show(hasSuit).Shown()) {
            BadgeLook::ShowSuitLines(line, badges.front()->Data().SeriesID, Badge::kTypes);
        }
    });
}
