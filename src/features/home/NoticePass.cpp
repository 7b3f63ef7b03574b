/*
 * A step decides the typed rows in its share of the table, keeps each verdict in _lit for later
 * rows and passes it to the notice manager.
 */
#include "features/home/NoticePass.h"

#include "base/Log.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTable.h"

void NoticePass::Run(int step)
{
    const auto rows = NoticeTable::Rows();
    // Multiplying before dividing makes the shares join without gaps: of 100 rows, step 0 takes 0
    // to 10 and step 8 takes 88 to 99.
    const auto place = [&](int of) { return rows.size() * static_cast<size_t>(of) / kSteps; };
    for (const NoticeRow& row : rows.subspan(place(step), place(step + 1) - place(step))) {
        if (row.type != NoticeType::start) {
            Guarded("Red dots", [&] { Decide(row); }); // one feature's fault leaves the other dots their turn
        }
    }
}

void NoticePass::Decide(const NoticeRow& row)
{
    const bool lit
        = std::ranges::any_of(row.behind, [this](NoticeType type) { return _lit[size_t(type)]; }) || row.Waits();
    _lit[static_cast<size_t>(row.type)] = lit;
    _notices.privateSetNotice(row.type, lit, row.count ? row.count() : 0);
}
