/*
 * Answers two questions about tower progress by walking the rows in table order.
 */
#include "tables/modes/TrialTables.h"
#include "core/Manager.h"

TableTrial& TableTrial::Instance() { return Singleton<TableTrial>::Instance(); }

TableTrialGift& TableTrialGift::Instance() { return Singleton<TableTrialGift>::Instance(); }

TableTrialShop& TableTrialShop::Instance() { return Singleton<TableTrialShop>::Instance(); }

int TableTrial::GetMatchNumberByPower(int power) const
{
    int matching = 0;
    for (const DataTrial& floor : Values()) {
        // Stopping here relies on power_value rising with the rows: with 100, 200 and 300 on
        // floors 1 to 3, a power of 250 gives 2.
        if (floor.power_value > power) {
            break;
        }
        matching = static_cast<int>(floor.id);
    }
    return matching;
}

int TableTrialShop::GetNextUnlockTrialId(int curTrialId) const
{
    // The first hit is the nearest unlock as long as needTrial rises; with 10, 20 and 30, floor 10
    // gives 20.
    const auto next = First([=](const DataTrialShop& goods) { return goods.needTrial > curTrialId; });
    return next ? next->needTrial : 0;
}
