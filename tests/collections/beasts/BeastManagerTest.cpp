/*
 * Checks the sums and grades of beasts by calling BeastManager directly, without opening a window.
 */
#include "features/collections/BeastManager.h"
#include "tests/ui/TestClient.h"

class BeastManagerTest : public TestClient { };

TEST_F(BeastManagerTest, AWardLendsAShareOfOneAttribute)
{
    constexpr int kFish = 32002, kLevel = 15, kBoardWard = 23;
    const AttributeDic fighting = BeastManager::GetBeastOneAttrValue(kFish, kLevel, 2, 0, false);
    // 1.2 * 53 * 1.4 is 89.04, and the talent's 15 comes on top unmultiplied: 104.04.
    EXPECT_FLOAT_EQ(fighting.Get(9), 1.2f * 53 * 1.4f + 15); // stars, level, kind and a talent
    const AttributeDic warding = BeastManager::GetBeastOneAttrValue(kFish, kLevel, 2, kBoardWard, false);
    // A fifth of the whole, about 20.81, talent included.
    EXPECT_FLOAT_EQ(warding.Get(9), fighting.Get(9) * 0.2f);
    EXPECT_EQ(warding.Get(7) + warding.Get(8) + warding.Get(10), 0);
}

TEST_F(BeastManagerTest, AFactorOnABorderHasTheBetterGrade)
{
    // The last row names an unknown beast, which gets grade 6.
    const struct {
        int typeId, flag, grade;
    } cases[] = { { 32008, 1, 0 }, { 32008, 2, 1 }, { 32002, 4, 3 }, { 32001, 1, 5 }, { 32001, 3, 6 }, { 1, 1, 6 } };
    for (const auto& each : cases) {
        EXPECT_EQ(BeastManager::GetAttrFlagIndex(each.typeId, each.flag), each.grade) << each.typeId << each.flag;
    }
}
