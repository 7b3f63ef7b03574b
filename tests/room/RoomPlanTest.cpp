/*
 * Fills the bag and the unit records with worn and free pieces, then checks the texts that
 * describe a change from one team to another. All of it sits in shared managers, so the test
 * resets them at its end.
 */
#include "screens/room/formation/RoomPlan.h"

#include "core/Manager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>

TEST(RoomPlan, EquipmentStaysWithItsPlaceAndNoPieceGoesToTwo)
{
    LoadText(TableItem::Instance(), "1\t27\t101\n2\t27\t102");
    LoadText(TableEquipment::Instance(), "101\t3\t4\ta\t\t0\t1\t7,3\t2\n102\t3\t4\tb\t\t0\t2\t7,6\t2"); // parts 1 and 2
    constexpr int kFirst = 1001, kSecond = 1002, kOutsider = 1009;
    // Files each piece both in the bag and on the record; the part doubles as item id because the
    // rows above give item 1 part 1 and item 2 part 2.
    const auto wears = [](int animal, std::vector<std::pair<int, int>> uidsAndParts) {
        const auto record = MakePtr<NewActorData>();
        record->typeId = animal;
        for (const auto& [uid, part] : uidsAndParts) {
            const auto piece = MakePtr<GoodData>();
            piece->uid = uid;
            piece->itemId = part;
            piece->unitTypeId = animal;
            PlayerBag::Instance().goodList.push_back(piece);
            record->equipList->push_back(piece);
        }
        PlayerUnits::Instance()._newActorDic.Set(animal, record);
        return record;
    };
    const Ptr<NewActorData> first = wears(kFirst, { { 11, 1 }, { 12, 2 } }), second = wears(kSecond, {});
    wears(kOutsider, { { 21, 1 } });
    wears(0, { { 31, 2 }, { 32, 2 }, { 33, 1 } }); // free pieces

    FormationData from, to, backwards;
    from.actorsDic.Set(1, first);
    to.actorsDic.Set(1, first);
    to.actorsDic.Set(2, second);
    backwards.actorsDic.Set(2, second);
    backwards.actorsDic.Set(1, first);
    const RoomPlan::HandOver texts = RoomPlan::Switch(from, to);
    EXPECT_EQ(texts.oldActorStr, "1001");
    // Place 2 was empty, so 1002 takes the free 31 for part 2 and 33 for part 1; 32 is a second
    // part 2, and 21 stays with the outsider.
    EXPECT_EQ(texts.newActorStr, "1001;11,12&1002;31,33&");
    EXPECT_EQ(texts.oldBoardStr + texts.newBoardStr, "");
    // The text follows the order in which the places were set, not their numbers.
    EXPECT_EQ(RoomPlan::Switch(from, backwards).newActorStr, "1002;31,33&1001;11,12&");
    EXPECT_EQ(RoomPlan::Switch(to, from).newActorStr, "1001;11,12&");
    ResetAllManagers();
}
