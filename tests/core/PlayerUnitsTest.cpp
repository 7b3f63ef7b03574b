/*
 * Checks that the player's units and their equipment stay in step. OwnAnimal reports a unit with
 * its level and the uids it wears, and the tests then read the unit table, the lists of goods and
 * the offers of free equipment. A good belongs to one unit at a time through its unitTypeId, where
 * 0 means nobody.
 */
#include "tests/core/PlayerFixture.h"

using PlayerUnitsTest = PlayerFixture;

TEST_F(PlayerUnitsTest, HeroReplacesItsBaseForm)
{
    OwnAnimal(10001, 5);
    OwnAnimal(20001, 6);
    OwnAnimal(10001, 7); // comes late
    OwnAnimal(99999); // the table doesn't know it
    ASSERT_EQ(Player()._newActorDic.Size(), 1u);
    EXPECT_EQ(Player()._newActorDic.Get(20001)->UnitType, 3);
    EXPECT_FALSE(Player().GetActorIsUnlock(10001));
    EXPECT_EQ(Player().GetAnimalPieceCount(10001), 7);

    int level = 1, star = 0, typeId = 0, posId = 0;
    EXPECT_TRUE(Player().GetActorLevel(501, level, star, typeId, posId));
    EXPECT_EQ(level, 6);
    EXPECT_EQ(typeId, 20001);
    // Level and typeId go in and come out: 1 was raised to the unit's 6, while 50 leaves both
    // unwritten. The 0 makes an untouched typeId visible.
    typeId = 0;
    level = 50;
    EXPECT_TRUE(Player().GetActorLevel(501, level, star, typeId, posId));
    EXPECT_EQ(level, 50); // a higher level asked for keeps everything
    EXPECT_EQ(typeId, 0);
    EXPECT_FALSE(Player().GetActorLevel(505, level, star, typeId, posId));
}

TEST_F(PlayerUnitsTest, EquipmentMovesBetweenUnits)
{
    const auto hat = AddGood(1, 701, 10001);
    const auto shoes = AddGood(2, 702);
    AddGood(3, 801); // a gem
    Player().PrepareGoodDataList();
    const auto uids = [](const GoodList& goods) {
        std::string text;
        for (const auto& good : goods) {
            text += ToText(good->uid);
        }
        return text;
    };
    OwnAnimal(10001, 1, "1");
    // The hat leaves 10001 because a later unit names it. The x is no number and 77 no known uid;
    // both are passed over without losing the rest.
    OwnAnimal(10005, 1, "1,2,3,x,77");
    EXPECT_EQ(hat->unitTypeId, 10005);
    EXPECT_EQ(uids(*Player()._newActorDic.Get(10005)->equipList), "12"); // the gem isn't worn
    EXPECT_EQ(uids(Player().GetGoodDataList(10005, 1)), "123");
    EXPECT_EQ(uids(Player().GetGoodDataList(10001, 1)), "");
    EXPECT_EQ(uids(Player().GetGoodDataList(0, 1)), "");

    OwnAnimal(10005, 1, "2");
    EXPECT_EQ(hat->unitTypeId, 0);
    EXPECT_EQ(shoes->unitTypeId, 10005);
    EXPECT_EQ(uids(Player().GetGoodDataList(0, 1)), "1");
}

TEST_F(PlayerUnitsTest, OfAnEndlessListOfEquipmentTheBeginningIsWornOnce)
{
    constexpr int kMost = 10'000;
    AddGood(1, 701);
    const auto shoes = AddGood(2, 702);
    Player().PrepareGoodDataList();
    std::string endless;
    for (int i = 0; i < kMost; ++i) {
        endless += "1,";
    }
    // Uid 1 comes 10,000 times and the shoes are entry 10,001, so shoes that stay with nobody show
    // that reading stops before the end.
    OwnAnimal(10001, 1, endless + "2");
    EXPECT_EQ(Player()._newActorDic.Get(10001)->equipList->size(), 1u);
    EXPECT_EQ(shoes->unitTypeId, 0);
}

TEST_F(PlayerUnitsTest, OffersOnlyFreeEquipmentOfPartsNotWorn)
{
    const auto worn = AddGood(1, 701);
    AddGood(2, 701);
    AddGood(3, 702, 10005); // somebody else's
    EXPECT_EQ(Player().UnitWearEquipPart(true, { worn }), 0);
    AddGood(4, 702);
    // Good 3 belongs to 10005, so good 4 decides: this call gives its part, 2, and the next its
    // uid, 4.
    EXPECT_EQ(Player().UnitWearEquipPart(true, { worn }), 2);
    EXPECT_EQ(Player().UnitWearEquipChoose(true, { worn }), 4);
    EXPECT_FALSE(Player().UnitCanWearEquip(false, {}));
    AddGood(5, 705);
    EXPECT_EQ(Player().UnitWearEquipPart(false, {}), 5);
}
