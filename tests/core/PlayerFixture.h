#pragma once

#include "core/Manager.h"
#include "core/player/PlayerData.h"
#include "core/player/UnitData.h"
#include "engine/storage/Preferences.h"
#include "tables/room/EquipmentTables.h"
#include "tables/room/ItemTables.h"
#include "tables/room/UnitTables.h"
#include "tests/TempFolder.h"
#include "tests/core/TableRows.h"

#include <gtest/gtest.h>

/// A fresh player on an empty device, with a few units and items in the tables.
class PlayerFixture : public testing::Test {
protected:
    PlayerFixture()
    {
        Preferences::Reload();
        // id, quality, item id: a common cat with its hero form, a rare dog
        LoadRows(TableAnimals::Instance(),
            { { { 0, "10001" }, { 2, "3" }, { 20, "501" } }, { { 0, "20001" }, { 2, "4" }, { 20, "501" } },
                { { 0, "10005" }, { 2, "5" }, { 20, "505" } } });
        LoadRows(TableBoards::Instance(),
            { { { 0, "10010" }, { 2, "3" }, { 29, "610" } }, { { 0, "10011" }, { 2, "4" }, { 29, "611" } } });
        // id, type, id within the type
        LoadRows(TableItem::Instance(),
            { { { 0, "501" }, { 1, "2" }, { 2, "10001" } }, { { 0, "505" }, { 1, "2" }, { 2, "10005" } },
                { { 0, "611" }, { 1, "3" }, { 2, "10011" } }, { { 0, "701" }, { 1, "27" }, { 2, "1" } },
                { { 0, "702" }, { 1, "27" }, { 2, "2" } }, { { 0, "705" }, { 1, "27" }, { 2, "5" } },
                { { 0, "801" }, { 1, "46" }, { 2, "1" } } });
        // id, part: 1 and 2 for animals, 5 for boards
        LoadRows(TableEquipment::Instance(),
            { { { 0, "1" }, { 6, "1" } }, { { 0, "2" }, { 6, "2" } }, { { 0, "5" }, { 6, "5" } } });
        Player().InitDatas();
    }
    ~PlayerFixture() override { ResetAllManagers(); }

    static PlayerData& Player() { return PlayerData::Instance(); }

    static Ptr<GoodData> AddGood(int uid, int itemId, int unitTypeId = 0)
    {
        auto good = MakePtr<GoodData>();
        good->uid = uid;
        good->itemId = itemId;
        good->count = 1;
        good->unitTypeId = unitTypeId;
        return Player().goodList.emplace_back(good);
    }
    static void OwnAnimal(int typeId, int level = 1, std::string_view equips = "")
    {
        Player().UpdateActor(typeId, level, 0, 7, equips, "", 0, 0, "", 0, 0);
    }

private:
    TempFolder _device;
};
